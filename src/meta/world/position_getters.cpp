/*
 * Finds the place on the map where a reward was earned, in two steps. RewardPositionGetter picks a
 * getter that holds only an id, and GetPosition later resolves it against the current world.
 * PositionFinder needs an overload for each alternative of the variant, or std::visit does not
 * compile.
 */
#include "meta/world/position_getters.h"

#include "match/modes/game_mode.h"
#include "meta/world/area/area_world_widget.h"
#include "player/shared/reward.h"

namespace quintara::meta {

PositionGetter RewardPositionGetter(const player::Reward& reward) {
    using enum player::EConditionType;
    // The state before the reward counts, because the reward may have moved the player on. A win
    // on stage 12 that leads to stage 13 still starts at 12.
    const player::AreaWorldState& before = reward.previousProfileState.worldState;
    switch (reward.conditionType) {
        case NONE:
        case QUEST:
        case AD_REWARD_CHEST:
        case SEASON_END_REWARD:
            return MapSlotPositionGetter{reward.GetDetail(player::ERewardDetails::MapSlotId, 0)};
        case MATCH_REWARD:
            // A match reward without a match type counts as a PvP match and so points to the
            // stage.
            if (reward.GetDetail(player::ERewardDetails::MatchType, match::EMatchTypes::PvPMatch) ==
                match::EMatchTypes::BossMatch) {
                return BossPositionGetter{before.areaId};
            }
            return MapStagePositionGetter{before.stageId};
        case OPPONENT_REWARD:
            return MapStagePositionGetter{before.stageId};
        case WIN_COUNT_REWARD:
            return WinCountWidgetPositionGetter();
        default:
            return FixedPositionGetter();
    }
}

namespace {

struct PositionFinder {
    static engine::Vector2 Of(const engine::Component* place) {
        return place ? static_cast<engine::Vector2>(place->GetTransform().Position()) : engine::Vector2();
    }

    engine::Vector2 operator()(MapStagePositionGetter stage) const { return Of(lookUp.GetStage(stage.stageId)); }
    engine::Vector2 operator()(BossPositionGetter boss) const { return Of(lookUp.GetBoss(boss.areaId)); }
    engine::Vector2 operator()(MapSlotPositionGetter slot) const { return Of(lookUp.GetSlot(slot.slotId)); }
    engine::Vector2 operator()(FixedPositionGetter fixed) const { return fixed.position; }
    engine::Vector2 operator()(WinCountWidgetPositionGetter) const { return Of(winCountIconAnchor); }

    const AreaWorldLookUp& lookUp;
    const engine::Transform* winCountIconAnchor;
};

}

engine::Vector2 MapRewardStepPositionGetter::GetPosition() const {
    // worldWidget must be set even for a fixed position, since its look-up is fetched before the
    // visit.
    return std::visit(PositionFinder{worldWidget->WorldLookUp(), winCountIconAnchor.Get()}, getter);
}

}
