/*
 * Runs a match by the rules of another mode but with some settings changed, for developer matches,
 * play without a room, and replays. The base class forwards its calls to the wrapped mode; a
 * subclass takes the resulting properties and overwrites what must differ. Such changes exist only
 * in the returned copy: SetupMatch and the conditions it sets still belong to the wrapped mode,
 * which doesn't see them.
 */
#include "pvp/modes/wrapper_game_modes.h"

#include <limits>

#include "core/logging/log_manager.h"
#include "match/modes/finish_modules.h"
#include "match/view/loading_steps.h"
#include "player/game_database.h"
#include "replays/replay_controls.h"

namespace quintara::pvp {

GameModeProperties AWrapperGameMode::Properties() const {
    return baseGameMode ? baseGameMode->Properties() : GameModeProperties();
}
std::shared_ptr<match::SpellChainRuleSet> AWrapperGameMode::SpellChainRuleSet() const {
    // Without a wrapped mode the result is null, so callers must be ready for that.
    return baseGameMode ? baseGameMode->SpellChainRuleSet() : nullptr;
}
std::shared_ptr<match::IMatchResultCreator> AWrapperGameMode::MatchResultCreator() const {
    return baseGameMode ? baseGameMode->MatchResultCreator() : nullptr;
}
match::LoaderConfig AWrapperGameMode::GetLoaderConfig() const {
    return baseGameMode ? baseGameMode->GetLoaderConfig() : match::LoaderConfig();
}
const MatchIntroView* AWrapperGameMode::GetIntroView() const {
    return baseGameMode ? baseGameMode->GetIntroView() : nullptr;
}
void AWrapperGameMode::SetupMatch(match::QntMatch& match) const {
    if (baseGameMode) baseGameMode->SetupMatch(match);
}
void AWrapperGameMode::FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const {
    if (baseGameMode) baseGameMode->FinishMatch(result, matchId);
}

GameModeProperties CheatGameMode::Properties() const {
    GameModeProperties properties = AWrapperGameMode::Properties();
    properties.hasAudience = true;
    // Replaces the wrapped mode's arena even if the chosen one is null.
    properties.arenaProvider = arenaProvider;
    properties.matchParticipantCreator = nullptr;
    properties.canPlayOffline = false;
    return properties;
}

GameModeProperties PhotonOfflineGameMode::Properties() const {
    GameModeProperties properties = AWrapperGameMode::Properties();
    properties.connectionMode = match::EConnectionModes::Offline;
    properties.recordReplay = properties.replaceWithBot = false;
    properties.canPlayOffline = true;
    return properties;
}

// Replaces the wrapped mode's finish completely. In a mode with rewards, CompleteOfflineMatch gets
// the result whether it is a victory or not, along with the match type of the wrapped mode.
void PhotonOfflineGameMode::FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const {
    const GameModeProperties properties = Properties();
    if (properties.withRewards) match::CompleteOfflineMatch(result, properties.matchType, matchId);
    SendReplayOf(result);
}

// The replay must not be null. It is copied into the playback and the participant creator rather
// than moved, because the arena provider, initialized last, still reads its path.
ReplayGameMode::ReplayGameMode(std::shared_ptr<const match::MatchReplay> replay,
                               std::optional<std::string> localPlayerTag, const IGameMode* replayedMode)
    : AWrapperGameMode(replayedMode),
      matchResultDefinition(player::Database().gameModeDatabase->defaultResultDefinition),
      playback(replay),
      matchParticipantCreator(replay, std::move(localPlayerTag)),
      arenaProvider(app::AssetReference(replay->arenaAssetPath)) {}

GameModeProperties ReplayGameMode::Properties() const {
    GameModeProperties properties = AWrapperGameMode::Properties();
    properties.id = -1;
    // A mode named "Duel" becomes "Replay - Duel".
    properties.name = "Replay - " + properties.name;
    properties.matchType = match::EMatchTypes::Replay;
    properties.connectionMode = match::EConnectionModes::Offline;
    properties.requiredPlayerCount = 1;
    properties.recordReplay = properties.allowsDeckSelection = properties.canPlayOffline = false;
    properties.withRewards = properties.withTreasureBox = properties.providesStagePoints = false;
    properties.isMatchPauseable = true;
    properties.maxInactiveTime = MAX_INACTIVE_TIME;
    properties.matchPhaseSuddenDeathTick = properties.matchPhaseDrawTick = 0;
    properties.resultConfig = matchResultDefinition;
    // This pointer and the next lead to members of this object, so it must outlive the properties.
    properties.arenaProvider = &arenaProvider;
    properties.matchParticipantCreator = &matchParticipantCreator;
    return properties;
}

match::LoaderConfig ReplayGameMode::GetLoaderConfig() const {
    // Loads only the replay controls; the HUD step of a wrapped friend mode, for example, is left
    // out.
    return {{match::UIPrefabLoadingStep(replays::replayControlsTemplate)}};
}

void ReplayGameMode::SetupMatch(match::QntMatch& match) const {
    AWrapperGameMode::SetupMatch(match);
    playback.ScheduleReplay();
}

StreamingGameMode::StreamingGameMode(std::shared_ptr<const match::MatchReplay> replay,
                                     match::MatchResultDefinition resultDefinition, const IGameMode* replayedMode)
    : ReplayGameMode(std::move(replay), std::nullopt, replayedMode) {
    // The base constructor has already stored the default result definition; this overwrites it,
    // and Properties then reports the new one.
    matchResultDefinition = std::move(resultDefinition);
}

match::LoaderConfig StreamingGameMode::GetLoaderConfig() const {
    return {{match::UIPrefabLoadingStep(replays::replayTimerTemplate)}};
}

GameModeProperties VideoRecordGameMode::Properties() const {
    GameModeProperties properties = ReplayGameMode::Properties();
    // Replaces the 600 of the base with the largest float, which no inactive time reaches in
    // practice.
    properties.maxInactiveTime = std::numeric_limits<float>::max();
    return properties;
}

void VideoRecordGameMode::FinishMatch(const match::MatchResultVO&, const std::string&) const {
    core::Logger<VideoRecordGameMode>().LogInfo("MATCH FINISHED!");
}

}
