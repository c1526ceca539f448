/*
 * Plays the animations of a menu hero and makes him react to taps. Single animations go through
 * PlayAnimationAndThenIdle, which checks the clip and queues the idle loop behind it.
 * TapableCharacterWidget starts a random action only from that idle loop.
 */
#include "meta/widgets/ui_spine_character.h"

#include "core/collections/list_tools.h"
#include "engine/world.h"

namespace quintara::meta {

void UISpineCharacter::Animations::Describe(engine::Description<Animations>& d) {
    using D = Animations;
    d.Field<&D::idle>("Idle")
        .Field<&D::victory>("Victory")
        .Field<&D::select>("Select")
        .Field<&D::levelUp>("LevelUp")
        .Field<&D::actions>("Actions");
}

void UISpineCharacter::Describe(engine::Description<UISpineCharacter>& d) {
    using D = UISpineCharacter;
    d.Base<match::HeroView>().Fields<&D::skeleton, &D::animations>().OptionalFields<&D::scaleNode>();
}

void UISpineCharacter::SetScale(float scale) {
    if (scaleNode) return scaleNode->SetLocalScale({scale, scale, scale});
    engine::Transform& own = skeleton->GetTransform();
    // Repeated calls add up here: from a scale of 1, two calls with 2 give 4, where a scale node
    // would stay at 2.
    own.SetLocalScale(own.LocalScale() * scale);
}

void UISpineCharacter::PlayAnimationAndThenIdle(std::string_view animationName) {
    if (!IsValidAnimation(animationName)) return;
    // Needed after StopAnimations, which leaves the figure disabled.
    SetAnimated(true);
    GetFigure().Play(animationName, false);
    if (IsValidAnimation(animations.idle)) GetFigure().Queue(animations.idle, true);
}

void UISpineCharacter::PlayRandomActionAnimation() {
    if (!animations.actions.empty()) PlayAnimationAndThenIdle(core::SelectRandomEntry(animations.actions));
}

void UISpineCharacter::StopAnimations() {
    // Idle is started before the figure is disabled, so that he does not stop in the middle of an
    // action.
    PlayIdleAnimation();
    SetAnimated(false);
}

void TapableCharacterWidget::Describe(engine::Description<TapableCharacterWidget>& d) {
    using D = TapableCharacterWidget;
    d.Base<AWidget>().OptionalFields<&D::character>().Call<&D::PlayRandomAnimation>("PlayRandomAnimation");
}

void TapableCharacterWidget::PlayRandomAnimation() {
    UISpineCharacter* const hero = character ? character.Get() : Object().GetBelow<UISpineCharacter>(false);
    // Taps during another animation are ignored, so it is not cut off.
    if (hero && hero->IsIdleAnimation()) hero->PlayRandomActionAnimation();
}

}
