/*
 * Passes backend answers to BackendResponseHandler and checks both what is returned and what
 * changes in the player. A request first takes a handle from RegisterUserUpdate, and the handle
 * decides whether the user in its answer may still be applied. Rewards are returned either way.
 * The clan tests follow the same thought for late answers, but go by tag and member version.
 */
#include "backend/answers/response_handler.h"

#include <gmock/gmock.h>

#include "backend/answers/answer_world.h"
#include "backend/answers/parse_list.h"
#include "match/modes/game_mode.h"
#include "player/shared/clan.h"

namespace quintara::backend {
namespace {

using namespace BackendResponseHandler;
using core::GlobalContext::GetSignal;
using player::EConditionType;
using player::ERewardType;
using testing::ElementsAre;

class ResponseHandler : public testing::Test, public AnswerWorld {
protected:
    ResponseHandler() {
        // Applied before the listener is added, so the counter starts at 0 with the player holding
        // 10 soft currency.
        HandleBackendUser(RegisterUserUpdate(), UserRecord(10));
        GetSignal<player::UserUpdatedSignal>().AddListener([this](const player::User&) { ++updates; });
    }

    int updates = 0;
};

TEST_F(ResponseHandler, AppliesOnlyTheUserOfTheNewestRequestButEveryReward) {
    // Both are registered before an answer arrives, which makes the first outdated from the start.
    const UserUpdateHandle older = RegisterUserUpdate(), newer = RegisterUserUpdate();
    auto reward = HandleBackendReward(older, EConditionType::SHOP, {.user = UserRecord(15), .softCurrency = 5});
    // The reward of the outdated answer is still handed out for display, while the currency stays
    // at 10 and no signal is sent.
    EXPECT_EQ(reward->GetRewardAmount(ERewardType::SOFT_CURRENCY), 5);
    EXPECT_EQ(user.softCurrency.Amount(), 10);
    EXPECT_EQ(updates, 0);

    reward = HandleBackendReward(newer, EConditionType::SHOP, {.user = UserRecord(22), .softCurrency = 7});
    // The earlier state is the 10 still in place; the 15 of the outdated answer left no trace.
    EXPECT_EQ(reward->previousProfileState.softCurrency, 10);
    EXPECT_EQ(reward->newProfileState.softCurrency, 22);
    EXPECT_EQ(updates, 1);
}

TEST_F(ResponseHandler, LeavesThePlayerAloneWhenAnAnswerHasNoUser) {
    const UserUpdateHandle handle = RegisterUserUpdate();
    HandleBackendUser(handle, {});
    // The same handle serves all three answers. Without a user there is a reward to show but
    // nothing to apply.
    EXPECT_TRUE(HandleBackendReward(handle, EConditionType::NONE, {.credits = 1})->HasReward(ERewardType::CREDITS));
    const auto match = HandleBackendMatchReward(handle, {}, match::EMatchTypes::PvPMatch);
    // An answer with nothing in it gives no reward objects at all, and the definition id is -1.
    EXPECT_FALSE(match->reward || match->opponentReward);
    EXPECT_EQ(match->opponentRewardDefinitionId, -1);
    EXPECT_EQ(std::tuple(user.playerTag, user.softCurrency.Amount(), updates), std::tuple("ME", 10, 0));
}

TEST_F(ResponseHandler, AppliesBothRewardsOfAMatchInTurn) {
    const BackendMatchReward answer{.rewards = {.user = UserRecord(20)},
                                    .opponentReward = {.user = UserRecord(30)},
                                    .opponentRewardDefinitionId = 22};
    const auto match = HandleBackendMatchReward(RegisterUserUpdate(), answer, match::EMatchTypes::BossMatch);
    const player::Reward& second = *match->opponentReward;
    // The second reward starts from the 20 the first one left behind. Both come under one handle,
    // so applying the first must not make the second outdated.
    EXPECT_EQ(std::pair(second.previousProfileState.softCurrency, second.newProfileState.softCurrency),
              std::pair(20, 30));
    EXPECT_EQ(second.conditionType, EConditionType::OPPONENT_REWARD);
    // The fallback passed here is a different match type, so the expected one must really have
    // been stored.
    EXPECT_EQ(match->reward->GetDetail(player::ERewardDetails::MatchType, match::EMatchTypes::PvPMatch),
              match::EMatchTypes::BossMatch);
}

TEST_F(ResponseHandler, ListsRewardItemsInOrderAndShowsThingsAsNewOnce) {
    const BackendRewardResult result{.wasExtendedMatchReward = true,
                                     .hardCurrency = 2,
                                     .softCurrency = 1,
                                     .eventPassDuration = 60,
                                     .heroDefinitionIdToRunesList = {{99, 1}},
                                     .spellSlotRewardsList = {{7, 104, 1}, {7, 104, 1}, {99, 1, 1}},
                                     .mapSlotIdToMapRewardDefinitionIdList = {{11, 21}, {12, 22}, {11, 99}},
                                     .heroDefinitionIdToKeyAmount = {{7, 1}},
                                     .skinFragments = {{7, 71, 1}, {99, 71, 1}},
                                     .emotes = {31, 31}};
    const auto reward = HandleBackendReward(RegisterUserUpdate(), EConditionType::NONE, result);
    using enum ERewardType;
    using NetworkParser::ParseList;
    // Entries for the unknown hero are still listed, but of the three map rewards just two remain.
    EXPECT_THAT(
        ParseList(reward->rewards, &player::IReward::RewardType),
        ElementsAre(SOFT_CURRENCY, HARD_CURRENCY, EVENT_PASS, HERO_RUNES, SPELL_POINTS, SPELL_POINTS, SPELL_POINTS,
                    MAP_REWARD, MAP_REWARD, HERO_KEYS, SKIN_FRAGMENT, SKIN_FRAGMENT, EMOTE, EMOTE));
    // Only the first of the two plain amounts is marked as extended, so the bonus is not shown
    // twice.
    EXPECT_THAT(
        ParseList(reward->GetRewards<player::SimpleValueReward>(), &player::SimpleValueReward::wasExtendedMatchReward),
        ElementsAre(true, false));
    // The same spell twice is new the first time and known the second. The emotes below follow the
    // same rule.
    EXPECT_THAT(ParseList(reward->GetRewards<player::SpellPointsReward>(), &player::SpellPointsReward::unlockedSpell),
                ElementsAre(true, false, true));
    EXPECT_THAT(ParseList(reward->GetRewards<player::EmoteReward>(), &player::EmoteReward::unlocked),
                ElementsAre(true, false));
    // The first reward is the very object that is active on the player's slot, so the user has to
    // be applied before the list is built. The other has none to point to.
    EXPECT_THAT(ParseList(reward->GetRewards<player::MapSlotReward>(), &player::MapSlotReward::mapReward),
                ElementsAre(user.mapSlots[0]->activeMapReward, nullptr));
}

TEST_F(ResponseHandler, GrantsOnlyPurchasesWithAUserAndATransaction) {
    // The four purchases are one refused, one without a user, one complete and one without a
    // transaction.
    const BackendIAPResponse answer{.resultList = {{"refused", "1", 0, {.user = UserRecord(1)}, false, true},
                                                   {"no user", "2"},
                                                   {"paid", "3", 1.5f, {.user = UserRecord(50)}},
                                                   {"no transaction", "", 0, {.user = UserRecord(2)}}}};
    const auto results = HandleBackendIAPResponse(RegisterUserUpdate(), answer).iapResultList;
    const auto outcome = [](const player::IAPResult& result) {
        return std::pair(result.error, result.reward != nullptr);
    };
    // The last pair is neither an error nor a reward, so callers have to look at both before they
    // take a purchase as done.
    EXPECT_THAT(
        NetworkParser::ParseList(results, outcome),
        ElementsAre(std::pair(true, false), std::pair(true, false), std::pair(false, true), std::pair(false, false)));
    // Comes from the paid entry. The 1 and the 2 in the other records were not applied, although
    // one of them follows later in the list.
    EXPECT_EQ(user.softCurrency.Amount(), 50);
}

TEST_F(ResponseHandler, StoresOnlyThePlayersOwnClanAndKeepsItsMembers) {
    BackendClan record{.tag = "OWLS", .score = 75, .memberList = {{"A"}, {"B"}}, .memberCount = 2};
    record.memberList[0].spellPointRequest = {7, 104, 10, 2, 60};
    record.memberList[1].spellPointRequest = {99, 104, 10, 2, 60};
    EXPECT_EQ(HandleBackendClan(record, true, false)->score, 2);
    // The clan is returned to the caller, but the player has none at this point and the last
    // argument does not allow a new one.
    EXPECT_FALSE(user.clan) << "an answer that comes after leaving does not bring the clan back";

    const auto clan = HandleBackendClan(record, true, true);
    const auto member = clan->memberStorage.GetClanMember("A");
    EXPECT_EQ(user.Score()->clanTag, "OWLS");
    EXPECT_FALSE(member->spellPointRequest->HasFinished());
    // Names hero 99, which is unknown, so the request is dropped and the member stays.
    EXPECT_FALSE(clan->memberStorage.GetClanMember("B")->spellPointRequest);

    record.memberList = {{.tag = "A", .level = 3}};
    // For a clan that is not the player's own, a separate object is returned and the stored one is
    // left alone.
    EXPECT_NE(HandleBackendClan(record, false, false), clan);
    EXPECT_EQ(HandleBackendClan(record, true, false), clan);
    // The member A is the same object as before, so references to it remain valid through an
    // update. B is missing from the record and is taken out.
    EXPECT_THAT(clan->memberStorage.GetMembers(), ElementsAre(member));
    EXPECT_EQ(member->level, 3);
    // The new record holds no request for A, which clears the old one.
    EXPECT_FALSE(member->spellPointRequest);
}

TEST_F(ResponseHandler, AnOldAnswerDoesNotUndoWhatIsKnownOfTheClan) {
    const auto clan = HandleBackendClan({.tag = "OWLS", .description = "New", .memberVersion = 2}, true, true);
    // The member version 1 is lower than the known 2, so the whole answer is ignored, including
    // its description.
    HandleBackendClan({.tag = "OWLS", .description = "Old", .memberVersion = 1}, true, false);
    // A higher version does not help here: versions are comparable within one clan, and this tag
    // is another one.
    HandleBackendClan({.tag = "ELKS", .description = "Left", .memberVersion = 9}, true, false);
    EXPECT_EQ(user.clan, clan);
    EXPECT_EQ(clan->tag + clan->description, "OWLSNew");
}

}
}
