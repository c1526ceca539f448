/*
 * Tests the user's progress through an area, his offline tickets and quests, and the binary record
 * of him and his heroes. UserTest places him at the last stage of an area with just the points it
 * needs, and the tests then move single values away from there. UserRecordTest adds two heroes and
 * checks that reading and writing give back the same bytes. It also reads a record after
 * definitions it refers to have been removed or exchanged.
 */
#include "player/user.h"

#include <gmock/gmock.h>

#include "engine/recorded_log.h"
#include "match/bots/bot_definitions.h"
#include "player/player_world.h"
#include "player/reward_definitions.h"

namespace quintara::player {
namespace {

class UserTest : public testing::Test, public PlayerWorld {
protected:
    UserTest() {
        database.firstArea = &area;
        stage.points = 40;
        // Stage 5 comes last, so with 40 of 40 points the user stands at the end of the area.
        area.stages = {&MakeDefinition<StageDefinition>(4), &stage};
        user.areaDefinitionId.SetValue(2);
        user.stageDefinitionId.SetValue(5);
        user.stagePoints = 40;
    }

    // Members are initialized before the constructor's body runs, so the body may already take the
    // addresses of both definitions.
    AreaDefinition& area = MakeDefinition<AreaDefinition>(2);
    StageDefinition& stage = MakeDefinition<StageDefinition>(5);
};

TEST_F(UserTest, FightsTheBossAtTheEndOfTheArea) {
    EXPECT_FALSE(user.IsReadyForAreaBossFight()) << "there is no boss";
    area.areaBoss = &MakeDefinition<match::BotDefinition>(1);
    EXPECT_TRUE(user.IsReadyForAreaBossFight());
    user.stagePoints = 39;
    EXPECT_FALSE(user.IsReadyForAreaBossFight());
    user.stagePoints = 100;
    // Points beyond the need do not help at stage 4, which is not the last one of the area.
    user.stageDefinitionId.SetValue(4);
    EXPECT_FALSE(user.IsReadyForAreaBossFight());
}

TEST_F(UserTest, GetsNewTicketsForOfflineMatchesAfterADay) {
    area.offlineMatchTickets = 3;
    EXPECT_FALSE(user.CanPerformOfflineMatch());
    user.daysSinceLastOfflineMatch = 1;
    // The area's three tickets count only after a day has passed; by the end of this check the
    // user holds them himself.
    EXPECT_TRUE(user.CanPerformOfflineMatch());
    EXPECT_EQ(user.offlineMatchTickets, 3);
}

TEST_F(UserTest, KnowsTheQuestsOnTheMap) {
    auto& quest = MakeDefinition<RewardDefinition>(1);
    quest.conditionType = EConditionType::QUEST;
    auto& chest = MakeDefinition<RewardDefinition>(2);
    // Slot 11 belongs to the current stage, while slot 99, used below, lies outside it.
    stage.mapSlots = {&MakeDefinition<MapSlotDefinition>(11)};
    const auto hero = AddHero();
    const auto add = [&](const RewardDefinition& definition, int slotId, int timeLeft) -> MapReward& {
        auto slot = std::make_shared<MapSlot>();
        slot->mapSlotDefinition = &MakeDefinition<MapSlotDefinition>(slotId);
        // The reward refers to its slot by a raw pointer, which stays valid because user.mapSlots
        // holds the slot.
        slot->activeMapReward = std::make_shared<MapReward>(MapReward{slot.get(), &definition});
        slot->activeMapReward->timeLeft = timeLeft;
        user.mapSlots.push_back(slot);
        return *slot->activeMapReward;
    };
    // A slot with neither definition nor reward has to be passed over by the queries, and so does
    // the chest, whose condition is not a quest.
    user.mapSlots.push_back(std::make_shared<MapSlot>());
    add(chest, 11, 0);
    EXPECT_FALSE(user.HasQuest());

    // With 60 left on the clock the quest is running and not finished.
    MapReward& running = add(quest, 99, 60);
    EXPECT_TRUE(user.HasRunningQuest());
    EXPECT_FALSE(user.HasFinishedQuest());
    EXPECT_FALSE(user.HasQuestInCurrentArea());
    // A hero knows of the quest once he is among its assigned heroes.
    EXPECT_EQ(hero->RunningQuest(), nullptr);
    running.assignedHeroes = {hero.get()};
    EXPECT_EQ(hero->RunningQuest(), &running);

    add(quest, 11, 0);
    EXPECT_TRUE(user.HasFinishedQuest());
    EXPECT_TRUE(user.HasQuestInCurrentArea());
    // The finished quest is in slot 11 and the unfinished one in slot 99, so no single quest meets
    // both conditions.
    EXPECT_FALSE(user.HasUnfinishedQuestInCurrentArea());
}

class UserRecordTest : public UserTest {
protected:
    UserRecordTest() {
        user.playerId = {"u1"};
        user.logLevel = core::EBrendixLogType::Info;
        user.playerTag = "ABC";
        // Heroes are written in the order they were added, so hero 8 precedes hero 7 in the
        // record.
        AddHero(8)->level = 0;
        Hero& hero = *AddHero(7);
        hero.level = 3;
        hero.xp = 25;
        hero.elo = 1200;
        hero.highestReachedRank = 2;
        hero.runes.SetValue(6);
        hero.keys = 5;
        hero.spellUnlockCounter = 1;
        match::SpellVO& spell = *hero.SpellTree().GetSpellBySlotId(101);
        spell.spellPoints = 30;
        spell.paidSpellPoints = 4;
        user.heroStorage.SetActiveHero(&hero);
    }
    static std::unique_ptr<User> Read(std::span<const std::uint8_t> bytes) {
        engine::ByteReader reader(bytes);
        return User::Read(reader);
    }
    engine::Bytes Write() const {
        engine::ByteWriter writer;
        user.Write(writer);
        return writer.Take();
    }
};

TEST_F(UserRecordTest, HasFixedBytes) {
    // The first line ends with the active hero 7, area 2, stage 5, 40 points and the number of
    // heroes. Hero 7 then shows level 3, xp 25, elo 1200, rank 2, 6 runes, 5 keys and unlock
    // counter 1. Each spell is its id, paid points, points and level, so 101, 4, 30, 1.
    const auto bytes = engine::ToBytes(std::string("u1"), 0, 1, std::string("ABC"), 7, 2, 5, 40, 2,  // the player
                                       8, 80, 0, 0, 0, 0, 0, 0, 0, 9, 4,  // a hero, and his four spells
                                       101, 0, 0, 1, 102, 0, 0, 1, 103, 0, 0, 1, 104, 0, 0, 1,  //
                                       7, 70, 3, 25, 1200, 2, 6, 5, 1, 9, 4,                    //
                                       101, 4, 30, 1, 102, 0, 0, 1, 103, 0, 0, 1, 104, 0, 0, 1);
    EXPECT_EQ(Write(), bytes);
    const auto stored = Read(bytes);
    engine::ByteWriter writer;
    stored->Write(writer);
    EXPECT_EQ(writer.Take(), bytes);
    EXPECT_EQ(stored->heroStorage.ActiveHero()->Definition().Id(), 7);
    // Any record cut short, down to an empty one, must throw and not yield a half-filled user.
    for (std::size_t size = 0; size < bytes.size(); ++size) {
        EXPECT_THROW(Read(std::span(bytes).first(size)), engine::DataError) << size;
    }
}

TEST_F(UserRecordTest, NeedsAHero) {
    user.heroStorage.Reset();
    // The record names the active hero, and after Reset there is none.
    EXPECT_THROW(Write(), engine::NullReferenceError);
}

TEST_F(UserRecordTest, IsReadWithoutWhatIsGoneFromTheGame) {
    RecordedLog log;
    const auto bytes = Write();
    // The bytes still hold the values of the removed spell, which must be read past for the later
    // spells to come out right.
    tree.spells.erase(tree.spells.begin());
    auto stored = Read(bytes);
    EXPECT_EQ(stored->heroStorage.GetHero(7)->SpellTree().GetSpellBySlotId(102)->Level(), 1);

    auto& changed = MakeDefinition<match::SpellTreeDefinition>(10);
    changed.deckRules = tree.deckRules;
    const_cast<CharacterDefinition*>(database.characterDatabase.GetCharacter(7))->spellTree = &changed;
    // The hero was stored with another spell tree, so his level 3 is given up and he starts again
    // at level 1.
    EXPECT_EQ(Read(bytes)->heroStorage.GetHero(7)->level, 1) << "a new hero";

    trees.spellTrees.clear();
    database.characterDatabase.characters.erase(database.characterDatabase.characters.begin());
    stored = Read(bytes);
    EXPECT_EQ(stored->heroStorage.GetHeroes().size(), 1u);
    // The record names hero 7 as active, but he is gone, so the remaining hero takes his place.
    EXPECT_EQ(stored->heroStorage.ActiveHero()->Definition().Id(), 8);
}

}
}
