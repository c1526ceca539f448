/*
 * Checks what lies behind and ahead of the player on the map, and which quests count at that
 * point. The fixture links two areas of three stages each and gives a stage one slot whose id is
 * 100 more than its own, so slot 123 belongs to stage 23 in area 20. The map service answers
 * questions about position, and the quest service filters the slots that AddQuest gives to the
 * user.
 */
#include <gmock/gmock.h>

#include "player/player_world.h"
#include "player/progress/map_progress_service.h"
#include "player/progress/quest_service.h"
#include "player/reward_definitions.h"

namespace quintara::player {
namespace {

// The areas 10 and 20. Area 10 has the stages 11 to 13 with the slots 111 to 113, and so on. The player is on stage 12.
class MapProgressTest : public testing::Test, public PlayerWorld {
protected:
    MapProgressTest() {
        BindService(map);
        database.firstArea = &first;
        first.nextArea = &second;
        second.areaIndex = 1;
        for (AreaDefinition* area : {&first, &second}) {
            for (int number = 1; number <= 3; ++number) {
                auto& stage = MakeDefinition<StageDefinition>(area->Id() + number);
                stage.mapSlots = {&MakeDefinition<MapSlotDefinition>(100 + stage.Id())};
                area->stages.push_back(&stage);
            }
        }
        user.areaDefinitionId.SetValue(10);
        user.stageDefinitionId.SetValue(12);
        quest.conditionType = EConditionType::QUEST;
    }

    // The time left decides the state of the quest: -1 is not started, 0 is finished and more than
    // 0 is running. The slot must belong to the areas set up in the constructor, because its
    // definition and area are looked up there.
    void AddQuest(int slotId, int timeLeft) {
        const auto slot = user.mapSlots.emplace_back(std::make_shared<MapSlot>());
        slot->mapSlotDefinition = database.GetMapSlotDefinition(slotId);
        slot->areaId = map->GetAreaIdOfMapSlot(*slot->mapSlotDefinition);
        slot->activeMapReward = std::make_shared<MapReward>(MapReward{
            .owner = slot.get(), .rewardDefinition = &quest, .receivedFromServer = true, .timeLeft = timeLeft});
    }

    const std::shared_ptr<MapProgressService> map = std::make_shared<MapProgressService>();
    AreaDefinition& first = MakeDefinition<AreaDefinition>(10);
    AreaDefinition& second = MakeDefinition<AreaDefinition>(20);
    RewardDefinition& quest = MakeDefinition<RewardDefinition>(1);
};

TEST_F(MapProgressTest, KnowsWhatLiesAheadOfThePlayer) {
    EXPECT_EQ(map->GetAreaIndex(20), 2);
    // The service counts areas from 1, so the second is 2. An unknown id gives 3, one past the
    // last area.
    EXPECT_EQ(map->GetAreaIndex(99), 3);
    EXPECT_EQ(map->GetCurrentStage(), first.stages[1]);
    // Stage 21 exists, but in area 20.
    EXPECT_EQ(map->GetStageDefinition(10, 21), nullptr);
    EXPECT_TRUE(map->IsAreaUnlocked(10));
    EXPECT_FALSE(map->IsAreaUnlocked(20));
    // From stage 12 only the slot of stage 13 lies ahead. Slot 123 is in the other area and does
    // not count.
    for (const int slot : {111, 112, 113, 123}) EXPECT_EQ(map->IsFutureSlot(10, 12, slot), slot == 113) << slot;
    EXPECT_FALSE(map->IsFutureStage(10, 21, 13)) << "the current stage is not in that area";

    const StageDefinition stage = [] {
        StageDefinition made;
        made.points = 100;
        made.mapPoints = 20;
        return made;
    }();
    // The limit is 100 + 20 = 120 points. With true the player needs more than that; with false
    // reaching it is enough.
    EXPECT_TRUE(MapProgressService::HasPassedStage({.stage = &stage}, 121, true));
    EXPECT_FALSE(MapProgressService::HasPassedStage({.stage = &stage}, 120, true));
    EXPECT_TRUE(MapProgressService::HasPassedStage({.stage = &stage}, 120, false));
    EXPECT_FALSE(MapProgressService::HasPassedStage({.stage = &stage}, 119, false));
}

TEST_F(MapProgressTest, CountsTheQuestsUpToAStageWithTheFinishedOnesFirst) {
    // One quest of each kind: not started on stage 11, running on the current stage 12, running on
    // the later stage 13, and finished in the other area.
    AddQuest(111, -1);
    AddQuest(112, 50);
    AddQuest(113, 50);
    AddQuest(123, 0);
    const QuestService quests;
    const auto counted = [&] {
        const ValidQuests valid = quests.GetValidQuests(10, 12, MapReward::ERewardStates::Running);
        EXPECT_EQ(valid.finishedCount, 1);
        std::vector<int> ids;
        for (const auto& slot : valid.slots) ids.push_back(slot->mapSlotDefinition->Id());
        return ids;
    };
    // The finished quest comes first although its stage is far ahead, and it alone makes up
    // finishedCount. 112 is running and within reach; 111 has the wrong state, and 113 lies beyond
    // stage 12.
    EXPECT_THAT(counted(), testing::ElementsAre(123, 112));
    // In an endgame area the current stage is no limit any more, so 113 joins the list.
    first.isEndgame = true;
    EXPECT_THAT(counted(), testing::ElementsAre(123, 112, 113));
    EXPECT_FALSE(quests.CanStartQuest());
}

}
}
