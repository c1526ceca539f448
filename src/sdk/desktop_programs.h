#pragma once

#include <sys/types.h>

#include <string>
#include <vector>

#include "sdk/stand_in.h"

namespace quintara::sdk {

// Starts desktop tools as separate processes, without a shell, and checks once per frame whether they have ended. Their
// standard error is discarded.
class DesktopPrograms : public StandIn {
public:
    using Arguments = std::vector<std::string>;          // the first names the program
    using OnEnded = engine::Callback<int, std::string>;  // with the exit code and the standard output

    bool Start(const Arguments& arguments, OnEnded onEnded = nullptr);  // false when there is no such program

private:
    struct Running {
        pid_t process;
        int output;  // file descriptor from which its standard output is read
        OnEnded onEnded;
    };

    void Watch();

    std::vector<Running> running;
    bool isWatching = false;
};

}
