#pragma once

#include <functional>
#include <memory>

#include "meta/rewards/results/result_flow_widget.h"
#include "meta/rewards/sequence_steps.h"

namespace quintara::meta {

class AsyncHeroAnchorUI;

// Starts something that takes a set time. Without `finish`, which puts it into its final look, it cannot be skipped.
class TimedStep : public DelayStep {
public:
    TimedStep(float seconds, std::function<void()> start, std::function<void()> finish = nullptr)
        : DelayStep(seconds, finish != nullptr),
          start(std::move(start)),
          finish(std::move(finish)) {}

    void StartStep() override {
        DelayStep::StartStep();
        start();
    }
    bool Skip() override {
        if (finish) finish();
        return DelayStep::Skip();
    }

private:
    std::function<void()> start, finish;
};

// A page that plays a sequence, with the player's hero on it. A tap skips what may be skipped. Its animator has the
// parameter "IsVisible" and the state "Hidden".
class SequencedResultWidget : public ResultFlowWidget, public engine::IPerFrame {
public:
    static void Describe(engine::Description<SequencedResultWidget>& d);

    using ResultFlowWidget::Hide;
    using ResultFlowWidget::Show;
    void HideInstantly() override;
    void OnClicked() override;
    void OnFrame() override;

protected:
    void InitializeWidget() override;
    void Show() override;
    void Hide() override { animator->SetBool("IsVisible", false); }

    void SetSteps(Sequencer::Steps steps);
    virtual void OnSequenceFinished() { OnShown(); }

    engine::Ref<engine::Animator> animator;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;  // all pages share it, and each takes it to its own container
    engine::Ref<engine::SceneObject> heroAnchorContainer;

private:
    std::unique_ptr<Sequencer> sequencer;
};

}
