#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/messaging/binding.h"
#include "match/modes/game_module.h"
#include "replays/replay_source.h"

// The game modules that record a match, and those that take the place of its players when it is played again.
namespace quintara::replays {

// Records a match that is played over a room. At the end the match joins the player's own, and its replay is uploaded.
class ReplayRecorderModule : public engine::WithoutFields<ReplayRecorderModule, match::AGameModuleDefinition> {
public:
    void Bind(core::ContextBinder& binder) const override;

    // For the result's replayData, in the moment in which the match ends. FinishMatch would be too late: it follows
    // the room's answer, and by then the player may have left the match scene.
    std::shared_ptr<player::MatchData> CreateMatchData(const match::MatchResultVO& result) const;
    void FinishMatch(match::MatchResultVO& result, const std::string& matchId) const override;
};

// The recorded players. The first one with the local tag is seen from the front; without one, the first of all.
class ReplayMatchParticipantCreator : public match::IMatchParticipantCreator {
public:
    ReplayMatchParticipantCreator(std::shared_ptr<const MatchReplay> replay, std::optional<std::string> localPlayerTag);

    match::MatchParticipants CreateMatchParticipants(const match::GameMode&, const PlayerData&,
                                                     std::shared_ptr<match::BotConfig>) const override;
    // Null when the replay has no such player.
    const ReplayPlayerProfile* LocalPlayer() const { return localPlayer; }
    const ReplayPlayerProfile* Opponent() const;

private:
    const std::shared_ptr<const MatchReplay> replay;
    const ReplayPlayerProfile* localPlayer = nullptr;
};

// Bound while a replay plays.
class MatchReplayPlaybackService : public core::IService {
public:
    explicit MatchReplayPlaybackService(std::shared_ptr<const MatchReplay> replay) : replay(std::move(replay)) {}
    const MatchReplay& GetReplay() const { return *replay; }

private:
    const std::shared_ptr<const MatchReplay> replay;
};

// Hands the match everything that was recorded before its first tick, and keeps the viewer's fingers out of it.
class ReplayPlaybackModule : public match::IGameModule, public IReplaySource {
public:
    explicit ReplayPlaybackModule(std::shared_ptr<const MatchReplay> replay) : replay(std::move(replay)) {}

    const MatchReplay* Replay() const override { return replay.get(); }
    void Bind(core::ContextBinder& binder) const override;
    void Setup(const match::GameMode&) const override { ScheduleReplay(); }
    void FinishMatch(match::MatchResultVO&, const std::string&) const override { ReportWatched(); }

    void ScheduleReplay() const;
    void ReportWatched() const;

private:
    const std::shared_ptr<const MatchReplay> replay;
};

// Completes a replay, which pays nothing.
class ReplayMatchFinishModule : public match::IMatchFinishModule {
public:
    void FinishMatch(match::MatchResultVO& result, const std::string& matchId) const override;
};

// Leaves a replay for the streaming scene, which starts the next one.
class StreamingModule : public match::ICustomLeaveModule {
public:
    void LeaveMatch() const override;
};

}
