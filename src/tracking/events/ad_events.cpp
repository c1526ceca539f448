/*
 * Turns the signals of an ad, from request to finish, into AD_VIEW records, and collected ad
 * offers into currency and hero key events. AdRecord builds the shared part with action and
 * placement, and the handlers for finished ads add what was given through AddQuantities before
 * sending. BindAdEvents decides which signal reaches which handler.
 */
#include <cctype>
#include <map>

#include "meta/shop/ads/ad_signals.h"
#include "meta/shop/ads/rewarded_video.h"
#include "meta/shop/shop_signals.h"
#include "player/map_slots.h"
#include "player/reward_definitions.h"
#include "tracking/bindings.h"
#include "tracking/events/currency_events.h"
#include "tracking/events/required.h"
#include "tracking/tracking_data.h"

namespace quintara::tracking {

namespace {

namespace Attributes = TrackingAttributes;
using meta::AdPlacementId;
using meta::AdViewAction;

TrackingData AdRecord(AdPlacementId placement, AdViewAction action) {
    return TrackingData(TrackingTypes::AD_VIEW)
        .Attribute(Attributes::Action, action)
        .Attribute(Attributes::Location, placement);
}

// Adds the amount of each thing that the ad has given. The joined names describe the kind of reward.
void AddQuantities(TrackingData& record, const std::map<std::string, double>& quantities) {
    std::string combination;
    // The map is sorted by name, so the same rewards give the same text in whatever order they
    // came: gold and gems become "gems+gold".
    for (const auto& [name, quantity] : quantities) {
        record.Metric(engine::Format(Attributes::RewardQuantity, name), quantity);
        combination += (combination.empty() ? "" : "+") + name;
    }
    record.Attribute(Attributes::RewardCombination, combination);
}

void AdViewEvent(AdPlacementId placement, AdViewAction action) { Send(AdRecord(placement, action)); }

void AdViewRewardedEvent(AdPlacementId placement, AdViewAction action, const std::shared_ptr<player::Reward>& reward) {
    TrackingData record = AdRecord(placement, action);
    // An ad without a reward is still reported, but without quantities or a combination.
    if (!reward) return Send(record);
    std::map<std::string, double> quantities;
    for (const auto& item : reward->rewards) {
        std::string name = engine::EnumName(item->RewardType());
        // The cast to unsigned char is needed because std::tolower is undefined for negative
        // values other than EOF.
        for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
        // A new name starts at 0 and items of one type add up, so 10 and 15 are reported as 25.
        quantities[name] += item->Amount();
    }
    AddQuantities(record, quantities);
    Send(record);
}

void QuestAdViewRewardedEvent(AdPlacementId placement, AdViewAction action, const player::MapReward& quest) {
    TrackingData record = AdRecord(placement, action);
    // The quest's duration is the only quantity, so the combination is just "quest_time_seconds".
    AddQuantities(record, {{"quest_time_seconds", Required(quest.rewardDefinition).durationInSeconds}});
    Send(record);
}

void AdOfferCollectedTrackingEvent(const meta::SharedPackage& package, const std::shared_ptr<player::Reward>& reward) {
    const auto* const offer = Required(package).GetContext<meta::AdOfferShopPackageContext>();
    // A package without an ad offer, or an offer without a reward, skips the currency event but
    // still goes on to the hero key event.
    if (offer && offer->reward) CurrencyEarnedTrackingEvent(offer->reward->Id(), "ad_offer", reward.get());
    SendHeroKeyEarnedEvent("ads", Required(reward));
}

}

void BindAdEvents(TrackingEventBinder& events) {
    events.Bind<meta::AdRequestedSignal>(AdViewEvent);
    events.Bind<meta::AdFilledSignal>(AdViewEvent);
    events.Bind<meta::AdOfferedSignal>(AdViewEvent);
    events.Bind<meta::AdDeclinedSignal>(AdViewEvent);
    events.Bind<meta::AdPlayedSignal>(AdViewEvent);
    events.Bind<meta::AdFinishedSignal>(AdViewRewardedEvent);
    events.Bind<meta::QuestAdFinishedSignal>(QuestAdViewRewardedEvent);
    events.Bind<meta::AdOfferCollectedSignal>(AdOfferCollectedTrackingEvent);
}

}
