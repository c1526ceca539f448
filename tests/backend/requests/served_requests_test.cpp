/*
 * Runs requests against the server object of the test devices and checks that the model stays
 * right when answers come late, out of order or as failures. The fixture logs one device in as a
 * developer, and Cheat prepares the account from there. Several tests set network->delay, send
 * requests without waiting, change the model meanwhile and then use Await or AwaitFailure to take
 * the outcomes one by one. Others restart the device to see what has been kept; after that they
 * compare with plain values saved earlier, not with objects of the old session.
 */
#include <gmock/gmock.h>

#include "backend/answers/response_handler.h"
#include "backend/devices.h"
#include "backend/requests/match_requests.h"
#include "backend/requests/progression_requests.h"
#include "backend/requests/reward_requests.h"
#include "backend/requests/settings_requests.h"
#include "backend/requests/social_requests.h"
#include "match/spells/owned_spell.h"
#include "meta/progression/quests/quest_commands.h"
#include "player/area_definitions.h"

namespace quintara::backend {
namespace {

class ServedRequests : public testing::Test, public Devices {
protected:
    ServedRequests() { server->SetAccountLevel(Login().playerTag, "DEVELOPER"); }

    // Sends a cheat, waits for it and applies the returned user to the model. The handle is
    // registered before the request goes out, which gives this answer its place among the other
    // user updates.
    void Cheat(const std::string& name, const std::vector<engine::FormatArgument>& parameters = {}) {
        const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
        BackendResponseHandler::HandleBackendUser(
            handle, Await(CheatBackendRequest::SendRequest<BackendUser>(name, parameters)));
    }
};

TEST_F(ServedRequests, AChestPaysWhatItsRewardListsAndOnlyOnce) {
    // The search below relies on these four stages to give a slot whose reward is finished.
    for (int i = 0; i < 4; ++i) Cheat("unlockNextStage");
    player::User& user = player::LocalUser();
    const auto found = std::ranges::find_if(user.mapSlots, [](const auto& slot) {
        return slot->activeMapReward && slot->activeMapReward->State() == player::MapReward::ERewardStates::Finished;
    });
    ASSERT_NE(found, user.mapSlots.end());
    // A copy, because collecting changes the user's slots and the second attempt has to name the
    // same chest.
    const player::MapSlot chest = **found;

    const auto reward = Await(CollectMapRewardBackendRequest::SendRequest(chest, false));
    const auto points = reward->GetReward<player::SpellPointsReward>(player::ERewardType::SPELL_POINTS);
    ASSERT_TRUE(points);
    EXPECT_TRUE(points->unlockedSpell && !points->spell->IsLocked());
    EXPECT_EQ(user.softCurrency.Amount() - reward->previousProfileState.softCurrency,
              reward->GetRewardAmount(player::ERewardType::SOFT_CURRENCY));
    EXPECT_FALSE(reward->newProfileState.worldState.GetSlotSnapshot(chest.mapSlotDefinition->Id())->reward);

    // The chest has been paid out, so this request must fail, and the player sees exactly one
    // popup.
    AwaitFailure(CollectMapRewardBackendRequest::SendRequest(chest, false));
    EXPECT_EQ(Current().popups.size(), 1u);
}

TEST_F(ServedRequests, ALateAnswerKeepsWhatThePlayerHasJustChanged) {
    player::User& user = player::LocalUser();
    player::Hero& hero = user.ActiveHero();
    const int skinId = hero.skinStorage.GetSkins().at(1)->Id();
    Cheat("unlockSkin", {hero.Definition().Id(), skinId});
    for (int i = 0; i < 2; ++i) Cheat("unlockNextStage");
    const auto slot = *std::ranges::find_if(user.mapSlots, [](const auto& each) {
        return each->activeMapReward && each->activeMapReward->State() == player::MapReward::ERewardStates::NotStarted;
    });
    const auto emotes = hero.emoteStorage.Deck().Emotes();

    // Answers are slow from here on. The older request goes out before the changes below, so its
    // answer can describe a user without them.
    Current().network->delay = 1;
    const auto older = UpdateAdRewardsBackendRequest::SendRequest(false);
    EXPECT_TRUE(hero.skinStorage.SetActiveSkin(skinId));
    EXPECT_TRUE(hero.emoteStorage.SelectEmote(emotes[0]->Id(), 1));
    SelectEmoteRequest::SendRequest(hero.Definition().Id(), emotes[0]->Id(), 1, false);
    meta::StartQuestCommand(slot->activeMapReward, {&hero});
    // Checked twice: after the late answer, which must not undo the changes, and after a fresh
    // answer, which shows that the server has them too.
    const auto expectChanges = [&] {
        EXPECT_EQ(hero.skinStorage.ActiveSkin().Id(), skinId);
        EXPECT_EQ(hero.emoteStorage.Deck().Get(1), emotes[0]);
        EXPECT_EQ(slot->activeMapReward->State(), player::MapReward::ERewardStates::Running);
    };
    Await(older);
    expectChanges();
    Settle();
    Await(UpdateAdRewardsBackendRequest::SendRequest(false));
    expectChanges();
}

// Sends a reward request and then a name request that is refused, both before waiting for either.
// If the failure of the newer one caused the older answer to be dropped, the gold would lack the
// paid amount.
TEST_F(ServedRequests, ARewardIsNotMissingWhenANewerRequestFails) {
    const player::User& user = player::LocalUser();
    // Read as a number now, since user refers to the live model.
    const int gold = user.softCurrency.Amount();
    const auto reward = CollectIdleRewardBackendRequest::SendRequest(false);
    const auto refused = SetUserNameBackendRequest::SendRequest("", true, EFailureHandler::Warn);
    const int paid = Await(reward)->GetRewardAmount(player::ERewardType::SOFT_CURRENCY);
    AwaitFailure(refused);
    Settle();
    // With a reward of 0 the next check would pass without proving anything.
    EXPECT_GT(paid, 0);
    EXPECT_EQ(user.softCurrency.Amount(), gold + paid);
}

// The activity indicator can hold an answer back until a newer one has been applied.
TEST_F(ServedRequests, AnAnswerThatWasHeldBackUndoesNothing) {
    const auto& gems = player::LocalUser().hardCurrency;
    Current().network->delay = 0.6;
    const auto reward = CollectIdleRewardBackendRequest::SendRequest(true);
    // Registered after the reward request was sent, so this update counts as the newer one.
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    // Sent directly by its route, so that the test itself decides when the answer is applied.
    const auto cheat = Send(routes.cheat, {"getHardCurrency", {"500"}});
    Frames(30);
    Current().network->delay = 0.1;
    BackendUser newer;
    engine::FromJson(newer, Await(cheat));
    BackendResponseHandler::HandleBackendUser(handle, newer);
    // The case is only reached if the reward is still open when the newer user has been applied.
    ASSERT_TRUE(reward.IsPending());
    Await(reward);
    // The held answer has been handled by now and must not bring back an older number of gems.
    EXPECT_EQ(gems.Amount(), newer.hardCurrency);
    Settle();
    EXPECT_EQ(gems.Amount(), newer.hardCurrency);
}

// Three requests are under way at once: a reward, a name that is refused and an emote choice. The
// refusal must neither take back the emote nor cost the gold of the reward.
TEST_F(ServedRequests, AnEmoteStaysWhenARequestBeforeItIsRefused) {
    player::Hero& hero = player::LocalUser().ActiveHero();
    const int gold = player::LocalUser().softCurrency.Amount();
    const auto emotes = hero.emoteStorage.Deck().Emotes();
    Current().network->delay = 0.3;
    const auto reward = CollectIdleRewardBackendRequest::SendRequest(false);
    const auto refused = SetUserNameBackendRequest::SendRequest("", true, EFailureHandler::Warn);
    EXPECT_TRUE(hero.emoteStorage.SelectEmote(emotes[0]->Id(), 1));
    SelectEmoteRequest::SendRequest(hero.Definition().Id(), emotes[0]->Id(), 1, false);
    Await(reward);
    AwaitFailure(refused);
    Settle();
    // Leaves time for a late update that would put the old emote back.
    Frames(60);
    EXPECT_EQ(hero.emoteStorage.Deck().Get(1), emotes[0]);
    EXPECT_GT(player::LocalUser().softCurrency.Amount(), gold);
}

TEST_F(ServedRequests, AFriendStaysWhenAnOlderAnswerDoesNotKnowHim) {
    TestDevice& ann = Current();
    Add();
    // Login has to come first, since the token is read from the user it logs in. Both values are
    // copied, because LocalUser means another player after Use(ann).
    const std::string tag = Login().playerTag, token = player::LocalUser().friendToken;
    Use(ann);
    // The list is requested first but answered last, with a delay of 1 against 0 for the new
    // friend. Applying it must not remove him.
    ann.network->delay = 1;
    const auto list = GetFriendListBackendRequest::SendRequest(false);
    ann.network->delay = 0;
    Await(AddFriendBackendRequest::SendRequest(tag, token, false));
    ASSERT_TRUE(list.IsPending());
    Await(list);
    EXPECT_TRUE(player::LocalUser().GetFriend(tag));
}

TEST_F(ServedRequests, NameDeckAndSkinAreThereAfterARestart) {
    player::Hero& hero = player::LocalUser().ActiveHero();
    const int skinId = hero.skinStorage.GetSkins().at(1)->Id();
    Cheat("unlockSkin", {hero.Definition().Id(), skinId});
    Cheat("unlockSpellsForHero", {hero.Definition().Id()});
    // Picks a spell that makes the change visible: unlocked, accepted by slot 0 and not yet in the
    // deck. The dereference relies on the unlocking above to find one.
    const auto spare = *std::ranges::find_if(hero.SpellTree().SpellList(), [&](const auto& spell) {
        return !spell->IsLocked() && !spell->IsInActiveDeck() && hero.ActiveDeck().IsSlotAcceptingSpell(0, *spell);
    });
    const int spellSlotId = spare->SpellSlotDefinitionId();

    hero.ActiveDeck().AssignSpellToSlot(0, *spare);
    SetSelectedSpellBackendRequest::SendRequest(hero.ActiveDeck(), false);
    // The test sends no request for the skin; setting it has to be enough for it to survive the
    // restart.
    EXPECT_TRUE(hero.skinStorage.SetActiveSkin(skinId));
    EXPECT_EQ(Await(SetUserNameBackendRequest::SendRequest("Annika", true)), "Annika");

    Restart();
    const player::User& user = Login();
    EXPECT_EQ(user.PlayerName(), "Annika");
    EXPECT_EQ(user.ActiveHero().ActiveSkin().Id(), skinId);
    EXPECT_EQ(user.ActiveHero().ActiveDeck().GetActiveSpell(0)->SpellSlotDefinitionId(), spellSlotId);
}

// Earlier versions kept one result for all servers.
TEST_F(ServedRequests, TheLastResultIsKeptForEachServer) {
    const auto foundId = [] { return LastMatchResult::Find().value_or(BackendMatchResult()).matchId; };
    // This key names no server. Its result is used only where a server has none of its own: not
    // here after KeepRunning, but on the new server below.
    engine::The<engine::Preferences>().SetString("lastMatchResult", R"({"matchId": "of an earlier version"})");
    LastMatchResult::KeepRunning("here");
    EXPECT_EQ(foundId(), "here");
    // Holds on to the first server while an empty one takes its place, so that the test can return
    // to it later.
    const auto home = std::exchange(server, std::make_shared<server::Server>());
    Restart();
    EXPECT_EQ(foundId(), "of an earlier version");
    LastMatchResult::KeepRunning("there");
    server = home;
    Restart();
    EXPECT_EQ(foundId(), "here");
}

}
}
