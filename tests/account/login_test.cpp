/*
 * Plays whole logins on simulated devices against a test server and checks which player, hero,
 * deck and messages the game ends up with. The calls inherited from StartedDevices act on the
 * current device: Add brings in another one, and Restart ends the running game, which Login,
 * StartGame or OpenLoadingScreen then begin again. Tests shape the connection through
 * Current().network and the stored account through server->WithAccount. An outage or intercept has
 * to be in place before the step that it is meant to affect.
 */
#include "account/login.h"

#include <gmock/gmock.h>

#include "account/progression_save_dialog.h"
#include "app/context/application_signals.h"
#include "backend/requests/progression_requests.h"
#include "backend/transport.h"
#include "match/bots/bot_definitions.h"
#include "match/spells/owned_spell.h"
#include "meta/rewards/rewards_dialog.h"
#include "platform/game_services_plugin.h"
#include "player/game_database.h"
#include "player/shared/clan.h"
#include "sdk/files.h"
#include "sdk/game_services.h"
#include "sdk/native_plugin.h"
#include "server/call.h"
#include "startup/started_devices.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::account {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Preferences;
using engine::The;
using testing::ElementsAre;

class LoginTest : public testing::Test, public StartedDevices {
protected:
    // Forgets earlier reports and adds a listener for the game about to start. Call it once for
    // each start and before the login, as a second listener in the same game would record each
    // report twice.
    std::vector<int>& WatchProgress() {
        progress.clear();
        GetSignal<player::UpdateLoadingProgressSignal>().AddListener(
            [this](int percent) { progress.push_back(percent); });
        return progress;
    }
    static std::string PlatformAccount() { return The<sdk::Files>().Read(sdk::GameServices::accountFile).value(); }
    // The account file is written before the game starts, so the new device is signed in to the
    // given platform account from its first login on.
    void AddDeviceWith(const std::string& platformAccount) {
        Add();
        The<sdk::Files>().Write(sdk::GameServices::accountFile, platformAccount);
    }
    void AwaitOffer() { RunUntil(IsOpen<ProgressionSaveDialog>); }
    // Returns as soon as the loading screen is the only scene, so the caller still has to wait for
    // the menu or a popup.
    void Reload() {
        GetSignal<app::ReloadGameSignal>().Dispatch();
        RunUntil([] { return Scenes() == std::vector<std::string>{"LoadingScreen"}; });
    }

    static constexpr const char* playerIdKey = "BRENDIX_PLAYER_ID";
    std::vector<int> progress;
    const std::vector<backend::BackendStringPair> texts = {{"headerLocaKey", "label_header_draw"},  // of a message
                                                           {"messageLocaKey", "label_message_confirmQuit"}};
};

TEST_F(LoginTest, MakesANamedAndLinkedAccountAndComesBackToIt) {
    WatchProgress();
    const std::string tag = StartGame().playerTag, name = player::LocalUser().PlayerName();
    // A first start with a platform account reports all three steps. The later start, which finds
    // a stored player, reports just 40.
    EXPECT_THAT(progress, ElementsAre(20, 24, 40));
    EXPECT_NE(name, "You");
    EXPECT_EQ(&player::LocalUser().ActiveHero().Definition(), player::Database().userSetup->startHero);
    const std::string platformId = GetService<platform::IGameServices>()->UserId();

    Restart();
    WatchProgress();
    const player::User& user = Login();
    EXPECT_THAT(progress, ElementsAre(40));
    EXPECT_EQ(user.playerTag, tag);
    EXPECT_EQ(user.PlayerName(), name);
    EXPECT_EQ(user.account.googleId, platformId);
}

TEST_F(LoginTest, GameServicesThatRefuseOrNeverAnswerLeadToANewPlayer) {
    for (const auto signIn : {sdk::GameServices::ESignIn::Refuse, sdk::GameServices::ESignIn::NeverAnswer}) {
        Add();
        The<sdk::GameServices>().signIn = signIn;
        WatchProgress();
        const player::User& user = Login();
        // Lets twenty seconds pass, so that a late report would still show up in the list.
        Frames(20, 1);
        // The 24 of a start with a working sign-in is missing.
        EXPECT_THAT(progress, ElementsAre(20, 40));
        EXPECT_EQ(user.account.googleId, "");
        if (signIn == sdk::GameServices::ESignIn::Refuse) {
            // After a refusal, the name is one of the fallback names for bots. The test leaves
            // open which name a player gets if no answer comes.
            EXPECT_THAT(player::Database().botDatabase->arenaBotFallbackNames, testing::Contains(user.PlayerName()));
        }
    }
}

