/*
 * Checks purchases and reward collections on the device before asking the backend for them. Both
 * functions first require a connection and a living game event, then test their own conditions,
 * send the waiting game actions and only then the request. A failed check throws, and the
 * function's catch block turns that into a rejected promise, so callers have one way to handle
 * errors. A failure of the request itself goes through ShowFailure.
 */
#include "meta/events/game_event_purchases.h"

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "meta/events/event_pass_service.h"
#include "meta/events/event_requests.h"
#include "meta/events/event_service.h"
#include "meta/events/game_event.h"
#include "meta/events/game_event_service.h"
#include "meta/shop/currency_service.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

static void Expect(bool condition, const char* refusal) {
    if (!condition) throw engine::Error(refusal);
}

static const GameEvent& RequireGameEvent(const Event& event) {
    // The connection is tested first, so a player who is offline gets that error whatever the
    // state of the event.
    if (!GetService<backend::NetworkService>()->InternetReachable(true, false)) throw backend::NoInternetException();
    Expect(event.state.Status() != EEventStatus::Dead, "The event is over!");
    const GameEvent* const gameEvent = GameEventOf(event);
    Expect(gameEvent, "Event is not a game event!");
    return *gameEvent;
}

bool HasEventChanged(const std::exception& failure) {
    using enum backend::EBackendErrorCode;
    const auto code = backend::BackendException::GetErrorCode(failure);
    // None, Banned and UpdateVersion say nothing about the event, so ShowFailure leaves them to
    // the general error handling. Any other code leads to a toast and fresh events.
    return code != None && code != Banned && code != UpdateVersion;
}

static void ShowFailure(const std::exception& failure) {
    if (!HasEventChanged(failure)) return GetService<app::ErrorService>()->HandleBackendError(failure);
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(
        ui::ToastVO(ui::LocalizedText("label_event_hasChanged_toast")));
    GetService<EventService>()->RequestEvents({EEventTypes::GameEvent});
}

engine::Promise<> BuyUpcomingLevel(const Event& event, const RewardJourneyLevel& shownLevel, bool withIndicator) try {
    const EventLevelState* const upcoming = RequireGameEvent(event).State().GetUpcomingLevel(false);
    Expect(upcoming, "All levels already unlocked!");
    const RewardJourneyLevel& level = *upcoming->definition;
    // If the player has seen level 4 but reaches it by score meanwhile, level 5 is upcoming and
    // the indices differ. So nobody pays for a level or a price that was not shown.
    Expect(level.index == shownLevel.index && level.purchasePrice == shownLevel.purchasePrice,
           "Another level comes next!");
    Expect(CanPurchaseLevel(event), "Levels cannot be bought now!");
    Expect(level.purchasePrice <= GetService<CurrencyService>()->GetPlayerHardCurrency(), "Not enough hard currency!");
    // The waiting actions go out before the purchase, since their score can decide which level is
    // next.
    GetService<GameEventService>()->SendGameActions();
    return BuyGameEventLevelRequest::SendRequest(event, level.index, withIndicator).Catch(engine::Bind<&ShowFailure>());
} catch (const std::exception&) {
    return engine::Promise<>::Rejected(std::current_exception());
}

engine::Promise<std::shared_ptr<player::Reward>> CollectGameEventReward(const Event& event, player::RewardId id,
                                                                        bool showIndicator) try {
    const GameEvent& gameEvent = RequireGameEvent(event);
    Expect(gameEvent.State().GetRewardState(id) == EEventRewardState::Collectable, "Reward is not collectable!");
    // The result of GetReward is used without a null check, so the test for Collectable has to
    // stay above.
    const bool requiresPass = gameEvent.journey->GetReward(id)->requiresPass;
    Expect(!requiresPass || GetService<EventPassService>()->HasPass(), "Event pass required!");
    GetService<GameEventService>()->SendGameActions();
    return CollectGameEventRewardRequest::SendRequest(event, id, showIndicator).Catch(engine::Bind<&ShowFailure>());
} catch (const std::exception&) {
    return engine::Promise<std::shared_ptr<player::Reward>>::Rejected(std::current_exception());
}

}
