#pragma once

#include <memory>
#include <string>

#include "match/engine/loading.h"
#include "match/modes/game_mode.h"

namespace quintara::match {
class AArenaProviderDefinition;
class GameGrid;
class ICardWaveProvider;
class MatchLevelingDefinition;
class QntMatch;
class SpellChainRuleSet;
struct MatchGridDefinition;
}

// An alternative description of a game mode as a single object, instead of the modules of a `match::GameMode`. Matches
// always use modules. Authored data refers to the definitions in this folder to name a game mode.
namespace quintara::pvp {

class IMatchmakingController;
class MatchIntroView;

class IGridCreator {
public:
    virtual ~IGridCreator() = default;
    // Both functions create the object in the match store.
    virtual match::GameGrid* CreateGrid(match::QuintaraPlayer* owner) const = 0;
    virtual match::ICardWaveProvider* CreateWaveProvider(match::QuintaraPlayer* player) const = 0;
};

// The plain values of a game mode. The pointers may be null.
struct GameModeProperties {
    int id = -1;
    std::string name;
    match::EMatchTypes matchType = match::EMatchTypes::PvPMatch;
    match::EConnectionModes connectionMode = match::EConnectionModes::Online;
    int requiredPlayerCount = 1;
    bool recordReplay = false, allowsDeckSelection = false, isMatchPauseable = false, hasAudience = false;
    bool withRewards = false, withTreasureBox = false, providesStagePoints = false;
    bool replaceWithBot = true, canPlayOffline = true;
    float maxInactiveTime = 10;  // in seconds
    int matchPhaseSuddenDeathTick = 0, matchPhaseDrawTick = 0;
    int activeSpellBreakTurnDelay = 0;
    const match::MatchGridDefinition* gridConfiguration = nullptr;
    const match::MatchLevelingDefinition* levelingConfig = nullptr;
    match::MatchResultDefinition resultConfig;
    const IGridCreator* gridCreator = nullptr;
    const match::AArenaProviderDefinition* arenaProvider = nullptr;
    const match::IMatchParticipantCreator* matchParticipantCreator = nullptr;
};

class IGameMode {
public:
    virtual ~IGameMode() = default;
    virtual GameModeProperties Properties() const = 0;

    // Each call creates a new object. Null if the mode has none.
    virtual std::shared_ptr<IMatchmakingController> MatchmakingController() const { return nullptr; }
    virtual std::shared_ptr<match::SpellChainRuleSet> SpellChainRuleSet() const = 0;
    virtual std::shared_ptr<match::IMatchResultCreator> MatchResultCreator() const = 0;
    virtual match::LoaderConfig GetLoaderConfig() const { return {}; }

    virtual const MatchIntroView* GetIntroView() const = 0;  // or null
    virtual void SetupMatch(match::QntMatch& match) const = 0;
    virtual void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const = 0;
};

void SendReplayOf(const match::MatchResultVO& result);  // does nothing without a replay

}
