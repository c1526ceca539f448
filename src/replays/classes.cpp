/*
 * Hands the recorder module, the widgets, the buttons, the dialogs and the streaming component of
 * the replays to `engine::Classes`. `RegisterClasses` takes no arguments and keeps no state; a
 * type is registered here by adding it to one of the calls.
 */
#include "replays/classes.h"

#include "replays/match_recorder.h"
#include "replays/quintara_tv_dialog.h"
#include "replays/replay_controls.h"
#include "replays/replay_details_dialog.h"
#include "replays/replay_dialog.h"
#include "replays/replay_modules.h"
#include "replays/streaming.h"

namespace quintara::replays {

void RegisterClasses() {
    engine::Classes::Register<ReplayRecorderModule>();
    engine::Classes::Register<ReplayTimerWidget, ReplayConsoleWidget, ReplayQuitButton, ShareReplayButton>();
    engine::Classes::Register<QuintaraTvDialog, TvCategoryButton, ReplayDetailsDialog, ReplayDetailsPlayerWidget>();
    engine::Classes::Register<ReplayDialog, StreamingComponent>();
}

}
