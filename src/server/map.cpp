/*
 * Moves players along the map of areas and stages, and fills the map slots with quests and chests.
 * AddStagePoints turns points into progress through EnterNextStage, which pays the rewards of
 * newly entered stages and collects them in the caller's result. PlaceReward and PlaceAdChest put
 * rewards on free slots of the current area. AreaOf and StageOf throw if the stored place isn't
 * defined, so AdaptProgress must repair an account before the other functions use it after the
 * definitions have changed.
 */
#include "server/map.h"

#include <algorithm>
#include <limits>

#include "app/context/find_by_id.h"
#include "backend/shared/rules.h"
#include "match/players/mana_definition.h"
#include "player/progress_definitions.h"
#include "server/draw.h"
#include "server/economy.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using player::AreaDefinition;
using player::EConditionType;
using player::EPlayerStatTypes;
using player::MapSlotDefinition;
using player::RewardDefinition;
using player::StageDefinition;

namespace {

// The layout gives the first entries, and the drawn number cuts the list or fills it with -1: a
// layout {4, 7} becomes {4, 7, -1} for three slots and {4} for one. At least one entry must
// remain, because ToBackendMapSlots recognizes a quest by its non-empty list.
std::vector<int> DrawHeroSlots(Call& call, const player::QuestDetailsDefinition& quest) {
    std::vector<int> slots;
    if (const auto* layout = DrawEvenly(call.random, quest.availableHeroSlots)) {
        for (const match::ManaDefinition* mana : layout->heroSlots) slots.push_back(mana ? mana->Id() : -1);
    }
    slots.resize(std::max(DrawBetween(call.random, quest.minSlots, quest.maxSlots), 1), -1);
    return slots;
}

void PutOnSlot(Call& call, Account& account, const MapSlotDefinition& slot, const RewardDefinition& reward,
               BackendRewardResult& result) {
    // Replaces whatever lies on the slot, so callers pass a new or free one. The fresh SlotReward
    // carries over no timer or heroes.
    SlotReward& placed = account.progress.slots[slot.Id()].emplace();
    placed.rewardId = reward.Id();
    placed.areaId = account.progress.areaId;
    if (reward.questDetails) placed.heroSlots = DrawHeroSlots(call, *reward.questDetails);
    result.mapSlotIdToMapRewardDefinitionIdList.push_back({slot.Id(), reward.Id()});
}

// A slot without an entry in `progress.slots` has not been reached; an entry without a value is
// reached and free. Only slots of the current area with the flag `accepts` are considered.
const MapSlotDefinition* DrawFreeSlot(Call& call, const Account& account, bool MapSlotDefinition::*accepts) {
    std::vector<const MapSlotDefinition*> free;
    for (const StageDefinition* stage : AreaOf(call, account).stages) {
        std::ranges::copy_if(stage->mapSlots, std::back_inserter(free), [&](const MapSlotDefinition* slot) {
            const auto reached = account.progress.slots.find(slot->Id());
            return slot->*accepts && reached != account.progress.slots.end() && !reached->second;
        });
    }
    return DrawEvenly(call.random, free);
}

// A quest queue lists the group of each quest in turn. When it is used up, a new queue is drawn.
const RewardDefinition* DrawQuest(Call& call, Account& account) {
    const AreaDefinition& area = AreaOf(call, account);
    std::vector<int>& groups = account.progress.questGroups;
    if (groups.empty() && !area.questQueues.empty()) groups = DrawEvenly(call.random, area.questQueues)->groupIdQueue;
    auto quests = area.GetRewards(EConditionType::QUEST);
    if (!groups.empty()) {
        const auto isOfOtherGroup = [&](const auto* quest) { return quest->questDetails->groudId != groups.front(); };
        // If no quest belongs to the group, all stay in the draw, so a queue that names an unused
        // group doesn't block quests.
        if (!std::ranges::all_of(quests, isOfOtherGroup)) std::erase_if(quests, isOfOtherGroup);
        // The entry is used up in either case, but only after the filter, which reads it. From {2,
        // 5}, this call takes group 2 and leaves {5}.
        groups.erase(groups.begin());
    }
    return DrawByWeight(call.random, quests, &RewardDefinition::weight);
}

// Needs a valid stage in an area that can be reached from `firstArea`, because the loop below
// stops only there. In the third area, after areas with 5 and 6 stages, the third stage has number
// 3 + 5 + 6 = 14, but the endgame statistic, counted before the loop, gets 3.
void CountPlace(Call& call, Account& account) {
    const AreaDefinition& area = AreaOf(call, account);
    int stageNumber =
        static_cast<int>(std::ranges::find(area.stages, &StageOf(call, account)) - area.stages.begin()) + 1;
    if (area.isEndgame) Count(account, EPlayerStatTypes::EndgameProgress, stageNumber);
    for (const auto* earlier = call.database.firstArea; earlier != &area; earlier = earlier->nextArea) {
        stageNumber += static_cast<int>(earlier->stages.size());
    }
    Count(account, EPlayerStatTypes::AreaUnlocked, area.areaIndex + 1);
    Count(account, EPlayerStatTypes::StageUnlocked, stageNumber);
    Count(account, EPlayerStatTypes::HighestScoreReached, Score(call, account));
}

// Doesn't pay the stage's own rewards. The `unlockReward` of a slot is only placed when the player reaches the slot for
// the first time.
void ReachStage(Call& call, Account& account, const StageDefinition& stage, BackendRewardResult& result) {
    // `areaId` must already be the stage's area, because CountPlace looks the stage up there.
    account.progress.stageId = stage.Id();
    account.progress.stagePoints = 0;
    CountPlace(call, account);
    for (const MapSlotDefinition* slot : stage.mapSlots) {
        // Leaves an existing entry alone, so going through a stage again in ReturnTo neither
        // removes a reward nor places the `unlockReward` twice.
        const bool isNew = account.progress.slots.try_emplace(slot->Id()).second;
        if (isNew && slot->unlockReward) PutOnSlot(call, account, *slot, *slot->unlockReward, result);
    }
}

void EnterStage(Call& call, Account& account, const StageDefinition& stage, BackendRewardResult& result) {
    ReachStage(call, account, stage, result);
    for (const RewardDefinition* reward : stage.stageRewards) Grant(call, account, *reward, result);
}

// Leaves `stageId` in the former area, so ReachStage must follow before StageOf is used. Emptying
// the quest groups makes DrawQuest take a queue of the new area.
void BeginArea(Progress& progress, const AreaDefinition& area) {
    progress.areaId = area.Id();
    progress.bossAttacks = 0;
    progress.bossDamage = 0;
    progress.questGroups.clear();
}

// The score as last stored, which is still known when the account's stage is no longer defined.
// The account must already have a row.
int SavedScore(const Call& call, const Account& account) {
    return rules::Saturated(call.store.Run("SELECT score FROM accounts WHERE id = ?", {account.id}).at(0).Number(0));
}

// Moves the player to the place of this score. He stays in his area if that still exists, because he hasn't beaten its
// boss yet.
void ReturnTo(Call& call, Account& account, int score) {
    Progress& progress = account.progress;
    const AreaDefinition* const own = call.database.GetAreaDefinition(progress.areaId);
    const AreaDefinition* area = own ? own : call.database.firstArea;
    BackendRewardResult untold;
    // Goes through the player's own area alone, or through all areas from the first whose start
    // the score reaches. The last stage reached becomes the current one, and those before it open
    // their slots. With stages at 0, 100 and 250, a score of 180 ends in the second stage with 80
    // points.
    do {
        if (!own) BeginArea(progress, *area);
        for (const StageDefinition* stage : area->stages) {
            // The first stage is reached whatever the score is, so the account gets a valid stage
            // in any case.
            if (stage == area->stages.front() || stage->mapPoints <= score) ReachStage(call, account, *stage, untold);
        }
        area = area->nextArea;
    } while (!own && area && area->stages.at(0)->mapPoints <= score);
    const StageDefinition& reached = StageOf(call, account);
    progress.stagePoints = std::max(score - reached.mapPoints, 0);
    // Before a boss, surplus points are cut as in AddStagePoints.
    if (IsReadyForBoss(call, account)) progress.stagePoints = reached.points;
}

}

