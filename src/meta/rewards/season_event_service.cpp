/*
 * Asks the backend to generate the reward of a finished season and repeats the request until it
 * succeeds or is refused for good. Each round waits in the menu's action queue, sends the request,
 * and ends in a signal, in the end of the event, or in a timer that begins the next round. No
 * state is kept between rounds: the season travels along in the captured callbacks.
 */
#include "meta/rewards/season_event_service.h"

#include "app/services/timer_service.h"
#include "backend/exceptions.h"
#include "backend/requests/reward_requests.h"
#include "meta/events/event_service.h"
#include "meta/menu/menu_action_service.h"
#include "meta/menu/menu_actions.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

constexpr float NotYetReadyRetryTime = 10, UnknownErrorRetryTime = 30;  // in seconds

void SeasonEventService::StartRewardGenerationProcess(std::shared_ptr<Event> season) {
    GetService<MenuActionService>()->ScheduleAction(
        std::make_shared<DelegatedMenuAction>(engine::Bind(this, [this, season] { RequestRewardGeneration(season); })));
}

void SeasonEventService::RequestRewardGeneration(const std::shared_ptr<Event>& season) {
    core::Logger<SeasonEventService>().LogInfo("({0}) Collection request started.", season->eventId);
    // Captures the shared pointer by value, which keeps the event alive until the answer arrives.
    const auto onGenerated = [season] {
        core::Logger<SeasonEventService>().LogDebug("({0}) GameEvent successfully generated!", season->eventId);
        core::GlobalContext::GetSignal<SeasonEventRewardGeneratedSignal>().Dispatch(season->eventId);
    };
    const auto onFailed = [this, season](const std::exception& failure) { OnRewardGenerationFailed(failure, season); };
    backend::GenerateEndgameRewardRequest::SendRequest(season->eventId, false)
        .Done(onGenerated, engine::Bind(this, onFailed));
}

void SeasonEventService::OnRewardGenerationFailed(const std::exception& failure, const std::shared_ptr<Event>& season) {
    auto& logger = core::Logger<SeasonEventService>();
    // A failure of another type gives a null pointer and counts as Error, so it is retried after
    // 30 seconds, while NotYetReady is retried after 10.
    const auto* const refusal = dynamic_cast<const backend::BackendException*>(&failure);
    const auto kind = refusal ? refusal->httpErrorCode : backend::EHttpErrorCode::Error;
    if (kind == backend::EHttpErrorCode::NotFound) {
        logger.LogWarning("Server reports he is not able to generate the reward. Ever! Disposing event.");
        return GetService<EventService>()->EndEvent(season);
    }
    const bool isEarly = kind == backend::EHttpErrorCode::NotYetReady;
    const float delay = isEarly ? NotYetReadyRetryTime : UnknownErrorRetryTime;
    logger.LogInfo(isEarly ? "Server reports that event evaluation is not done yet. Scheduling new generation in {0}s."
                           : "Scheduling new season reward generation in {0} due to unhandled error.",
                   delay);
    // The timer queues a new menu action instead of sending at once, so a retry also waits for the
    // menu.
    GetService<app::TimerService>()->AddTimer(
        engine::Bind(this, [this, season] { StartRewardGenerationProcess(season); }), delay);
}

}
