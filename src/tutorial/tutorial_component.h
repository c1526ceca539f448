#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::tutorial {

// Marks an object so that tutorials can find it by an identifier.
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