TEST_F(LoginTest, ASecondDeviceIsOfferedTheLinkedGame) {
    const std::string tag = StartGame().playerTag, platformAccount = PlatformAccount();
    // Leaving the dialog with the back button counts as accepting the offer; just "Dismiss"
    // refuses it.
    const struct {
        void (*answer)();
        bool isRestored;
    } cases[] = {
        {[] { Press("Recover"); }, true},
        {[] { GetSignal<app::BackButtonPressedSignal>().Dispatch(); }, true},
        {[] { Press("Dismiss"); }, false},  // last, because the new game takes the link over
    };
    for (const auto& c : cases) {
        AddDeviceWith(platformAccount);
        int restores = 0;
        GetSignal<player::RestoreUserSignal>().AddListener([&] { ++restores; });
        // The search for a linked game times out at first. The game cannot know then whether there
        // is one, so it has to report an error and must not begin a new game.
        Current().network->intercept = [](const backend::HttpRequest& request, backend::TransferResult& result) {
            if (request.path.ends_with("getbyaccount")) result.state = backend::TransferResult::EState::TimedOut;
        };
        OpenLoadingScreen();
        RunUntil(IsOpen<ui::PopupDialog>);
        EXPECT_EQ(Current().popups.back(), "ErrorService-Error-257") << "there may be a game";
        // Lifted before the popup is answered, so that the next attempt gets through.
        Current().network->intercept = nullptr;
        Press();
        AwaitOffer();
        Reload();  // answers nothing
        AwaitOffer();
        Frames(30);
        c.answer();
        AwaitScene("Menu");
        EXPECT_EQ(player::LocalUser().playerTag == tag, c.isRestored);
        EXPECT_EQ(restores, c.isRestored ? 1 : 0);
        // The decision also has to hold at the next start, without another offer.
        Restart();
        EXPECT_EQ(Login().playerTag == tag, c.isRestored);
    }
}

TEST_F(LoginTest, AForgottenDeviceBeginsAnewUnlessItHasTheNewPlatformAccount) {
    const std::string tag = StartGame().playerTag;
    // The server hands out a new secret when it forgets the devices. With it in the account file,
    // this device finds its old game again.
    const std::string newAccount = engine::ToJson(sdk::GameServices::Account{.secret = server->ForgetDevices(tag)});
    The<sdk::Files>().Write(sdk::GameServices::accountFile, newAccount);
    Restart();
    EXPECT_EQ(StartGame().playerTag, tag);

    AddDeviceWith(newAccount);
    OpenLoadingScreen();
    AwaitOffer();
    Press("Recover");
    AwaitScene("Menu");
    EXPECT_EQ(player::LocalUser().playerTag, tag);

    // This time the new secret is thrown away, so neither the device nor its platform account
    // leads to the game any longer. The running game asks for a restart, the next start reports
    // the refused sign-in, and just the one after that begins a new game.
    server->ForgetDevices(tag);
    Reload();
    RunUntil(IsOpen<ui::PopupDialog>);
    EXPECT_EQ(Current().popups.back(), "AccountHelper-Restart") << "services still have the data of the old game";
    Restart();
    The<sdk::GameServices>().signIn = sdk::GameServices::ESignIn::Refuse;
    OpenLoadingScreen();
    RunUntil(IsOpen<ui::PopupDialog>);
    EXPECT_EQ(Current().popups.back(), "ErrorService-Error-259") << "the right account may still be found";
    Restart();
    EXPECT_NE(StartGame().playerTag, tag);
}

TEST_F(LoginTest, ADamagedPlayerIdIsMendedThroughThePlatformAccount) {
    const std::string tag = StartGame().playerTag;
    // The id is stored under two keys. Both are damaged, since an intact one could stand in for
    // the other.
    for (const std::string& key : {std::string(playerIdKey), backend::KeyOfServer(playerIdKey)}) {
        The<Preferences>().SetString(key, "not Base64");
    }
    Restart();
    OpenLoadingScreen();
    AwaitOffer();
    Press("Recover");
    AwaitScene("Menu");
    EXPECT_EQ(player::LocalUser().playerTag, tag);
}

