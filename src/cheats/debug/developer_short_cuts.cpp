/*
 * Binds key combinations to developer actions when the component is created. The bindings go
 * through one local helper, which wraps the action so that a toast names it before it runs. Many
 * actions open a dialog; others dispatch a signal in place of the real event, so that its
 * listeners react as if it had happened.
 */
#include "cheats/debug/developer_short_cuts.h"

#include "app/context/application_signals.h"
#include "cheats/cheat_dialog.h"
#include "cheats/cheat_kinds.h"
#include "cheats/debug/debug_break.h"
#include "cheats/debug/performance_visualizer_dialog.h"
#include "cheats/debug/resolution_setting_dialog.h"
#include "cheats/debug/ui_toggle_dialog.h"
#include "meta/seasons/season_event_service.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::cheats {

using core::GlobalContext::GetSignal;
using ui::LocalizedText;

// No time has to pass: the listeners are merely told that the game was away for 15 minutes.
static void ReturnAfterQuarterOfAnHour() {
    GetSignal<app::GameFromBackgroundSignal>().Dispatch(engine::TimeSpan::FromMinutes(15));
}

static void ShowSampleNotifications() {
    auto& show = GetSignal<ui::ShowIngameNotificationSignal>();
    show.Dispatch({.messageText = LocalizedText("label_introQuest_rewardDialog"),
                   .titleText = LocalizedText("label_notification_achievementUnlocked"),
                   .buttonText = LocalizedText("button_collect_milestone"),
                   .notificationType = ui::ENotificationType::Achievement});
    show.Dispatch({.messageText = LocalizedText("info_friend_action_friendlyfight", "+3 Lv Bot"),
                   .titleText = LocalizedText("button_social_challange"),
                   .buttonText = LocalizedText("label_normal_fight"),
                   .notificationType = ui::ENotificationType::Challenge,
                   .vibrationPreset = ui::VibrationPresets::ChallengePopup});
    // Sets only the message, which shows how a notification looks when its other fields keep their
    // defaults.
    show.Dispatch({.messageText = ui::FixedLocalizedText("Bla Bla Stuff")});
}

engine::Routine DeveloperShortCuts::BlockScreen() {
    GetSignal<ui::ToggleOverlaySignal>().Dispatch(true, true);
    // Suspends the routine and not the game, so frames go on beneath the overlay until it is
    // switched off.
    co_await engine::Seconds(2);
    GetSignal<ui::ToggleOverlaySignal>().Dispatch(false, false);
}

void DeveloperShortCuts::OnCreated() {
    const auto add = [this](const char* name, const char* keys, engine::Callback<> action) {
        // The lambda outlives this call and keeps the name as a bare pointer, so only string
        // literals or other lasting text may be passed.
        AddShortcut(name, keys, [name, action = std::move(action)] {
            ShowCheatToast(std::string("Executing: ") + name);
            action();
        });
    };
    add("Show Resolution", "Ctrl+R", [] { ui::OpenDialog<ResolutionSettingDialog>(); });
    add("Show UI Toggle", "Ctrl+U", [] { ui::OpenDialog<UIToggleDialog>(); });
    add("Show Cheats", "Ctrl+C", [] { ui::OpenDialog<CheatDialog>(); });
    add("Reload from Background", "Ctrl+Shift+R", &ReturnAfterQuarterOfAnHour);
    add("Pause Editor", "Pause", &DebugBreak);
    add("Mock Notifications", "Ctrl+M", &ShowSampleNotifications);
    add("Mock Season Response", "Ctrl+I", [] { GetSignal<meta::SeasonEventRewardGeneratedSignal>().Dispatch(""); });
    // Needs a routine, because the wait spans many frames while the callback has to return at
    // once.
    add("Block Screen", "Ctrl+H", [this] { StartRoutine(BlockScreen()); });
    add("PerfMon Settings", "Ctrl+Keypad +", [] { ui::OpenDialog<PerformanceVisualizerDialog>(); });
}

}
