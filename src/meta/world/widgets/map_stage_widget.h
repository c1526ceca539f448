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
// All functions take points counted from the start of the stage. The text adds those of all earlier stages.
class MapStageWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MapStageWidget>& d);

    // `boss`: whether the stage's area has a boss.
    void SetStage(const player::StageDefinition& definition, int stageNumber, bool lastStage, bool boss);
    const player::StageDefinition* Stage() const { return stage; }
    void Clear();  // called before the widget returns to its pool; calls a waiting finishedCallback

    void SetState(EMapStageStates value, bool forceState = true);  // forceState: without an animation
    EMapStageStates StageState() const { return stageState; }
    void PlayUnlockAnimation() { PlayChange(EMapStageStates::Locked, EMapStageStates::Active); }
    void PlayLockAnimation() { PlayChange(EMapStageStates::Active, EMapStageStates::Locked); }
    void PlayFinishAnimation() { PlayChange(EMapStageStates::Active, EMapStageStates::Finished); }
    void UpdateHero(const player::Hero& hero);  // only has an effect on the active stage

    // Both stop a running animation of the points, without calling its callback.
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
    engine::Ref<toolbox::MeshCircle> stageProgressBarPreload;  // behind the bar; shows the final value
    engine::Color lossColor{1, 0.5f, 0.5f, 1}, gainColor{0.65f, 0.9f, 1, 1}, maxedColor{1, 0.9f, 0.4f, 1};
    engine::Ref<engine::Animator> animator;
    engine::Ref<AsyncHeroAnchor2D> heroAnchor;
    int maxFillPercent = 60;  // the part of the circle that a complete stage fills

    const player::StageDefinition* stage = nullptr;
    EMapStageStates stageState = EMapStageStates::Unknown;
    bool hasBoss = false, isLastStage = false;
    engine::RoutineHandle pointAnimation;
    engine::Callback<> onPointsArrived;
};

}
