/*
 * Measures text so that a list cell can be given a fitting height.
 */
#include "social/feed/scaling_text_field.h"

#include "engine/scene_object.h"

namespace quintara::social {

void ScalingTextField::Describe(engine::Description<ScalingTextField>& d) {
    d.Base<Component>().Fields<&ScalingTextField::messageTxt, &ScalingTextField::verticalTextPadding>();
}

engine::Vector2 ScalingTextField::GetRequiredSize(const std::string& text, int fixedAxis, float fixedSize) const {
    // Only a fixed x size sets the wrapping width; otherwise the component's current width does.
    // The padding is added to the height alone.
    const float width = fixedAxis == 0 ? fixedSize : messageTxt->GetTransform().Size().x;
    const engine::Vector2 size = engine::MeasureText(text, messageTxt->TextComponent().Style(), width);
    return {size.x, size.y + verticalTextPadding};
}

}
