/*
 * Plays out the first steps of a new player and checks when a lesson waits, is ready or is
 * skipped, and when a spell can be upgraded. `Expect` logs in afresh for each lesson in the table,
 * then applies its moments in turn to that one user. A moment therefore builds on what the earlier
 * ones left behind, and its expected state can depend on its place in the list. The helpers put
 * quests, stats and spells directly into the state that a moment needs.
 */
#include "player/player_profile.h"
#include "player/reward_definitions.h"
#include "player/shared/player_stat.h"
#include "tutorial/lesson_moments.h"
#include "tutorial/lessons/main_menu_tutorial_upgrade_spell.h"

namespace quintara::tutorial {
namespace {

using player::LocalUser;
using player::User;
using enum EReadiness;

// Used as the `timeLeft` of a quest; the moments use 50 for one that is running.
constexpr int notStarted = -1;

// Replaces the user's quests with a single one. The slot and its quest details are dereferenced
// unchecked, so `slotId` must belong to a slot in the database whose reward is a quest.
void PlaceQuest(User& user, int slotId, int timeLeft) {
    const player::MapSlotDefinition* const definition = player::Database().GetMapSlotDefinition(slotId);
    const auto slot = std::make_shared<player::MapSlot>();
    slot->mapSlotDefinition = definition;
    slot->activeMapReward = std::make_shared<player::MapReward>(player::MapReward{
        .owner = slot.get(),
        .rewardDefinition = definition->unlockReward,
        .heroSlots = std::vector<const match::ManaDefinition*>(definition->unlockReward->questDetails->maxSlots),
        .timeLeft = timeLeft});
    user.mapSlots = {slot};
}

void FinishQuests(User& user, int count) {
    user.publicProfile->GetStat(player::EPlayerStatTypes::QuestFinished)->OverrideCounter(count);
}

// Looks the spell up again at each call, so a login has to come first and the slot must exist in
// Bram's tree.
match::SpellVO& Spell(int slotId) { return *Bram().SpellTree().GetSpellBySlotId(slotId); }
constexpr int emberDart = 101, twinSparks = 104, kindle = 109;

TEST(EarlyLessons, ComeWhenTheirTimeHasComeAndAreSkippedWhenItIsOver) {
    Expect({
        {"first_fight", {{[](User&) {}, Ready}}},
        {"start_quest",
         {{[](User&) {}, Waits},
          {[](User& user) { PlaceQuest(user, 1051, notStarted); }, Ready},
          {[](User&) { Spell(emberDart).spellPoints = 2; }, Skipped},  // the lesson about upgrades comes first
          {[](User& user) { user.softCurrency.SetAmount(0); }, Ready},
          {[](User& user) { PlaceQuest(user, 1051, 50); }, Waits},
          {[](User& user) { FinishQuests(user, 1); }, Waits},
          {[](User& user) { FinishQuests(user, 2); }, Skipped}}},
        {"upgrade_spell", {{[](User&) {}, Waits}, {[](User&) { Spell(twinSparks).SetLevel(2); }, Skipped}}},
        {"start_quest_2",
         {{[](User&) {}, Waits},
          {[](User& user) { PlaceQuest(user, 1051, notStarted); }, Skipped},  // this is still the first quest
          {[](User& user) { PlaceQuest(user, 1052, notStarted); }, Ready},
          {[](User&) { Spell(kindle).SetLevel(1); }, Skipped},
          {[](User& user) {
               // Level 1 from the moment before would skip the lesson by itself, so it goes back
               // to 0 and leaves the running quest as the cause.
               Spell(kindle).SetLevel(0);
               PlaceQuest(user, 1052, 50);
           },
           Skipped}}},
        {"deckbuild",
         {{[](User&) {}, Waits},
          {[](User&) { Spell(kindle).SetLevel(1); }, Ready},
          {[](User&) { Maren().level = 1; }, Skipped},
          {[](User&) {
               // Undoes the moment before, which would hide the effect of the deck; `kindle` still
               // has level 1.
               Maren().level = 0;
               Bram().ActiveDeck().AssignSpellToSlot(0, Spell(kindle));
           },
           Skipped}}},
        {"collect_keys",
         {{[](User&) { Bram().keys = 0; }, Waits},
          {[](User& user) { user.asynchronousTutorialProgress = {31}; }, Ready},
          {[](User& user) { user.heroKeyPackageCooldown.SetSecondsLeft(60); }, Waits},
          {[](User& user) { user.heroKeyPackageCooldown.SetSecondsLeft(0); }, Ready},
          {[](User&) { Bram().keys = 5; }, Waits}}},
        {"area_pack", {{[](User&) {}, Waits}, {[](User&) { Maren().level = 1; }, Skipped}}},
        {"support_slots",
         {{[](User& user) {
               GoTo(user, 550, 567);
               PlaceQuest(user, 1052, notStarted);
           },
           Waits},
          {[](User& user) { PlaceQuest(user, 1054, notStarted); }, Ready},
          {[](User& user) { PlaceQuest(user, 1054, 50); }, Waits},
          {[](User& user) { GoTo(user, 1773, 2001, 1); }, Skipped}}},
    });
}

// The lesson of upgrades names a spell and its hero; others ask for any.
TEST(EarlyLessons, AnUpgradeNeedsItsHeroItsSpellPointsAndTheGold) {
    Devices devices;
    devices.Login();
    const auto* const bram = &Bram().Definition();
    const auto* const maren = &Maren().Definition();
    const auto* const dart = Spell(emberDart).SpellDefinition();
    const auto canUpgrade = &MainMenuTutorialUpgradeSpell::CanUpgradeSpell;
    EXPECT_FALSE(canUpgrade(nullptr, nullptr));
    // Null stands for any spell or hero: points for another spell satisfy that question but not
    // the one about `dart`.
    Spell(twinSparks).spellPoints = 2;
    EXPECT_TRUE(canUpgrade(nullptr, nullptr));
    EXPECT_FALSE(canUpgrade(dart, bram));
    Spell(emberDart).spellPoints = 2;
    EXPECT_TRUE(canUpgrade(dart, bram));
    EXPECT_FALSE(canUpgrade(nullptr, maren));
    // Both spells keep their 2 points here, so the refusal comes from the gold.
    LocalUser().softCurrency.SetAmount(49);
    EXPECT_FALSE(canUpgrade(nullptr, nullptr));
}

}
}
