/*
 * Handles the rewards placed in an account's numbered slots. One without hero slots can be
 * collected at once; a quest must first be started with heroes, and then either run out or be cut
 * short for hard currency. The slot itself holds the progress: endsAt is empty until StartQuest
 * sets it. Both ways of collecting end in Collect, which empties the slot, so a reward can't be
 * collected from it twice.
 */
#include <algorithm>

#include "backend/shared/rules.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_tree.h"
#include "player/progress_definitions.h"
#include "server/economy.h"
#include "server/game_events.h"
#include "server/heroes.h"
#include "server/settings.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using player::RewardDefinition;

namespace {

// Compares the keys as text, so "07" doesn't find slot 7. Returns the optional itself, which has a
// value here, so that Collect can empty it.
std::optional<SlotReward>& FindSlot(Account& account, const std::string& slotId) {
    auto& slots = account.progress.slots;
    const auto slot = std::ranges::find(slots, slotId, [](const auto& entry) { return std::to_string(entry.first); });
    Require(slot != slots.end() && slot->second, EBackendErrorCode::NotExisting);
    return slot->second;
}

SlotReward& FindQuest(Account& account, const std::string& slotId) {
    SlotReward& quest = *FindSlot(account, slotId);
    Require(!quest.heroSlots.empty());  // only quests have hero slots
    return quest;
}

const RewardDefinition& RewardOf(const Call& call, const SlotReward& placed) {
    const RewardDefinition* const reward = call.database.GetRewardDefinition(placed.rewardId);
    Require(reward, EBackendErrorCode::NotExisting);
    return *reward;
}

// False for an empty slot, for a quest not yet started and for one that is over but not collected.
// The heroes of the latter are therefore free for another quest.
bool IsRunning(const Call& call, const std::optional<SlotReward>& placed) {
    return placed && placed->endsAt && !IsOver(call, *placed->endsAt);
}

// The first slot accepts any hero, because the game doesn't check its mana type either.
bool FitsPlace(const Call& call, const BackendHero& hero, const SlotReward& quest, std::size_t place) {
    const auto fits = [&](const match::ManaDefinition* mana) { return mana->Id() == quest.heroSlots[place]; };
    // A negative entry in heroSlots accepts any hero. The index is valid because StartQuest has
    // refused more heroes than there are slots.
    return place == 0 || quest.heroSlots[place] < 0 ||
           std::ranges::any_of(CharacterOf(call, hero).spellTree->GetUsedManaTypes(), fits);
}

void StartQuest(Call& call, const decltype(routes.startQuest)::Body& body) {
    const auto& [slotId, heroes] = body;
    Account& account = call.Caller();
    SlotReward& quest = FindQuest(account, slotId);
    // The first place needs a hero; a negative id leaves a later place empty. With three hero
    // slots, {4, -1, 7} and {4} pass this check, but {-1, 4} doesn't.
    Require(!quest.endsAt && !heroes.empty() && heroes.size() <= quest.heroSlots.size() && heroes.front() >= 0);
    for (const auto& [id, other] : account.progress.slots) {
        if (!IsRunning(call, other)) continue;
        // A second quest at the same time needs an active event pass, and even then no hero may be
        // on two running quests.
        Require(account.wallet.eventPassEndsAt > call.now);
        const auto isAway = [&](int hero) { return hero >= 0 && std::ranges::count(other->assignedHeroes, hero) > 0; };
        Require(std::ranges::none_of(heroes, isAway));
    }
    for (std::size_t place = 0; place < heroes.size(); ++place) {
        if (heroes[place] < 0) continue;
        const BackendHero* const hero = FindUnlockedHero(account, heroes[place]);
        // The count refuses a hero named twice, such as {4, 4}. Empty places were skipped above,
        // so -1 may repeat.
        Require(hero && std::ranges::count(heroes, heroes[place]) == 1 && FitsPlace(call, *hero, quest, place));
    }
    quest.assignedHeroes = heroes;
    quest.endsAt = call.now + RewardOf(call, quest).durationInSeconds;
}

// The first hero is passed on by id, and only the others add to the bonus. Their levels are read
// when the quest is collected, so a level gained since the start counts.
QuestParty PartyOf(Account& account, const SlotReward& quest) {
    if (quest.assignedHeroes.empty()) return {};
    std::vector<int> supportLevels;
    for (const int characterId : std::span(quest.assignedHeroes).subspan(1)) {
        if (const BackendHero* hero = FindUnlockedHero(account, characterId)) supportLevels.push_back(hero->level);
    }
    return {quest.assignedHeroes.front(), rules::QuestBonus(supportLevels, quest.bonusCounter > 0)};
}

BackendRewardResult Collect(Call& call, std::optional<SlotReward>& slot) {
    // Takes the content out before anything is paid. The copy is needed because PartyOf still
    // reads the heroes and the bonus after the slot is empty.
    const SlotReward placed = *std::exchange(slot, std::nullopt);
    const RewardDefinition& reward = RewardOf(call, placed);
    ScoreAction(call, call.Caller(), player::GameAction::MapReward(reward.conditionType));
    if (reward.conditionType != player::EConditionType::QUEST) return Grant(call, call.Caller(), reward);
    Count(call.Caller(), player::EPlayerStatTypes::QuestFinished);
    return Grant(call, call.Caller(), reward, PartyOf(call.Caller(), placed));
}

BackendRewardResult CollectMapReward(Call& call, const BackendString& body) {
    auto& slot = FindSlot(call.Caller(), body.value);
    Require(slot->heroSlots.empty() || (slot->endsAt && IsOver(call, *slot->endsAt)));
    return Collect(call, slot);
}

// Accepts the price that the game has shown, if it was correct a few seconds ago or is correct now.
BackendRewardResult SpeedUpQuest(Call& call, const StringIntPair& body) {
    const SlotReward& quest = FindQuest(call.Caller(), body.valueOne);
    Require(quest.endsAt.has_value());
    const RewardDefinition& reward = RewardOf(call, quest);
    const int timeLeft = TimeLeft(call, *quest.endsAt);
    const int lowest = rules::SkipPrice(reward, timeLeft - earlySeconds);
    Require(body.valueTwo >= lowest);
    // Never charges more than the current price. If that is 10 and the lowest accepted is 9, an
    // offer of 9 costs 9, one of 12 costs 10, and one of 8 was refused above.
    Spend(call.Caller(), player::ERewardType::HARD_CURRENCY,
          std::min(body.valueTwo, rules::SkipPrice(reward, timeLeft)));
    // Looks up the slot again because Collect needs the optional, while `quest` refers only to its
    // content.
    return Collect(call, FindSlot(call.Caller(), body.valueOne));
}

BackendUser AddQuestBonus(Call& call, const BackendString& body) {
    Account& account = call.Caller();
    SlotReward& quest = FindQuest(account, body.value);
    // Each quest takes one bonus, but the waiting time belongs to the account: a bonus for one
    // quest also delays the next one for any other. The bonus takes effect in PartyOf, when the
    // quest is collected.
    Require(quest.bonusCounter == 0 && IsOver(call, account.timers.questBonusAt));
    quest.bonusCounter = 1;
    account.timers.questBonusAt = call.now + Economy().questBonusSeconds;
    return ToBackendUser(call, account);
}

}

void BindQuests(Handlers& handlers) {
    handlers.Bind(routes.collectMapReward, CollectMapReward);
    handlers.Bind(routes.startQuest, StartQuest);
    handlers.Bind(routes.speedUpQuest, SpeedUpQuest);
    handlers.Bind(routes.questAdBonus, AddQuestBonus);
}

}
