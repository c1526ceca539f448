#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/messaging/binding.h"
#include "match/modes/game_module.h"
#include "match/records/replay_source.h"

// Game modules that record a match, and modules that provide the recorded players when it is played again.
namespace quintara::replays {

// Records an online match. At the end, the match is added to the player's own matches, and its replay is uploaded.
class ReplayRecorderModule : public engine::WithoutFields<ReplayRecorderModule, match::AGameModuleDefinition>,
                             public match::IMatchRecorderModule {
public:
    void Bind(core::ContextBinder& binder) const override;
    std::shared_ptr<player::MatchData> CreateMatchData(const match::MatchResultVO& result) const override;
    void FinishMatch(match::MatchResultVO& result, const std::string& matchId) const override;
};

// Creates the recorded players. The first one with the local tag is shown in front; without a tag, it is the first
// player.
class ReplayMatchParticipantCreator : public match::IMatchParticipantCreator {
public:
    ReplayMatchParticipantCreator(std::shared_ptr<const match::MatchReplay> replay,
                                  std::optional<std::string> localPlayerTag);

    match::MatchParticipants CreateMatchParticipants(const match::GameMode&, const PlayerData&,
                                                     std::shared_ptr<match::BotConfig>) const override;
    // These return null if the replay has no such player.
    const match::ReplayPlayerProfile* LocalPlayer() const { return localPlayer; }
    const match::ReplayPlayerProfile* Opponent() const;

private:
    const std::shared_ptr<const match::MatchReplay> replay;
    const match::ReplayPlayerProfile* localPlayer = nullptr;
};

// Only bound while a replay is played.
class MatchReplayPlaybackService : public core::IService {
public:
    explicit MatchReplayPlaybackService(std::shared_ptr<const match::MatchReplay> replay) : replay(std::move(replay)) {}
    const match::MatchReplay& GetReplay() const { return *replay; }

private:
    const std::shared_ptr<const match::MatchReplay> replay;
};

// Schedules all recorded actions before the first tick, and disables the viewer's input.
class ReplayPlaybackModule : public match::IGameModule, public match::IReplaySource {
public:
    explicit ReplayPlaybackModule(std::shared_ptr<const match::MatchReplay> replay) : replay(std::move(replay)) {}

    const match::MatchReplay* Replay() const override { return replay.get(); }
    void Bind(core::ContextBinder& binder) const override;
    void Setup(const match::GameMode&) const override { ScheduleReplay(); }
    void FinishMatch(match::MatchResultVO&, const std::string&) const override { ReportWatched(); }

    void ScheduleReplay() const;
    void ReportWatched() const;

private:
    const std::shared_ptr<const match::MatchReplay> replay;
};

// Completes a replay without rewards.
class ReplayMatchFinishModule : public match::IMatchFinishModule {
public:
    void FinishMatch(match::MatchResultVO& result, const std::string& matchId) const override;
};

// Returns from a replay to the streaming scene, which starts the next one.
class StreamingModule : public match::ICustomLeaveModule {
public:
    void LeaveMatch() const override;
};

}
