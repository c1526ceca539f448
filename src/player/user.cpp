/*
 * Answers questions about the logged-in player from the fields of the record, and converts part of
 * it to and from bytes. The quest queries share `FindSlot`, which walks the map slots and applies
 * a test to each quest. Area questions combine the stored ids with the definitions in the game
 * database. `Write` and `Read` form a pair whose field order must stay the same.
 */
#include "player/user.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "player/game_database.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"

namespace quintara::player {

User::User()
    : publicProfile(std::make_shared<PublicProfile>(true)),
      idleRewardStorage("IdleReward-Cooldown", backend::rules::maxIdleStacks, backend::rules::idleStackSeconds) {}

// Callers get a reference and need no null check, but must not ask before a hero is active.
Hero& User::ActiveHero() const {
    if (Hero* hero = heroStorage.ActiveHero()) return *hero;
    throw engine::NullReferenceError("active hero");
}

// Level 7 with a progress of 0.25 gives 7.25. Throws without an active hero, as `ActiveHero` does.
float User::PowerLevel() const {
    const Hero& hero = ActiveHero();
    return static_cast<float>(hero.level) + hero.GetLevelProgress();
}

// The first slot whose reward is a quest and passes the test, or null.
template<class F> static const MapSlot* FindSlot(const User& user, const F& test) {
    for (const auto& slot : user.mapSlots) {
        const MapReward* const reward = slot->activeMapReward.get();
        // A slot may have no reward, so the null check has to come first. Rewards with another
        // condition type never reach the test.
        if (reward && reward->rewardDefinition->conditionType == EConditionType::QUEST && test(*slot, *reward)) {
            return slot.get();
        }
    }
    return nullptr;
}

static bool IsInCurrentArea(const User& user, const MapSlot& slot) {
    // A slot that belongs to no area counts as outside the current one.
    const AreaDefinition* const area = Database().GetMapSlotAreaOwner(*slot.mapSlotDefinition);
    return area && area->Id() == user.areaDefinitionId.Value();
}

std::shared_ptr<MapSlot> User::GetMapSlot(int slotDefinitionId) const {
    for (const auto& slot : mapSlots) {
        // Slots without a definition are skipped, since they have no id to compare.
        if (slot->mapSlotDefinition && slot->mapSlotDefinition->Id() == slotDefinitionId) return slot;
    }
    return nullptr;
}

MapReward* User::GetRunningQuest(const Hero& hero) const {
    const MapSlot* const slot = FindSlot(*this, [&](const MapSlot&, const MapReward& quest) {
        // The hero is matched by address, so `hero` must be the very object that the quest refers
        // to, not a copy.
        return quest.State() == MapReward::ERewardStates::Running &&
               std::ranges::find(quest.assignedHeroes, &hero) != quest.assignedHeroes.end();
    });
    return slot ? slot->activeMapReward.get() : nullptr;
}

bool User::FindQuest(MapReward::ERewardStates state) const {
    // The found slot converts to bool: null, when no quest passes, becomes false.
    return FindSlot(*this, [&](const MapSlot&, const MapReward& quest) { return quest.State() == state; });
}

bool User::HasQuest() const {
    return FindSlot(*this, [](const MapSlot&, const MapReward&) { return true; });
}

bool User::HasQuestInCurrentArea() const {
    return FindSlot(*this, [&](const MapSlot& slot, const MapReward&) { return IsInCurrentArea(*this, slot); });
}

bool User::HasUnfinishedQuestInCurrentArea() const {
    return FindSlot(*this, [&](const MapSlot& slot, const MapReward& quest) {
        // Goes by the remaining time and not by the state, unlike `HasFinishedQuest`.
        return quest.timeLeft != 0 && IsInCurrentArea(*this, slot);
    });
}

// Extrapolates the backend's value with the local clock. If it told 100 seconds and 30 have passed
// since, the result is 130.
int User::WinCountSecondsPassed() const {
    const int told = winCountRewardTimePassed.Value();
    const double sinceTold = engine::The<engine::Clock>().SecondsSinceStart() - recordAppliedAt;
    // The sum stops at the rest time, and the limit is applied before the cast to int, so a long
    // session can't overflow it. The outer maximum keeps the result from falling below the
    // backend's value, even if that is already above the limit.
    return std::max(told, static_cast<int>(std::min<double>(told + sinceTold, backend::rules::dailyChestRestSeconds)));
}

bool User::IsReadyForAreaBossFight() const {
    const AreaDefinition* const area = Database().GetAreaDefinition(areaDefinitionId.Value());
    // An unknown area id gives false, as the rule needs the definition of the area.
    return area && backend::rules::IsReadyForBoss(*area, stageDefinitionId.Value(), stagePoints);
}

// The renewal has to precede the check, or a player without tickets would be refused on a new day.
// It sets the number from the area instead of adding to it: 1 left and 3 per day gives 3, not 4.
// An unknown area gives 0.
bool User::CanPerformOfflineMatch() {
    if (daysSinceLastOfflineMatch >= 1) {
        const AreaDefinition* const area = Database().GetAreaDefinition(areaDefinitionId.Value());
        offlineMatchTickets = area ? area->offlineMatchTickets : 0;
    }
    return offlineMatchTickets > 0;
}

// The pointer belongs to the entry in `friends`, so don't keep it beyond changes to that list.
Friend* User::GetFriend(std::string_view tag) const {
    const auto found = std::ranges::find(friends.Value(), tag, &Friend::Tag);
    return found == friends.Value().end() ? nullptr : found->get();
}

// Stores only a part of the record. Without an active hero this throws before it has written
// anything.
void User::Write(engine::ByteWriter& bytes) const {
    bytes(playerId, account.accountLevel, logLevel, playerTag, ActiveHero().Definition().Id(), areaDefinitionId.Value(),
          stageDefinitionId.Value(), stagePoints);
    // The count goes before the heroes, because `Read` uses it to know how many follow.
    bytes.WriteCount(heroStorage.GetHeroes().size());
    for (const auto& hero : heroStorage.GetHeroes()) hero->Write(bytes);
}

std::unique_ptr<User> User::Read(engine::ByteReader& bytes) {
    auto user = std::make_unique<User>();
    // Ids are read into plain locals first, since the area and stage are observables and the
    // active hero can only be chosen later.
    int activeHeroId = 0, areaId = 0, stageId = 0;
    bytes(user->playerId, user->account.accountLevel, user->logLevel, user->playerTag, activeHeroId, areaId, stageId,
          user->stagePoints);
    user->areaDefinitionId.SetValue(areaId);
    user->stageDefinitionId.SetValue(stageId);
    for (std::size_t left = bytes.ReadCount(); left > 0; --left) {
        // A hero that yields null is left out, and reading goes on with the next one.
        if (auto hero = Hero::Read(bytes)) user->heroStorage.AddHero(std::move(hero));
    }
    // Comes after the loop because the id refers to one of the heroes added there.
    user->heroStorage.SetActiveHero(activeHeroId);
    return user;
}

}
