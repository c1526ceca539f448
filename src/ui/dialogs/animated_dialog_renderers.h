#pragma once

#include <string>

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "toolbox/animation/animation_events.h"
#include "ui/dialogs/dialog_renderer.h"

namespace quintara::ui {

// Scales a part of the dialog up when it opens.
class TweenDialogRenderer : public DialogRenderer {
public:
    static void Describe(engine::Description<TweenDialogRenderer>& d);
    void Open() override;
    void Close() override;

private:
    void ScaleTo(float scale, engine::Callback<> whenDone);

    engine::Ref<engine::Transform> scaleNode;
    float duration = 0.5f;
    engine::Ease ease = engine::Ease::OutExpo;
    engine::Tween tweener;
};

// Sets the "IsOpen" parameter of the animator on its object. It has finished when the animator enters `openState` or
// `closedState`.
class AnimatorDialogRenderer : public DialogRenderer, public toolbox::IAnimationStateEventListener {
public:
    static void Describe(engine::Description<AnimatorDialogRenderer>& d);
    void Open() override { SetIsOpen(true); }
    void Close() override { SetIsOpen(false); }
    void OnStateEventOccured(toolbox::EAnimatorStateEventTypes eventType, int stateHash) override;

private:
    void SetIsOpen(bool isOpen);

    std::string openState = "Open", closedState = "Closed";
    engine::Ref<engine::Animator> animator;
};

// Sets a parameter of an animator. The clips call an operation when they are finished.
class AnimationEventDialogRenderer : public DialogRenderer {
public:
    static void Describe(engine::Description<AnimationEventDialogRenderer>& d);
    void Open() override { animator->SetBool(visibilityBoolParameter, true); }
    void Close() override { animator->SetBool(visibilityBoolParameter, false); }

private:
    void Event_OnDialogOpened() { FinishOpen(); }
    void Event_OnDialogClosed() { FinishClose(); }

    engine::Ref<engine::Animator> animator;
    std::string visibilityBoolParameter;
};

}
