#pragma once

#include <sys/types.h>

#include <string>
#include <vector>

#include "sdk/stand_in.h"

namespace quintara::sdk {

// Starts tools of the desktop beside the game, without a shell, and hears of their end once a frame. What they print to
// standard error is lost.
class DesktopPrograms : public StandIn {
public:
    using Arguments = std::vector<std::string>;          // the first names the program
    using OnEnded = engine::Callback<int, std::string>;  // exit code and what it has printed

    bool Start(const Arguments& arguments, OnEnded onEnded = nullptr);  // false when there is no such program

private:
    struct Running {
        pid_t process;
        int output;  // the reading end of its standard output
        OnEnded onEnded;
    };

    void Watch();

    std::vector<Running> running;
    bool isWatching = false;
};

}
