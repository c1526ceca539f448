/*
 * Checks the readiness of lessons that come later, such as those about heroes, ranks, features,
 * areas and upgrades. Each entry of the table runs on its own login, and its moments pile up on
 * that user, so several of them first take back an earlier change to leave a single cause for the
 * expected state. The helpers overwrite quests and spell points instead of adding to them. A
 * second test breaks one lesson on purpose and expects `CheckLessons` to report it.
 */
#include "app/features/feature_service.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"
#include "player/shared/player_stat.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/lesson_moments.h"
#include "tutorial/lessons/check_lessons.h"
#include "tutorial/lessons/main_menu_async_tutorial_stages.h"

namespace quintara::tutorial {
namespace {

using player::Hero;
using player::User;
using enum EReadiness;

Hero& Odalys() { return *player::LocalUser().heroStorage.GetHero(3); }
Hero& Quill() { return *player::LocalUser().heroStorage.GetHero(4); }

void LoseMatches(User& user, int count) {
    user.publicProfile->GetStat(player::EPlayerStatTypes::MatchLost)->OverrideCounter(count);
}

// Below 0 for a quest that has not been started.
void SetQuests(User& user, const std::vector<int>& timesLeft) {
    // Starts from an empty list, so each call gives the complete set: {-1, -1, 50} means two
    // quests not started and one with time left. The slots are given a reward but no slot
    // definition.
    user.mapSlots.clear();
    for (const int timeLeft : timesLeft) {
        const auto& slot = user.mapSlots.emplace_back(std::make_shared<player::MapSlot>());
        slot->activeMapReward = std::make_shared<player::MapReward>(
            player::MapReward{.owner = slot.get(),
                              .rewardDefinition = player::Database().GetRewardDefinition(1101),
                              .timeLeft = timeLeft});
    }
}

void PrepareUpgrades(User& user, int count) {
    user.softCurrency.SetAmount(10000);
    for (const auto& spell : Bram().SpellTree().SpellList()) {
        // Short-circuiting lets `count` go down for unlocked spells alone. With a count of 1 and a
        // list of one locked and two unlocked spells, the points become 0, 1000 and 0. Spells
        // beyond the count lose their points, so a count of 0 clears the tree.
        spell->spellPoints = !spell->IsLocked() && count-- > 0 ? 1000 : 0;
    }
}

// `areaIndex` is a position, not an area id: index 2 makes the world map wait in area 1773 and
// start in 3000, index 4 makes the clans wait in 4000 and start in 5000.
void UnlockFrom(int areaIndex, app::EFeatures feature) {
    core::GlobalContext::GetService<app::FeatureService>()->SetUnlockArea(feature, areaIndex);
}

TEST(LateLessons, ComeWhenTheirTimeHasComeAndAreSkippedWhenItIsOver) {
    Expect({
        {"unlock_tokens_1",
         {{[](User&) {}, Waits},
          {[](User& user) { user.unlockTokens.SetAmount(5); }, Ready},
          {[](User&) {
               // The 5 tokens are still there, so the locked feature is what holds the lesson
               // back.
               core::GlobalContext::GetService<app::FeatureService>()->OverrideStatus(app::EFeatures::UNLOCK_TOKENS,
                                                                                      app::EFeatureStatus::LOCKED);
           },
           Waits}}},
        {"unlock_tokens_3",
         {{[](User& user) {
               GoTo(user, 1773, 2001);
               core::GlobalContext::GetSignal<player::UserUpdatedSignal>().Dispatch(user);
           },
           Waits},
          {[](User& user) { user.asynchronousTutorialProgress = {36}; }, Ready},
          {[](User& user) { user.idleRewardStorage.SetCooldownTime(0, 100); }, Waits},
          {[](User& user) {
               // 36 stays in the list, so the added 34 is what makes the difference; being skipped
               // is asked first, so the cooldown left from the moment before does not matter.
               user.asynchronousTutorialProgress = {36, 34};
           },
           Skipped}}},
        {"maren_unlocked",
         {{[](User&) {}, Waits},
          {[](User&) { Maren().level = 1; }, Ready},
          {[](User& user) { user.heroStorage.SetActiveHero(&Maren()); }, Skipped},
          {[](User& user) { user.heroStorage.SetActiveHero(&Bram()); }, Ready},
          {[](User&) { Odalys().level = 1; }, Skipped}}},
        {"quill_unlocked",
         {{[](User&) { Maren().level = Odalys().level = 1; }, Waits},
          {[](User&) { Quill().level = 1; }, Ready},
          {[](User&) { Quill().xp = 1; }, Skipped}}},
        {"odalys_progress",
         {{[](User&) { Odalys().runes.SetValue(30); }, Waits},
          {[](User& user) { GoTo(user, 1773, 2001); }, Ready},
          {[](User&) { Odalys().runes.SetValue(0); }, Waits},
          {[](User&) { Odalys().runes.SetValue(60); }, Skipped},
          {[](User& user) {
               // 30 runes were enough to start in area 1773; restoring them after the 60 leaves
               // the area as the reason for skipping.
               Odalys().runes.SetValue(30);
               GoTo(user, 4000, 4001);
           },
           Skipped}}},
        {"rank_3",
         {{[](User&) { Bram().elo = 199; }, Waits},
          {[](User&) { Bram().elo = 200; }, Ready},
          {[](User&) { Maren().elo = 300; }, Skipped}}},
        {"multi_decks",
         {{[](User&) {}, Waits},
          {[](User& user) {
               user.unlockedFeatures = {app::EFeatures::MULTI_DECKS};
               core::GlobalContext::GetSignal<player::UserUpdatedSignal>().Dispatch(user);
           },
           Ready}}},
        {"boss",
         {{[](User& user) { GoTo(user, 550, 569, 1); }, Waits},
          {[](User& user) { GoTo(user, 550, 569, 2); }, Ready},
          {[](User& user) { GoTo(user, 1773, 2001); }, Skipped}}},
        {"clans",
         {{[](User& user) { GoTo(user, 1773, 2001, 7); }, Waits},
          {[](User& user) { GoTo(user, 1773, 2001, 8); }, Ready},
          {[](User& user) { GoTo(user, 4000, 4001, 45); }, Ready},
          {[](User& user) { GoTo(user, 4000, 4001, 46); }, Skipped},
          {[](User&) { UnlockFrom(4, app::EFeatures::CLANS); }, Waits},
          {[](User& user) { GoTo(user, 5000, 5001); }, Ready}}},
        {"world_map",
         {{[](User& user) { GoTo(user, 1773, 2001); }, Ready},
          {[](User&) { UnlockFrom(2, app::EFeatures::EVENTS); }, Waits},
          {[](User& user) { GoTo(user, 1773, 2002); }, Waits},
          {[](User& user) { GoTo(user, 3000, 3001); }, Ready},
          {[](User& user) { GoTo(user, 3000, 3002); }, Skipped}}},
        {"seasons", {{[](User&) {}, Waits}, {[](User& user) { GoTo(user, 5000, 5005, 900); }, Ready}}},
        {"rename",
         {{[](User& user) { GoTo(user, 550, 568); }, Ready}, {[](User& user) { user.renamingTokens = 0; }, Skipped}}},
        {"free_spellbook",
         {{[](User& user) { user.Score()->score.SetValue(6); }, Waits},
          {[](User&) { Bram().level = 2; }, Ready},
          {[](User& user) { user.idleRewardStorage.SetCooldownTime(0, 100); }, Skipped},
          {[](User& user) {
               // Takes back the cooldown that skipped the lesson a moment ago, so that the score
               // of 121 has to do it.
               user.idleRewardStorage.SetCooldownTime(1, 0);
               user.Score()->score.SetValue(121);
           },
           Skipped}}},
        {"first_defeat",
         {{[](User&) {}, Waits},
          {[](User& user) { LoseMatches(user, 1); }, Ready},
          {[](User& user) { LoseMatches(user, 2); }, Skipped}}},
        {"team_bonus",
         {{[](User&) {}, Waits},
          {[](User& user) { user.victoryPointMultiplier.SetValue(2.5f); }, Waits},
          {[](User& user) { user.victoryPointMultiplier.SetValue(2); }, Ready},
          {[](User& user) { user.victoryPointMultiplier.SetValue(1); }, Waits},
          {[](User& user) { user.Score()->score.SetValue(player::Database().GetStageDefinition(2002)->mapPoints); },
           Ready}}},
        {"no_keys", {{[](User&) {}, Waits}, {[](User&) { Bram().keys = 0; }, Ready}}},
        {"upgrade_spell_2",
         {{[](User& user) { PrepareUpgrades(user, 0); }, Waits},
          {[](User& user) { PrepareUpgrades(user, 1); }, Ready},
          {[](User& user) { user.softCurrency.SetAmount(0); }, Waits},
          {[](User& user) {  // its spell is too far ahead of the hero
               // Also refills the gold that the last moment took away, which leaves the spell's
               // level as the one obstacle.
               PrepareUpgrades(user, 1);
               for (const auto& spell : Bram().SpellTree().SpellList()) {
                   if (spell->spellPoints > 0) spell->SetLevel(3);
               }
           },
           Waits}}},
        {"hero_level_up", {{[](User&) {}, Waits}, {[](User&) { Bram().level = 2; }, Skipped}}},  // without a spell tree
        {"reminder",
         {{[](User& user) {
               SetQuests(user, {-1, -1, 50});
           },
           Waits},
          {[](User& user) {
               // Two idle quests call for a reminder, while a single one, tried next, does not.
               SetQuests(user, {-1, -1});
           },
           Ready},
          {[](User& user) { SetQuests(user, {-1}); }, Waits},
          {[](User& user) { PrepareUpgrades(user, 2); }, Waits},
          {[](User& user) { PrepareUpgrades(user, 3); }, Ready},
          {[](User& user) {
               // Three possible upgrades would be a reason of their own, so they go before the
               // quest with no time left is tried.
               PrepareUpgrades(user, 0);
               SetQuests(user, {0});
           },
           Ready},
          {[](User&) {}, Ready},  // asking does not count as reminding
          {[](User&) {
               // The flag goes to local storage rather than the user. The quest is still at 0, so
               // the flag alone must stop the reminder.
               core::GlobalContext::GetService<toolbox::ILocalStorageWriter>()->SetInt("tutorial_can_pickup_rewards",
                                                                                       1);
           },
           Waits},
          {[](User&) { Maren().level = 2; }, Skipped}}},
    });
}

TEST(CheckLessons, FindsAStageThatNobodyReaches) {
    const Devices devices;
    // Has to come before the change below: the lesson loaded there is the same object that
    // `CheckLessons` reads, which is why an edit in memory shows up in its result.
    EXPECT_THAT(CheckLessons(), testing::IsEmpty());
    engine::The<engine::Assets>().Load<MainMenuAsyncTutorialStageDialog>("tutorial/lessons/boss").stage = 12;
    EXPECT_THAT(CheckLessons(), testing::ElementsAre("tutorial/lessons/boss.json: there is no stage 12"));
}

}
}
