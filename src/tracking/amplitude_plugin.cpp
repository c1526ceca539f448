/*
 * Hands selected tracking records to the product analytics after a user has loaded. OnUserLoaded
 * starts the analytics with the player and device ids, then registers ReportRecord for the names
 * in the table and ReportRevenue for verified purchases. Both handlers are free functions that
 * keep no state between records: they turn a record into a list of properties and log it.
 */
#include "tracking/amplitude_plugin.h"

#include "app/services/system_service.h"
#include "core/messaging/global_context.h"
#include "platform/sdk_settings.h"
#include "player/game_state.h"
#include "sdk/product_analytics.h"
#include "tracking/tracking_service.h"

namespace quintara::tracking {

namespace {

namespace Attributes = TrackingAttributes;
using Properties = std::vector<sdk::AnalyticsParameter>;

constexpr std::string_view reportedNames[] = {
    TrackingTypes::TUTORIAL,         TrackingTypes::BATTLE,          TrackingTypes::SPELLBOOKS,
    TrackingTypes::PURCHASE_ITEM,    TrackingTypes::CURRENCY_EARNED, TrackingTypes::USER_PROGRESS,
    TrackingTypes::KEYS_EARNED,      TrackingTypes::QUESTS,          TrackingTypes::ACHIEVEMENTS,
    TrackingTypes::CLAN_INTERACTION, TrackingTypes::SHOP_PURCHASE,   TrackingTypes::KTPLAY,
    TrackingTypes::CHANGED_NAME,
};

sdk::ProductAnalytics& Analytics() { return engine::The<sdk::ProductAnalytics>(); }

void ReportRecord(const TrackingData& record) {
    Properties properties;
    const auto add = [&](const std::string& key, const auto& value) {
        const std::string name = "game-" + key;
        // Attributes, metrics and object attributes end up in one list, so a key may occur in only
        // one of them. An attribute and a metric both called "level" would meet as "game-level"
        // and throw.
        if (std::ranges::find(properties, name, &sdk::AnalyticsParameter::name) != properties.end()) {
            throw engine::Error(engine::Format("The record has two values of '{0}'.", key));
        }
        properties.push_back({name, value});
    };
    for (const auto& [key, value] : record.Attributes()) add(key, value);
    for (const auto& [key, value] : record.Metrics()) add(key, double{value});
    for (const auto& [key, object] : record.ObjectAttributes()) {
        // std::visit calls add with the type that the variant currently holds.
        std::visit([&, &name = key](const auto& value) { add(name, value); }, object);
    }
    Analytics().LogEvent(record.TrackingName(), properties);
}

void ReportRevenue(const TrackingData& record) {
    // The presence of the attribute is enough to leave a payment out of the revenue; its value is
    // not read.
    if (record.Attributes().Find(Attributes::TestPayment)) return;
    Properties properties;
    for (const auto key :
         {Attributes::Currency, Attributes::TrackingCurrency, Attributes::Store, Attributes::TransactionId}) {
        // These keys go out without the "game-" prefix that ReportRecord adds.
        properties.push_back({std::string(key), record.Attributes().At(key)});
    }
    properties.push_back({std::string(TrackingMetrics::Price), double{record.Metrics().At(TrackingMetrics::Price)}});
    // The logged amount is the TrackingPrice metric, while Price goes along only as a property.
    Analytics().LogRevenue(record.Attributes().At(Attributes::ProductId), 1,
                           record.Metrics().At(Attributes::TrackingPrice), properties);
}

}

void AmplitudePlugin::Init() {
    // Listening once keeps a later login from registering the handlers again.
    core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListenerOnce(
        engine::Bind<&AmplitudePlugin::OnUserLoaded>(this));
}

void AmplitudePlugin::OnUserLoaded(const player::User& user) {
    using core::GlobalContext::GetService;
    // Comes before the registrations, so that no record reaches analytics that have not been
    // started.
    Analytics().Start(platform::SdkSettings::Read().productAnalyticsKey, user.playerId.id,
                      GetService<app::SystemService>()->GetDeviceId());
    const auto service = GetService<TrackingService>();
    for (const auto name : reportedNames) service->RegisterTrackingService(name, &ReportRecord);
    service->RegisterTrackingService(TrackingTypes::PURCHASED_IN_APP_VERIFIED, &ReportRevenue);
}

}
