#pragma once

#include <functional>
#include <memory>

#include "meta/rewards/results/result_flow_widget.h"
#include "meta/rewards/sequence_steps.h"

namespace quintara::meta {

class AsyncHeroAnchorUI;

// Starts something and waits for a fixed time. A skip calls `finish`, which shows the final state. Without `finish`,
// the step can't be skipped.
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

// A page that shows the player's hero and plays a sequence. A tap skips the steps that can be skipped. Its animator has
// the parameter "IsVisible" and the state "Hidden".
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
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;  // shared by all pages; each one moves it to its own container
    engine::Ref<engine::SceneObject> heroAnchorContainer;

private:
    std::unique_ptr<Sequencer> sequencer;
};

}
