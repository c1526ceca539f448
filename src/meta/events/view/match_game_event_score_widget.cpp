#include "meta/events/view/match_game_event_score_widget.h"

#include "backend/shared/rules.h"
#include "engine/random.h"
#include "engine/transform.h"
#include "match/view/hear.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void MatchGameEventScoreWidget::Describe(engine::Description<MatchGameEventScoreWidget>& d) {
    using D = MatchGameEventScoreWidget;
    d.Base<AWidget>().Fields<&D::rotation, &D::rotationNode, &D::animator, &D::scoreTxt, &D::descTxt>();
}

void MatchGameEventScoreWidget::InitializeWidget() {
    scoreTxt->SetText(scoreText);
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateEntered, "Hidden",
                              engine::Bind<&MatchGameEventScoreWidget::OnHidden>(this));
    match::Hear<GameEventScoreReceivedSignal>(this, &MatchGameEventScoreWidget::PlayScoring);
}

void MatchGameEventScoreWidget::PlayScoring(const GameEventScoring& scoring) {
    for (GameEventScoring& waiting : scorings) {
        if (!waiting.action.TryMerge(scoring.action)) continue;
        waiting.score = backend::rules::Sum(waiting.score, scoring.score);
        if (&waiting == &scorings.front()) ShowFirst();
        return;
    }
    scorings.push_back(scoring);
    if (scorings.size() == 1) ShowFirst();
}

void MatchGameEventScoreWidget::OnHidden() {
    if (scorings.empty()) return;
    scorings.pop_front();
    if (!scorings.empty()) ShowFirst();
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