TEST_F(LoginTest, ARestoreFromTheMenuTakesEffectAtTheNextStart) {
    const std::string tag = StartGame().playerTag;
    const PlatformProofs proofs{.google = GetService<platform::IGameServices>()->Proof()};
    // On the device that already plays the linked game, the search finds the same player and
    // fails.
    EXPECT_THAT([&] { Await(AccountHelper::ShowAccountRestore(proofs)); },
                testing::ThrowsMessage<engine::Error>("Found only current player!"));

    Add();
    EXPECT_NE(StartGame().playerTag, tag);
    // The tutorial level and the event pass stand for data that belongs to the game about to be
    // given up. It must be gone once the other game has taken its place.
    The<Preferences>().SetInt(tutorial::TUTORIAL_LEVEL_INDEX, 3);
    Cheat("setEventPass", {100});
    // Without this, the check at the end would also pass if the cheat had stored nothing.
    ASSERT_TRUE(The<Preferences>().Has("eventPass_expirationDate"));
    AccountHelper::ShowDefaultAccountRestore(proofs, true);
    AwaitOffer();
    Press("Recover");
    EXPECT_EQ(Current().popups.back(), "AccountHelper-Restart");
    // Until the game is really ended, it keeps the old player and repeats its request at each
    // reload.
    Reload();
    RunUntil(IsOpen<ui::PopupDialog>);
    EXPECT_EQ(Current().popups.back(), "AccountHelper-Restart") << "a reload is no restart";
    EXPECT_NE(player::LocalUser().playerTag, tag);
    Frames(30);
    Press();
    EXPECT_TRUE(The<engine::Application>().IsQuitting());
    Restart();
    EXPECT_EQ(Login().playerTag, tag);
    EXPECT_FALSE(The<Preferences>().Has(tutorial::TUTORIAL_LEVEL_INDEX));
    EXPECT_FALSE(The<Preferences>().Has("eventPass_expirationDate")) << "the game would tell of another one's pass";
}

TEST_F(LoginTest, AGameThatWasRestoredWaitsWhileThePlayerVisitsAnotherServer) {
    const std::string tag = StartGame().playerTag;
    const PlatformProofs proofs{.google = GetService<platform::IGameServices>()->Proof()};
    // Keeps the first server and its accounts alive while the variable points to another one.
    const auto home = server;
    for (const bool isStoredByEarlierVersion : {false, true}) {
        SCOPED_TRACE(isStoredByEarlierVersion);
        Add();
        EXPECT_NE(StartGame().playerTag, tag);
        AccountHelper::ShowDefaultAccountRestore(proofs, true);
        AwaitOffer();
        Press("Recover");
        // Leaves just the key without the server in it, the way the id was stored earlier.
        if (isStoredByEarlierVersion) The<Preferences>().Delete(backend::KeyOfServer(playerIdKey));

        // The new server knows none of the players, so the login makes one there. That must not
        // overwrite the id of the restored game at home, which is checked after the return.
        server = std::make_shared<server::Server>();
        Restart();
        const std::string tagElsewhere = Login().playerTag;
        Restart();
        EXPECT_EQ(Login().playerTag, tagElsewhere);
        server = home;
        Restart();
        EXPECT_EQ(Login().playerTag, tag);
    }
}

TEST_F(LoginTest, TakesOverTheTutorialOfTheInstantApp) {
    // A 3 is taken as it is, 9 counts as finished and -2 becomes 0. With "3x", which is no number,
    // and at API level 20 nothing is stored, so the default of -1 comes back.
    const struct {
        int apiLevel;
        const char* cookie;
        int level;
    } cases[] = {{21, "3", 3}, {21, "9", tutorial::tutorialFinished}, {21, "-2", 0}, {21, "3x", -1}, {20, "3", -1}};
    for (const auto& c : cases) {
        // Otherwise the level stored by the previous case would still be there.
        The<Preferences>().Delete(tutorial::TUTORIAL_LEVEL_INDEX);
        The<sdk::NativePlugin>().apiLevel = c.apiLevel;
        The<sdk::NativePlugin>().instantAppCookie = c.cookie;
        Login();
        EXPECT_EQ(The<Preferences>().GetInt(tutorial::TUTORIAL_LEVEL_INDEX, -1), c.level) << c.cookie;
    }
}

TEST_F(LoginTest, AClanThatThePlayerHasLostIsGoneAfterTheNextLogin) {
    EditAnswers(backend::routes.login, [](auto& answer) { answer.clan.tag = "CLAN"; });
    EXPECT_NE(Login().clan, nullptr);
    // Takes away the edited answer, so that the server's own one, without a clan, comes through.
    Current().network->intercept = nullptr;
    EXPECT_EQ(Login().clan, nullptr);
}

