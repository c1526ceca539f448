#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::tutorial {

// Marks a part of a screen, so that a tutorial finds it.
class TutorialComponent : public engine::Component {
public:
    static void Describe(engine::Description<TutorialComponent>& d) {
        d.Base<Component>().Fields<&TutorialComponent::identifier>();
    }
    const std::string& Identifier() const { return identifier; }

private:
    std::string identifier;
};

}
