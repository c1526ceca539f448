/*
 * Recomputes a uniform scale for the target whenever this object's rectangle changes.
 */
#include "ui/widgets/shrink_to_height.h"

#include <algorithm>

#include "engine/scene_object.h"

namespace quintara::ui {

void ShrinkToHeight::Describe(engine::Description<ShrinkToHeight>& d) {
    d.Base<Component>().Fields<&ShrinkToHeight::target, &ShrinkToHeight::fullHeight>();
}

void ShrinkToHeight::OnRectChanged() {
    // With a fullHeight of 200, a height of 150 gives 0.75, while 300 is capped at 1.
    const float scale = std::min(GetTransform().Size().y / fullHeight, 1.0f);
    target->SetLocalScale({scale, scale, 1});
}

}
