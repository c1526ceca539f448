/*
 * Turns the command line into Options, then either serves games over HTTPS until a signal arrives
 * or applies one change to a player and quits. The umask, the signal handling and the log handler
 * belong to the whole process, so main sets them before it opens any data. Serve holds the folder
 * lock while it runs; ChangePlayer takes none, so it can work beside a running server. Failures
 * travel as exceptions to main, which prints them and returns 1.
 */
#include <sys/resource.h>
#include <sys/stat.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <functional>
#include <optional>
#include <span>
#include <sstream>

#include "backend/shared/client_config.h"
#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "engine/text.h"
#include "sdk/game_services.h"
#include "server/folder_lock.h"
#include "server/https_certificate.h"
#include "server/https_listener.h"
#include "server/key_files.h"
#include "server/server.h"

namespace quintara::server {
namespace {

// The values in brackets are the defaults. They must agree with Options and ListenAddress.
constexpr char help[] = R"(quintara-server --data FOLDER --host NAME [--port N] [--listen ADDRESS]

  --data FOLDER       where accounts, keys and the certificate are kept; it is made if it is missing
  --host NAME         the name or IP address by which games reach this machine
  --port N            0 takes any free port (8443)
  --listen ADDRESS    where to listen (on all addresses of this machine, or for --host localhost on that alone)

The server writes FOLDER/client.json. Give it to the players, who start the game with --server client.json.

quintara-server --data FOLDER, with one of these, changes a player and quits. The server may be running.

