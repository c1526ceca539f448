/*
 * Carries colours and a material from described fields over to the Label on the same object. Both
 * classes do this in OnFieldsSet, which the setters of TextColorLerpAnimator call too, so a change
 * from code shows at once.
 */
#include "ui/effects/text_animators.h"

#include "engine/scene_object.h"
#include "engine/ui/label.h"

namespace quintara::ui {

void TextColorLerpAnimator::Describe(engine::Description<TextColorLerpAnimator>& d) {
    using D = TextColorLerpAnimator;
    d.Base<Component>().Fields<&D::lerpProgress, &D::startColor, &D::endColor>();
}

void TextColorLerpAnimator::OnFieldsSet() {
    if (auto* const label = Object().Get<engine::Label>()) label->SetColor(Lerp(startColor, endColor, lerpProgress));
}

void TextMaterialAnimator::Describe(engine::Description<TextMaterialAnimator>& d) {
    d.Base<Component>().Fields<&TextMaterialAnimator::material, &TextMaterialAnimator::color>();
}

void TextMaterialAnimator::OnFieldsSet() {
    auto* const label = Object().Get<engine::Label>();
    if (!label) return;
    if (material) label->SetMaterial(material);
    // Unlike the material, the colour has no value for "unchanged": it replaces the label's own.
    label->SetColor(color);
}

}
