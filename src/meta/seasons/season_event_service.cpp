/*
 * Follows the seasons through signals and has the reward of a finished one generated. A change or
 * end of a season first picks the current season again, or starts a recovery timer if there is
 * none. A season that is over then passes IsEventCollectable, is entered in collectQueue, and has
 * its request scheduled for the menu. The answer leads to an announcement, to a delayed retry, or
 * to the end of the event. A mock season takes the same path up to the request, but its reward is
 * built on the device.
 */
#include "meta/seasons/season_event_service.h"

#include <algorithm>

#include "app/services/timer_service.h"
#include "backend/exceptions.h"
#include "backend/requests/reward_requests.h"
#include "backend/requests/user_updates.h"
#include "core/logging/log_manager.h"
#include "meta/menu/menu_action_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"
#include "player/shared/reward.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

constexpr float notYetReadyRetryTime = 10, unknownErrorRetryTime = 30;  // in seconds
constexpr float minRecoveryDelay = 10, maxRecoveryDelay = 300;

static auto& SeasonLog() { return core::Logger<SeasonEventService>(); }

// The first recovery wait lasts 10 seconds; RequestMissingSeason lengthens the later ones.
SeasonEventService::SeasonEventService() : recoveryDelay(minRecoveryDelay) {
    GetSignal<SeasonEventAddedSignal>().AddListener(Bind<&SeasonEventService::OnSeasonAdded>(this));
    GetSignal<SeasonEventUpdatedSignal>().AddListener(Bind<&SeasonEventService::OnSeasonStateChanged>(this));
    GetSignal<SeasonEventEndedSignal>().AddListener(Bind<&SeasonEventService::OnSeasonEnded>(this));
    recoveryTimer.OnFinished.AddListener(Bind<&SeasonEventService::RequestMissingSeason>(this));
}

void SeasonEventService::OnSeasonStateChanged(const std::shared_ptr<Event>& season) {
    SelectHighestPriorityEvent();
    // The status is tested first, so other state changes don't reach IsEventCollectable and its
    // log messages.
    if (season->state.Status() != EEventStatus::Finished || !IsEventCollectable(season)) return;
    SeasonLog().LogInfo("Season state changed to Finished, handling season end for event.");
    StartRewardGenerationProcess(season);
}

// Needs no status test, as the signal itself says that the season is over. If the change to
// Finished has already started the process, collectQueue makes IsEventCollectable refuse.
void SeasonEventService::OnSeasonEnded(const std::shared_ptr<Event>& season) {
    SelectHighestPriorityEvent();
    if (IsEventCollectable(season)) StartRewardGenerationProcess(season);
}

void SeasonEventService::SelectHighestPriorityEvent() {
    const auto seasons = GetService<EventService>()->GetEvents(EEventTypes::SeasonEvent);
    if (!seasons.empty()) {
        recoveryTimer.Stop();
        // On equal priority the first in the list wins. The signal goes out even if the choice
        // stays the same, so listeners must expect repeats.
        currentSeason =
            *std::ranges::max_element(seasons, {}, [](const auto& season) { return season->GetPriority(); });
        return GetSignal<CurrentSeasonEventChangedSignal>().Dispatch(currentSeason);
    }
    // A running timer is left alone; restarting it at each signal would push the request back
    // again and again.
    if (recoveryTimer.IsRunning()) return;
    recoveryTimer.SetSecondsLeft(recoveryDelay);
    recoveryTimer.Start();
}

// After the end of a season, asks the backend for the next one until it is announced.
void SeasonEventService::RequestMissingSeason() {
    SeasonLog().LogDebug("GameEvents automatic recovery timer finished. Resetting timer.");
    // Adds 30 seconds per expiry, so the delays run 10, 40, 70 up to 280, and then stay at 300.
    // The new value applies when SelectHighestPriorityEvent next starts the timer.
    recoveryDelay = std::min(recoveryDelay + maxRecoveryDelay / 10, maxRecoveryDelay);
    GetService<EventService>()->RequestEvents();
}

