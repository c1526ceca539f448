#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::ui {

// Goes to where the object with a tag says: its anchored position counts as a point of the screen.
class RectTransformLink : public engine::Component {
public:
    static void Describe(engine::Description<RectTransformLink>& d);

protected:
    void OnStarted() override;

private:
    std::string linkTag = "undefined";
};

}