  --grant TAG LEVEL         make the player DEFAULT, TESTER or DEVELOPER
  --ban TAG                 keep the player out of the game; --unban TAG lets him in again
  --forget-devices TAG      close the player's game to all devices, and write the file that opens it again
  --refund TAG TRANSACTION  take back the currencies of a purchase; the store's receipt names the transaction
)";

// Writes each warning, error and exception as one line to standard error.
class ErrorOutput : public engine::ILogHandler {
public:
    void Log(engine::ELogType type, std::string_view context, std::string_view format,
             std::span<const engine::FormatArgument> arguments) override {
        if (type == engine::ELogType::Log) return;
        // A text without arguments skips the formatting, so braces in it are printed as they are.
        Write(type, context, arguments.empty() ? std::string(format) : engine::Format(format, arguments));
    }
    void LogException(const std::exception& exception, std::string_view context) override {
        Write(engine::ELogType::Exception, context, engine::ExceptionText(exception));
    }

private:
    // The text may contain input from players, so line breaks are replaced to prevent forged log entries.
    static void Write(engine::ELogType type, std::string_view context, std::string_view text) {
        engine::Clock clock;
        clock.FollowDevice();
        std::string line = engine::Format("{0:yyyy-MM-dd HH:mm:ss} {1}: {2}{3}{4}", clock.LocalNow(), type, context,
                                          context.empty() ? "" : ": ", text);
        // Runs on the finished line, so the context and exception texts are covered too. The
        // parameter must be unsigned: where char is signed, the bytes of non-ASCII characters
        // would be negative and count as control characters. A line break becomes a space, while
        // the two bytes of an "é" stay.
        std::ranges::replace_if(
            line, [](unsigned char byte) { return byte < ' ' || byte == 0x7F; }, ' ');
        std::fprintf(stderr, "%s\n", line.c_str());
    }
};

void LogToStandardError() {
    // Its first call installs it as the engine's handler, so it must come before `SetHandler`.
    core::LogManager::Handler();
    engine::Log::SetHandler(std::make_shared<ErrorOutput>());
}

struct Options {
    std::filesystem::path folder;
    std::string host, listenAddress;
    int port = 8443;
    std::function<void(Server&, const std::filesystem::path& folder)> changePlayer;  // null: run the server
    bool isHelpWanted = false;
};

// The new platform account is written under the name by which the player's game finds it.
void ForgetDevices(const std::string& tag, Server& server, const std::filesystem::path& folder) {
    const std::string secret = server.ForgetDevices(tag);
    // The tag in the path keeps the files of several players apart. The umask set in main makes
    // the new folders private too.
    const auto file = folder / tag / sdk::GameServices::accountFile;
    create_directories(file.parent_path());
    WritePrivateFile(file, engine::ToJson(sdk::GameServices::Account{.secret = secret}));
    std::printf("Only %s opens the player's game now. Give it to him alone, for the data folder of his game.\n",
                file.c_str());
}

int ReadPort(std::string_view text) {
    const auto port = engine::ParseNumber<std::uint16_t>(text);
    if (!port) throw engine::Error("--port needs 0 to 65535");
    return *port;
}

// Goes through the arguments once. If a plain option is repeated, the last value counts, but a
// second change to a player is an error. The checks for missing options come after the loop, so
// --help works without --data and --host.
Options ReadOptions(std::span<char*> arguments) {
    Options options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string option = arguments[i];
        // Moves the loop's own index, so the loop goes on behind the value: for "--port 9000" at 0
        // and 1, it continues at 2. The next argument is taken whatever it looks like, even if it
        // starts with dashes.
        const auto value = [&]() -> std::string {
            if (++i == arguments.size()) throw engine::Error(option + " needs a value");
            return arguments[i];
        };
        const auto setChange = [&](auto change) {
            if (options.changePlayer) throw engine::Error("Change one player at a time");
            options.changePlayer = std::move(change);
        };
        if (option == "--data") {
            options.folder = value();
        } else if (option == "--host") {
            options.host = value();
        } else if (option == "--port") {
            options.port = ReadPort(value());
        } else if (option == "--listen") {
            options.listenAddress = value();
        } else if (option == "--grant") {
            // The declarators are evaluated from left to right, so the first value is the tag. As
            // arguments of one function call, the two reads would have no fixed order.
            const std::string tag = value(), level = value();
            // Captures copies, because the change runs in ChangePlayer, when these local variables
            // are gone.
            setChange([=](Server& server, const auto&) { server.SetAccountLevel(tag, level); });
        } else if (option == "--ban" || option == "--unban") {
            setChange([tag = value(), isBanned = option == "--ban"](Server& server, const auto&) {
                server.SetBanned(tag, isBanned);
            });
        } else if (option == "--forget-devices") {
            setChange(std::bind_front(&ForgetDevices, value()));
        } else if (option == "--refund") {
            const std::string tag = value(), transactionId = value();
            setChange([=](Server& server, const auto&) { server.Refund(tag, transactionId); });
        } else if (option == "--help") {
            return {.isHelpWanted = true};
        } else {
            throw engine::Error("There is no option '" + option + "'; see --help");
        }
    }
    if (options.folder.empty()) throw engine::Error("--data is missing; see --help");
    // Changing a player needs no host, because no address is published then.
    if (options.host.empty() && !options.changePlayer) throw engine::Error("--host is missing; see --help");
    return options;
}

void ChangePlayer(const Options& options) {
    // Checked before the Server is constructed, so a mistyped folder ends with a clear message.
    if (!exists(options.folder / "backend.db"))
        throw engine::Error("There is no backend in " + options.folder.string());
    Server server(options.folder, Server::EData::Unchecked);
    server.FollowDeviceClock();
    options.changePlayer(server, options.folder);
    std::puts("Done.");
}

// Seasons, timers and events depend on the clock. Computers without a clock battery start in 1970.
void CheckClock() {
    engine::Clock clock;
    clock.FollowDevice();
    if (clock.UtcNow() >= engine::DateTime::FromParts(2026, 1, 1)) return;
    throw engine::Error(engine::Format("The clock of this machine is wrong: {0:yyyy-MM-dd HH:mm}", clock.LocalNow()));
}

