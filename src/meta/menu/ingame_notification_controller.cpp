/*
 * Queues requested banners and moves them one by one from the scheduled list to the active list,
 * where each gets a widget from the pool. A request only joins the queue; the frame update later
 * picks the first banner that may show, and a routine then runs its widget in, down and out. Both
 * lists are searched by an id made from the message, so a message is in them at most once. Every
 * change to the queue must be followed by an update of the pending count on the visible banners.
 */
#include "meta/menu/ingame_notification_controller.h"

#include <algorithm>

#include "app/scenes/match_loading_signals.h"
#include "core/logging/log_manager.h"
#include "engine/time.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/keystroke_listener.h"
#include "ui/dialogs/notification_signals.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

static void LogBanner(std::string_view verb, const ui::IngameNotificationContext& context) {
    core::Logger<IngameNotificationController>().LogDebug("{0} notification of type {1}, Message: {2}", verb,
                                                          context.notificationType, context.messageText.Localize());
}

void IngameNotificationController::Describe(engine::Description<IngameNotificationController>& d) {
    using D = IngameNotificationController;
    d.Base<Component>()
        .Fields<&D::notificationPresets, &D::notificationTemplate, &D::maxSimultaneousNotifications,
                &D::delayBetweenNotifications, &D::container, &D::config, &D::spawnPosition>();
}

void IngameNotificationController::OnCreated() {
    if (!config) throw engine::Error("Missing config file reference in Ingame Notification Controller.");
    // GetPreset falls back to the first preset, so the list must not be empty.
    if (notificationPresets.empty()) notificationPresets.emplace_back();
    pool.emplace(notificationTemplate, maxSimultaneousNotifications);
    pool->parent = container;
    // Whoever accepted a challenge now would lead his friend into a duel without an opponent. The scene ends soon.
    GetSignal<app::MatchLoadingStartedSignal>().AddListener(Bind(this, [this] { SetEnabled(false); }));
}

void IngameNotificationController::OnEnabled() {
    using D = IngameNotificationController;
    GetSignal<ui::ShowIngameNotificationSignal>().AddListener(Bind<&D::ShowNotification>(this));
    GetSignal<ui::CancelIngameNotificationSignal>().AddListener(Bind<&D::CancelNotification>(this));
    GetSignal<ui::HideIngameNotificationsSignal>().AddListener(Bind<&D::HideNotificationsOfType>(this));
}

// The other two listeners can stay: without notifications they do nothing.
void IngameNotificationController::OnDisabled() {
    GetSignal<ui::ShowIngameNotificationSignal>().RemoveListener(
        Bind<&IngameNotificationController::ShowNotification>(this));
    // The queue is emptied first, so the banners removed below already get a pending count of 0.
    // Each Remove takes one entry out of the active list, which ends the loop.
    scheduledNotifications.clear();
    while (!activeNotifications.empty()) Remove(activeNotifications.back().id);
}

void IngameNotificationController::ShowNotification(const ui::IngameNotificationContext& context) {
    // There is no pool before OnCreated has run, and such requests are dropped.
    if (!pool) return;
    LogBanner("Showing", context);
    ActiveNotification notification{ui::NotificationId(context.messageText), context};
    // Must come before the push, because Remove searches the queue too and would take out the new
    // banner along with the old one.
    Remove(notification.id);
    scheduledNotifications.push_back(std::move(notification));
    if (std::ssize(activeNotifications) >= maxSimultaneousNotifications) {
        core::Logger<IngameNotificationController>().LogDebug(
            "Notification cannot currently display, waiting for free slot.");
    }
    UpdatePendingStacks();
}

// Starts at most one banner in a frame, even if several places are free. With a delay of 0.6, a
// banner shown at 10.0 holds back the next until 10.6.
void IngameNotificationController::OnFrame() {
    const bool hasFreeSlot = std::ssize(activeNotifications) < maxSimultaneousNotifications &&
                             engine::The<engine::Clock>().GameTime() >= nextNotificationTime;
    if (hasFreeSlot) DisplayNext();
}

void IngameNotificationController::DisplayNext() {
    // A banner that may not show yet does not block those behind it. If the first is refused and
    // the second is allowed, the second goes first and the other keeps its place in the queue.
    const auto next = std::ranges::find_if(scheduledNotifications, [this](auto& each) { return MayShow(each); });
    if (next == scheduledNotifications.end()) return;
    ActiveNotification& notification = activeNotifications.emplace_back(std::move(*next));
    scheduledNotifications.erase(next);
    LogBanner("Displaying", notification.context);
    nextNotificationTime = engine::The<engine::Clock>().GameTime() + delayBetweenNotifications;

    notification.widget = pool->Get();
    notification.widget->Setup(GetPreset(notification.context.notificationType), notification.context);
    notification.widget->Object().SetSiblingIndex(
        spawnPosition == ENotificationSpawn::First ? 0 : static_cast<int>(container->Children().size()));
    // Has to follow the assignment of the widget, since entries without one are skipped, and Setup
    // does not set the count. If three were waiting, the new banner now shows two.
    UpdatePendingStacks();
    notification.routine = StartRoutine(Display(notification.id, notification.widget));
}

