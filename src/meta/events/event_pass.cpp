/*
 * Switches the advantages of the event pass on and off and tells the player in the menu when the
 * pass nears its end or has ended. The handler for the notices keeps one notice at a time and
 * writes the expiry to local storage, from which a later start of the game can tell that the pass
 * ran out in the meantime. InitState has to run before UpdatePassState, which would otherwise take
 * a pass that is already owned for a new one.
 */
#include "meta/events/event_pass.h"

#include <utility>

#include "app/services/game_options_service.h"
#include "backend/shared/rules.h"
#include "meta/shop/shop_signals.h"
#include "player/progress/quest_service.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

void QuestEventPassFeature::Activate() { GetService<player::QuestService>()->SetParallelQuestsEnabled(*this, true); }
void QuestEventPassFeature::Deactivate() { GetService<player::QuestService>()->SetParallelQuestsEnabled(*this, false); }

// Returns the difference, because a modifier adds to the limit: if the backend raised a limit of
// 10 to 15 for owners, this would give 5.
static int AddedByPass(int limit) { return backend::rules::SharingLimit(limit, true) - limit; }

void SpellsharingEventPassFeature::Activate() { GetService<SpellSharingService>()->AddValueModifier(*this); }
void SpellsharingEventPassFeature::Deactivate() { GetService<SpellSharingService>()->RemoveValueModifier(*this); }
int SpellsharingEventPassFeature::AddSoftCurrencyCap(int cap) const { return AddedByPass(cap); }
int SpellsharingEventPassFeature::AddRequestSize(int requestSize) const { return AddedByPass(requestSize); }

static constexpr const char* passExpiryKey = "eventPass_expirationDate";

void EventPassNotificationHandler::Notify(const char* message) {
    const auto showOffers = [](IngameNotification&) {
        core::GlobalContext::GetSignal<HighlightShopCategorySignal>().Dispatch(player::EShopPackageCategory::EventPass);
    };
    const auto actions = GetService<MenuActionService>();
    // A newer message replaces one that still waits, so the player never gets two that contradict
    // each other.
    actions->CancelAction(notice);
    notice = actions->ScheduleAction(std::make_shared<IngameNotificationMenuAction>(
        ui::IngameNotificationContext{.messageText = ui::LocalizedText(message),
                                      .titleText = ui::LocalizedText("label_eventPass_title"),
                                      .notificationType = ui::ENotificationType::EventPass,
                                      .callback = showOffers}));
}

void EventPassNotificationHandler::InitState(bool ownsPass) {
    hasPass = ownsPass;
    if (hasPass || hasShownReminder) return;
    const auto expiry = app::ParseOptionText<engine::DateTime>(
        GetService<toolbox::ILocalStorageReader>()->GetString(passExpiryKey, ""));
    const engine::DateTime now = engine::The<engine::Clock>().UtcNow();
    // Without a readable expiry there is nothing to remind of. With 7 days, a pass that ended on
    // the 1st at noon is mentioned until just before noon on the 8th.
    if (!expiry || now <= *expiry || now >= *expiry + reminderTimeAfterExpiration) return;
    Notify("label_eventPassEnded_reminder_notification");
    hasShownReminder = true;
}

void EventPassNotificationHandler::UpdatePassState(bool ownsPass, engine::TimeSpan remainingTime) {
    // Comparing with the old value tells a change from a repeated call, so that the end is
    // announced once.
    const bool hadPass = std::exchange(hasPass, ownsPass);
    if (!hasPass) {
        if (hadPass) Notify("label_eventPassEnded_notification");
        return;
    }
    // Each time, because the player may have extended the pass.
    const engine::DateTime expiry = engine::The<engine::Clock>().UtcNow() + remainingTime;
    GetService<toolbox::ILocalStorageWriter>()->SetString(passExpiryKey, app::ToOptionText(expiry));
    const bool endsSoon = remainingTime <= reminderTimeBeforeExpiration;
    if (!hadPass || !endsSoon) {
        GetService<MenuActionService>()->CancelAction(notice);  // it would no longer be true
        hasShownReminder = false;
    }
    // A pass that is new in this call stays silent even if it ends soon; the next call warns. With
    // a limit of 7 days, an update at 8 days left does nothing, one at 7 notifies, and one at 6
    // finds the flag set.
    if (!hadPass || hasShownReminder || !endsSoon) return;
    Notify("label_eventPassEndsSoon_notification");
    hasShownReminder = true;
}

}
