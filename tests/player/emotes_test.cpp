/*
 * Exercises emote decks, a hero's emote storage and the emote service on four definitions with the
 * ids 1 to 4. The fixture puts them into the world's database and refers to that same list, so
 * emotes[n] has the id n + 1 and changes to a definition are seen by the service. In the results
 * of GetIds, -1 is an empty slot.
 */
#include "player/emotes.h"

#include <gmock/gmock.h>

#include "player/player_world.h"

namespace quintara::player {
namespace {

using testing::ElementsAre;

class EmoteTest : public testing::Test, public PlayerWorld {
protected:
    EmoteTest() {
        for (const int id : {1, 2, 3, 4}) database.emoteDatabase.emotes.push_back(&MakeDefinition<EmoteDefinition>(id));
    }
    std::vector<const EmoteDefinition*>& emotes = database.emoteDatabase.emotes;
};

TEST_F(EmoteTest, ADeckHoldsEachEmoteOnce) {
    EmoteDeck deck(3);
    EXPECT_TRUE(deck.Set(0, emotes[0]));
    EXPECT_TRUE(deck.Set(2, emotes[1]));
    // Emote 1 already sits in slot 0, so the two slots trade places: 2 moves to slot 0 and 1 to
    // slot 2.
    EXPECT_TRUE(deck.Set(2, emotes[0]));
    EXPECT_THAT(deck.GetIds(), ElementsAre(2, -1, 1));
    EXPECT_FALSE(deck.Set(3, emotes[2]));
    EXPECT_EQ(engine::FromBytes<EmoteDeck>(engine::ToBytes(deck)), deck);
    // The bytes are two slots with 99 and 4. No definition has the id 99, so its slot is read as
    // empty.
    EXPECT_THAT(engine::FromBytes<EmoteDeck>(engine::ToBytes(2, 99, 4)).GetIds(), ElementsAre(-1, 4));
}

TEST_F(EmoteTest, AHeroHasTheEmotesOfItsCharacter) {
    EmoteStorage storage({emotes[0], emotes[1], emotes[2]}, emotes, 2);
    EXPECT_THAT(storage.Deck().GetIds(), ElementsAre(1, 2));
    // The deck has two slots, so the third id is dropped.
    storage.UpdateDeck({2, 1, 4});
    EXPECT_THAT(storage.Deck().GetIds(), ElementsAre(2, 1));
    storage.UpdateUnlocks({3});
    EXPECT_FALSE(storage.SelectEmote(1, 0)) << "it is locked";
    EXPECT_FALSE(storage.SelectEmote(4, 0));
    // Emote 3 is unlocked; slot 2 is what is refused, being one past the end.
    EXPECT_FALSE(storage.SelectEmote(3, 2));
    EXPECT_TRUE(storage.SelectEmote(3, 1));
    EXPECT_THAT(storage.Deck().GetIds(), ElementsAre(2, 3));
}

TEST_F(EmoteTest, TheServiceKnowsWhatThePlayerHasAndWhatBotsUse) {
    EmoteService service;
    for (const std::vector<int>& ids : {std::vector{1}, {1, 3}}) {  // before a reload, and after it
        user.emoteIds = ids;
        core::GlobalContext::GetSignal<UserLoadedSignal>().Dispatch(user);
    }
    service.MarkEmoteAsUnlocked(4);
    std::vector<bool> unlocked;
    for (const int id : {1, 2, 3, 4}) unlocked.push_back(service.IsEmoteUnlocked(id));
    // 1 and 3 come from the reloaded user and 4 from the explicit unlock; 2 came from neither.
    EXPECT_THAT(unlocked, ElementsAre(true, false, true, true));

    for (const int id : {2, 4}) const_cast<EmoteDefinition*>(emotes[id - 1])->usedByBots = true;
    EXPECT_THAT(service.GetDefaultBotEmoteDeck().GetIds(), ElementsAre(2, 4));
}

}
}