TEST_F(LoginTest, AReloadBringsDecksThatAnotherDeviceHasChangedAndOtherwiseKeepsAnUnsavedOne) {
    const std::string id = StartGame().playerId.id;
    // This reference is used across several reloads, so the test relies on the hero object staying
    // the same.
    player::Hero& hero = player::LocalUser().ActiveHero();
    Cheat("unlockSpellsForHero", {hero.Definition().Id()});
    const int usual = hero.ActiveDeck().GetActiveSpell(0)->SpellSlotDefinitionId();
    // Collects spells that fit into the first slot but are not in the deck. At least two are
    // needed, because the last part uses the second one.
    std::vector<int> spares;
    for (const auto& spell : hero.SpellTree().SpellList()) {
        const bool isSpare = !spell->IsInActiveDeck() && hero.ActiveDeck().IsSlotAcceptingSpell(0, *spell);
        if (isSpare) spares.push_back(spell->SpellSlotDefinitionId());
    }
    // Hands out a reference into the server's data, so the same helper serves to change the deck
    // and to check it.
    const auto withServersDeck = [&](const std::function<void(int& firstSlot)>& act) {
        server->WithAccount(id, [&](server::Call& call) {
            act(call.Caller().heroes.at(0).spellTree.spellDecks.at(0).spellSlotDefinitionIds.at(0));
        });
    };
    const auto expectOnBoth = [&](int spellSlotId) {
        EXPECT_EQ(hero.ActiveDeck().GetActiveSpell(0)->SpellSlotDefinitionId(), spellSlotId);
        withServersDeck([=](int& firstSlot) { EXPECT_EQ(firstSlot, spellSlotId); });
    };
    const auto changeOnOtherDevice = [&](int spellSlotId) {
        withServersDeck([=](int& firstSlot) { firstSlot = spellSlotId; });
    };
    changeOnOtherDevice(spares.at(0));
    Reload();
    AwaitScene("Menu");
    expectOnBoth(spares[0]);

    const auto changeWithoutServer = [&](int spellSlotId) {
        Current().network->isDown = true;
        hero.ActiveDeck().AssignSpellToSlot(0, *hero.SpellTree().GetSpellBySlotId(spellSlotId));
        // The failure is awaited before the connection returns; otherwise the request might still
        // succeed and the change would not be unsaved.
        AwaitFailure(backend::SetSelectedSpellBackendRequest::SendRequest(hero.ActiveDeck(), false));
        Current().network->isDown = false;
    };
    // The server's deck has not changed since the last contact, so the unsaved local change wins
    // and is sent. The same has to happen after a mere fetch of the user.
    changeWithoutServer(usual);
    Reload();
    AwaitScene("Menu");
    expectOnBoth(usual);
    changeWithoutServer(spares[0]);
    FetchUser();
    Settle();
    expectOnBoth(spares[0]);

    // Now both sides have changed the slot. The other device wins, and the unsaved change is
    // dropped on both.
    changeWithoutServer(usual);
    changeOnOtherDevice(spares.at(1));
    Reload();
    AwaitScene("Menu");
    expectOnBoth(spares[1]);
}

