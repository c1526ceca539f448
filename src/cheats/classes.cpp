#include "cheats/classes.h"

#include "cheats/cheat_dialog.h"
#include "cheats/cheat_selection_widget.h"
#include "cheats/clan_debugger.h"
#include "cheats/debug/classes.h"
#include "cheats/debug/debugger_notes.h"
#include "cheats/debug_panel.h"
#include "cheats/developer_components.h"
#include "cheats/friend_bonus_debugger.h"
#include "cheats/match_setup_dialog.h"
#include "cheats/notification_debugger.h"
#include "cheats/performance_visualizer_dialog.h"
#include "cheats/photon_tester.h"
#include "cheats/playable_event_debugger.h"
#include "cheats/push_notification_test_dialog.h"
#include "cheats/reward_dialog_tester.h"
#include "cheats/user_modification_dialog.h"

namespace quintara::cheats {

void RegisterClasses() {
    RegisterDebugClasses();
    engine::Classes::Register<CheatDialog, UserModificationDialog, CheatSelectionWidget, CheatSelectionCell>();
    engine::Classes::Register<DebugPanel, DebugPanelContext, ClanDebugger, FriendBonusDebugger>();
    engine::Classes::Register<PlayableEventDebugger>();
    engine::Classes::Register<PerformanceVisualizerDialog, SceneLoadingDebugger, LoaderTester, QuitOnEscapeOrBack>();
    engine::Classes::Register<NotificationDebugger, PushNotificationTestDialog>();
    engine::Classes::Register<MatchSetupDialog, MatchSetupList, MatchSetupCell, RewardDialogTester, PhotonTester>();
    RegisterDebuggerNotes();
}

}
