/*
 * Fills a fixed row of containers with reward cells on demand. A type gets its cell at the first
 * request and keeps it, and the number of cells doubles as the index of the next free container.
 */
#include "meta/rewards/reward_list.h"

#include <algorithm>

namespace quintara::meta {

void RewardList::Describe(engine::Description<RewardList>& d) {
    d.Base<Component>().Fields<&RewardList::animator, &RewardList::containers, &RewardList::cellFactory>();
}

RewardCell* RewardList::GetCell(player::ERewardType type) {
    if (const auto found = rewardCells.find(type); found != rewardCells.end()) return found->second.Get();
    if (rewardCells.size() >= containers.size()) return nullptr;
    RewardCell* const cell = cellFactory->CreateCell(type, containers[rewardCells.size()].Get());
    // A failed creation is not stored, so its container stays free for the next type.
    if (cell) rewardCells.emplace(type, cell);
    return cell;
}

void RewardList::UpdateLayout(bool animate) {
    // An empty list uses the layout for one cell.
    const int amount = std::clamp<int>(std::ssize(rewardCells), 1, std::ssize(containers));
    if (std::exchange(currentAmount, amount) == amount) return;
    animator->Play("RewardList_" + std::to_string(amount), 0, animate ? 0 : 1);
    if (!animate) animator->Advance(0);
}

}
