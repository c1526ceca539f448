/*
 * Starts a server process, creates accounts for it and opens matches between pairs of linked
 * players. One thread then plays the due turns of all these players, while a second sends probes
 * through an extra match and times their arrival. Accounts come first, because each link is
 * dialled with the headers of an account's request. The server's processor time is taken as a
 * difference over the measurement, its memory once at the end.
 */
#include <benchmark/benchmark.h>
#include <sys/resource.h>
#include <time.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <thread>

#include "backend/server_program.h"
#include "backend/shared/room_events.h"
#include "sdk/rooms/room_messages.h"
#include "sdk/rooms/socket_link.h"
#include "sdk/rooms/wire.h"
#include "server/test_server.h"

// Measures the real quintara-server with many simultaneous matches, over TLS on loopback. Each player sends the same as
// a game: a handshake every half second and a ping every second.
namespace quintara::rooms_bench {

using namespace sdk::messages;
using namespace std::chrono_literals;
using Stopwatch = std::chrono::steady_clock;

constexpr auto turnTime = 500ms, measuredTime = 20'000ms, probeInterval = 10ms;
constexpr int arenaModeId = 1;

struct Account {
    backend::HttpRequest credentials;
    backend::MatchRequest request;
};

struct Player {
    Player(const backend::ClientConfig& config, const Account& account)
        : link(sdk::DialSocket({config.address, "/rooms", config.certificate, account.credentials.headers})) {}

    void Send(const ToServer& message) { link->Send(sdk::Encode(message)); }

    // 24 bytes of fixed fields and two actions
    void SendHandshake() { Send(sdk::RoomCall{124, "TransmitHandshakeRPC", {sdk::CustomValue{4, engine::Bytes(80)}}}); }

    // Drops all messages of other types on the way, so callers must await messages in the order in
    // which they arrive. Receive can return nothing, in which case the loop asks again; a link
    // that has ended throws instead of waiting forever.
    template<class Message> void Await() {
        while (!link->HasEnded()) {
            const auto bytes = link->Receive();
            if (bytes && std::holds_alternative<Message>(sdk::Decode<ToClient>(*bytes))) return;
        }
        throw engine::Error("A link has ended");
    }

    void PlayDueTurn() {
        if (Stopwatch::now() < nextTurn) return;
        // Counts from the planned time and not from now, so a late call doesn't shift the rhythm:
        // a turn due at 10.0 s but played at 10.3 s is followed by one at 10.5 s.
        nextTurn += turnTime;
        while (link->Receive()) continue;
        if (link->HasEnded()) throw engine::Error("A link has ended");
        SendHandshake();
        // Every second turn of 500 ms gives one ping per second.
        if (++turns % 2 == 0) Send(Ping{});
    }