TEST_F(LoginTest, AHeroASkinAndADeckThatAreChosenWithoutAConnectionOutlastTheGame) {
    StartGame();
    Cheat("unlockHeroes");
    Cheat("unlockAllSkins");
    const int heroId = player::LocalUser().heroStorage.GetHeroes().at(2)->Definition().Id();
    // Looks the hero up at each use, so that it also works after a restart.
    const auto hero = [=] { return player::LocalUser().heroStorage.GetHero(heroId); };
    Cheat("unlockSpellsForHero", {heroId});
    const auto firstSpell = [&] { return hero()->ActiveDeck().GetActiveSpell(0)->SpellSlotDefinitionId(); };
    const auto choices = [&] {
        return std::vector{player::LocalUser().ActiveHero().Definition().Id(), hero()->ActiveSkin().Id(), firstSpell()};
    };
    const std::vector<int> before = choices();

    Current().network->isDown = true;
    GetSignal<player::SetLocalPlayerCharacterSignal>().Dispatch(hero());
    hero()->skinStorage.GetSkin(hero()->Definition().skins.at(0)->Id())->ActivateSkin();
    const auto spare = *std::ranges::find_if(hero()->SpellTree().SpellList(), [&](const auto& spell) {
        return !spell->IsInActiveDeck() && hero()->ActiveDeck().IsSlotAcceptingSpell(0, *spell);
    });
    hero()->ActiveDeck().AssignSpellToSlot(0, *spare);
    backend::SetSelectedSpellBackendRequest::SendRequest(hero()->ActiveDeck(), false);
    const std::vector<int> chosen = choices();
    // Each of the three choices must really differ from before, or the comparisons below would
    // prove nothing.
    for (int i = 0; i < 3; ++i) EXPECT_NE(chosen[i], before[i]);
    Frames(60, 1);
    // A minute without a connection must not bother the player with errors.
    EXPECT_TRUE(Current().popups.empty());

    Restart();
    const std::string tag = StartGame().playerTag;
    EXPECT_EQ(choices(), chosen);
    // Gives the game time to send the choices. With the local copy deleted afterwards, the last
    // check depends on the backend alone.
    Frames(5, 1);
    The<Preferences>().Delete("userStorage_" + tag);
    Restart();
    StartGame();
    EXPECT_EQ(choices(), chosen) << "the backend has them, too";
}

TEST_F(LoginTest, ChoosingAHeroAgainBeforeTheFirstAnswerCounts) {
    StartGame();
    Cheat("unlockHeroes");
    Frames(5, 1);
    const auto choose = [](int index) {
        GetSignal<player::SetLocalPlayerCharacterSignal>().Dispatch(
            player::LocalUser().heroStorage.GetHeroes().at(index).get());
    };
    // A choice is sent after three seconds and answered five later. The first goes out at 3, the
    // second is made at 4 and goes out at 7, and the third is made at 7. The answer at 8 confirms
    // the same hero as the third choice, but the request for the other hero is already on its way.
    // The third therefore has to be sent as well.
    Current().network->delay = 5;
    choose(1);
    Frames(4, 1);
    choose(0);
    Frames(3, 1);  // both requests are on their way
    choose(1);
    Frames(20, 1);
    const int chosen = player::LocalUser().ActiveHero().Definition().Id();
    Restart();
    StartGame();
    EXPECT_EQ(player::LocalUser().ActiveHero().Definition().Id(), chosen);
}

TEST_F(LoginTest, AHeroThatAnotherDeviceChoosesCountsAlsoIfThisOneHadHimInPassing) {
    const struct {
        bool isOffline;
        double pause;  // a hero is sent after three seconds
        int chosenElsewhere, expected;
    } cases[] = {{false, 1, 1, 1}, {false, 5, 1, 1}, {true, 5, 1, 1}, {true, 5, 0, 2}};
    for (const auto& c : cases) {
        Add();
        const std::string id = StartGame().playerId.id;
        Cheat("unlockHeroes");
        const auto heroId = [](int index) {
            return player::LocalUser().heroStorage.GetHeroes().at(index)->Definition().Id();
        };
        const auto playElsewhere = [&](int chosenId) {
            server->WithAccount(id, [&](server::Call& call) {
                // Makes the server take the change for one from another device.
                call.Caller().identity.device = "another";
                for (auto& hero : call.Caller().heroes) hero.active = hero.heroDefinitionId == chosenId;
            });
        };
        Current().network->isDown = c.isOffline;
        if (!c.isOffline) playElsewhere(heroId(0));
        // Passes through two heroes on the way to the third. With a pause of 1, each choice
        // replaces the last before it is sent; with a pause of 5, each has time to go out if there
        // is a connection.
        for (const int index : {1, 0, 2}) {
            GetSignal<player::SetLocalPlayerCharacterSignal>().Dispatch(
                player::LocalUser().heroStorage.GetHero(heroId(index)));
            Frames(5, c.pause / 5);
        }
        // Lets the remaining requests finish, so that the other device's choice is the last thing
        // the server hears before the restart.
        Frames(20, 1);
        playElsewhere(heroId(c.chosenElsewhere));
        const int expected = heroId(c.expected);
        Restart();
        EXPECT_EQ(StartGame().ActiveHero().Definition().Id(), expected) << c.isOffline << c.pause << c.chosenElsewhere;
    }
}