const AreaDefinition& AreaOf(const Call& call, const Account& account) {
    const AreaDefinition* const area = call.database.GetAreaDefinition(account.progress.areaId);
    if (!area) throw engine::NullReferenceError("area of an account");
    return *area;
}

const StageDefinition& StageOf(const Call& call, const Account& account) {
    const StageDefinition* const stage = app::FindById(AreaOf(call, account).stages, account.progress.stageId);
    if (!stage) throw engine::NullReferenceError("stage of an account");
    return *stage;
}

bool IsReadyForBoss(const Call& call, const Account& account) {
    return rules::IsReadyForBoss(AreaOf(call, account), account.progress.stageId, account.progress.stagePoints);
}

// If the last stage starts at 250 and needs 100 points, a score of 180 leaves 350 - 180 = 170.
// Without a boss, the result is the largest int, so no number of points seems enough.
int PointsToBoss(const Call& call, const Account& account) {
    const AreaDefinition& area = AreaOf(call, account);
    if (!area.areaBoss) return std::numeric_limits<int>::max();
    const StageDefinition& last = *area.stages.back();
    return std::max(last.mapPoints + last.points - Score(call, account), 0);
}

void EnterArea(Call& call, Account& account, const AreaDefinition& area, BackendRewardResult& result) {
    BeginArea(account.progress, area);
    EnterStage(call, account, *area.stages.at(0), result);
}

bool EnterNextStage(Call& call, Account& account, BackendRewardResult& result) {
    const AreaDefinition& area = AreaOf(call, account);
    // StageOf returns an element of this list, so the search succeeds and the step forward goes at
    // most to the end.
    const auto next = std::ranges::find(area.stages, &StageOf(call, account)) + 1;
    if (next != area.stages.end())
        EnterStage(call, account, **next, result);
    else if (area.nextArea)
        EnterArea(call, account, *area.nextArea, result);
    else
        return false;
    return true;
}

