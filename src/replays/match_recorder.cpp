/*
 * Collects the actions and emotes of a running match through signal listeners and turns them into
 * a replay on demand. `StartRecording` and `StopRecording` attach and detach the same five
 * listeners, guarded by `isRecording`. In between, `RecordAction` and `OnShowEmote` append to two
 * lists, which a later start doesn't empty. `GenerateReplay` copies these lists and reads the rest
 * from the current match models and services, so it has to run while those still describe the
 * recorded match.
 */
#include "replays/match_recorder.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/players/match_emotes.h"
#include "match/players/player_model.h"
#include "match/view/arena/match_arena_service.h"

namespace quintara::replays {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

// Local actions are recorded when the match accepts them. A refused action would be executed in the replay, fail there,
// and cancel its whole chain.
void MatchRecorder::StartRecording() {
    // `std::exchange` sets the flag and returns its old value, so a second start leaves before it
    // reaches the listeners.
    if (std::exchange(isRecording, true)) return;
    core::Logger<MatchRecorder>().LogDebug("Start recording");
    GetSignal<match::ScheduleActionSignal>().AddListener(Bind<&MatchRecorder::RecordAction>(this));
    GetSignal<match::LocalPlayerActionRegisteredSignal>().AddListener(Bind<&MatchRecorder::RecordAction>(this));
    GetSignal<match::ShowMatchEmoteSignal>().AddListener(Bind<&MatchRecorder::OnShowEmote>(this));
    GetSignal<match::MatchFinishedSignal>().AddListener(Bind<&MatchRecorder::OnMatchFinished>(this));
    GetSignal<match::MatchQuitSignal>().AddListener(Bind<&MatchRecorder::StopRecording>(this));
}

void MatchRecorder::StopRecording() {
    // The finish signal, the quit signal and `MatchReplayService::Dispose` all lead here, so a
    // repeated stop must do nothing.
    if (!std::exchange(isRecording, false)) return;
    core::Logger<MatchRecorder>().LogDebug("Stopped recording");
    // A new `Bind` of the same method and object stands for the listener added by
    // `StartRecording`. A listener added there needs its counterpart here.
    GetSignal<match::ScheduleActionSignal>().RemoveListener(Bind<&MatchRecorder::RecordAction>(this));
    GetSignal<match::LocalPlayerActionRegisteredSignal>().RemoveListener(Bind<&MatchRecorder::RecordAction>(this));
    GetSignal<match::ShowMatchEmoteSignal>().RemoveListener(Bind<&MatchRecorder::OnShowEmote>(this));
    GetSignal<match::MatchFinishedSignal>().RemoveListener(Bind<&MatchRecorder::OnMatchFinished>(this));
    GetSignal<match::MatchQuitSignal>().RemoveListener(Bind<&MatchRecorder::StopRecording>(this));
}

// Ignores actions that arrive too late. The match never executes them, but the replay would.
void MatchRecorder::RecordAction(const match::MatchAction& action) {
    // The comparison is strict: at tick 100, an action for tick 101 is kept and one for tick 100
    // is dropped.
    if (action.executionTick > GetModel<match::MatchStateModel>()->currentTick) recordedActions.push_back(action);
}

void MatchRecorder::OnShowEmote(const match::MatchEmoteVO& emote) {
    // Stores the player's id instead of the pointer, because `ReplayEmote::ShowEmote` has to find
    // the player again in the match that plays the replay.
    emotes.push_back({GetModel<match::MatchStateModel>()->currentTick, emote.emoteId, emote.player->MatchPlayerId()});
}

// A draw is tested first, so `winner` doesn't matter then.
static match::EMatchResults ResultFor(const match::QuintaraPlayer* player, const match::MatchResultVO* result) {
    if (result && result->isDraw) return match::EMatchResults::Draw;
    return result && result->winner == player ? match::EMatchResults::Victory : match::EMatchResults::Defeat;
}

match::MatchReplay MatchRecorder::GenerateReplay(const match::MatchResultVO* result) const {
    const auto configuration = GetModel<match::MatchConfigurationModel>();
    match::MatchReplay replay;
    if (configuration->matchId) replay.id = *configuration->matchId;
    replay.version = app::GameVersion::ReplayVersion();
    replay.creationTimestamp = engine::The<engine::Clock>().UtcNow().Ticks();
    // Only the ids of replayable modules are kept. `BuildPlaybackMode` adds the modules that take
    // the place of the others.
    replay.gameModules = match::ReplayableModuleIds(*configuration->gameMode);
    replay.arenaAssetPath = GetService<match::MatchArenaService>()->GetArenaPath().RuntimeKey();
    for (const match::QuintaraPlayer* player : GetModel<match::PlayerModel>()->GetPlayers()) {
        replay.participants.push_back(match::ReplayPlayerProfile::Create(*player, ResultFor(player, result)));
    }
    replay.SetActions(recordedActions);
    replay.emotes = emotes;
    // The replay ends at the tick of this call, not at that of the last action. The duration below
    // is computed from it, so it must be set first.
    replay.matchEndTick = GetModel<match::MatchStateModel>()->currentTick;
    replay.matchDuration = GetService<match::MatchTickService>()->GetTickDuration(replay.matchEndTick);
    return replay;
}

}
