/*
 * Runs programs as child processes and collects their exit codes and output without waiting for
 * them. Start connects a pipe to the child's standard output and adds an entry to the running
 * list; Watch checks the entries and schedules itself again until none are left.
 */
#include "sdk/desktop_programs.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <utility>

namespace quintara::sdk {

bool DesktopPrograms::Start(const Arguments& arguments, OnEnded onEnded) {
    int output[2];
    // Close-on-exec keeps the pipe out of other children, while the duplicate made for standard
    // output stays open. Non-blocking mode keeps the later read from stalling the game.
    if (pipe2(output, O_CLOEXEC | O_NONBLOCK) != 0) return false;
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_adddup2(&files, output[1], STDOUT_FILENO);
    posix_spawn_file_actions_addopen(&files, STDERR_FILENO, "/dev/null", O_WRONLY, 0);

    std::vector<char*> pointers;
    for (const std::string& argument : arguments) pointers.push_back(const_cast<char*>(argument.c_str()));
    pointers.push_back(nullptr);
    pid_t process = 0;
    const bool hasStarted = posix_spawnp(&process, pointers[0], &files, nullptr, pointers.data(), environ) == 0;
    posix_spawn_file_actions_destroy(&files);
    // The child has its own copy of the writing end; keeping this one would use up a descriptor
    // with each start.
    close(output[1]);
    if (!hasStarted) {
        close(output[0]);
        return false;
    }
    running.push_back({process, output[0], std::move(onEnded)});
    Watch();
    return true;
}

void DesktopPrograms::Watch() {
    if (isWatching || running.empty()) return;
    isWatching = true;
    Later([this] {
        isWatching = false;
        for (Running& each : std::exchange(running, {})) {  // a callback may start another one
            int status = 0;
            if (waitpid(each.process, &status, WNOHANG) == 0) {
                running.push_back(std::move(each));
                continue;
            }
            char text[256];  // enough for the tools that the game uses
            const ssize_t length = read(each.output, text, sizeof(text));
            close(each.output);
            // A program ended by a signal gives -1. A failed read also has a negative length and
            // gives an empty text.
            each.onEnded(WIFEXITED(status) ? WEXITSTATUS(status) : -1, std::string(text, length > 0 ? length : 0));
        }
        Watch();
    });
}

}
