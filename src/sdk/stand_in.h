#pragma once

#include <functional>
#include <string>

#include "engine/callback.h"

// The external services of a phone are replaced by stand-ins here, which send nothing to other machines. There is one
// of each per world: engine::The<sdk::HelpDesk>(). The game uses them only through the wrappers in platform/. Tests set
// their public fields to make them fail.
namespace quintara::sdk {

class StandIn : public virtual engine::Living {
protected:
    // Calls `answer` at the start of the next frame, so that no callback runs inside the call that caused it.
    void Later(std::function<void()> answer) const;
};

struct ServiceError {
    int code = 0;
    std::string description;
};

// Translates the texts of the stand-ins. The game sets the function; without it the keys are shown.
struct Translator {
    std::function<std::string(const std::string& key)> translate;
};
std::string Translate(const std::string& key);

}
