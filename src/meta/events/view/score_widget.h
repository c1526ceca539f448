#pragma once

#include <memory>
#include <vector>

#include "engine/animation/animator.h"
#include "toolbox/views/progress_bar.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Divides a bar into equal parts.
class SegmentationWidget : public engine::Component {
public:
    static void Describe(engine::Description<SegmentationWidget>& d);

    int Segments() const { return static_cast<int>(segments.size()); }
    void SetSegments(int count);
    void ClearSegments() { SetSegments(0); }

private:
    engine::Ref<engine::SceneObject> container, segmentPrefab;
    std::vector<engine::Ref<engine::SceneObject>> segments;
};

// Shows the player's level in a game event, counted from 0, and the score within that level. The caller starts the two
// routines on this widget.
class ScoreWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ScoreWidget>& d);

    void SetSegmentsEnabled(bool value) { useSegments = value; }  // shows a segment for each point, not numbers
    void SetLevel(int level);
    void Set(int level, int score, int requiredScore, bool isMaxed);
    void SetScore(int score, int requiredScore, bool isMaxed);

    engine::Routine TransitScore(int level, int startScore, int endScore, int requiredScore, bool isMaxed);
    engine::Routine AnimateLevelUp(int prevLevel, int prevRequiredScore, int newLevel, int requiredScore);

protected:
    void InitializeWidget() override;

private:
    void SetScoreText(int score, int requiredScore);
    void Event_SwitchLevel() { waitingForLevelSwitch = false; }

    float scoreLerpDuration = 1, postLevelUpDuration = 1;  // in seconds
    engine::Ref<engine::Animator> animator;
    engine::Ref<toolbox::ProgressBar> scoreProgressBar;
    engine::Ref<engine::SceneObject> scoreLabelVisuals;
    engine::Ref<ui::LocalizedTextComponent> scoreTxt, levelTxt, levelUpLevelTxt;
    engine::Ref<SegmentationWidget> segmentationWidget;

    const std::shared_ptr<ui::LocalizedNumber> scoreNumberText = std::make_shared<ui::LocalizedNumber>(0);
    const std::shared_ptr<ui::LocalizedNumber> maxScoreNumberText = std::make_shared<ui::LocalizedNumber>(0);
    engine::RoutineHandle counting;
    bool waitingForLevelSwitch = false;
    bool useSegments = false;
};

}
