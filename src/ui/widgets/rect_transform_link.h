#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::ui {

// Moves its object to the one with a given tag, whose anchored position is taken as a point on the screen.
class RectTransformLink : public engine::Component {
public:
    static void Describe(engine::Description<RectTransformLink>& d);

protected:
    void OnStarted() override;

private:
    std::string linkTag = "undefined";
};

}
