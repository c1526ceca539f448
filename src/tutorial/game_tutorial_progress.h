#pragma once

#include <string>
#include <vector>

namespace quintara::tutorial {

// The parts of the tutorial that somebody has finished, as a binary record.
struct GameTutorialProgressVO {
    static void Transfer(auto& bytes, auto& progress) {
        bytes(progress.tutorialVersion, progress.finishedTutorialKeys);
    }

    std::string tutorialVersion;
    std::vector<std::string> finishedTutorialKeys;  // each once
};

}
