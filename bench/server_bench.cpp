/*
 * Sends requests straight to a server object in this process and times the answers. Filled servers
 * are kept by their number of accounts and shared, so changes of one measurement stay visible to
 * the next with the same number. Serve is the common loop: a callback prepares a request
 * unmeasured, then the server handles it. The servers with a year of play get their history by SQL
 * instead of by requests. The chat measurement goes its own way, through links and one update.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <deque>
#include <map>

#include "engine/application.h"
#include "engine/secrets.h"
#include "engine/text.h"
#include "match/modes/game_mode.h"
#include "meta/events/game_event_definition.h"
#include "sdk/chat/chat_messages.h"
#include "sdk/rooms/local_link.h"
#include "sdk/rooms/wire.h"
#include "server/matches.h"
#include "server/schedule.h"
#include "server/test_server.h"

namespace quintara::server {
namespace {

// A server on disk with this many accounts. The measurements share it, because creating the accounts takes a while.
struct FilledServer {
    explicit FilledServer(std::int64_t accounts) {
        while (std::ssize(clients) < accounts) clients.emplace_back(server).Login();
        measuredClients = static_cast<int>(accounts);
    }
    ~FilledServer() { remove_all(folder); }

    // The library can call a benchmark several times to find its number of iterations. Because the
    // map is static, the accounts are created only at the first call; its nodes never move, so the
    // returned reference stays valid.
    static FilledServer& With(std::int64_t accounts) {
        static std::map<std::int64_t, FilledServer> servers;
        return servers.try_emplace(accounts, accounts).first->second;
    }

    TestClient& AnyClient() { return clients[random.Int(0, measuredClients)]; }

    static FilledServer& AfterYear(std::int64_t accounts) {
        // A map of its own keeps these servers apart from those of With, which have the same type
        // but no history.
        static std::map<std::int64_t, FilledServer> servers;
        const auto [found, isNew] = servers.try_emplace(accounts, accounts);
        // Only a new server gets the year; a second pass would insert the friends and matches
        // again.
        if (isNew) found->second.PassYear();
        return found->second;
    }

    // A year of play: clans of 25 players, ten friends for each, three matches in the last 90 days, and 52 rounds of
    // all team events, in each of which a fifth of the players has scored. At this time, all of these events are
    // visible.
    void PassYear() {
        // The time must be set before Fill, which dates the matches and numbers the event rounds
        // back from the current time.
        server.SetTime(engine::DateTime::FromParts(2027, 1, 5, 5));
        server.MakeEveryoneDeveloper();
        server.WithAccount(clients[0].userId, [](Call& call) { Fill(call); });
        // From here on requests come from the first 100 accounts only, so at least that many must
        // exist.
        measuredClients = 100;
        for (int i = 0; i < measuredClients; ++i) {
            clients[i].Login();
            for (int area = 0; area < 2; ++area) clients[i].Send(routes.cheat, {"nextArea", {}}).Check();
        }
    }
    static void Fill(Call& call);

    // The order of these members matters: the server needs the folder, and the clients, which
    // refer to the server, are destroyed before it. The random name keeps simultaneous runs apart.
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("quintara-" + engine::RandomHex(8));
    Server server{folder};
    std::deque<TestClient> clients;
    int measuredClients = 0;  // the first ones
    engine::Random random;
};

void FilledServer::Fill(Call& call) {
    Store& store = call.store;
    // Integer division groups the accounts: rowids 25 to 49 all give clan1, and DISTINCT leaves
    // one row for each clan. The first clan has only 24 players, as rowids start at 1.
    store.Run(
        "INSERT INTO clans (tag, name, region, status, required_score, document) SELECT DISTINCT 'clan' || (rowid / "
        "25),"
        " 'Night Owls', '', 0, 0, json_object('tag', 'clan' || (rowid / 25), 'name', 'Night Owls') FROM accounts");
    // The clan is held both in a column and in the JSON document, and the two must agree.
    store.Run(
        "UPDATE accounts SET clan = 'clan' || (rowid / 25),"
        " document = json_set(document, '$.clan.tag', 'clan' || (rowid / 25))");
    // Friends are the five neighbours on each side, so every friendship has a row in both
    // directions: account 10 gets 5 to 9 and 11 to 15. At the ends there are fewer, as account 1
    // has only 2 to 6.
    store.Run(
        "INSERT INTO friends (player, friend, added_at)"
        " SELECT one.tag, other.tag, 0 FROM accounts AS one JOIN accounts AS other"
        " ON other.rowid BETWEEN one.rowid - 5 AND one.rowid + 5 AND other.rowid != one.rowid");
    Match match;
    match.seats.fill({.accountId = call.Caller().id, .player = ToMatchPlayer(call, call.Caller())});
    // Pairs each account with the three after it, so 1,000 accounts give 2,994 matches, because
    // the last three lack partners. All share one document, while the random end time and the
    // replay of 10,000 hex digits differ by row.
    store.Run(
        "INSERT INTO matches (id, player_one, player_two, ended_at, version, document, replay, closed_at)"
        " SELECT hex(randomblob(12)), one.id, other.id, ?1 - abs(random()) % (90 * 24 * 3600), ?2, ?3,"
        " hex(randomblob(5000)), 0 FROM accounts AS one JOIN accounts AS other"
        " ON other.rowid BETWEEN one.rowid + 1 AND one.rowid + 3",
        {call.now, engine::The<engine::Application>().Version(), engine::ToJson(match)});
    for (const auto& entry : Schedule().entries) {
        if (entry.eventType != "GameEvent") continue;
        const int id = engine::ParseNumber<int>(entry.parameters.at("definitionId")).value_or(0);
        const meta::ETeamType team = call.database.gameEventDatabase->GetDefinition(id)->teamType;
        if (team == meta::ETeamType::PLAYER) continue;
        // The recursion yields the ages 0 to 51, counted back from the current round: if that is
        // 60, rounds 60 to 9 are filled. The remainder picks another fifth each time, rowids 5,
        // 10, 15 at age 0 and 4, 9, 14 at age 1. The team column depends on the team type: empty
        // for GLOBAL, else the country, the clan or the account itself.
        store.Run(
            "WITH RECURSIVE rounds(age) AS (SELECT 0 UNION ALL SELECT age + 1 FROM rounds WHERE age < 51)"
            " INSERT INTO event_scores (event, team, account, score) SELECT ?1 || '-' || (?2 - age),"
            " CASE ?3 WHEN 'GLOBAL' THEN '' WHEN 'LOCAL' THEN country WHEN 'CLAN' THEN clan ELSE id END,"
            " id, 1 + abs(random()) % 100 FROM rounds JOIN accounts ON (accounts.rowid + age) % 5 = 0",
            {entry.eventId, FindRound(entry, call.now)->number, engine::EnumName(team)});
    }
}

// Measures only the server: envelope, handler, database and answer.
template<class MakeRequest> void Serve(benchmark::State& state, FilledServer& filled, MakeRequest make) {
    std::vector<double> times;
    for (auto _ : state) {
        // Preparing a request may move the clock or rewrite tables, which must not count.
        state.PauseTiming();
        const backend::HttpRequest request = make(filled.AnyClient());
        state.ResumeTiming();
        const auto start = std::chrono::steady_clock::now();
        if (filled.server.Handle(request).status != 200) return state.SkipWithError("refused");
        // Single times are kept because the library reports only an average, which would hide a
        // rare slow request.
        times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::sort(times);
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["slowest_ms"] = times.back();  // the embedded server blocks a frame for this time
    state.SetItemsProcessed(state.iterations());
}

void ServerLogin(benchmark::State& state) {
    Serve(state, FilledServer::With(state.range(0)),
          [](TestClient& client) { return client.Request(routes.login, {.userId = client.userId}); });
}
BENCHMARK(ServerLogin)->Arg(100)->Arg(100'000)->UseRealTime()->Unit(benchmark::kMicrosecond);

void ServerRanking(benchmark::State& state) {
    FilledServer& filled = FilledServer::With(state.range(0));
    // Gives every account a random score from 1 to 20,000 before the measurement, so the ranking
    // has something to sort.
    filled.server.WithAccount(filled.AnyClient().userId, [](Call& call) {
        call.store.Run("UPDATE accounts SET score = 1 + abs(random()) % 20000");
    });
    Serve(state, filled, [](TestClient& client) {
        return client.Request(routes.getTopPlayerList, {{"global", "", "100"}});
    });
}
BENCHMARK(ServerRanking)->Arg(100)->Arg(100'000)->UseRealTime()->Unit(benchmark::kMicrosecond);

// Fifteen minutes pass between two victories, so that nearly every player has a ticket.
void ServerMatchReward(benchmark::State& state) {
    // Static, because the servers outlive a call of this function: a second call must go on from
    // the last time and not jump back. 96 requests make one day.
    static engine::DateTime now = engine::DateTime::FromParts(2027, 1, 1);
    FilledServer& filled = FilledServer::With(state.range(0));
    int modeId = 0;
    filled.server.WithAccount(filled.AnyClient().userId,
                              [&](Call& call) { modeId = call.database.gameModeDatabase->pvpGameMode->Id(); });
    Serve(state, filled, [&](TestClient& client) {
        client.server->SetTime(now = now + engine::TimeSpan::FromMinutes(15));
        return client.Request(routes.offlineMatchReward,
                              {"Bot", modeId, {.heroLevel = 1}, {.winnerId = client.userId}});
    });
}
BENCHMARK(ServerMatchReward)->Arg(100)->Arg(100'000)->UseRealTime()->Unit(benchmark::kMicrosecond);

// Many requests of one player to the embedded server.
void ServerEmbedded(benchmark::State& state) {
    // Works only because the benchmark is registered with the argument 1: ServerMatchReward then
    // asks for the same server and finds it with checkpoints postponed.
    FilledServer::With(1).server.PostponeCheckpoints();
    ServerMatchReward(state);
}
BENCHMARK(ServerEmbedded)->Arg(1)->Iterations(2000)->UseRealTime()->Unit(benchmark::kMicrosecond);

// The first request of a month ranks all players of the last area, and all others wait for it.
void ServerSeasonEnd(benchmark::State& state) {
    int month = 0;
    Serve(state, FilledServer::With(state.range(0)), [&](TestClient& client) {
        // Restores the state before a season's end, so that each iteration meets the full ranking
        // again. Adding the rowid gives every account a different score above the reset score.
        client.server->WithAccount(client.userId, [](Call& call) {
            call.store.Run("DELETE FROM season_places");
            call.store.Run("UPDATE accounts SET area = ?, score = ? + rowid",
                           {call.database.Endgame().Id(), call.database.SeasonResetScore()});
        });
        // Five iterations use January to May 2030; more than twelve would run out of months.
        client.server->SetTime(engine::DateTime::FromParts(2030, ++month, 1));
        return client.Request(routes.getUser);
    });
}
BENCHMARK(ServerSeasonEnd)->Arg(100'000)->Iterations(5)->UseRealTime()->Unit(benchmark::kMillisecond);

// With 10,000 accounts, the median may be at most three times that with 1,000.
void ServerYearLogin(benchmark::State& state) {
    Serve(state, FilledServer::AfterYear(state.range(0)),
          [](TestClient& client) { return client.Request(routes.login, {.userId = client.userId}); });
}
BENCHMARK(ServerYearLogin)->Arg(1000)->Arg(10'000)->Iterations(300)->UseRealTime()->Unit(benchmark::kMillisecond);

void ServerYearEvents(benchmark::State& state) {
    Serve(state, FilledServer::AfterYear(state.range(0)),
          [](TestClient& client) { return client.Request(routes.getActiveEvents, {}); });
}
BENCHMARK(ServerYearEvents)->Arg(1000)->Arg(10'000)->Iterations(300)->UseRealTime()->Unit(benchmark::kMillisecond);

// After a restart of the server, all games come back to the chat at once: each tells its status, and asks for those of
// its player's ten friends. Nobody else is served meanwhile.
void ServerChatReturn(benchmark::State& state) {
    FilledServer& filled = FilledServer::AfterYear(state.range(0));
    std::map<std::string, std::vector<std::string>> friends;
    // Maps each account id to the tags of its friends, read in one query before anything is
    // measured.
    filled.server.WithAccount(filled.AnyClient().userId, [&](Call& call) {
        for (const Store::Row& row : call.store.Run("SELECT id, friend FROM accounts JOIN friends ON player = tag"))
            friends[row.Text(0)].push_back(row.Text(1));
    });
    const engine::Clock clock;
    sdk::LocalNetwork network(clock);
    std::vector<std::unique_ptr<sdk::ILink>> links;
    for (const TestClient& client : filled.clients) {
        backend::HttpRequest request = client.RawRequest(routes.getUser, "");
        request.path = backend::NetworkTypes::PATH_CHAT;
        auto ends = network.Connect();
        // The server takes its end of the connection through the callback; the device end stays
        // here.
        const int status = filled.server.OpenLink(request, [&] { return std::move(ends.server); });
        if (status != 200) return state.SkipWithError("refused");
        for (const sdk::chat::ToServer& message : std::initializer_list<sdk::chat::ToServer>{
                 sdk::chat::SetStatus{10}, sdk::chat::Watch{friends[client.userId]}}) {
            // The messages are only queued at this point, so that the measured update finds those
            // of all players at once.
            ends.device->Send(sdk::Encode(message));
        }
        // Keeps the device ends alive, as otherwise each would be destroyed at the end of its
        // pass, before the update.
        links.push_back(std::move(ends.device));
    }
    for (auto _ : state) filled.server.Update();
}
// A single iteration, because a second update would no longer find the whole queue waiting.
BENCHMARK(ServerChatReturn)->Arg(1000)->Arg(10'000)->Iterations(1)->Unit(benchmark::kMillisecond);

}
}
