/*
 * Tests the room match service, typed room events and the deck selection when one side leaves,
 * fails or loses the room. TwoPlayers leaves the second person's device selected, so the tests act
 * on that device unless they choose another. They bring a match to a certain phase, disturb it,
 * let time pass and look at what the persons recorded.
 */
#include "pvp/match/room_match_service.h"
#include "app/scenes/game_scenes.h"
#include "pvp/connection/photon_event.h"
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
    // Shorter than the delay of the links, so the service is already gone while the result may
    // still be under way.
    game.Pass(0.2);
    ASSERT_FALSE(core::GlobalContext::Services().HasBinding<match::MatchService>());
    EXPECT_FALSE(backend::GetRoomClient().IsConnected());
    game.ExpectSoundEnd();
}

TEST(MatchService, LeavesTheRoomWhenTheMatchFailsSoThatTheOtherGetsABot) {
    TwoPlayers game;
    auto& [other, broken] = game.persons;
    ASSERT_TRUE(game.PassUntil([&] { return broken.hashes.size() > 2; }));
    // Added on the second person's device alone, so the other one's ticks go on.
    GetSignal<match::MatchTickSignal>().AddListener([] { throw engine::Error("a broken rule"); });
    game.Pass(2.5);
    EXPECT_TRUE(broken.popup);
    EXPECT_TRUE(other.takeOverTime);
}

TEST(MatchService, GivesUpOnAPeerThatItIsToldToWaitFor) {
    TwoPlayers game;
    ASSERT_TRUE(game.PassUntil([&] { return game.persons[1].hashes.size() > 2; }));
    auto& service = dynamic_cast<RoomMatchService&>(*GetService<match::MatchService>().Get());
    GetSignal<match::StopMatchSignal>().Dispatch();  // or the next turn would end the wait
    service.WaitForOtherPlayer(true);
    service.WaitForOtherPlayer(false);
    EXPECT_FALSE(GetModel<match::MatchStateModel>()->isSynching);
    service.WaitForOtherPlayer(true);
    // Just over the ten seconds of waiting after which a bot replaces the peer.
    game.Pass(10.2);
    EXPECT_FALSE(service.IsPvPMatch());
}

TEST(PhotonEvent, ReachesTheOtherPlayerWithContentOfItsOwnTypeOnly) {
    using Message = CustomPhotonMessage<std::string>;
    TwoPlayers game;
    auto& [sender, receiver] = game.persons;
    ASSERT_TRUE(game.PassUntil(receiver, EPhase::Play));
    std::string heard;
    // Types are registered for the selected device, hence the same call again after the switch to
    // the sender.
    engine::The<sdk::CustomTypes>().Register<Message>(100);
    PhotonEvent<int> number(30);
    PhotonEvent<Message> text(31);
    number.EventSignal.AddListener([&](const auto& n, int) { heard += std::to_string(n.value_or(0)) + " "; });
    text.EventSignal.AddListener([&](const auto& content, int) { heard += content->message + " "; });
    PhotonEvents::StartMatchEvent().EventSignal.AddListener([&](int actor) { heard += std::to_string(actor); });

    game.devices.Use(sender.device);
    engine::The<sdk::CustomTypes>().Register<Message>(100);
    // Both types go out under both codes, four messages in all: 30 yields the 7 and 31 the hello.
    // The event without content then reaches the int listener as an empty value and reads as 0.
    for (const std::uint8_t code : {30, 31}) {
        PhotonEvent<int>(code).Dispatch(7);
        PhotonEvent<Message>(code).Dispatch({"hello"});
    }
    PhotonEvent<>(30).Send();
    PhotonEvents::StartMatchEvent().Send();
    game.Pass(0.5);
    EXPECT_EQ(heard, "7 hello 0 1");
}

TEST(SelectDeckTask, KeepsThePlayersApartWhenTheJoinerLosesTheRoom) {
    TwoPlayers game;
    auto& [slow, joiner] = game.persons;
    ASSERT_TRUE(game.PassUntil(slow, EPhase::Deck));
    slow.Links().SetDelay(1);
    ASSERT_TRUE(game.PassUntil([&] { return joiner.phase == EPhase::Deck && PhotonTask::IsAnyRunning(); }));
    backend::GetRoomClient().LeaveRoom();
    ASSERT_TRUE(game.PassUntil(joiner, EPhase::Play));
    // The joiner must play under its own tag and not in the other person's place.
    EXPECT_EQ(GetModel<match::PlayerModel>()->GetLocalPlayer()->PlayerProfile().PlayerTag(),
              player::LocalUser().playerTag);
    game.ExpectSoundEnd();
    EXPECT_EQ(joiner.opponent, EOpponent::Bot);
}

}
}
