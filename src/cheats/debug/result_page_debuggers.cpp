/*
 * Fills result pages with data authored in the debuggers' fields. The described fields supply the
 * input, and SetData passes it on when the base class shows the page. The active hero is looked
 * up, and the reward made up, at that moment.
 */
#include "cheats/debug/result_page_debuggers.h"

#include "player/game_state.h"
#include "player/hero.h"
#include "player/reward_definitions.h"

namespace quintara::cheats {

void MapProgressResultDebugger::Describe(engine::Description<MapProgressResultDebugger>& d) {
    using D = MapProgressResultDebugger;
    d.Base<AResultPageDebugger>().Fields<&D::mapProgressData, &D::heroRankUpData, &D::includeRankUp>();
}

void MapProgressResultDebugger::SetData(meta::MapProgressResultWidget& page) {
    // Replaces any authored hero, so the page follows a change of the active hero at the next
    // ShowWidget.
    mapProgressData.hero = player::LocalUser().heroStorage.ActiveHero();
    // The page gets rank-up data only if `includeRankUp` is set.
    page.SetData(mapProgressData, includeRankUp ? std::optional(heroRankUpData) : std::nullopt);
}

void ChestResultDebugger::Describe(engine::Description<ChestResultDebugger>& d) {
    d.Base<AResultPageDebugger>().Fields<&ChestResultDebugger::chestData>();
}

void OpponentRewardResultDebugger::Describe(engine::Description<OpponentRewardResultDebugger>& d) {
    using D = OpponentRewardResultDebugger;
    d.Base<AResultPageDebugger>().Fields<&D::definition, &D::rewardConfig>();
}

void OpponentRewardResultDebugger::SetData(meta::OpponentRewardResultWidget& page) {
    page.SetData({definition, cheats::DummyRewardCreator::Create(rewardConfig, player::LocalUser())});
}

}