// Each player in a room needs a socket, but the usual limit is 1,024 open files. Raises the limit, and returns the new
// one.
std::size_t AllowManySockets() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // A process may raise its soft limit up to the hard one without special rights.
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
    return files.rlim_cur;
}

// An empty result means all addresses. The host name isn't resolved, because machines often resolve their own name to
// 127.0.1.1, and behind a router the address is the router's.
std::string ListenAddress(const Options& options) {
    // An explicit address wins. Otherwise a loopback host is also the address to listen on, so the
    // server can't be reached from other machines.
    if (!options.listenAddress.empty()) return options.listenAddress;
    const bool isLocal = options.host == "localhost" || options.host == "::1" || options.host.starts_with("127.");
    return isLocal ? options.host : "";
}

// The order matters. The lock comes first and is released last, so it covers the whole life of the
// Server. The listener is filled only after the Server exists, because its callbacks hold a plain
// pointer to it.
void Serve(const Options& options) {
    const FolderLock lock(options.folder);
    const std::size_t files = AllowManySockets();
    std::optional<HttpsListener> listener;  // declared before the server, because its links use the listener
    Server server(options.folder, Server::EData::CheckedFirst);
    server.FollowDeviceClock();
    const auto [certificate, privateKey] = LoadCertificate(options.folder, options.host);
    listener.emplace(
        HttpsSettings{.listenAddress = ListenAddress(options),
                      .port = options.port,
                      .certificate = certificate,
                      .privateKey = privateKey,
                      .maxSessions = std::min<std::size_t>(1000, files / 2),  // the other half is reserved for links
                      .maxHeaderBytes = Server::maxHeaderBytes,
                      .maxBodyBytes = Server::MaxBodyBytes,
                      .hasApiKey = std::bind_front(&Server::HasApiKey, &server),
                      .handle = std::bind_front(&Server::Handle, &server),
                      .openLink = std::bind_front(&Server::OpenLink, &server),
                      .update = std::bind_front(&Server::Update, &server)});

    // Colons in an IPv6 address would be confused with the one before the port, so the host ::1 is
    // written as [::1]. The port comes from the listener, because with --port 0 the system chooses
    // it.
    const bool isIpv6 = options.host.find(':') != std::string::npos;
    const std::string address =
        "https://" + (isIpv6 ? "[" + options.host + "]" : options.host) + ":" + std::to_string(listener->Port());
    const auto clientJson = options.folder / "client.json";
    std::ostringstream formerClient;
    // A missing file leaves the text empty, so it counts as different and is written below.
    formerClient << std::ifstream(clientJson).rdbuf();
    const std::string client = engine::ToJson(backend::ClientConfig{address, server.Keys(), certificate});
    // The file depends on the address, the keys and the certificate. If none has changed, it stays
    // untouched and the players can keep their copies. LoadKeys also falls back to the keys in it
    // when keys.json is lost.
    const bool isNew = client != formerClient.str();
    if (isNew) WritePrivateFile(clientJson, client);
    std::printf("Serving %s. Games start with --server %s\n", address.c_str(), clientJson.c_str());
    if (isNew) std::puts("This file is new. Give it to all players.");
    // Output to a pipe or file is buffered, and Run blocks, so without this the lines could stay
    // unseen until the server stops.
    std::fflush(stdout);
    listener->Run();
}

}
}

int main(int count, char** arguments) {
    using namespace quintara::server;
    umask(077);                     // only the owner may read the database
    std::signal(SIGPIPE, SIG_IGN);  // the reader of the output may end before the server
    LogToStandardError();
    try {
        const Options options = ReadOptions({arguments + 1, arguments + count});
        if (options.isHelpWanted) {
            std::fputs(help, stdout);
            return 0;
        }
        CheckClock();
        options.changePlayer ? ChangePlayer(options) : Serve(options);
        return 0;
    } catch (const std::exception& error) {
        // Goes to standard error with exit code 1, so scripts can tell a failed change from one
        // that printed "Done."
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
