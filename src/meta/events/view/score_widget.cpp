/*
 * Shows the progress within a level as a bar with either numbers or segments, and animates its
 * changes. Set puts the whole widget into a given state at once; TransitScore and AnimateLevelUp
 * are routines that begin with such a state and move on from it. SetScore and the counting routine
 * share SetScoreText, which looks at the number of segments, so these must be in place before a
 * score is set.
 */
#include "meta/events/view/score_widget.h"

#include <algorithm>
#include <cmath>

#include "toolbox/routines/routines.h"

namespace quintara::meta {

void SegmentationWidget::Describe(engine::Description<SegmentationWidget>& d) {
    d.Base<Component>().Fields<&SegmentationWidget::container, &SegmentationWidget::segmentPrefab>();
}

void SegmentationWidget::SetSegments(int count) {
    // Keeps the present segments if their number is right; otherwise all of them are rebuilt.
    if (count == Segments()) return;
    for (const auto& segment : std::exchange(segments, {})) engine::Destroy(segment.Get());
    for (int i = 0; i < count; ++i) {
        engine::SceneObject& segment = engine::Instantiate(*segmentPrefab, container.Get());
        segment.SetActive(true);
        segments.push_back(&segment);
    }
}

void ScoreWidget::Describe(engine::Description<ScoreWidget>& d) {
    using D = ScoreWidget;
    d.Base<AWidget>()
        .Fields<&D::scoreLerpDuration, &D::postLevelUpDuration, &D::animator, &D::scoreProgressBar>()
        .Fields<&D::scoreLabelVisuals, &D::scoreTxt, &D::levelTxt, &D::levelUpLevelTxt, &D::segmentationWidget>()
        .Call<&D::Event_SwitchLevel>("Event_SwitchLevel");
}

void ScoreWidget::InitializeWidget() {
    scoreTxt->SetKey("label_score_eventDialog", scoreNumberText, maxScoreNumberText);
}

void ScoreWidget::SetLevel(int level) { levelTxt->SetText(ui::LocalizedNumber(level + 1)); }

void ScoreWidget::Set(int level, int score, int requiredScore, bool isMaxed) {
    // A count that is still running would overwrite the new score in its next step.
    StopRoutine(counting);
    SetLevel(level);
    segmentationWidget->SetSegments(useSegments ? requiredScore : 0);
    scoreLabelVisuals->SetActive(!useSegments);
    SetScore(score, requiredScore, isMaxed);
}

// If no points are required, the bar is full, which also avoids a division by zero. Otherwise 30
// of 120 gives 0.25, and a score above the required one gives more than 1.
static float Fraction(float score, int requiredScore) {
    return requiredScore > 0 ? score / static_cast<float>(requiredScore) : 1;
}

void ScoreWidget::SetScore(int score, int requiredScore, bool isMaxed) {
    SetScoreText(score, requiredScore);
    scoreProgressBar->SetProgress(Fraction(static_cast<float>(score), requiredScore), isMaxed);
}

// The last level of an event goes on counting when it is complete.
void ScoreWidget::SetScoreText(int score, int requiredScore) {
    if (segmentationWidget->Segments() > 1) return;
    scoreNumberText->SetNumber(std::min(score, requiredScore));
    maxScoreNumberText->SetNumber(requiredScore);
    scoreTxt->UpdateText();
}

engine::Routine ScoreWidget::TransitScore(int level, int startScore, int endScore, int requiredScore, bool isMaxed) {
    Set(level, startScore, requiredScore, false);
    const auto show = [this, requiredScore, isMaxed](float score) {
        const float rounded = std::nearbyint(score);
        // Segments fill as wholes: at 1.6 of 4 points the bar stands at 2/4, while without
        // segments it glides through 0.4.
        scoreProgressBar->SetProgress(Fraction(useSegments ? rounded : score, requiredScore), isMaxed);
        SetScoreText(static_cast<int>(rounded), requiredScore);
    };
    counting = StartRoutine(
        toolbox::Routines::Lerp(static_cast<float>(startScore), static_cast<float>(endScore), scoreLerpDuration, show));
    co_await engine::Finished(counting);
}

engine::Routine ScoreWidget::AnimateLevelUp(int prevLevel, int prevRequiredScore, int newLevel, int requiredScore) {
    Set(prevLevel, prevRequiredScore, prevRequiredScore, false);
    levelUpLevelTxt->SetText(ui::LocalizedNumber(newLevel + 1));
    // Set before the trigger, so that a call of Event_SwitchLevel cannot come first and get lost.
    // Until that call the old level stays on show with a full bar.
    waitingForLevelSwitch = true;
    animator->SetTrigger("LevelUp");
    const auto hasSwitched = [this] { return !waitingForLevelSwitch; };
    co_await engine::Until(hasSwitched);
    Set(newLevel, 0, requiredScore, false);
    co_await engine::Seconds(postLevelUpDuration);
}

}
