#pragma once

#include "player/shared/event_appearance.h"
#include "toolbox/scene/hierarchy.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Holds one picture of a game event.
class EventVisualWidget : public engine::WithoutFields<EventVisualWidget, ui::AWidget> {
public:
    void SetVisual(const player::EventAppearanceDefinition& appearance,
                   const player::AEventVisualFactoryDefinition* factory) {
        Clear();
        if (!factory) return;
        factory->Build(appearance, Object());
        for (player::IEventVisual* const visual : Object().GetAllBelow<player::IEventVisual>())
            visual->Configure(appearance);
    }
    void Clear() { toolbox::DestroyChildren(Object()); }
};

}
