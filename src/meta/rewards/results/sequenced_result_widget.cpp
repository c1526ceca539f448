/*
 * Plays a page's steps and ties them to its animator. SetSteps must come before Show, which starts
 * the sequencer; OnFrame then moves it on, and its end calls OnSequenceFinished. Hiding is
 * complete when the animator enters "Hidden", which calls OnHidden.
 */
#include "meta/rewards/results/sequenced_result_widget.h"

#include "engine/time.h"
#include "engine/world.h"
#include "meta/widgets/async_hero_anchor.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void SequencedResultWidget::Describe(engine::Description<SequencedResultWidget>& d) {
    using D = SequencedResultWidget;
    d.Base<ResultFlowWidget>().Fields<&D::animator, &D::heroAnchor, &D::heroAnchorContainer>();
}

void SequencedResultWidget::InitializeWidget() {
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateEntered, "Hidden",
                              engine::Bind<&SequencedResultWidget::OnHidden>(this));
}

void SequencedResultWidget::SetSteps(Sequencer::Steps steps) {
    sequencer = std::make_unique<Sequencer>(std::move(steps));
    sequencer->OnSequenceFinished.Add(engine::Bind(this, [this](Sequencer&) { OnSequenceFinished(); }));
}

void SequencedResultWidget::Show() {
    heroAnchor->Object().SetParent(heroAnchorContainer.Get(), false);
    heroAnchor->GetTransform().SetLocalPosition({});
    animator->SetBool("IsVisible", true);
    sequencer->Start();
}

void SequencedResultWidget::HideInstantly() {
    // The callback has to go first: Play leads to "Hidden", whose event calls OnHidden and would
    // start the next page again.
    ResultFlowWidget::HideInstantly();
    Hide();
    animator->Play("Hidden");
}

void SequencedResultWidget::OnClicked() {
    if (sequencer) sequencer->SkipSteps();
}

void SequencedResultWidget::OnFrame() {
    if (sequencer) sequencer->Update(engine::The<engine::Clock>().DeltaTime());
}

}