// True if the local player is in an endgame area, the season has an id, and its reward is neither
// in progress nor generated. The null test has to stay ahead of the uses of eventId below it.
bool SeasonEventService::IsEventCollectable(const std::shared_ptr<Event>& season) const {
    const player::User& user = player::LocalUser();
    const auto* const area = player::Database().GetAreaDefinition(user.areaDefinitionId.Value());
    if (!area || !area->isEndgame) {
        SeasonLog().LogDebug("Attempted season reward generation, but user has not yet reached endgame.");
        return false;
    }
    if (!season || season->eventId.empty()) {
        SeasonLog().LogError("Attempted season reward generation, but it's invalid!");
        return false;
    }
    if (collectQueue.contains(season->eventId)) {
        SeasonLog().LogDebug("Attempted season reward generation, but is already scheduled for generation.");
        return false;
    }
    const auto& results = user.Score()->seasonResults;
    const auto result = std::ranges::find(results, season->eventId, &player::SeasonResult::seasonId);
    // A season without a result, or with one not yet marked as generated, still counts as
    // collectable.
    if (result == results.end() || !result->generated) return true;
    SeasonLog().LogDebug("Attempted season reward generation, but it was already generated.");
    return false;
}

void SeasonEventService::StartRewardGenerationProcess(std::shared_ptr<Event> season) {
    // insert reports false for an id that is already there, so a season gets one banner and one
    // chain of requests even if this is called twice.
    if (!collectQueue.insert(season->eventId).second) return;
    // Scheduled, because this can run during a login, when no banner can be shown yet.
    GetService<MenuActionService>()->ScheduleAction(std::make_shared<IngameNotificationMenuAction>(
        ui::IngameNotificationContext{.messageText = ui::LocalizedText("label_notification_eventEnded_message"),
                                      .titleText = ui::LocalizedText("label_notification_eventEnded_title"),
                                      .notificationType = ui::ENotificationType::Achievement,
                                      .displayTime = 10}));
    ScheduleRewardGeneration(season);
}

// Retries enter here as well. They can't use StartRewardGenerationProcess, which would return at
// once because the id is already in collectQueue.
void SeasonEventService::ScheduleRewardGeneration(const std::shared_ptr<Event>& season) {
    SeasonLog().LogInfo(
        "({0}) Collection request is being scheduled to be sent out in background as soon as user is in menu scene.",
        season->eventId);
    GetService<MenuActionService>()->ScheduleAction(
        std::make_shared<DelegatedMenuAction>(Bind(this, [this, season] { RequestRewardGeneration(season); })));
}

static void AnnounceGeneratedReward(const Event& season) {
    SeasonLog().LogDebug("({0}) GameEvent successfully generated!", season.eventId);
    GetSignal<SeasonEventRewardGeneratedSignal>().Dispatch(season.eventId);
}

void SeasonEventService::RequestRewardGeneration(const std::shared_ptr<Event>& season) {
    SeasonLog().LogInfo("({0}) Collection request started.", season->eventId);
    // The cast gives null for missing data or data of another type; such a season goes to the
    // backend like a real one.
    const auto* const data = dynamic_cast<const SeasonEventData*>(season->data.get());
    if (data && data->isMock) return MockEndgameReward(season);
    const auto onGenerated = [season] {
        AnnounceGeneratedReward(*season);
        GetService<EventService>()->RequestEvents({EEventTypes::SeasonEvent});
    };
    const auto onFailed = [this, season](const std::exception& failure) { OnRewardGenerationFailed(failure, season); };
    backend::GenerateEndgameRewardRequest::SendRequest(season->eventId, false).Done(onGenerated, Bind(this, onFailed));
}

