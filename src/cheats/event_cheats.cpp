/*
 * Registers developer cheats that request, print, clear and fake events and event passes. Small
 * factories turn a label and a few parameters into a cheat, while longer actions are functions of
 * their own. The lambdas and functions here look up their service when a cheat runs, not at
 * registration.
 */
#include "backend/requests/reward_requests.h"
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "cheats/season_cheats.h"
#include "core/logging/log_manager.h"
#include "meta/events/event_service.h"
#include "meta/events/game_event_service.h"
#include "meta/shop/offers/promo_popup_service.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using meta::EEventTypes;

// The list is moved into the lambda, which then owns it, because the cheat runs after this call
// has returned.
static Cheat RequestEventsCheat(std::string name, std::vector<EEventTypes> types) {
    return DelegatedCheat(std::move(name),
                          [types = std::move(types)] { GetService<meta::EventService>()->RequestEvents(types); });
}

// The length of the pass is sent in seconds, and the removal entry uses the same call with 0.
static Cheat EventPassCheat(std::string name, int seconds) {
    return SimpleBackendCheat(std::move(name), "setEventPass", {seconds});
}

static void FakeScoreIncrease() {
    const auto events = GetService<meta::GameEventService>();
    // The action is credited to the event viewed last, so one must have been viewed before.
    // Otherwise only a toast appears.
    if (!events->lastViewedEvent) return ShowCheatToast("GameEventWidget has no ActiveEvent");
    events->CaptureGameAction(events->lastViewedEvent, {player::EGameActionType::CLIENT, 1}, 1,
                              ui::FixedLocalizedText("HUH?!"));
}

static void GenerateEndgameRewards() {
    // Sends one request per season without waiting for the one before, so a failed answer doesn't
    // stop the others. Without seasons nothing is sent.
    for (const auto& season : GetService<meta::EventService>()->GetEvents(EEventTypes::SeasonEvent)) {
        backend::GenerateEndgameRewardRequest::SendRequest(season->uid, true)
            .Done([] { core::Logger<GameCheater>().LogInfo("Season reward generated."); },
                  [](const std::exception&) {});  // the request has already logged the error
    }
}

void RegisterEventCheats(GameCheater& cheater) {
    // The event pass entries send 60, 3600 and 604800 seconds. The entry for all events passes an
    // empty list instead of naming each type.
    cheater.RegisterCheats(
        CheatCategories::Events, player::EAccountLevels::DEVELOPER,
        {
            EventPassCheat("Get Event pass (1 minute)", 60),
            EventPassCheat("Get Event pass (1 hour)", 60 * 60),
            EventPassCheat("Get Event pass (1 week)", 7 * 24 * 60 * 60),
            EventPassCheat("Remove event pass", 0),
            RequestEventsCheat("Request All Events", {}),
            RequestEventsCheat("Request Seasons", {EEventTypes::SeasonEvent}),
            RequestEventsCheat("Request SpecialOffers", {EEventTypes::SpecialOffer}),
            RequestEventsCheat("Request GameEvents", {EEventTypes::GameEvent}),
            SimpleBackendCheat("Clear Events", "clearEvents"),
            RequestEventsCheat("Request INVALID", {EEventTypes::Unknown}),
            DelegatedCheat("Print Events", [] { GetService<meta::EventService>()->LogInfo(); }),
            DelegatedCheat("Print GameEvents Details", [] { GetService<meta::GameEventService>()->LogInfo(); }),
            DelegatedCheat("Clear promo popups", [] { GetService<meta::PromoPopupService>()->ClearStorage(); }),
            DelegatedCheat("Fake Score Increase", &FakeScoreIncrease),
            ClearSeasonRewardsCheat(),
            DelegatedCheat("Generate Endgame Rewards", &GenerateEndgameRewards),
        });
}

}
