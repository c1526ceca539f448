/*
 * Turns selected tracking records into Firebase events. Init registers trackers by record name
 * with the TrackingService, which calls them when such a record is sent. Some records are
 * forwarded with their complete contents, others go through a function that picks or renames
 * fields. A required key that is missing makes At throw, so that event is not logged.
 */
#include "tracking/firebase_tracking_service.h"

#include <cmath>

#include "core/messaging/global_context.h"
#include "platform/firebase_controller.h"
#include "player/game_state.h"
#include "tracking/tracking_service.h"

namespace quintara::tracking {

namespace {

namespace Attributes = TrackingAttributes;
using platform::FirebaseController::LogEvent;
using platform::FirebaseController::Parameters;

// These records keep their own name and fields. A name that also got an entry in the table in Init
// would be logged by both trackers.
constexpr std::string_view forwardedNames[] = {
    TrackingTypes::ACCEPTED_USER_AGREEMENT,
    TrackingTypes::DISPLAYED_USER_AGREEMENT,
    TrackingTypes::REGISTER_COMPLETED,
    TrackingTypes::REGISTER_REQUESTED,
    TrackingTypes::FIRST_VERSION_CHECK_COMPLETED,
    TrackingTypes::FIRST_VERSION_CHECK_REQUESTED,
    TrackingTypes::GAME_SERVICE_LOGIN_COMPLETED,
    TrackingTypes::GAME_SERVICE_LOGIN_REQUESTED,
    TrackingTypes::LOADING_SCREEN_AWAKE,
    TrackingTypes::SHOP_PURCHASE,
};

void ForwardRecord(const TrackingData& record) {
    Parameters parameters;
    for (const auto& [key, value] : record.Attributes()) parameters.push_back({key, value});
    // The braces permit the lossless widening from float to double but no narrowing.
    for (const auto& [key, value] : record.Metrics()) parameters.push_back({key, double{value}});
    for (const auto& [key, value] : record.ObjectAttributes()) parameters.push_back({key, ToText(value)});
    LogEvent(record.TrackingName(), parameters);
}

// Logs the event without parameters if the attribute has this value.
Tracker EventWhen(std::string_view attribute, std::string_view value, const char* event) {
    // Captures views and a pointer, not the texts, so callers must pass constants or literals.
    // Attributes are stored as text, so a level index of 1 matches "1". A record without the
    // attribute throws.
    return [=](const TrackingData& record) {
        if (record.Attributes().At(attribute) == value) LogEvent(event);
    };
}

void LogLevelUp(const TrackingData& record) {
    LogEvent("level_up", {{"character", record.Attributes().At(Attributes::Area)}});
}

void LogBattle(const TrackingData& record) {
    const std::string key(Attributes::BattleResult);
    LogEvent(record.TrackingName(), {{key, record.Attributes().At(key)}});
}

void LogFinishedQuest(const TrackingData& record) {
    // The action is tested first, so quest records with other actions don't need the metric. A
    // finished quest must carry it, even if it is 0.
    if (record.Attributes().At(Attributes::Action) != "finished") return;
    const std::string key(Attributes::GemsSpent);
    LogEvent("quest_completed", {{key, double{record.Metrics().At(key)}}});
}

void LogUnlockedSpells(const TrackingData& record) {
    // Uses Find instead of At, so a record without this metric is no error.
    const float* spells = record.Metrics().Find(Attributes::UnlockedSpells);
    if (spells && *spells > 0) LogEvent("unlocked_spells");
}

void LogRevenue(const TrackingData& record) {
    const auto& attributes = record.Attributes();
    // The presence of the attribute counts, whatever its value.
    if (attributes.Find(Attributes::TestPayment)) return;
    const auto metric = [&](std::string_view key) { return double{record.Metrics().At(key)}; };
    // The values are looked up before LogEvent is called, so a missing key prevents the event
    // instead of leaving it incomplete.
    LogEvent("ecommerce_purchase", {{"currency", attributes.At(Attributes::Currency)},
                                    {"value", metric(TrackingMetrics::Price)},
                                    {"transaction_id", attributes.At(Attributes::TransactionId)},
                                    {"ProductId", attributes.At(Attributes::ProductId)},
                                    {"TrackingPrice", metric(Attributes::TrackingPrice)},
                                    {"TrackingCurrency", attributes.At(Attributes::TrackingCurrency)}});
}

// The metric has the same name as the record.
void LogVirtualCurrency(const TrackingData& record) {
    // A change of -30 becomes "spend_virtual_currency" with the value 30.
    const double change = record.Metrics().At(record.TrackingName());
    LogEvent(change < 0 ? "spend_virtual_currency" : "earn_virtual_currency",
             {{"virtual_currency_name", record.TrackingName()}, {"value", std::abs(change)}});
}

}

void FirebaseTrackingService::Init() {
    // Listens once, so loading the user again doesn't log another login.
    core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListenerOnce(
        engine::Bind<&FirebaseTrackingService::OnUserLoggedIn>(this));

    // The TrackingService must be available by now. Registration appends, so a second call of Init
    // would log the events twice.
    const auto service = core::GlobalContext::GetService<TrackingService>();
    for (const auto name : forwardedNames) service->RegisterTrackingService(name, &ForwardRecord);
    // AREA_FINISH occurs twice, which a list of pairs allows: both trackers run, and the second
    // one logs if the area id is 550.
    const std::pair<std::string_view, Tracker> trackers[] = {
        {TrackingTypes::PURCHASED_IN_APP_VERIFIED, &LogRevenue},
        {TrackingTypes::TUTORIAL_LEVEL_START, EventWhen(Attributes::TutorialLevelIndex, "1", "tutorial_begin")},
        {TrackingTypes::TUTORIAL_LEVEL_FINISH, EventWhen(Attributes::TutorialLevelIndex, "4", "tutorial_complete")},
        {TrackingTypes::AREA_FINISH, &LogLevelUp},
        {TrackingTypes::AREA_FINISH, EventWhen(Attributes::AreaId, "550", "area_one_completed")},
        {TrackingTypes::BATTLE, &LogBattle},
        {TrackingTypes::AD_VIEW, EventWhen(Attributes::Action, "finished", "ad_view")},
        {TrackingTypes::QUESTS, &LogFinishedQuest},
        {TrackingTypes::HARD_CURRENCY, &LogVirtualCurrency},
        {TrackingTypes::SOFT_CURRENCY, &LogVirtualCurrency},
        {TrackingTypes::CURRENCY_EARNED, &LogUnlockedSpells},
    };
    for (const auto& [name, tracker] : trackers) service->RegisterTrackingService(name, tracker);
}

void FirebaseTrackingService::OnUserLoggedIn(const player::User& user) {
    // The user is set before the login is logged. The balances are those of this moment.
    engine::The<sdk::Analytics>().SetUser(user.playerId.id,
                                          {{"AreaId", std::to_string(user.areaDefinitionId.Value())},
                                           {"UserName", user.PlayerName()},
                                           {"SoftCurrency", std::to_string(user.softCurrency.Amount())},
                                           {"HardCurrency", std::to_string(user.hardCurrency.Amount())}});
    LogEvent("login");
}

}