// Decides how the chain of requests goes on: NotFound ends it together with the event, NotYetReady
// repeats it after 10 seconds, and other failures, including exceptions that are no
// BackendException, after 30. The number of retries has no limit.
void SeasonEventService::OnRewardGenerationFailed(const std::exception& failure, const std::shared_ptr<Event>& season) {
    const auto* const refusal = dynamic_cast<const backend::BackendException*>(&failure);
    const auto kind = refusal ? refusal->httpErrorCode : backend::EHttpErrorCode::Error;
    if (kind == backend::EHttpErrorCode::NotFound) {
        SeasonLog().LogWarning("Server reports he is not able to generate the reward. Ever! Disposing event.");
        // If only the answer was lost, the chest is already on the map.
        backend::SendForUser(backend::routes.getUser, {}, {.onFailure = backend::EFailureHandler::Warn});
        // The id stays in collectQueue, so if this leads to OnSeasonEnded, no new request is
        // started.
        return GetService<EventService>()->EndEvent(season);
    }
    const bool isEarly = kind == backend::EHttpErrorCode::NotYetReady;
    if (!isEarly) {
        SeasonLog().LogWarning("({0}) Season Reward generation failed while parsing server response:\n{1}",
                               season->eventId, failure.what());
    }
    const float delay = isEarly ? notYetReadyRetryTime : unknownErrorRetryTime;
    SeasonLog().LogInfo(isEarly
                            ? "Server reports that event evaluation is not done yet. Scheduling new generation in {0}s."
                            : "Scheduling new season reward generation in {0} due to unhandled error.",
                        delay);
    GetService<app::TimerService>()->AddTimer(Bind(this, [this, season] { ScheduleRewardGeneration(season); }), delay);
}

// Simulates on this device what the backend does at the end of a real season.
void SeasonEventService::MockEndgameReward(const std::shared_ptr<Event>& season) {
    // Announced before the checks below, so the signal goes out even if no chest can be placed.
    AnnounceGeneratedReward(*season);
    player::User& user = player::LocalUser();
    const auto* const area = player::Database().GetAreaDefinition(user.areaDefinitionId.Value());
    const auto& definitions = player::Database().rewardDefinitions;
    const auto chest = std::ranges::find(definitions, player::EConditionType::SEASON_END_REWARD,
                                         &player::RewardDefinition::conditionType);
    // Finds the first free slot in the player's area. Without an area no slot matches, so the
    // return below also guards the later uses of area.
    const auto slot = std::ranges::find_if(user.mapSlots, [area](const auto& one) {
        return area && one->mapSlotDefinition && area->ContainsMapSlot(*one->mapSlotDefinition) &&
               !one->HasActiveMapReward();
    });
    if (chest == definitions.end() || slot == user.mapSlots.end()) {
        return SeasonLog().LogWarning("There is no chest, or no free slot, for a season that is made up.");
    }
    const auto reward = std::make_shared<player::Reward>();
    reward->definitionId = (*chest)->Id();
    reward->conditionType = player::EConditionType::SEASON_END;
    // Taken before the stage is reset; newProfileState follows after the changes, so that the two
    // show the difference.
    reward->previousProfileState = player::PlayerProfileSnapshot(user);
    user.stagePoints = 0;
    user.stageDefinitionId.SetValue(area->stages.at(0)->Id());
    (*slot)->activeMapReward = std::make_shared<player::MapReward>(player::MapReward{.owner = slot->get(),
                                                                                     .rewardDefinition = *chest,
                                                                                     .areaDefinition = area,
                                                                                     .receivedFromServer = true,
                                                                                     .seasonId = season->uid});
    reward->newProfileState = player::PlayerProfileSnapshot(user);
    // Dispatched once the user is complete, so listeners to these three signals already find the
    // stage reset and the chest in its slot.
    GetSignal<player::UserUpdatedSignal>().Dispatch(user);
    GetSignal<player::RewardsReceivedSignal>().Dispatch(reward);
    GetSignal<ReceivedSeasonEndRewardSignal>().Dispatch(season, reward);
}

}