// Losses stop at zero and don't lead back to an earlier stage. One call can pass several stages:
// with 80 points held, 150 added and 100 needed per stage, 230 points pass two stages and leave 30
// in the third.
void AddStagePoints(Call& call, Account& account, int points, BackendRewardResult& result) {
    int& held = account.progress.stagePoints;
    held = std::max(rules::Sum(held, points), 0);
    while (held >= StageOf(call, account).points && !IsReadyForBoss(call, account)) {
        // Must be saved first, because `held` refers to the account's points, which ReachStage
        // sets to zero.
        const int spare = held - StageOf(call, account).points;
        // At the end of the map, the points stay and keep adding up.
        if (!EnterNextStage(call, account, result)) break;
        held = rules::Sum(held, spare);
    }
    if (IsReadyForBoss(call, account)) held = StageOf(call, account).points;
    Count(account, EPlayerStatTypes::HighestScoreReached, Score(call, account));
}

// Null asks for a quest. It is drawn only if a slot is free, so that no entry of the quest queue
// is wasted. Without a free slot, a reward with no condition is granted at once, and any other is
// dropped.
void PlaceReward(Call& call, Account& account, const RewardDefinition* reward, BackendRewardResult& result) {
    const bool isAdChest = reward && reward->conditionType == EConditionType::AD_REWARD_CHEST;
    const MapSlotDefinition* const slot = DrawFreeSlot(
        call, account, isAdChest ? &MapSlotDefinition::acceptAdChests : &MapSlotDefinition::acceptMatchQuests);
    if (slot && !reward) reward = DrawQuest(call, account);
    if (!reward) return;
    if (slot)
        PutOnSlot(call, account, *slot, *reward, result);
    else if (reward->conditionType == EConditionType::NONE)
        Grant(call, account, *reward, result);
}

void PlaceAdChest(Call& call, Account& account) {
    const auto chests = AreaOf(call, account).GetRewards(EConditionType::AD_REWARD_CHEST);
    for (const auto& [id, placed] : account.progress.slots) {
        // Chests from earlier areas may still lie on slots, but don't prevent a new one here.
        if (placed && placed->areaId == account.progress.areaId && app::FindById(chests, placed->rewardId)) return;
    }
    const RewardDefinition* const chest = DrawByWeight(call.random, chests, &RewardDefinition::weight);
    BackendRewardResult untold;
    if (chest) PlaceReward(call, account, chest, untold);
}

void AdaptProgress(Call& call, Account& account) {
    Progress& progress = account.progress;
    const AreaDefinition* const area = call.database.GetAreaDefinition(progress.areaId);
    const bool isPlaceGone = !area || !app::FindById(area->stages, progress.stageId);
    // In the endgame, the players are ranked by their scores. So nobody's falls when an earlier stage is removed.
    if (isPlaceGone || area->isEndgame) {
        const int score = SavedScore(call, account);
        // Score is asked only if the place still exists. In the endgame, if a removed stage lowers
        // a stored score of 500 to 400, the player is put back at 500.
        if (isPlaceGone || Score(call, account) < score) ReturnTo(call, account, score);
    }
    // Comes after the place is repaired, because DrawFreeSlot needs a valid area. Rewards that are
    // no longer defined are removed first, so they aren't moved to a free slot.
    for (auto& [id, placed] : progress.slots) {
        if (placed && !call.database.GetRewardDefinition(placed->rewardId)) placed.reset();
        if (!placed || call.database.GetMapSlotDefinition(id)) continue;
        const MapSlotDefinition* const free = DrawFreeSlot(call, account, &MapSlotDefinition::acceptMatchQuests);
        // The free slot already has an entry, so the map doesn't grow during the loop. The swap
        // empties the old slot; without a free one, the reward stays for a later call.
        if (free) std::swap(progress.slots[free->Id()], placed);
    }
}

// Lists free slots too, without a reward. A running timer gives the time left, a quest without one
// gives -1, and any other reward gives 0.
std::vector<BackendMapSlot> ToBackendMapSlots(const Call& call, const Account& account) {
    std::vector<BackendMapSlot> slots;
    for (const auto& [id, placed] : account.progress.slots) {
        BackendMapSlot& slot = slots.emplace_back(BackendMapSlot{std::to_string(id), id});
        if (!placed) continue;
        const bool isQuest = !placed->heroSlots.empty();
        slot.mapSlotReward = {.rewardDefinitionId = placed->rewardId,
                              .areaDefinitionId = placed->areaId,
                              .bonusCounter = placed->bonusCounter,
                              .timeLeft = placed->endsAt ? TimeLeft(call, *placed->endsAt)
                                          : isQuest      ? -1
                                                         : 0,
                              .heroSlotList = placed->heroSlots,
                              .assignedHeroes = placed->assignedHeroes,
                              .seasonId = placed->seasonId};
    }
    return slots;
}

}
