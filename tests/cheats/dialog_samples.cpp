#include "ui/dialog_samples.h"

#include "cheats/match_setup_dialog.h"
#include "cheats/performance_visualizer_dialog.h"
#include "cheats/photon_tester.h"
#include "cheats/reward_dialog_tester.h"

namespace quintara::cheats {
namespace {

const ui::DialogSamples cheatSamples = {
    ui::Sample<MatchSetupDialog>(),
    ui::Sample<PerformanceVisualizerDialog>(),
    ui::Sample<PhotonTester>(),
    ui::Sample<RewardDialogTester>(),
};

}
}
