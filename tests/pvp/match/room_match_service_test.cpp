#include "app/scenes/scenes.h"
#include "pvp/connection/photon_task.h"
#include "pvp/match/two_players.h"

namespace quintara::pvp {
namespace {

TEST(MatchService, StillReportsTheResultWhenThePlayerLeavesTheSceneAtOnce) {
    TwoPlayers game;
    Person& hasty = game.persons[1];
    ASSERT_TRUE(game.PassUntil(hasty, EPhase::Play));
    hasty.Links().SetDelay(0.3);
    ASSERT_TRUE(game.PassUntil(hasty, EPhase::Finish));
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu});
    game.Pass(0.2);
    ASSERT_FALSE(core::GlobalContext::Services().HasBinding<MatchService>());
    ASSERT_EQ(hasty.completions, 0);
    game.Pass(1);
    EXPECT_FALSE(backend::GetRoomClient().IsConnected());
    game.ExpectSoundEnd();
}

TEST(MatchService, LeavesTheRoomWhenTheMatchFailsSoThatTheOtherGetsABot) {
    TwoPlayers game;
    auto& [other, broken] = game.persons;
    ASSERT_TRUE(game.PassUntil([&] { return broken.hashes.size() > 2; }));
    GetSignal<match::MatchTickSignal>().AddListener([] { throw engine::Error("a broken rule"); });
    game.Pass(2.5);
    EXPECT_TRUE(broken.popup);
    EXPECT_TRUE(other.takeOverTime);
}

TEST(SelectDeckTask, KeepsThePlayersApartWhenTheJoinerLosesTheRoom) {
    TwoPlayers game;
    auto& [slow, joiner] = game.persons;
    ASSERT_TRUE(game.PassUntil(slow, EPhase::Deck));
    slow.Links().SetDelay(1);
    ASSERT_TRUE(game.PassUntil([&] { return joiner.phase == EPhase::Deck && PhotonTask::IsAnyRunning(); }));
    backend::GetRoomClient().LeaveRoom();
    ASSERT_TRUE(game.PassUntil(joiner, EPhase::Play));
    EXPECT_EQ(GetModel<match::PlayerModel>()->GetLocalPlayer()->PlayerProfile().PlayerTag(),
              player::LocalUser().playerTag);
    game.ExpectSoundEnd();
    EXPECT_EQ(joiner.opponent, EOpponent::Bot);
}

}
}
