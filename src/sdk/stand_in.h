#pragma once

#include <functional>
#include <string>

#include "engine/callback.h"

// The outside services of a phone are stand-ins here, which send nothing off the machine. A world has one of each,
// engine::The<sdk::HelpDesk>(). The game reaches them only through their wrappers in platform/. Tests set their public
// fields to make them fail.
namespace quintara::sdk {

class StandIn : public virtual engine::Living {
protected:
    // Runs at the start of the next frame: no answer arrives inside the call that caused it.
    void Later(std::function<void()> answer) const;
};

struct ServiceError {
    int code = 0;
    std::string description;
};

// Gives the stand-ins their texts in the player's language. The game sets the function; without it they show keys.
struct Translator {
    std::function<std::string(const std::string& key)> translate;
};
std::string Translate(const std::string& key);

}
