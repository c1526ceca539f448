/*
 * Turns an arrow to match the force on the local player's grid. The start of the match and each
 * change of a force both lead to Turn, which reads the current force from the model, so it does
 * not matter which signal came or for whom.
 */
#include "match/view/hud/grid_force_indicator.h"

#include <cmath>
#include <numbers>
#include "engine/scene_object.h"
#include "match/engine/match_signals.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_signals.h"
#include "match/modes/game_mode.h"
#include "match/players/player_model.h"
#include "match/view/hear.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

void MatchGridForceIndicatorWidget::Describe(engine::Description<MatchGridForceIndicatorWidget>& d) {
    using D = MatchGridForceIndicatorWidget;
    d.Base<AWidget>().Fields<&D::rotationTarget, &D::lerpDuration, &D::lerpEase>().Field<&D::rotationAxis>(
        "RotationAxis");
}

void MatchGridForceIndicatorWidget::InitializeWidget() {
    Hear<MatchStartedSignal>(this, &MatchGridForceIndicatorWidget::Turn);
    Hear<GridForceChangedSignal>(this, &MatchGridForceIndicatorWidget::Turn);
}

void MatchGridForceIndicatorWidget::Turn() {
    const int player = GetService<PlayerService>()->GetLocalPlayer()->MatchPlayerId();
    const GridVector force = GetModel<GridForceModel>()->GetGridForce(player);
    // Measured from "up"; 0 without a force.
    const float angle = std::atan2(-static_cast<float>(force.x), static_cast<float>(force.y));
    // A force of (1, 0) gives -90 degrees and (0, -1) a half turn. The tween begins at the present
    // rotation, so a change in mid-turn continues from where the arrow stands.
    tweener.Start(rotationTarget->LocalRotation(),
                  engine::Quaternion::AboutAxis(rotationAxis, angle * 180 / std::numbers::pi_v<float>), lerpDuration,
                  engine::Bind<&engine::Transform::SetLocalRotation>(rotationTarget.Get()), {.ease = lerpEase});
}

}
