/*
 * Turns the recording of the current match into a replay file and confirms it with a toast.
 * Recording begins with the component and ends at the first `Save`.
 */
#include "cheats/debug/debug_match_recorder.h"

#include "cheats/debug/local_replay_storage.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_state_model.h"
#include "ui/dialogs/toast.h"

namespace quintara::cheats {

void DebugMatchRecorder::Describe(engine::Description<DebugMatchRecorder>& d) {
    d.Base<Component>().Call<&DebugMatchRecorder::Save>("Save");
}

void DebugMatchRecorder::Save() {
    recorder.StopRecording();
    const auto& result = core::GlobalContext::GetModel<match::MatchStateModel>()->matchResult;
    // A match without a result yet is saved with null in its place. If writing fails, no toast
    // appears.
    if (!LocalReplayStorage::WriteReplayToDisk(recorder.GenerateReplay(result ? &*result : nullptr))) return;
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(
        ui::ToastVO(ui::FixedLocalizedText("Replay saved!")));
}

}
