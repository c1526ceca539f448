/*
 * Checks that autoplay, started by a player who is ready for the area's boss, goes into a boss
 * match.
 */
#include "meta/menu/autoplay.h"

#include "match/modes/game_mode.h"
#include "meta/menu/menu_test.h"
#include "pvp/match_loader_signals.h"

namespace quintara::meta {
namespace {

using AutoplayTest = MenuTest;

TEST_F(AutoplayTest, TakesOnTheBossAtTheEndOfAnArea) {
    devices.Cheat("unlockBossStage");
    // The cap of 30 wins ends the loop even if the area never becomes ready.
    for (int wins = 0; wins < 30 && !player::LocalUser().IsReadyForAreaBossFight(); ++wins) devices.Cheat("winMatch");
    std::optional<match::EMatchTypes> type;
    core::GlobalContext::GetSignal<pvp::MatchIntroStartingSignal>().AddListener(
        [&](const auto& gameMode) { type = gameMode->MatchType(); });
    StartAutoplay(1);
    devices.RunUntil([&] { return type.has_value(); });
    EXPECT_EQ(type, match::EMatchTypes::BossMatch);
}

}
}
