/*
 * Queues scorings and shows them one after the other. The front of the deque is the entry on the
 * screen; it stays there until the animator enters its Hidden state, when OnHidden removes it and
 * shows the next. New points for an action that is already queued are merged into its entry
 * instead.
 */
#include "meta/events/view/match_game_event_score_widget.h"

#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "engine/random.h"
#include "engine/transform.h"
#include "match/view/hear.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

static auto& ScoreLog() { return core::Logger<MatchGameEventScoreWidget>(); }

void MatchGameEventScoreWidget::Describe(engine::Description<MatchGameEventScoreWidget>& d) {
    using D = MatchGameEventScoreWidget;
    d.Base<AWidget>().Fields<&D::rotation, &D::rotationNode, &D::animator, &D::scoreTxt, &D::descTxt>();
}

void MatchGameEventScoreWidget::InitializeWidget() {
    // The text component and this widget share scoreText, so ShowFirst just changes the number and
    // has the text refreshed.
    scoreTxt->SetText(scoreText);
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateEntered, "Hidden",
                              engine::Bind<&MatchGameEventScoreWidget::OnHidden>(this));
    match::Hear<GameEventScoreReceivedSignal>(this, &MatchGameEventScoreWidget::PlayScoring);
}

void MatchGameEventScoreWidget::PlayScoring(const GameEventScoring& scoring) {
    for (GameEventScoring& waiting : scorings) {
        // TryMerge both tests and merges. With A at 10 on the screen and B at 5 behind it, 3 more
        // for B make that entry 8, and A is not restarted.
        if (!waiting.action.TryMerge(scoring.action)) continue;
        waiting.score = backend::rules::Sum(waiting.score, scoring.score);
        const bool isShown = &waiting == &scorings.front();
        ScoreLog().LogDebug(isShown ? "Merged new action with active one" : "Merged new action with QUEUED one");
        if (isShown) ShowFirst();
        return;
    }
    ScoreLog().LogDebug(scorings.empty() ? "No prev action -> new." : "Added mew action to queue");
    scorings.push_back(scoring);
    // A single entry means that nothing was queued before, so no OnHidden would come to start it.
    if (scorings.size() == 1) ShowFirst();
}

void MatchGameEventScoreWidget::OnHidden() {
    // An empty deque must be left alone, because pop_front needs an element.
    if (scorings.empty()) return;
    scorings.pop_front();
    ScoreLog().LogDebug("Finished.");
    if (scorings.empty()) return;
    ScoreLog().LogDebug("Show enqueued scoring.");
    ShowFirst();
}

void MatchGameEventScoreWidget::ShowFirst() {
    scoreText->SetNumber(scorings.front().score);
    scoreTxt->UpdateText();
    descTxt->SetText(scorings.front().description);
    const float angle = engine::The<engine::Random>().Float(rotation.x, rotation.y);
    rotationNode->SetLocalRotation(engine::Quaternion::FromAngles({0, 0, angle}));
    animator->SetTrigger("Show");
}

}
