/*
 * Sends the signals with which the game changes the local player's hero and name, and checks what
 * the server keeps and what the player is told. The tests run on StartedDevices: a Restart
 * followed by a Login shows whether a change has lasted beyond the running game. Simulated time
 * matters, because a hero choice is sent with a delay.
 */
#include "account/local_player_commands.h"

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "player/area_signals.h"
#include "player/game_database.h"
#include "server/call.h"
#include "startup/started_devices.h"

namespace quintara::account {
namespace {

using core::GlobalContext::GetSignal;

class LocalPlayerCommandsTest : public testing::Test, public StartedDevices {};

TEST_F(LocalPlayerCommandsTest, HeroChoicesInQuickSuccessionEndInOneRequest) {
    const player::HeroStorage& storage = Login().heroStorage;
    const auto& characters = player::Database().characterDatabase.characters;
    const auto choose = [&](const std::shared_ptr<player::Hero>& hero) {
        GetSignal<player::SetLocalPlayerCharacterSignal>().Dispatch(hero.get());
    };
    // This hero is made here and does not come from the player's storage. Choosing it must leave
    // the start hero active.
    choose(std::make_shared<player::Hero>("", characters.at(2)));
    EXPECT_EQ(&storage.ActiveHero()->Definition(), player::Database().userSetup->startHero)
        << "the other one is locked";

    Cheat("unlockHeroes");
    int requests = 0;
    Current().network->intercept = [&](const auto& request, auto&) { requests += request.path.ends_with("sethero"); };
    choose(storage.GetHeroes().at(1));
    // The second choice follows before the first has been sent. The ten frames of one second each
    // then let the delay run out, so that just the second is sent.
    Frames(60);
    choose(storage.GetHeroes().at(2));
    const int chosen = storage.ActiveHero()->Definition().Id();
    Frames(10, 1);
    EXPECT_EQ(requests, 1);
    Restart();
    EXPECT_EQ(Login().ActiveHero().Definition().Id(), chosen);

    choose(player::LocalUser().heroStorage.GetHeroes().at(1));
    // The delay is not waited out here, yet the choice has to last.
    GetSignal<app::GameToBackgroundSignal>().Dispatch();
    Settle();
    Restart();
    EXPECT_NE(Login().ActiveHero().Definition().Id(), chosen) << "the system ended the game in the background";

    choose(player::LocalUser().heroStorage.GetHeroes().at(2));
    engine::The<app::TutorialSkipping>().SkipAll();
    GetSignal<app::ReloadGameSignal>().Dispatch();
    AwaitScene("Menu");
    EXPECT_EQ(player::LocalUser().ActiveHero().Definition().Id(), chosen);

    Current().network->isDown = true;
    choose(player::LocalUser().heroStorage.GetHeroes().at(1));
    Frames(60, 1);
    Current().network->isDown = false;
    GetSignal<app::ReloadGameSignal>().Dispatch();
    // The menu is still open from before, so waiting for it alone could end before the reload has
    // begun.
    RunUntil([] { return Scenes() == std::vector<std::string>{"LoadingScreen"}; });
    AwaitScene("Menu");
    EXPECT_NE(player::LocalUser().ActiveHero().Definition().Id(), chosen) << "only the first request has failed";
}

TEST_F(LocalPlayerCommandsTest, ARenameIsKeptOrExplainedInOnePopup) {
    player::User& user = Login();
    Frames(60);
    // One token pays for one rename. The fourth case uses it up, which is why the fifth is
    // refused; the order of the cases matters.
    server->WithAccount(user.playerId.id, [](server::Call& call) { call.Caller().wallet.renamingTokens = 1; });
    std::vector<std::string> heard;
    // Popups and accepted names go into the same list, so a single entry proves that the player
    // got one or the other, but not both.
    GetSignal<ui::OpenDialogSignal>().AddListener([&](const ui::OpenDialogVO& dialog) {
        const auto* const popup = dynamic_cast<const ui::PopUpDialogContext*>(dialog.context.get());
        if (popup) heard.push_back(popup->messageText.Localize());
    });
    GetSignal<player::PlayerNameUpdatedSignal>().AddListener(
        [&](bool, const std::string&, const std::string& name) { heard.push_back(name); });
    // These are 30 letters but 31 bytes in UTF-8, so the limit has to count letters. One more "a"
    // makes it too long.
    const std::string longest = "ä" + std::string(29, 'a');
    const std::pair<std::string, std::string> cases[] = {
        {"Al", "3 to 30 common letters, please"},
        {longest + "a", "3 to 30 common letters, please"},
        {"You", "Everybody begins as “You”. Please choose another name."},
        {longest, longest},
        {"Alba", "You cannot change your name again."},
    };
    for (const auto& [name, outcome] : cases) {
        GetSignal<player::SetPlayerNameSignal>().Dispatch(name, true);
        Frames(120);
        // The exchange also empties the list for the next case.
        EXPECT_THAT(std::exchange(heard, {}), testing::ElementsAre(outcome));
    }
    EXPECT_EQ(user.PlayerName(), longest);

    Current().network->isDown = true;
    GetSignal<player::SetPlayerNameSignal>().Dispatch("Alba", true);
    Frames(60);
    EXPECT_THAT(heard, testing::ElementsAre(testing::HasSubstr("check your internet connection")));
}

TEST_F(LocalPlayerCommandsTest, OnlyANewlyReachedAreaIsAnnounced) {
    std::vector<int> areas;
    const auto listen = [&] {
        GetSignal<player::AreaUnlockedSignal>().AddListener([&](int id) { areas.push_back(id); });
    };
    listen();
    Login();
    Cheat("nextArea");
    FetchUser();
    Restart();
    // Subscribes again for the restarted game, before its login could announce anything.
    listen();
    Login();
    const player::AreaDefinition& second = *player::Database().firstArea->nextArea;
    server->WithAccount(player::LocalUser().playerId.id, [&](server::Call& call) {  // as from another device
        call.Caller().progress.areaId = second.nextArea->Id();
        call.Caller().progress.stageId = second.nextArea->stages.front()->Id();
    });
    EXPECT_EQ(Login().areaDefinitionId.Value(), second.nextArea->Id());
    // Just the cheat counts as reaching an area. Neither the first area, nor the second one when
    // it is loaded again, nor the third, which arrives with a login, may add an entry.
    EXPECT_THAT(areas, testing::ElementsAre(second.Id()));
}

}
}
