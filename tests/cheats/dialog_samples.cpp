#include "ui/dialog_samples.h"

#include "cheats/cheat_dialog.h"
#include "cheats/debug_panel.h"
#include "cheats/match_setup_dialog.h"
#include "cheats/performance_visualizer_dialog.h"
#include "cheats/photon_tester.h"
#include "cheats/push_notification_test_dialog.h"
#include "cheats/reward_dialog_tester.h"
#include "cheats/user_modification_dialog.h"
#include "engine/ui/input/button.h"
#include "player/game_state.h"

namespace quintara::cheats {
namespace {

ui::ContextOf<CheatDialog> BecomeDeveloper() {
    player::LocalUser().account.accountLevel = player::EAccountLevels::DEVELOPER;
    return nullptr;
}

void ShowHeroes(CheatDialog& dialog) {
    const auto buttons = dialog.Object().GetAllBelow<engine::Button>();
    const auto isHeroes = [](const auto* button) { return button->Object().name == "Btn_Cat_Heroes"; };
    (*std::ranges::find_if(buttons, isHeroes))->OnClick();
}

ui::ContextOf<DebugPanel> Debugger(std::string component) {
    const auto context = std::make_shared<DebugPanelContext>();
    context->component = std::move(component);
    return context;
}

const ui::DialogSamples cheatSamples = {
    ui::Sample<DebugPanel>(),
    ui::Sample<DebugPanel>("Clan", [] { return Debugger("ClanDebugger"); }),
    ui::Sample<DebugPanel>("Event", [] { return Debugger("PlayableEventDebugger"); }),
    ui::Sample<CheatDialog>("", BecomeDeveloper),
    ui::Sample<CheatDialog>("Heroes", BecomeDeveloper, ShowHeroes),
    ui::Sample<MatchSetupDialog>(),
    ui::Sample<PerformanceVisualizerDialog>(),
    ui::Sample<PhotonTester>(),
    ui::Sample<PushNotificationTestDialog>(),
    ui::Sample<RewardDialogTester>(),
    ui::Sample<UserModificationDialog>(),
};

}
}
