/*
 * Turns collected rewards and changes of the player's balances into tracking records. One bind
 * function attaches handlers to global signals, the other to the values of one loaded user. Reward
 * handlers pass the reward with a source to CurrencyEarnedTrackingEvent, while value handlers get
 * the old and the new number and send the difference or a state.
 */
#include "meta/progression/win_count_reward.h"
#include "meta/seasons/season_event_service.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "social/friends/friend_bonus_service.h"
#include "tracking/bindings.h"
#include "tracking/events/currency_events.h"
#include "tracking/events/required.h"
#include "tracking/tracking_data.h"

namespace quintara::tracking {

namespace {

namespace Attributes = TrackingAttributes;
namespace DailyChest = meta::WinCountRewardHelper;
using SharedReward = std::shared_ptr<player::Reward>;

// Sends the change of a balance. The record and its only metric have the same name.
auto BalanceChanged(std::string_view name) {
    // The lambda keeps a view of the name, so the text must outlive the binding, as the constants
    // passed here do. Going from 100 to 70 sends -30. The conversion to double comes before the
    // subtraction, so that it can't overflow an int.
    return [name](int before, int after) {
        if (before != after) Send(TrackingData(name).Metric(name, static_cast<double>(after) - before));
    };
}

// Sends the progress of the chest for daily wins, and when it has been emptied.
void DWCRValueChangedTrackingEvent(int before, int after) {
    const bool wasFull = before >= DailyChest::RequiredWinCount;
    // Once the chest is full, further wins are silent until the count falls back to 0.
    if (before == after || (wasFull && after != 0)) return;
    TrackingData record(TrackingTypes::DAILY_SUMMONING);
    const bool isFull = after >= DailyChest::RequiredWinCount;
    // A full chest is available even during the cooldown, with its value capped at the required
    // count. Below that, the cooldown decides: once it has passed, the count itself is sent,
    // otherwise the record has no value.
    if (isFull || player::LocalUser().WinCountSecondsPassed() >= DailyChest::CooldownDuration) {
        record.Attribute(Attributes::Action, "available")
            .Metric(Attributes::Value, isFull ? DailyChest::RequiredWinCount : after);
    } else {
        record.Attribute(Attributes::Action, "not_available");
    }
    Send(record);
}

void DWCRCollectedTrackingEvent(const SharedReward& reward) {
    Send(TrackingData(TrackingTypes::COLLECTED_WIN_COUNT_REWARD));
    CurrencyEarnedTrackingEvent("daily_win_count_reward", "daily_win_count_reward", reward.get());
    Send(TrackingData(TrackingTypes::DAILY_SUMMONING).Attribute(Attributes::Action, "opened"));
}

void SeasonEndedTrackingEvent(const std::shared_ptr<meta::Event>& season, const SharedReward& reward) {
    // Rewards with another condition type are dropped before the season is looked at.
    if (Required(reward).conditionType != player::EConditionType::SEASON_END) return;
    CurrencyEarnedTrackingEvent(Required(season).eventId, "season_end", reward.get());
}

// For rewards without further details than their source.
template<class Signal> void BindReward(TrackingEventBinder& events, std::string_view source) {
    // The source serves as both the id and the category.
    events.Bind<Signal>(
        [source](const SharedReward& reward) { CurrencyEarnedTrackingEvent(source, source, reward.get()); });
}

}

void BindRewardEvents(TrackingEventBinder& events) {
    events.Bind<meta::WinCountRewardCollectedSignal>(DWCRCollectedTrackingEvent);
    events.Bind<meta::ReceivedSeasonEndRewardSignal>(SeasonEndedTrackingEvent);
    BindReward<social::FriendBonusCollectedSignal>(events, "friend_chest");
    BindReward<player::UserModificationReceivedSignal>(events, "AdminTool");
}

void BindUserRewardEvents(TrackingEventBinder& events, player::User& user) {
    events.Bind(user.winCountRewardVictoryCount, DWCRValueChangedTrackingEvent);
    events.Bind(user.softCurrency.OnAmountChanged, BalanceChanged(TrackingTypes::SOFT_CURRENCY));
    events.Bind(user.hardCurrency.OnAmountChanged, BalanceChanged(TrackingTypes::HARD_CURRENCY));
    // Binds the heroes that the storage lists at this moment, so the user must be loaded first.
    for (const auto& hero : user.heroStorage.GetHeroes()) {
        events.Bind(hero->runes, BalanceChanged(TrackingTypes::HERO_RUNES));
    }
}

}