TEST_F(LoginTest, AHeroThatAnotherDeviceChoosesAgainCountsOnceALaterOneWasConfirmed) {
    for (const bool hasLostAnswer : {false, true}) {
        Add();
        const std::string id = StartGame().playerId.id;
        Cheat("unlockHeroes");
        Frames(5, 1);
        const auto heroId = [](int index) {
            return player::LocalUser().heroStorage.GetHeroes().at(index)->Definition().Id();
        };
        const auto choose = [&](int index, float seconds) {
            GetSignal<player::SetLocalPlayerCharacterSignal>().Dispatch(
                player::LocalUser().heroStorage.GetHero(heroId(index)));
            Frames(5, seconds / 5);
        };
        const int again = heroId(hasLostAnswer ? 1 : 0);
        if (hasLostAnswer) {
            // The server receives the first hero, but the device never hears of it. Once a later
            // choice is confirmed, that old request must no longer explain why the server has this
            // hero.
            Current().network->answersToLose = 100;
            choose(1, 90);
            Current().network->answersToLose = 0;
        }
        // Counted from here, the first choice is sent at 3 seconds and confirmed at 8. The second
        // is made at 5, sent at 8 and would be confirmed at 13, but the game ends at 10.
        Current().network->delay = 5;
        choose(hasLostAnswer ? 0 : 1, 5);
        choose(2, 5);  // its answer is still on its way when the game ends
        server->WithAccount(id, [&](server::Call& call) {
            for (auto& hero : call.Caller().heroes) hero.active = hero.heroDefinitionId == again;
        });
        Restart();
        EXPECT_EQ(StartGame().ActiveHero().Definition().Id(), again) << hasLostAnswer;
    }
}

TEST_F(LoginTest, MessagesWaitForTheMenuAndComeOneAfterTheOther) {
    EditAnswers(backend::routes.login, [&](auto& answer) {
        // Just messages 5 and 6 are expected to open something. The third is already read, and the
        // fourth has a header but lacks the message key of the fifth.
        answer.messages.userMessages = {
            {.messageId = "1", .messageType = "Telegram"},
            {.messageId = "2", .messageType = "ClanInvite"},
            {.messageId = "3", .messageType = "Reward", .read = true},
            {.messageId = "4", .messageType = "Popup", .customParams = {texts.front()}},
            {.messageId = "5", .messageType = "Popup", .customParams = texts},
            {.messageId = "6", .messageType = "GameEventReward", .customParams = {{"definitionId", "404"}}},
        };
    });
    StartGame();
    EXPECT_THAT(Current().popups, ElementsAre("PopUpMessageHandler-Message"));

    int reads = 0;
    Current().network->intercept = [&](const backend::HttpRequest& request, backend::TransferResult& result) {
        if (request.path.ends_with("readmessage")) ++reads;
        // Each answer becomes a 404. The next message has to come even though marking the first as
        // read has failed.
        result.answer = {404};
    };
    Press();
    Frames(30);
    EXPECT_EQ(reads, 1);
    EXPECT_THAT(Current().popups, ElementsAre("PopUpMessageHandler-Message", "RewardMessageHandler-Reward"));

    std::shared_ptr<meta::RewardsDialogContext> rewards;
    GetSignal<ui::OpenDialogSignal>().AddListener([&](const ui::OpenDialogVO& dialog) {
        // The cast gives null for other dialogs, so this keeps the first rewards dialog that
        // opens.
        if (!rewards) rewards = std::dynamic_pointer_cast<meta::RewardsDialogContext>(dialog.context);
    });
    Press();
    ASSERT_NE(rewards, nullptr);
    // The reward cannot be fetched either, which has to end in an error popup and a failed
    // promise.
    AwaitFailure(rewards->rewardPromise);
    EXPECT_EQ(Current().popups.back(), "ErrorService-Error-277");
}

TEST_F(LoginTest, AMessageThatWaitsOverAReloadComesOnce) {
    EditAnswers(backend::routes.login, [&](auto& answer) {
        for (const char* id : {"shown", "waiting"}) {
            answer.messages.userMessages.push_back({.messageId = id, .messageType = "Popup", .customParams = texts});
        }
    });
    StartGame();
    // Drops the popup from before the reload, so that the count covers just what comes afterwards.
    Current().popups.clear();
    Reload();
    AwaitScene("Menu");
    // Makes one round more than there are messages, so that a repeated one would show up as a
    // third popup.
    for (int i = 0; i < 3; ++i) {
        Frames(60);
        if (IsOpen<ui::PopupDialog>()) Press();
    }
    EXPECT_EQ(Current().popups.size(), 2u);
}

}
}
