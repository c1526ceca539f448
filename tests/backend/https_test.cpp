#include <fcntl.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include <fstream>

#include "backend/devices.h"
#include "engine/recorded_log.h"
#include "server/keys.h"

namespace quintara::backend {
namespace {

// The real quintara-server, on a free port of the loopback address.
class ServerProgram {
public:
    ServerProgram() { Start(); }
    ~ServerProgram() { Stop(); }

    void Start() {
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quintara-server";
        std::filesystem::remove(clientJson);
        id = fork();
        if (id < 0) throw engine::Error("Cannot start " + program);
        if (id == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);  // a test that crashes leaves no server behind
            dup2(open("/dev/null", O_WRONLY), STDOUT_FILENO);
            execl(program.c_str(), program.c_str(), "--data", folder.path.c_str(), "--host", "127.0.0.1", "--port",
                  port.c_str(), nullptr);
            _exit(1);
        }
        while (!exists(clientJson)) {
            if (waitpid(id, nullptr, WNOHANG) != 0) throw engine::Error("The server has ended");
            usleep(2000);
        }
        const std::string address = Config().address;
        port = address.substr(address.rfind(':') + 1);
    }

    int Stop() {
        int status = -1;
        if (id == 0) return status;
        kill(id, SIGTERM);
        waitpid(std::exchange(id, 0), &status, 0);
        return status;
    }

    ClientConfig Config() const {
        std::ifstream file(clientJson);
        ClientConfig config;
        engine::FromJson(config, std::string(std::istreambuf_iterator<char>(file), {}));
        return config;
    }

    const ScratchFolder folder;
    const std::filesystem::path clientJson = folder.path / "client.json";
    std::string port = "0";
    pid_t id = 0;
};

TEST(Https, AnAccountOutlivesARestartOfServerAndGame) {
    ServerProgram program;
    Devices devices(program.clientJson);
    const std::string tag = devices.Login().playerTag;
    devices.Await(Send(routes.setName, {"Maren", false}));
    for (const auto& file : std::filesystem::directory_iterator(program.folder.path)) {
        EXPECT_EQ(file.status().permissions() & ~std::filesystem::perms::owner_all, std::filesystem::perms::none)
            << file;
    }

    EXPECT_EQ(program.Stop(), 0);
    EXPECT_EQ(devices.AwaitFailure(Send(routes.getUser)).httpErrorCode, EHttpErrorCode::ServerNotReachable);
    program.Start();
    EXPECT_EQ(devices.Await(Send(routes.getUser)).tag, tag) << "the keys and the certificate are the same";
    devices.Restart();
    EXPECT_EQ(devices.Login().PlayerName(), "Maren");
}

TEST(Https, TheGameTrustsOnlyItsCertificateAndOnlyForItsHost) {
    const ServerProgram program, other;
    ClientConfig otherCertificate = program.Config(), otherHost = program.Config();
    otherCertificate.certificate = other.Config().certificate;
    otherHost.address = "https://localhost:" + program.port;
    for (const ClientConfig& config : {otherCertificate, otherHost}) {
        server::WritePrivateFile(other.clientJson, engine::ToJson(config));
        Devices devices(other.clientJson);
        const BackendException failure = devices.AwaitFailure(Send(routes.login, {}));
        EXPECT_EQ(failure.httpErrorCode, EHttpErrorCode::ServerNotReachable);
        EXPECT_THAT(failure.what(), testing::HasSubstr("certificate"));
    }
}

TEST(Https, TooLargeARequestIsRefused) {
    const RecordedLog log;
    const ServerProgram program;
    Devices devices(program.clientJson);
    devices.Login();
    const auto statusOf = [&](const auto& request) { return devices.AwaitFailure(request).httpStatusCode; };
    const std::string large(100'000, 'x');
    EXPECT_EQ(statusOf(Send(routes.updateCorvalAttributes, {large})), 413);
    EXPECT_EQ(statusOf(Send(routes.uploadReplay, {"no match", large})), 400) << "a replay may be that large";
    EXPECT_EQ(statusOf(Send(routes.uploadReplay, {"no match", std::string(4'000'000, 'x')})), 413);
    EXPECT_EQ(statusOf(Send(routes.version, {.pathSuffix = std::string(9000, 'x')})), 431);
    EXPECT_NO_THROW(devices.Await(Send(routes.getUser)));
}

}
}