    std::unique_ptr<sdk::ILink> link;
    Stopwatch::time_point nextTurn;
    int turns = 0;
};

// Opens the server's folder directly in this process, and logs in a new client for each account.
// This local server is gone when the function returns, before any player dials.
std::vector<Account> MakeAccounts(backend::ServerProgram& program, int count) {
    server::Server server(program.folder.path);
    std::vector<Account> accounts;
    while (std::ssize(accounts) < count) {
        server::TestClient client(server);
        const backend::BackendUser user = client.Login();
        accounts.push_back({client.Request(server::routes.getUser), {user.id, user.heroList[0].heroDefinitionId}});
    }
    return accounts;
}

// Adds the two players of a new match.
void OpenMatch(const backend::ClientConfig& config, const Account* accounts, std::vector<Player>& players) {
    const backend::EventEnvelope envelope(config.keys.roomEvents);
    const ToServer requests[] = {Create{"lobby", {.properties = {{backend::RoomKeys::gameModeId, arenaModeId}}}},
                                 JoinRandom{"lobby", 2}};
    // The first player creates the room and waits until it has joined before the second asks for a
    // random one, which would otherwise have none to find.
    for (const int seat : {0, 1}) {
        Player& player = players.emplace_back(config, accounts[seat]);
        player.Send(requests[seat]);
        player.Send(Raise{backend::RoomEvents::pvpMatchRequest, envelope.Seal(accounts[seat].request.ToObject())});
        player.Await<Joined>();
        // A random start within the first half second spreads the turns, or the players would send
        // in bursts.
        player.nextTurn = Stopwatch::now() + std::chrono::microseconds(std::rand() % 500'000);
    }
    players.back().Await<sdk::RoomEvent>();
}

// Returns the sorted times from sending a handshake until the opponent has received it, in milliseconds.
std::vector<double> MeasureDelays(std::vector<Player>& match) {
    std::vector<double> delays;
    for (const auto end = Stopwatch::now() + measuredTime; Stopwatch::now() < end;) {
        // The players swap roles before each probe, so both directions are measured in turn and
        // match[0] is the sender each time.
        std::swap(match[0], match[1]);
        const auto sent = Stopwatch::now();
        match[0].SendHandshake();
        match[1].Await<sdk::RoomCall>();
        delays.push_back(std::chrono::duration<double, std::milli>(Stopwatch::now() - sent).count());
        // The next probe leaves only after the last has arrived and this pause is over. With a
        // delay of 2 ms, 20 s give at most about 1,670 probes.
        std::this_thread::sleep_for(probeInterval);
    }
    std::ranges::sort(delays);
    return delays;
}

// This clock covers all threads of the process, so it can advance faster than real time.
double CpuSecondsOf(pid_t process) {
    clockid_t clock{};
    timespec used{};
    if (clock_getcpuclockid(process, &clock) != 0 || clock_gettime(clock, &used) != 0) throw engine::Error("No clock");
    return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) * 1e-9;
}

double ResidentMegabytesOf(pid_t process) {
    double size = 0, residentPages = 0;
    // The first number is the whole address space and is only skipped; the second counts resident
    // pages. 25,000 pages of 4096 bytes give 102.4 MB.
    std::ifstream("/proc/" + std::to_string(process) + "/statm") >> size >> residentPages;
    return residentPages * getpagesize() / 1e6;
}

// The delay is measured with an additional match on its own thread.
void MatchesOnOneServer(benchmark::State& state) {
    // Every player needs a socket of its own, over a thousand with 500 matches, so the soft limit
    // is raised to the hard one before any are opened.
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);

    const int playerCount = 2 * static_cast<int>(state.range(0));
    backend::ServerProgram program;
    const backend::ClientConfig config = program.Config();
    const std::vector<Account> accounts = MakeAccounts(program, playerCount + 2);
    std::vector<Player> players, probes;
    const auto playDueTurns = [&] { std::ranges::for_each(players, &Player::PlayDueTurn); };
    for (int first = 0; first < playerCount; first += 2) {
        OpenMatch(config, &accounts[first], players);
        // Players of matches that are already open must keep up their turns while the others are
        // still being connected.
        playDueTurns();
    }
    OpenMatch(config, &accounts[playerCount], probes);

    for (auto _ : state) {
        const double cpuBefore = CpuSecondsOf(program.id);
        // The probes belong to the new thread and the players to this one, so neither needs a
        // lock. If a turn throws, the future's destructor still waits for the thread before the
        // probes are destroyed.
        auto measured = std::async(std::launch::async, [&] { return MeasureDelays(probes); });
        while (measured.wait_for(100us) != std::future_status::ready) playDueTurns();
        const std::vector<double> delays = measured.get();
        // 100 stands for one fully used core: 5 s of processor time within the 20 s give 25, and
        // several busy threads can exceed 100.
        state.counters["core_%"] = 100 * (CpuSecondsOf(program.id) - cpuBefore) / (measuredTime / 1.0s);
        state.counters["memory_MB"] = ResidentMegabytesOf(program.id);
        state.counters["delay_median_ms"] = delays[delays.size() / 2];
        // The delays are sorted, so of 1,600 the one at index 1584 is taken.
        state.counters["delay_99%_ms"] = delays[delays.size() * 99 / 100];
    }
}
// With 0, only the probed match runs, which gives the delay of an idle server for comparison.
BENCHMARK(MatchesOnOneServer)->Arg(0)->Arg(500)->Iterations(1)->Unit(benchmark::kSecond);

}
