/*
 * Feeds server records to UpdateUser and checks what the player's user looks like after a first, a
 * later, a partial and a partly unknown answer. The fixture takes the user and its game data from
 * AnswerWorld and begins each test with a fresh record, which the test edits, applies and often
 * applies again. Much of this is about identity: heroes, spells, map slots and friends are held by
 * pointer elsewhere, so the tests keep pointers from one answer and compare them after the next.
 */
#include "backend/answers/user_parser.h"

#include <gmock/gmock.h>

#include "backend/answers/answer_world.h"
#include "backend/answers/parse_list.h"
#include "player/player_profile.h"

namespace quintara::backend {
namespace {

using NetworkParser::UpdateUser;
using testing::ElementsAre;

class UserParser : public testing::Test, public AnswerWorld {
protected:
    std::vector<std::string> SlotIds() const { return NetworkParser::ParseList(user.mapSlots, &player::MapSlot::id); }
    std::vector<std::string> FriendTags() const {
        return NetworkParser::ParseList(user.friends.Value(), &player::Friend::Tag);
    }

    BackendUser record = UserRecord();
};

TEST_F(UserParser, KeepsHeroesAndSpellsAndGivesThemNewValues) {
    // Puts spell 104 first in the deck, so that place 0 of the active deck has a known spell
    // before the second answer arrives.
    record.heroList[0].spellTree.spellDecks = {{{104, 102, 103}}};
    UpdateUser(user, record);
    player::Hero* const owned = user.heroStorage.GetHero(7);
    player::Hero* const locked = user.heroStorage.GetHero(8);
    const auto spell = owned->SpellTree().GetSpellBySlotId(104);
    EXPECT_EQ(owned->ActiveDeck().GetActiveSpell(0), spell.get());
    EXPECT_TRUE(locked->IsLocked());

    // The second answer gives spell 104 new numbers (3, 5 and 2), adds an entry for spell 999 and
    // offers a deck that starts with 101. The numbers must reach the existing spell object, while
    // place 0 of the deck must still hold 104.
    record.heroList[0].spellTree = {"", 9, {{104, 3, 5, 2}, {999, 1, 1, 1}}, {{{101, 102, 103}}}};
    record.heroList.push_back({.id = "h8", .heroDefinitionId = 8, .level = 2, .elo = 1200, .skillElo = 900});
    UpdateUser(user, record);
    EXPECT_THAT(NetworkParser::ParseList(user.heroStorage.GetHeroes(), &std::shared_ptr<player::Hero>::get),
                ElementsAre(owned, locked));
    EXPECT_EQ(std::tuple(spell->paidSpellPoints, spell->spellPoints, spell->Level()), std::tuple(3, 5, 2));
    EXPECT_EQ(owned->ActiveDeck().GetActiveSpell(0), spell.get()) << "a later answer leaves the decks alone";
    // The record says elo 1200 and skillElo 900, and the hero must end with 1200 as its skillElo.
    // Copying the field of the same name would fail here.
    EXPECT_EQ(std::tuple(locked->id, locked->level, locked->skillElo), std::tuple("h8", 2, 1200));
}

// Mixes unknown names and ids with usable values in one record. An unknown entry may cost no more
// than itself: the known hero, slots, friend and offer beside it must still arrive.
TEST_F(UserParser, SkipsWhatThisGameDoesNotKnowAndAppliesTheRest) {
    user.account.accountLevel = player::EAccountLevels::TESTER;
    record.accountLevel = "EMPEROR";
    record.heroList = {{.heroDefinitionId = 99}, {.heroDefinitionId = 7, .level = 3, .spellTree = {"", 99}}};
    // Slot "gone" is dropped for its definition 99, but "a" stays although its reward 99 is
    // unknown and merely loses that reward. In "b" the heroes 99 and -1 become null instead of
    // being removed, so hero 7 keeps the third place.
    record.mapSlotList = {{"gone", 99, {21, 1}}, {"a", 11, {99, 1}}, {"b", 12, {21, 99, 0, 0, {99}, {99, -1, 7}}}};
    // B has no entry in the score list, so only A, who is in both lists, becomes a friend.
    record.friendList = {{{.tag = "A"}, {.tag = "B"}}, {{.tag = "A"}}};
    record.publicProfile = {.tag = "ME", .playerStatList = {{"Unheard"}}, .matchList = {{.id = "broken"}}};
    record.adOffers = {{99, 0}, {22, 0}};
    // Set so that the last expectation shows the update running on past the entries it skipped.
    record.renamingTokens = 4;
    UpdateUser(user, record);

    EXPECT_EQ(user.account.accountLevel, player::EAccountLevels::TESTER);
    EXPECT_EQ(user.ActiveHero().level, 3);
    EXPECT_EQ(user.ActiveHero().SpellTree().SpellTreeDefinition(), &tree);
    ASSERT_THAT(SlotIds(), ElementsAre("a", "b"));
    EXPECT_FALSE(user.mapSlots[0]->HasActiveMapReward());
    EXPECT_THAT(user.mapSlots[1]->activeMapReward->assignedHeroes, ElementsAre(nullptr, nullptr, &user.ActiveHero()));
    EXPECT_THAT(FriendTags(), ElementsAre("A"));
    EXPECT_TRUE(user.publicProfile->matches.empty());
    EXPECT_EQ(user.adOffers.GetCollectableOfferCount(), 1);
    EXPECT_EQ(user.renamingTokens, 4);
}

TEST_F(UserParser, NeverTakesBackProgressOrWhatAPartialRecordLacks) {
    record.tutorialProgress = 5;
    record.lastMatchState = 1;
    record.unlockedFeatures = {static_cast<int>(app::EFeatures::CLANS)};
    record.unlockedEmotes = {{31}};
    record.friendList = {{{.tag = "A"}}, {{.tag = "A"}}};
    UpdateUser(user, record);
    // A record with just an id and two values; its lists are left at their defaults. Progress 2
    // must not lower 5, and match state 2 joins the earlier 1 to make 3.
    UpdateUser(user, {.id = "id", .tutorialProgress = 2, .lastMatchState = 2});

    EXPECT_EQ(user.tutorialProgress.Value(), 5);
    EXPECT_EQ(user.lastMatchState, 3);
    EXPECT_THAT(user.unlockedFeatures, ElementsAre(app::EFeatures::CLANS));
    EXPECT_THAT(user.emoteIds, ElementsAre(31));
    EXPECT_THAT(FriendTags(), ElementsAre("A"));
    EXPECT_THAT(SlotIds(), ElementsAre("a"));

    // Makes the optional list present but empty, which clears the emotes. In the partial record
    // above it was absent, and they stayed.
    record.unlockedEmotes.emplace();
    UpdateUser(user, record);
    EXPECT_TRUE(user.emoteIds.empty()) << "an empty list is not an absent one";
}

TEST_F(UserParser, KeepsAMapSlotUnlessItsRewardWasExchanged) {
    record.mapSlotList.push_back({"b", 12});
    UpdateUser(user, record);
    const auto first = user.mapSlots[0], second = user.mapSlots[1];
    const auto quest = first->activeMapReward;
    EXPECT_EQ(first->areaId, 1);

    // Slot "a" repeats its reward with 60 as the time left, so the quest object itself is updated.
    // Slot "b" had no reward and gains one, which does not replace the slot.
    record.mapSlotList = {{"a", 11, {21, 1, 0, 60}}, {"b", 12, {22, 1}}};
    UpdateUser(user, record);
    EXPECT_THAT(user.mapSlots, ElementsAre(first, second));
    EXPECT_EQ(quest->timeLeft, 60);
    EXPECT_EQ(second->activeMapReward->owner, second.get());

    // The reward of "a" changes from 21 to 22. That makes a new slot object at the end of the
    // list, hence the order "b", "a", and leaves the old slot and its quest untouched. Losing a
    // reward, as "b" does, keeps the slot object.
    record.mapSlotList = {{"a", 11, {22, 1}}, {"b", 12}};
    UpdateUser(user, record);
    EXPECT_THAT(SlotIds(), ElementsAre("b", "a"));
    EXPECT_EQ(first->activeMapReward, quest) << "who holds the old slot still sees the quest";
    EXPECT_FALSE(second->HasActiveMapReward());

    record.mapSlotList = {{"b", 12}};
    UpdateUser(user, record);
    EXPECT_THAT(user.mapSlots, ElementsAre(second));
}

TEST_F(UserParser, MergesFriendListsOfAnyLength) {
    // Gives each tag an entry in both lists, because a friend without a score is not taken over.
    // Returns the tags in the order the user then holds them.
    const auto merge = [&](const std::vector<std::string>& tags, int score) {
        BackendFriendList list;
        for (const auto& tag : tags) {
            list.friendList.push_back({.tag = tag});
            list.scoreList.push_back({.tag = tag, .score = score});
        }
        NetworkParser::UpdateFriendList(user.friends, list);
        return FriendTags();
    };
    user.playerTag = "ME";
    merge({"ME", "A", "B"}, 1);
    const player::Friend* const kept = user.GetFriend("A");
    // B is dropped, C and D are added, and the player's own entry stays although the answer does
    // not name it. The next merge shrinks the list, and the empty one leaves just "ME".
    EXPECT_THAT(merge({"A", "C", "D"}, 2), ElementsAre("ME", "A", "C", "D"));
    EXPECT_THAT(merge({"A", "E"}, 3), ElementsAre("ME", "A", "E"));
    EXPECT_EQ(user.GetFriend("A"), kept);
    EXPECT_EQ(kept->score.score.Value(), 3);
    EXPECT_THAT(merge({}, 0), ElementsAre("ME"));
}

}
}
