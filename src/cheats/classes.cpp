#include "cheats/classes.h"

#include "cheats/developer_components.h"
#include "cheats/match_setup_dialog.h"
#include "cheats/performance_visualizer_dialog.h"
#include "cheats/photon_tester.h"
#include "cheats/reward_dialog_tester.h"

namespace quintara::cheats {

void RegisterClasses() {
    engine::Classes::Register<PerformanceVisualizerDialog, SceneLoadingDebugger, QuitOnEscapeOrBack>();
    engine::Classes::Register<MatchSetupDialog, MatchSetupList, MatchSetupCell, RewardDialogTester, PhotonTester>();
}

}
