#pragma once

#include "engine/animation/animator.h"
#include "player/area_definitions.h"
#include "toolbox/views/procedural_meshes.h"
#include "ui/effects/effects.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
class Hero;
}

namespace quintara::meta {

class AsyncHeroAnchor2D;

enum class EMapStageStates { Unknown = -1, Locked, Active, Finished };

// A stage on the map: its number and name, and on the active one the player's hero and his points.
//
// Callers count points from the start of the stage. The player reads them with those of all earlier stages added.
class MapStageWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MapStageWidget>& d);

    // "boss": its area has one.
    void SetStage(const player::StageDefinition& definition, int stageNumber, bool lastStage, bool boss);
    const player::StageDefinition* Stage() const { return stage; }
    void Clear();  // for its next use; who waits for its points is told that they have arrived

    void SetState(EMapStageStates value, bool forceState = true);  // forced: without a transition
    EMapStageStates StageState() const { return stageState; }
    void PlayUnlockAnimation() { PlayChange(EMapStageStates::Locked, EMapStageStates::Active); }
    void PlayLockAnimation() { PlayChange(EMapStageStates::Active, EMapStageStates::Locked); }
    void PlayFinishAnimation() { PlayChange(EMapStageStates::Active, EMapStageStates::Finished); }
    void UpdateHero(const player::Hero& hero);  // nothing on a stage that is not active

    // Both end a running animation of the points without its callback.
    void SetCurrentStagePoints(int stagePoints);
    void AnimateStagePoints(bool isLoss, int previousAmount, int newAmount, engine::Callback<> finishedCallback);

private:
    void PlayChange(EMapStageStates from, EMapStageStates to);
    engine::Routine ExecuteStagePointAnimation(bool isLoss, int previousAmount, int newAmount);
    void StopPointAnimation();
    void ShowStagePoints(int stagePoints);
    void UpgradeProgressText(int stagePoints);
    bool GetIsMaxed(int stagePoints) const { return hasBoss ? stagePoints >= stage->points : isLastStage; }
    int GetFillPercent(float stagePoints) const;

    engine::Ref<ui::LocalizedTextComponent> stageNumberTxt, stageNameTxt, stageProgressTxt;
    ui::TMP_MaterialColor unmaxedMaterial, maxedMaterial;
    engine::Ref<toolbox::MeshCircle> stageProgressBar;
    engine::Ref<toolbox::MeshCircle> stageProgressBarPreload;  // behind the bar: where it is heading
    engine::Color lossColor{1, 0.5f, 0.5f, 1}, gainColor{0.65f, 0.9f, 1, 1}, maxedColor{1, 0.9f, 0.4f, 1};
    engine::Ref<engine::Animator> animator;
    engine::Ref<AsyncHeroAnchor2D> heroAnchor;
    int maxFillPercent = 60;  // of the circle, for a complete stage

    const player::StageDefinition* stage = nullptr;
    EMapStageStates stageState = EMapStageStates::Unknown;
    bool hasBoss = false, isLastStage = false;
    engine::RoutineHandle pointAnimation;
    engine::Callback<> onPointsArrived;
};

}