// Also clears the context's callback if the banner may show, but not its button. One that has to wait keeps it.
bool IngameNotificationController::MayShow(ActiveNotification& notification) const {
    ui::IngameNotificationContext& context = notification.context;
    const bool isGuided = core::GlobalContext::Services().HasBinding<ui::IGuidedTutorial>() &&
                          GetService<ui::IGuidedTutorial>()->IsGuidedTutorialActive();
    // During a guided tutorial, banners with a callback wait, whatever the dialog allows. Those
    // without one go on to the checks below.
    if (context.callback && isGuided) return false;

    const ui::DialogController* const dialogs = GetService<ui::DialogControllerService>()->Controller();
    const ui::ADialog* const dialog = dialogs ? dialogs->GetForegroundDialog() : nullptr;
    // Without a dialog, a default entry applies. The log message below reads the dialog's name
    // without a null check, so that default must go on allowing every type.
    const BlacklistEntry& entry = dialog ? config->GetEntry(dialog->DialogType().Name()) : BlacklistEntry();
    const auto* const handler = dynamic_cast<const ui::INotificationHandler*>(dialog);
    const bool isAllowed =
        handler ? handler->NotificationAllowed(context.notificationType) : entry.HasFlag(context.notificationType);
    // The flag is set on the first refusal, so a waiting banner is logged once and not again in
    // each frame.
    if (!isAllowed && !std::exchange(notification.hasBeenRefused, true)) {
        core::Logger<IngameNotificationController>().LogDebug(
            "Notifications paused because notification type {0} is forbidden on dialog: {1}", context.notificationType,
            dialog->DialogType().Name());
    }
    if (isAllowed && !entry.showCallbackButton) context.callback = nullptr;
    return isAllowed;
}

const NotificationSetupPreset& IngameNotificationController::GetPreset(ui::ENotificationType type) const {
    const auto found = std::ranges::find(notificationPresets, type, &NotificationSetupPreset::type);
    return found == notificationPresets.end() ? notificationPresets.front() : *found;
}

// Takes the id and not a reference to the entry, because entries move when the lists change. Show
// ends both when time runs out and on dismissal, so either way the banner slides out before it is
// removed.
engine::Routine IngameNotificationController::Display(int id, engine::Ref<IngameNotification> widget) {
    const engine::RoutineHandle showing = widget->StartRoutine(widget->Show());
    co_await engine::Finished(showing);
    const engine::RoutineHandle hiding = widget->StartRoutine(widget->Hide());
    co_await engine::Finished(hiding);
    Remove(id);
}

// A waiting banner is dropped at once. A visible one stays in the active list and keeps its place
// occupied until it has slid out.
void IngameNotificationController::CancelNotification(int id) {
    const auto active = std::ranges::find(activeNotifications, id, &ActiveNotification::id);
    if (active == activeNotifications.end()) return Remove(id);
    LogBanner("Cancelling", active->context);
    active->widget->Dismiss();  // `Display` then slides it out and removes it
}

void IngameNotificationController::HideNotificationsOfType(ui::ENotificationType type, bool includeScheduled) {
    core::Logger<IngameNotificationController>().LogDebug("Hiding notifications of type {0}{1}", type,
                                                          includeScheduled ? ", including scheduled." : ".");
    // Compares for equality and not by bits, so a combined type would not match its single types.
    const auto isOfType = [type](const ActiveNotification& each) { return each.context.notificationType == type; };
    if (includeScheduled) std::erase_if(scheduledNotifications, isOfType);
    for (const ActiveNotification& each : activeNotifications) {
        // For an active banner this only dismisses the widget and leaves the list alone, so the
        // loop may go on.
        if (isOfType(each)) CancelNotification(each.id);
    }
    UpdatePendingStacks();
}

// Removes the banner at once, without its animation.
void IngameNotificationController::Remove(int id) {
    std::erase_if(scheduledNotifications, [id](const ActiveNotification& each) { return each.id == id; });
    const auto active = std::ranges::find(activeNotifications, id, &ActiveNotification::id);
    if (active != activeNotifications.end()) {
        // Moved out before the erase, which would otherwise destroy the widget reference and the
        // routine handle needed below.
        const ActiveNotification removed = std::move(*active);
        activeNotifications.erase(active);
        // A replacement has the same id as the banner it replaces. If the old routine went on, its
        // final Remove could take away the new banner.
        StopRoutine(removed.routine);
        if (removed.widget) removed.widget->Dismiss();
        if (removed.widget && !removed.widget->IsLeaving()) pool->Pool(removed.widget);
    }
    UpdatePendingStacks();
}

// Counts the whole queue, including banners that the dialog refuses.
void IngameNotificationController::UpdatePendingStacks() {
    for (const ActiveNotification& each : activeNotifications) {
        if (each.widget) each.widget->UpdatePendingStack(static_cast<int>(scheduledNotifications.size()));
    }
}

}
