/*
 * Places its object once, at the start, on the object with the given tag. It does not follow that
 * object afterwards.
 */
#include "ui/widgets/rect_transform_link.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/world.h"

namespace quintara::ui {

using engine::The;

void RectTransformLink::Describe(engine::Description<RectTransformLink>& d) {
    d.Base<Component>().Field<&RectTransformLink::linkTag>("LinkTag");
}

void RectTransformLink::OnStarted() {
    const auto all = The<engine::SceneSystem>().FindAllActive<engine::Transform>();
    // If several active objects have the tag, the first one found is used. If there is none, this
    // object stays where it is.
    const auto found = std::ranges::find(all, linkTag, [](const auto* each) { return each->Object().tag; });
    if (found == all.end()) return engine::Log::Warning("No object has the tag '{0}'", linkTag);
    engine::Vector3 place = (*found)->Position();
    if (auto* const canvas = The<engine::SceneSystem>().FindActive<engine::Canvas>()) {
        // The canvas's view turns the anchored position into world space, but the depth is still
        // that of the tagged object. Without an active canvas, its world position is taken as it
        // is.
        const auto onScreen = canvas->Root().GetView().ToWorld((*found)->AnchoredPosition());
        place = {onScreen.x, onScreen.y, place.z};
        engine::Log::Message("'{0}' is linked to ({1}, {2})", Object().name, place.x, place.y);
    }
    GetTransform().SetPosition(place);
}

}
