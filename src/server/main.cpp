#include <sys/resource.h>
#include <sys/stat.h>

#include <charconv>
#include <cstdio>
#include <functional>
#include <optional>
#include <span>

#include "backend/shared/client_config.h"
#include "server/https_certificate.h"
#include "server/https_listener.h"
#include "server/keys.h"
#include "server/server.h"

namespace quintara::server {
namespace {

constexpr char help[] = R"(quintara-server --data FOLDER --host NAME [--port N] [--listen ADDRESS]

  --data FOLDER       where accounts, keys and the certificate are kept; it is made if it is missing
  --host NAME         the name or IP address by which games reach this machine
  --port N            0 takes any free port (8443)
  --listen ADDRESS    where to listen, if not on the addresses of --host: 0.0.0.0

The server writes FOLDER/client.json. Give it to the players, who start the game with --server client.json.

quintara-server --data FOLDER, with one of these, changes a player and quits. The server may be running.

  --grant TAG LEVEL         make the player DEFAULT, TESTER or DEVELOPER
  --ban TAG                 keep the player out of the game; --unban TAG lets him in again
  --refund TAG TRANSACTION  take back the currencies of a purchase; the store's receipt names the transaction
)";

struct Options {
    std::filesystem::path folder;
    std::string host, listenAddress;
    int port = 8443;
    std::function<void(Server&)> changePlayer;  // null to serve
    bool isHelpWanted = false;
};

int ReadPort(std::string_view text) {
    std::uint16_t port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    if (error != std::errc() || end != text.data() + text.size()) throw engine::Error("--port needs 0 to 65535");
    return port;
}

Options ReadOptions(std::span<char*> arguments) {
    Options options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string option = arguments[i];
        const auto value = [&]() -> std::string {
            if (++i == arguments.size()) throw engine::Error(option + " needs a value");
            return arguments[i];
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
            const std::string tag = value(), level = value();
            options.changePlayer = [=](Server& server) { server.SetAccountLevel(tag, level); };
        } else if (option == "--ban" || option == "--unban") {
            options.changePlayer = [tag = value(), isBanned = option == "--ban"](Server& server) {
                server.SetBanned(tag, isBanned);
            };
        } else if (option == "--refund") {
            const std::string tag = value(), transactionId = value();
            options.changePlayer = [=](Server& server) { server.Refund(tag, transactionId); };
        } else if (option == "--help") {
            return {.isHelpWanted = true};
        } else {
            throw engine::Error("There is no option '" + option + "'; see --help");
        }
    }
    if (options.folder.empty()) throw engine::Error("--data is missing; see --help");
    if (options.host.empty() && !options.changePlayer) throw engine::Error("--host is missing; see --help");
    return options;
}

void ChangePlayer(const Options& options) {
    if (!exists(options.folder / "backend.db"))
        throw engine::Error("There is no backend in " + options.folder.string());
    Server server(options.folder);
    server.FollowDeviceClock();
    options.changePlayer(server);
    std::puts("Done.");
}

// Each player in a room holds a socket, and the usual limit is 1,024 open files.
void AllowManySockets() {
    rlimit files{};
    if (getrlimit(RLIMIT_NOFILE, &files) != 0) return;
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

void Serve(const Options& options) {
    AllowManySockets();
    std::optional<HttpsListener> listener;  // outlives the server, whose links run on it
    Server server(options.folder);
    server.FollowDeviceClock();
    const auto [certificate, privateKey] = LoadCertificate(options.folder, options.host);
    listener.emplace(
        HttpsSettings{.listenAddress = options.listenAddress.empty() ? options.host : options.listenAddress,
                      .port = options.port,
                      .certificate = certificate,
                      .privateKey = privateKey,
                      .maxHeaderBytes = Server::maxHeaderBytes,
                      .maxBodyBytes = Server::MaxBodyBytes,
                      .handle = std::bind_front(&Server::Handle, &server),
                      .openLink = std::bind_front(&Server::OpenLink, &server),
                      .update = std::bind_front(&Server::Update, &server)});

    const bool isIpv6 = options.host.find(':') != std::string::npos;
    const std::string address =
        "https://" + (isIpv6 ? "[" + options.host + "]" : options.host) + ":" + std::to_string(listener->Port());
    const auto clientJson = options.folder / "client.json";
    WritePrivateFile(clientJson, engine::ToJson(backend::ClientConfig{address, server.Keys(), certificate}));
    std::printf("Serving %s. Games start with --server %s\n", address.c_str(), clientJson.c_str());
    std::fflush(stdout);
    listener->Run();
}

}
}

int main(int count, char** arguments) {
    using namespace quintara::server;
    umask(077);  // the database is nobody else's business
    try {
        const Options options = ReadOptions({arguments + 1, arguments + count});
        if (options.isHelpWanted)
            std::fputs(help, stdout);
        else if (options.changePlayer)
            ChangePlayer(options);
        else
            Serve(options);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
