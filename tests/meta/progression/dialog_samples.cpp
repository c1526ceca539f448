#include "ui/dialog_samples.h"

#include "meta/profile/sample_profile.h"
#include "meta/progression/achievement_test_dialog.h"
#include "meta/progression/achievements_dialog.h"
#include "meta/progression/area_unlock_dialog.h"
#include "meta/progression/quests/quest_details_dialog.h"
#include "player/reward_definitions.h"

namespace quintara::meta {
namespace {

auto AreaAt(int index) {
    return [index] {
        const player::AreaDefinition* area = player::Database().firstArea;
        while (area->areaIndex < index) area = area->nextArea;
        return std::make_shared<AreaUnlockDialogContext>(area->Id());
    };
}

// A quest for three, of which two are chosen.
auto QuestWith(int timeLeft) {
    return [timeLeft] {
        MakeSampleUser();
        const auto& heroes = MakeSampleHeroes();
        const auto slot = std::make_shared<player::MapSlot>();
        slot->activeMapReward = std::make_shared<player::MapReward>();
        player::MapReward& quest = *slot->activeMapReward;
        const auto& rewards = player::Database().rewardDefinitions;
        quest.owner = slot.get();
        quest.rewardDefinition = *std::ranges::find_if(
            rewards, [](const auto* reward) { return reward->questDetails && reward->starCount == 3; });
        quest.areaDefinition = player::Database().firstArea;
        quest.heroSlots = {nullptr, player::Database().spellDatabase.spells.front()->manaType, nullptr};
        quest.timeLeft = timeLeft;
        if (timeLeft >= 0) quest.assignedHeroes = {heroes.at(0).get(), nullptr, heroes.at(1).get()};
        player::LocalUser().mapSlots = {slot};
        return std::make_shared<QuestDetailsDialogContext>(slot->activeMapReward);
    };
}

const ui::DialogSamples progressionSamples = {
    ui::Sample<QuestDetailsDialog>("New", QuestWith(-1)),
    ui::Sample<QuestDetailsDialog>("Running", QuestWith(4000)),
    ui::Sample<QuestDetailsDialog>("Finished", QuestWith(0)),
    ui::Sample<AchievementsDialog>("", [] { return MakeSampleUser(), nullptr; }),
    ui::Sample<AchievementTestDialog>(),
    ui::Sample<AreaUnlockDialog>("Second", AreaAt(1)),
    ui::Sample<AreaUnlockDialog>("Third", AreaAt(2)),
    ui::Sample<AreaUnlockDialog>("Fourth", AreaAt(3)),
    ui::Sample<AreaUnlockDialog>("Fifth", AreaAt(4)),
};

}
}
