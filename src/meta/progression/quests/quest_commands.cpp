/*
 * Starts quests and counts down the rewards on the map. StartQuestCommand checks its input and may
 * first warn of a full spell inventory; StartQuest then changes the local state, tells the
 * listeners and sends the request. UpdateMapSlotsCommand is driven by a timer and takes whole
 * seconds off each reward's remaining time, with a signal when one reaches zero.
 */
#include "meta/progression/quests/quest_commands.h"

#include <algorithm>

#include "app/services/error_service.h"
#include "app/services/timer_service.h"
#include "backend/requests/progression_requests.h"
#include "backend/requests/unsaved_choices.h"
#include "engine/time.h"
#include "match/spells/spell_reward_service.h"
#include "player/game_state.h"
#include "player/progress/quest_service.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static void Refuse(const char* reason) {
    const engine::Error failure(std::string("[StartQuestCommand.Execute] ") + reason);
    core::LogManager::GetLogger("StartQuestCommand").LogError("{0}", failure.what());
    GetService<app::ErrorService>()->ShowError(app::ErrorCodes::Default, failure);
}

static void StartQuest(const std::shared_ptr<player::MapReward>& quest, const std::vector<player::Hero*>& heroes) {
    // Read before this quest gets its running time below, so that it tells whether another quest
    // was running.
    const bool isParallelQuest = player::LocalUser().HasRunningQuest();
    // Checked here and not in StartQuestCommand, because the inventory warning can delay the start
    // and the situation may have changed.
    if (!GetService<player::QuestService>()->CanStartQuest()) return Refuse("Cant start parallel quests!");
    // The quest must be complete before the signals go out, since their listeners may read it.
    quest->timeLeft = quest->rewardDefinition->durationInSeconds;
    quest->receivedFromServer = false;
    quest->assignedHeroes = heroes;
    GetSignal<MapSlotUpdatedSignal>().Dispatch(*quest->owner);
    GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
    backend::StartQuestBackendRequest::SendRequest(*quest->owner, heroes, false).Done([=] {
        // Set before the dispatch, so that listeners of QuestStartedSignal already see a confirmed
        // quest. Unlike the two signals above, this one waits for the backend.
        quest->receivedFromServer = true;
        GetSignal<QuestStartedSignal>().Dispatch(*quest, isParallelQuest);
    });
}

void StartQuestCommand(std::shared_ptr<player::MapReward> quest, const std::vector<player::Hero*>& heroes) {
    if (!quest) return Refuse("quest == null");
    if (heroes.empty()) return Refuse("hero == null");
    if (!quest->rewardDefinition) return Refuse("quest.RewardDefinition == null");
    // Captures copies, because the warning may call this after the command has returned.
    const auto start = [=] { StartQuest(quest, heroes); };
    const auto spells = GetService<match::SpellRewardService>();
    if (!spells->IsSpellInventoryFull(*quest->rewardDefinition, {heroes.front()})) return start();
    spells->ShowSpellInventoryFullWarning(start, nullptr);
}

UpdateMapSlotsCommand::UpdateMapSlotsCommand() : lastUpdateTime(engine::The<engine::Clock>().SecondsSinceStart()) {
    GetService<app::TimerService>()->AddTimer(engine::Bind<&UpdateMapSlotsCommand::Update>(this), 0, true);
}

void UpdateMapSlotsCommand::Update() {
    // Cuts off the fraction but does not lose it: from 10.0 to 12.7, two seconds pass, the stored
    // time becomes 12.0, and the other 0.7 counts next time.
    const int passed = static_cast<int>(engine::The<engine::Clock>().SecondsSinceStart() - lastUpdateTime);
    if (passed < 1) return;
    lastUpdateTime += passed;
    for (const auto& slot : std::vector(player::LocalUser().mapSlots)) {  // a copy, as a listener may change the list
        player::MapReward* const reward = slot->activeMapReward.get();
        // The backend counts a quest's time from the moment when it gets the start, which may wait behind slow answers.
        if (!reward || reward->timeLeft < 1) continue;
        // The seconds skipped here are not made up later, as `lastUpdateTime` has already moved
        // on. The quest keeps its full time until the start is answered.
        if (backend::UnsavedChoices::IsAwaited(backend::UnsavedChoices::HeroesOf(*reward))) continue;
        // Stops at zero after a long pause: 2 seconds left minus 5 passed gives 0. The check for
        // less than 1 above then keeps the signal from repeating.
        reward->timeLeft = std::max(reward->timeLeft - passed, 0);
        if (reward->timeLeft == 0) GetSignal<MapSlotUpdatedSignal>().Dispatch(*slot);
    }
}

}
