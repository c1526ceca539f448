#pragma once

#include <optional>

#include "match/view/arena/arena_providers.h"
#include "pvp/modes/game_mode_contract.h"
#include "replays/replay_modules.h"

namespace quintara::pvp {

// Forwards to another mode, which must outlive it, but has no matchmaking. If the other mode is null, it returns
// defaults.
class AWrapperGameMode : public IGameMode {
public:
    GameModeProperties Properties() const override;
    std::shared_ptr<match::SpellChainRuleSet> SpellChainRuleSet() const override;
    std::shared_ptr<match::IMatchResultCreator> MatchResultCreator() const override;
    match::LoaderConfig GetLoaderConfig() const override;
    const MatchIntroView* GetIntroView() const override;
    void SetupMatch(match::QntMatch& match) const override;
    void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const override;

protected:
    explicit AWrapperGameMode(const IGameMode* baseGameMode) : baseGameMode(baseGameMode) {}

private:
    const IGameMode* const baseGameMode;
};

// For developers: the same match with a chosen arena and bot.
class CheatGameMode : public AWrapperGameMode {
public:
    CheatGameMode(const IGameMode& baseGameMode, int botElo, std::shared_ptr<match::BotConfig> botCharacter,
                  const match::AArenaProviderDefinition* arenaProvider)
        : AWrapperGameMode(&baseGameMode),
          botElo(botElo),
          botCharacter(std::move(botCharacter)),
          arenaProvider(arenaProvider) {}

    GameModeProperties Properties() const override;

    const int botElo;
    const std::shared_ptr<match::BotConfig> botCharacter;

private:
    const match::AArenaProviderDefinition* const arenaProvider;
};

// The same match without a room.
class PhotonOfflineGameMode : public AWrapperGameMode {
public:
    explicit PhotonOfflineGameMode(const IGameMode& baseGameMode) : AWrapperGameMode(&baseGameMode) {}

    GameModeProperties Properties() const override;
    void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const override;
};

// Plays a replay, with controls. `replayedMode` is the mode of the recorded match, or null.
class ReplayGameMode : public AWrapperGameMode, public match::IReplaySource {
public:
    static constexpr float MAX_INACTIVE_TIME = 600;

    ReplayGameMode(std::shared_ptr<const match::MatchReplay> replay, std::optional<std::string> localPlayerTag,
                   const IGameMode* replayedMode = nullptr);

    const match::MatchReplay* Replay() const override { return playback.Replay(); }
    GameModeProperties Properties() const override;
    match::LoaderConfig GetLoaderConfig() const override;
    void SetupMatch(match::QntMatch& match) const override;
    void FinishMatch(const match::MatchResultVO&, const std::string&) const override { playback.ReportWatched(); }

protected:
    match::MatchResultDefinition matchResultDefinition;

private:
    const replays::ReplayPlaybackModule playback;
    const replays::ReplayMatchParticipantCreator matchParticipantCreator;
    const match::FixedArenaProvider arenaProvider;
};

// Has no buttons, and a special result screen.
class StreamingGameMode : public ReplayGameMode {
public:
    StreamingGameMode(std::shared_ptr<const match::MatchReplay> replay, match::MatchResultDefinition resultDefinition,
                      const IGameMode* replayedMode = nullptr);

    match::LoaderConfig GetLoaderConfig() const override;
};

// Shows only the match, without a time limit. The replay doesn't count as watched.
class VideoRecordGameMode : public ReplayGameMode {
public:
    VideoRecordGameMode(std::shared_ptr<const match::MatchReplay> replay, std::string localPlayerTag,
                        const IGameMode* replayedMode = nullptr)
        : ReplayGameMode(std::move(replay), localPlayerTag, replayedMode),
          localPlayerTag(std::move(localPlayerTag)) {}

    GameModeProperties Properties() const override;
    match::LoaderConfig GetLoaderConfig() const override { return {}; }
    void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const override;

    const std::string localPlayerTag;
};

}
