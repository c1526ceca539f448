/*
 * Declares a component that connects an authored emote to an anchor; both types are only
 * forward-declared, so code that uses their members needs their headers.
 */
#pragma once

#include "engine/component.h"
#include "engine/ref.h"

namespace quintara::match {
class EmoteAnchor;
}
namespace quintara::player {
class EmoteDefinition;
}

namespace quintara::meta {

// Loads an authored emote into an anchor.
class EmoteAnchorSetter : public engine::Component {
public:
    static void Describe(engine::Description<EmoteAnchorSetter>& d);

protected:
    void OnCreated() override;

private:
    const player::EmoteDefinition* emote = nullptr;
    engine::Ref<match::EmoteAnchor> anchor;
    bool isStill = false;
};

}
