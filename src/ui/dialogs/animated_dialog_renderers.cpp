/*
 * Plays a dialog's opening and closing with a tween, with the states of an animator, or with clips
 * that call back. Open and Close only start the motion. FinishOpen or FinishClose follows later,
 * from the tween's completion callback, from OnStateEventOccured or from an event in a clip, so an
 * animator without the named states or a clip without its event never reports that it is done.
 */
#include "ui/dialogs/animated_dialog_renderers.h"

#include <limits>

namespace quintara::ui {

using engine::Vector3;

void DialogRenderer::Describe(engine::Description<DialogRenderer>& d) {
    d.Base<Component>().Field<&DialogRenderer::OnOpened>("onOpened").Field<&DialogRenderer::OnClosed>("onClosed");
}

namespace {

// Used instead of zero, because a transform that is scaled by exactly zero cannot be inverted.
constexpr float almostNothing = 0.0001f;

}

void TweenDialogRenderer::Describe(engine::Description<TweenDialogRenderer>& d) {
    using D = TweenDialogRenderer;
    d.Base<DialogRenderer>().Fields<&D::scaleNode, &D::duration, &D::ease>();
}

void TweenDialogRenderer::Open() {
    // Opening starts from the small scale whatever the node has now, while Close shrinks from the
    // current scale, which may still be below 1.
    scaleNode->SetLocalScale({almostNothing, almostNothing, almostNothing});
    ScaleTo(1, engine::Bind<&TweenDialogRenderer::FinishOpen>(this));
}

void TweenDialogRenderer::Close() { ScaleTo(almostNothing, engine::Bind<&TweenDialogRenderer::FinishClose>(this)); }

void TweenDialogRenderer::ScaleTo(float scale, engine::Callback<> whenDone) {
    tweener.Start(scaleNode->LocalScale(), Vector3{scale, scale, scale}, duration,
                  engine::Bind<&engine::Transform::SetLocalScale>(scaleNode.Get()),
                  {.ease = ease, .onCompleted = std::move(whenDone)});
}

void AnimatorDialogRenderer::Describe(engine::Description<AnimatorDialogRenderer>& d) {
    using D = AnimatorDialogRenderer;
    d.Base<DialogRenderer>().Fields<&D::openState, &D::closedState, &D::animator>();
}

void AnimatorDialogRenderer::SetIsOpen(bool isOpen) {
    // This is the smallest positive normal float, not a negative number, so the steps add
    // practically no time to the animation.
    constexpr float smallestStep = std::numeric_limits<float>::min();
    animator->SetBool("IsOpen", isOpen);
    // Makes the animation start in this frame.
    for (const float step : {smallestStep, 0.0f, smallestStep}) animator->Advance(step);
}

void AnimatorDialogRenderer::OnStateEventOccured(toolbox::EAnimatorStateEventTypes eventType, int stateHash) {
    if (eventType != toolbox::EAnimatorStateEventTypes::StateEntered) return;
    if (stateHash == engine::StateHash(openState)) FinishOpen();
    if (stateHash == engine::StateHash(closedState)) FinishClose();
}

void AnimationEventDialogRenderer::Describe(engine::Description<AnimationEventDialogRenderer>& d) {
    using D = AnimationEventDialogRenderer;
    d.Base<DialogRenderer>()
        .Fields<&D::animator, &D::visibilityBoolParameter>()
        .Call<&D::Event_OnDialogOpened>("Event_OnDialogOpened")
        .Call<&D::Event_OnDialogClosed>("Event_OnDialogClosed");
}

}
