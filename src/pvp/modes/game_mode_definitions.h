/*
 * Declares the hierarchy of match modes whose settings come from authored data.
 * AGameModeDefinition holds the shared settings, the deck branch adds arena and cards, and below
 * it come the modes played in a room; the tutorial branches off at the top, because its levels
 * supply these parts. Subclasses can't reach the private fields of their bases, so they adjust the
 * copy that Properties returns, and they override GetConditions and FinishMatch to change how a
 * match runs and ends.
 */
#pragma once

#include "app/assets/asset_reference.h"
#include "pvp/modes/game_mode_contract.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::match {
class AMatchParticipantCreatorModuleDefinition;
}

namespace quintara::pvp {

// Is its own grid creator: Properties hands out a pointer to this object for that role.
class AGameModeDefinition : public app::ADefinition, public IGameMode, public IGridCreator {
public:
    static void Describe(engine::Description<AGameModeDefinition>& d);

    GameModeProperties Properties() const override;
    std::shared_ptr<match::SpellChainRuleSet> SpellChainRuleSet() const override;  // an empty rule set
    std::shared_ptr<match::IMatchResultCreator> MatchResultCreator() const override;
    const MatchIntroView* GetIntroView() const override;
    match::GameGrid* CreateGrid(match::QuintaraPlayer* owner) const override;

    // For the running match; the default conditions don't wait for peers.
    virtual match::MatchConditionLists GetConditions() const;
    void SetupMatch(match::QntMatch& match) const override;
    // BotGameModeDefinition inherits this empty method, so finishing its match requests and sends
    // nothing here.
    void FinishMatch(const match::MatchResultVO&, const std::string&) const override {}

private:
    std::string gameModeName, matchIntroPrefab;
    bool recordReplay = false, allowsDeckSelection = false, isMatchPauseable = false, hasAudience = false;
    bool withRewards = false, withTreasureBox = false, providesStagePoints = false;
    // These two are on unless the data says otherwise, unlike the flags above.
    bool shouldReplaceWithBot = true, canPlayOffline = true;
    float maxInactiveTime = 10;
    int matchPhaseSuddenDeathTick = 0, matchPhaseDrawTick = 0, activeSpellBreakTurnDelay = 0;
    // If this is null, CreateGrid throws.
    const match::MatchGridDefinition* gridConfiguration = nullptr;
    const match::MatchLevelingDefinition* levelingConfig = nullptr;
    match::MatchResultDefinition resultConfig;
};

// The base of all modes except the tutorial: the cards come from the players' decks, and the arena is authored.
class ADeckGameModeDefinition : public AGameModeDefinition {
public:
    static void Describe(engine::Description<ADeckGameModeDefinition>& d);
    GameModeProperties Properties() const override;
    match::ICardWaveProvider* CreateWaveProvider(match::QuintaraPlayer* player) const override;

private:
    int spawnSupportCount = 0;
    const match::AArenaProviderDefinition* arenaProvider = nullptr;
    // If null, the boss, friend and clan training modes use a default creator; the other deck
    // modes pass the null on.
    const match::AMatchParticipantCreatorModuleDefinition* matchParticipantCreator = nullptr;
};

class BotGameModeDefinition : public engine::WithoutFields<BotGameModeDefinition, ADeckGameModeDefinition> {
public:
    GameModeProperties Properties() const override;
};

class AreaBossGameModeDefinition : public engine::WithoutFields<AreaBossGameModeDefinition, ADeckGameModeDefinition> {
public:
    GameModeProperties Properties() const override;
    void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const override;
};

// Played in a room. Only a victory requests a reward.
class ADefaultGameModeDefinition : public ADeckGameModeDefinition {
public:
    static void Describe(engine::Description<ADefaultGameModeDefinition>& d);
    GameModeProperties Properties() const override;
    match::MatchConditionLists GetConditions() const override;
    void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const override;

private:
    int requiredPlayerCount = 2;
};

// Adds nothing to its base, so the match type and connection mode stay as the base leaves them in
// the properties.
class StrongBotGameModeDefinition
    : public engine::WithoutFields<StrongBotGameModeDefinition, ADefaultGameModeDefinition> {};

// Also the base of the event and friend modes, which inherit its turn conditions with the pause
// check in front.
class PvPGameModeDefinition : public ADefaultGameModeDefinition {
public:
    static void Describe(engine::Description<PvPGameModeDefinition>& d);
    match::MatchConditionLists GetConditions() const override;
    void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const override;

    // Neither duration is copied into the properties, so code that needs them must read them from
    // this type.
    float maximalMatchmakingDuration = 5;  // in seconds, like the next field
    int maximalPhotonPlayerLifeTime = 5;
};

class EventGameModeDefinition : public engine::WithoutFields<EventGameModeDefinition, PvPGameModeDefinition> {
public:
    GameModeProperties Properties() const override;
    std::shared_ptr<IMatchmakingController> MatchmakingController() const override;
};

// Gives no rewards.
class FriendGameModeDefinition : public engine::WithoutFields<FriendGameModeDefinition, PvPGameModeDefinition> {
public:
    GameModeProperties Properties() const override;
    match::LoaderConfig GetLoaderConfig() const override;
    void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const override;
};

// Inherits the finish without a reward from the friend mode and changes only the match type.
class ClanTrainingGameModeDefinition
    : public engine::WithoutFields<ClanTrainingGameModeDefinition, FriendGameModeDefinition> {
public:
    GameModeProperties Properties() const override;
};

// Derives from the top class and not from the deck branch, so it has no arena, support count or
// participant creator field of its own.
class TutorialGameModeDefinition : public AGameModeDefinition {
public:
    static void Describe(engine::Description<TutorialGameModeDefinition>& d);

    // Needs a filled tutorialLevels, as it dereferences the level it finds.
    const tutorial::TutorialLevelDefinition& CurrentTutorialLevel() const;
    bool HasFinishedTutorial() const { return tutorial::HasFinishedTutorial(tutorialLevels); }

    GameModeProperties Properties() const override;
    std::shared_ptr<IMatchmakingController> MatchmakingController() const override;
    match::ICardWaveProvider* CreateWaveProvider(match::QuintaraPlayer* player) const override;
    match::MatchConditionLists GetConditions() const override;
    void SetupMatch(match::QntMatch& match) const override;
    void FinishMatch(const match::MatchResultVO& result, const std::string& matchId) const override;

    tutorial::TutorialLevels tutorialLevels;  // at least one

private:
    void OnLoaded() override;

    const AGameModeDefinition* fallbackGameMode = nullptr;  // unused
    app::AssetReference tutorialControllerPrefab;
};

void RegisterGameModeDefinitions();

}
