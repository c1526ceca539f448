#pragma once

#include "player/shared/event_appearance.h"
#include "toolbox/scene/hierarchy.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Holds one picture of a game event.
class EventVisualWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<EventVisualWidget>& d) {
        d.Base<AWidget>().Fields<&EventVisualWidget::applyVisualAdjustments>();
    }

    void SetVisual(const player::EventAppearanceDefinition& appearance,
                   const player::AEventVisualFactoryDefinition* factory) {
        Clear();
        if (!factory) return;
        factory->Build(appearance, Object());
        if (!applyVisualAdjustments) return;
        for (player::IEventVisual* const visual : Object().GetAllBelow<player::IEventVisual>())
            visual->Configure(appearance);
    }
    void Clear() { toolbox::DestroyChildren(Object()); }

private:
    bool applyVisualAdjustments = true;  // gives the picture the event's own icon and colours
};

// Marks a badge in authored data.
class EventBadgeWidget : public engine::WithoutFields<EventBadgeWidget, ui::AWidget> {};

}
