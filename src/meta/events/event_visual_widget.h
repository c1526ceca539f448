#pragma once

#include "meta/events/event_appearance.h"
#include "toolbox/scene/hierarchy.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Holds one picture of a game event.
class EventVisualWidget : public engine::WithoutFields<EventVisualWidget, ui::AWidget> {
public:
    void SetVisual(const IEventAppearance& appearance, const IEventVisualFactory& factory) {
        Clear();
        factory.Build(appearance, Object());
    }
    void Clear() { toolbox::DestroyChildren(Object()); }
};

}
