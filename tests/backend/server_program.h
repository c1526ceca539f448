/*
 * Runs the server as a child process of a test. Start forks, waits until the server has written
 * client.json and takes the port from there: the first run asks for port 0, which lets the system
 * choose, and later runs ask for the same port again. Data and error text stay in one scratch
 * folder, so they outlast a Stop followed by a Start.
 */
#pragma once

#include <fcntl.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <utility>

#include "backend/shared/client_config.h"
#include "scratch_folder.h"

namespace quintara::backend {

// The real quintara-server, on a free port of the loopback address. Nobody reads its standard output, which must not
// end it.
class ServerProgram {
public:
    ServerProgram() { Start(); }
    ~ServerProgram() { Stop(); }

    static std::string Path() {
        return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quintara-server";
    }

    void Start() {
        const std::string program = Path();
        // A file left by an earlier run would end the wait below before the new server is ready.
        std::filesystem::remove(clientJson);
        id = fork();
        if (id < 0) throw engine::Error("Cannot start " + program);
        if (id == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);  // ends the server if the test crashes
            int unreadPipe[2];
            // With the read end closed, a write to standard output raises SIGPIPE, or fails if
            // that signal is ignored.
            if (pipe(unreadPipe) == 0 && close(unreadPipe[0]) == 0) dup2(unreadPipe[1], STDOUT_FILENO);
            dup2(open(errors.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600), STDERR_FILENO);
            execl(program.c_str(), program.c_str(), "--data", folder.path.c_str(), "--host", "127.0.0.1", "--port",
                  port.c_str(), nullptr);
            // Reached only if execl fails. _exit skips the exit handlers that the child has
            // inherited from the test.
            _exit(1);
        }
        while (!exists(clientJson)) {
            // waitpid gives 0 while the server is running. Without this check the loop would never
            // end after a failed start.
            if (waitpid(id, nullptr, WNOHANG) != 0) throw engine::Error("The server has ended: " + Errors());
            usleep(2000);
        }
        const std::string address = Config().address;
        port = address.substr(address.rfind(':') + 1);
    }

    // Returns the raw status from waitpid, or -1 if no server is running.
    int Stop() {
        int status = -1;
        // Must return here, because kill with id 0 would signal the test's own process group.
        if (id == 0) return status;
        kill(id, SIGTERM);
        waitpid(std::exchange(id, 0), &status, 0);
        return status;
    }

    ClientConfig Config() const {
        ClientConfig config;
        engine::FromJson(config, Read(clientJson));
        return config;
    }
    std::string Errors() const { return Read(errors); }  // what it has written to standard error

    // Declared before the paths, which are built from it.
    const ScratchFolder folder;
    const std::filesystem::path clientJson = folder.path / "client.json", errors = folder.path / "errors";
    std::string port = "0";
    pid_t id = 0;

private:
    static std::string Read(const std::filesystem::path& path) {
        std::ifstream file(path);
        return {std::istreambuf_iterator<char>(file), {}};
    }
};

}
