/*
 * Keeps replays running by picking a random unseen match, loading its data if necessary and
 * starting it. Control goes from `ShowNextReplay` through `PlayReplay` to `StartMatch`, and
 * returns to the first whenever a match turns out to be unusable. If no match is left, a timer
 * tries again after a second.
 */
#include "cheats/debug/auto_replay_dialog.h"

#include "backend/requests/match_requests.h"
#include "core/collections/list_tools.h"
#include "core/logging/log_manager.h"
#include "player/match_data.h"
#include "replays/check_replay.h"
#include "replays/play_replay.h"
#include "replays/replay_storage_service.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void AutoReplayDialog::Describe(engine::Description<AutoReplayDialog>& d) {
    d.Base<ADialog>().Fields<&AutoReplayDialog::resultDefinition>();
}

void AutoReplayDialog::ShowNextReplay() {
    // Drops the previous handle, whether its timer has just fired or is still waiting, so at most
    // one attempt is scheduled.
    KillTimer();
    if (!IsOpen()) return;  // the dialog was closed before the answer arrived
    const auto storage = GetService<replays::ReplayStorageService>();
    storage->ShowNextRecentMatches(3);
    auto matches = storage->GetRecentMatches();
    // Works on a copy of the list, so the storage keeps the matches that are removed here.
    std::erase_if(matches, [&](const Match& match) { return storage->StateProvider().HasResultBeenShown(*match); });
    if (matches.empty()) {
        core::Logger<AutoReplayDialog>().LogDebug("No replay found. Scheduling another try.");
        timerHandle = GetService<app::TimerService>()->AddTimer(Bind<&AutoReplayDialog::ShowNextReplay>(this), 1);
        return;
    }
    const Match match = core::SelectRandomEntry(matches);
    // Marked before it is known whether the replay can be played. Otherwise a rejected match could
    // be picked again and again.
    storage->StateProvider().MarkResultAsShown(match->id);
    core::Logger<AutoReplayDialog>().LogDebug("Starting replay.");
    PlayReplay(match);
}

void AutoReplayDialog::PlayReplay(const Match& match) {
    if (!match->IsVersionSupported()) return ShowNextReplay();
    if (match->HasPlayableReplay()) return StartMatch(match);
    backend::GetMatchBackendRequest::SendRequest(match->id, match->version, true)
        .Done(Bind<&AutoReplayDialog::StartMatch>(this),
              Bind(this, [this](const std::exception&) { ShowNextReplay(); }));
}

void AutoReplayDialog::StartMatch(const Match& match) {
    // The dialog may have been closed while the match was being requested.
    if (!IsOpen()) return;
    if (!replays::HasSoundReplay(*match)) return ShowNextReplay();
    GetSignal<replays::PlayReplaySignal>().Dispatch(match,
                                                    {.replayUIEnabled = false, .customResultConfig = resultDefinition});
}

// The handle is emptied as it is passed on, so a second call, such as `DestroyView` after
// `OnClose`, doesn't use the old one again.
void AutoReplayDialog::KillTimer() { GetService<app::TimerService>()->RemoveTimer(std::exchange(timerHandle, {})); }

}
