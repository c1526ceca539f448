/*
 * Lists the debug dialogs as samples, each with an optional label and a function that prepares its
 * context. DebugPanel appears three times, once without a component and twice with a chosen
 * debugger, told apart by their labels.
 */
#include "ui/dialog_samples.h"

#include "cheats/debug/achievement_test_dialog.h"
#include "cheats/debug/add_friend_dialog.h"
#include "cheats/debug/auto_replay_dialog.h"
#include "cheats/debug/debug_panel.h"
#include "cheats/debug/match_setup_dialog.h"
#include "cheats/debug/performance_visualizer_dialog.h"
#include "cheats/debug/photon_tester.h"
#include "cheats/debug/push_notification_test_dialog.h"
#include "cheats/debug/replay_cheat_dialog.h"
#include "cheats/debug/resolution_setting_dialog.h"
#include "cheats/debug/reward_dialog_tester.h"
#include "cheats/debug/ui_toggle_dialog.h"
#include "cheats/debug/vibration_test_dialog.h"
#include "meta/profile/sample_profile.h"

namespace quintara::cheats {
namespace {

// Makes a context that has the panel show the component of this class name.
ui::ContextOf<DebugPanel> Debugger(std::string component) {
    const auto context = std::make_shared<DebugPanelContext>();
    context->component = std::move(component);
    return context;
}

// Contexts come from functions, so nothing is prepared while this table is being initialized.
// Where a dialog needs a user but no context, the comma expression creates the sample user for its
// side effect and returns null.
const ui::DialogSamples debugSamples = {
    ui::Sample<AchievementTestDialog>(),
    ui::Sample<AddFriendDialog>(),
    ui::Sample<AutoReplayDialog>("", [] { return meta::MakeSampleUser(), nullptr; }),
    ui::Sample<DebugPanel>(),
    ui::Sample<DebugPanel>("Clan", [] { return Debugger("ClanDebugger"); }),
    ui::Sample<DebugPanel>("Event", [] { return Debugger("PlayableEventDebugger"); }),
    ui::Sample<MatchSetupDialog>(),
    ui::Sample<PerformanceVisualizerDialog>(),
    ui::Sample<PhotonTester>(),
    ui::Sample<PushNotificationTestDialog>(),
    ui::Sample<ReplayCheatDialog>("", [] { return meta::MakeSampleUser(), nullptr; }),
    ui::Sample<ResolutionSettingDialog>(),
    ui::Sample<RewardDialogTester>(),
    ui::Sample<UIToggleDialog>(),
    ui::Sample<VibrationTestDialog>(),
};

}
}
