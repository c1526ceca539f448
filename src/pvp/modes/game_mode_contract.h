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

// A second way to describe a kind of match: one object that answers every question, where a match::GameMode has a
// module for each. Matches are always played from modules. Authored data refers to the definitions of this folder to
// name a kind of match.
namespace quintara::pvp {

class IMatchmakingController;
class MatchIntroView;

class IGridCreator {
public:
    virtual ~IGridCreator() = default;
    // Both live in the match store.
    virtual match::GameGrid* CreateGrid(match::QuintaraPlayer* owner) const = 0;
    virtual match::ICardWaveProvider* CreateWaveProvider(match::QuintaraPlayer* player) const = 0;
};

// The answers that are plain values. What is pointed to may be null.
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

    // These make a new one with each call. Null where the mode has none.
    virtual std::shared_ptr<IMatchmakingController> MatchmakingController() const { return nullptr; }
    virtual std::shared_ptr<match::SpellChainRuleSet> SpellChainRuleSet() const = 0;
    virtual std::shared_ptr<match::IMatchResultCreator> MatchResultCreator() const = 0;
    virtual match::LoaderConfig GetLoaderConfig() const { return {}; }

    virtual const MatchIntroView* GetIntroView() const = 0;  // or null
    virtual void SetupMatch(match::QntMatch& match) const = 0;
    virtual void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const = 0;
};

void SendReplayOf(const match::MatchResultVO& result);  // if it has one

}
