#include <benchmark/benchmark.h>

#include <chrono>
#include <deque>
#include <map>

#include "engine/secrets.h"
#include "match/modes/game_mode.h"
#include "server/test_server.h"

namespace quintara::server {
namespace {

// A server on disk with this many accounts. The measurements share it, because creating the accounts takes a while.
struct FilledServer {
    explicit FilledServer(std::int64_t accounts) {
        while (std::ssize(clients) < accounts) clients.emplace_back(server).Login();
    }
    ~FilledServer() { remove_all(folder); }

    static FilledServer& With(std::int64_t accounts) {
        static std::map<std::int64_t, FilledServer> servers;
        return servers.try_emplace(accounts, accounts).first->second;
    }

    TestClient& AnyClient() { return clients[random.Int(0, static_cast<int>(clients.size()))]; }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("quintara-" + engine::RandomHex(8));
    Server server{folder};
    std::deque<TestClient> clients;
    engine::Random random;
};

// Measures only the server: envelope, handler, database and answer.
template<class MakeRequest> void Serve(benchmark::State& state, MakeRequest make) {
    FilledServer& filled = FilledServer::With(state.range(0));
    std::chrono::duration<double, std::milli> slowest{};
    for (auto _ : state) {
        state.PauseTiming();
        const backend::HttpRequest request = make(filled.AnyClient());
        state.ResumeTiming();
        const auto start = std::chrono::steady_clock::now();
        if (filled.server.Handle(request).status != 200) return state.SkipWithError("refused");
        slowest = std::max<decltype(slowest)>(slowest, std::chrono::steady_clock::now() - start);
    }
    state.counters["slowest_ms"] = slowest.count();  // the embedded server blocks a frame for this time
    state.SetItemsProcessed(state.iterations());
}

void ServerLogin(benchmark::State& state) {
    Serve(state, [](TestClient& client) { return client.Request(routes.login, {.userId = client.userId}); });
}
BENCHMARK(ServerLogin)->Arg(100)->Arg(100'000)->UseRealTime()->Unit(benchmark::kMicrosecond);

void ServerRanking(benchmark::State& state) {
    FilledServer& filled = FilledServer::With(state.range(0));
    filled.server.WithAccount(filled.AnyClient().userId, [](Call& call) {
        call.store.Run("UPDATE accounts SET score = 1 + abs(random()) % 20000");
    });
    Serve(state, [](TestClient& client) { return client.Request(routes.getTopPlayerList, {{"global", "", "100"}}); });
}
BENCHMARK(ServerRanking)->Arg(100)->Arg(100'000)->UseRealTime()->Unit(benchmark::kMicrosecond);

// Fifteen minutes pass between two victories, so that nearly every player has a ticket.
void ServerMatchReward(benchmark::State& state) {
    static engine::DateTime now = engine::DateTime::FromParts(2027, 1, 1);
    FilledServer& filled = FilledServer::With(state.range(0));
    int modeId = 0;
    filled.server.WithAccount(filled.AnyClient().userId,
                              [&](Call& call) { modeId = call.database.gameModeDatabase->pvpGameMode->Id(); });
    Serve(state, [&](TestClient& client) {
        client.server->SetTime(now = now + engine::TimeSpan::FromMinutes(15));
        return client.Request(routes.offlineMatchReward,
                              {"Bot", modeId, {.heroLevel = 1}, {.winnerId = client.userId}});
    });
}
BENCHMARK(ServerMatchReward)->Arg(100)->Arg(100'000)->UseRealTime()->Unit(benchmark::kMicrosecond);

// Many requests of one player to the embedded server.
void ServerEmbedded(benchmark::State& state) {
    FilledServer::With(1).server.PostponeCheckpoints();
    ServerMatchReward(state);
}
BENCHMARK(ServerEmbedded)->Arg(1)->Iterations(2000)->UseRealTime()->Unit(benchmark::kMicrosecond);

}
}
