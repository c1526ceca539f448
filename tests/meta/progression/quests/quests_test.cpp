/*
 * Runs quests through signals, passing time and the dialog. PlaceQuest wins a match by cheat to
 * get a quest on the first map slot, StartQuestSignal starts it, and Frames, Settle and Pass move
 * the game on. Other tests open the details dialog from JSON and check how AutoFill spreads heroes
 * over slots. A timeLeft of -1 means not started, 0 means finished, and anything above is the
 * seconds left.
 */
#include "cheats/debug/quest_details_dialog_debugger.h"
#include "engine/random.h"
#include "match/spells/spell_tree.h"
#include "meta/profile/dialog_devices.h"
#include "meta/profile/sample_profile.h"
#include "meta/progression/quests/quest_details_dialog.h"
#include "meta/progression/quests/quest_signals.h"
#include "meta/progression/quests/quest_slots.h"
#include "player/reward_definitions.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetSignal;

struct Quests : DialogDevices {
    // A quest that takes longer than a minute lies on a slot of the player's map.
    std::shared_ptr<player::MapReward> PlaceQuest() {
        Cheat("winMatch");
        const auto& slot = player::LocalUser().mapSlots.front();
        return slot->activeMapReward;
    }
};

TEST_F(Quests, AQuestCountsDownAlsoInTheBackgroundAndStopsAtItsEnd) {
    const auto quest = PlaceQuest();
    ASSERT_EQ(quest->State(), player::MapReward::ERewardStates::NotStarted);
    // Counts the signals that arrive while the quest is finished, so the 1 at the end shows that
    // this is reported once although the clock runs past it.
    int finished = 0;
    GetSignal<MapSlotUpdatedSignal>().AddListener(
        [&](const player::MapSlot&) { finished += quest->State() == player::MapReward::ERewardStates::Finished; });
    Frames(120);
    EXPECT_EQ(quest->timeLeft, -1);

    // Holds the answer back so long that 300 frames, about five seconds, pass without the
    // countdown starting.
    Current().network->delay = 8;
    GetSignal<StartQuestSignal>().Dispatch(quest, {&player::LocalUser().ActiveHero()});
    const int duration = quest->rewardDefinition->durationInSeconds;
    Frames(300);
    EXPECT_EQ(quest->timeLeft, duration);  // the backend has not confirmed the start yet
    Settle();
    Frames(300);
    EXPECT_NEAR(quest->timeLeft, duration - 5, 1);
    // About duration - 5 is left here, so passing duration - 30 leaves 25. The 100 seconds after
    // that go beyond the end, where timeLeft must stop at 0, as -1 would read as not started.
    Pass(engine::TimeSpan::FromSeconds(duration - 30));
    Frames(1);
    EXPECT_NEAR(quest->timeLeft, 25, 1);
    Pass(engine::TimeSpan::FromSeconds(100));
    Frames(1);
    EXPECT_EQ(quest->timeLeft, 0);
    EXPECT_EQ(finished, 1);
}

TEST_F(Quests, OnlyOneQuestRunsWithoutAnEventPass) {
    const auto quest = PlaceQuest();
    player::Hero& hero = player::LocalUser().ActiveHero();
    GetSignal<StartQuestSignal>().Dispatch(quest, {&hero});
    const auto another = std::make_shared<player::MapReward>(*quest);
    // The copy may carry the state of the started quest, so it is set back. The last check then
    // shows that the refused start has left it alone.
    another->timeLeft = -1;
    GetSignal<StartQuestSignal>().Dispatch(another, {&hero});
    Frames(30);
    EXPECT_TRUE(IsOpen<ui::PopupDialog>());
    EXPECT_EQ(another->timeLeft, -1);
}

TEST_F(Quests, AnyQuestCanBeLookedAtForATry) {
    auto& debugger = engine::NewObject("Debugger").Add<cheats::QuestDetailsDialogDebugger>();
    // One mana slot and one hero agree with minSlots and maxSlots. The 2h 46m expected below is
    // longer than the 600 seconds given here, so it does not come from durationInSeconds.
    engine::FromJson(debugger, R"({
        "questReward": {"id": 99, "conditionType": "QUEST", "durationInSeconds": 600,
                        "descriptions": [{"title": "label_quest_gulls", "mapDescription": "label_quest_gulls_map"}],
                        "rewardList": [{"rewardType": "SOFT_CURRENCY", "minValue": 35, "maxValue": 50}],
                        "questDetails": {"id": 99, "minSlots": 1, "maxSlots": 1}},
        "questState": "Running", "area": "areas/harbour", "manaSlots": [null],
        "assignedHeroes": ["heroes/bram/hero"]
    })");
    debugger.ShowDialog();
    Frames(60);
    EXPECT_TRUE(IsOpen<QuestDetailsDialog>());
    EXPECT_THAT(TextsBelow(Front().Object()), testing::Contains("2h 46m"));
}

TEST_F(Quests, AutoFillServesTheSlotsThatFewestHeroesFitFirst) {
    player::LocalUser().heroStorage.Reset();
    const auto& heroes = MakeSampleHeroes();
    const auto fitting = [&](const match::ManaDefinition* mana) {
        return std::ranges::count_if(heroes, [=](const auto& hero) { return IsAssignable(*hero, mana); });
    };
    // Becomes the mana type that the fewest sample heroes fit. On a tie the first one found stays.
    const match::ManaDefinition* rare = nullptr;
    for (const auto& hero : heroes) {
        for (const auto* mana : hero->Definition().spellTree->GetUsedManaTypes()) {
            if (!rare || fitting(mana) < fitting(rare)) rare = mana;
        }
    }
    for (int seed = 0; seed < 20; ++seed) {
        engine::Random random;
        random.Seed(seed);
        std::vector<QuestSlot> slots{{}, {}, {rare}, {}};
        slots[0].assignedHero = heroes.back().get();
        slots[1].assignedHero = heroes.front().get();
        AutoFill(heroes, slots, random);
        EXPECT_EQ(slots[0].assignedHero, heroes.back().get());
        std::set<player::Hero*> party;
        for (const QuestSlot& slot : slots) {
            if (!slot.assignedHero) continue;
            EXPECT_TRUE(IsAssignable(*slot.assignedHero, slot.manaType));
            party.insert(slot.assignedHero);
        }
        // The set drops duplicates, so its size shows both that no hero stands twice and that no
        // slot stays empty while heroes are left. If, of four heroes, the only one fitting rare
        // went to a free slot, the party would have just 3.
        EXPECT_EQ(party.size(), std::min<std::size_t>(heroes.size(), 4));
    }
}

}
}
