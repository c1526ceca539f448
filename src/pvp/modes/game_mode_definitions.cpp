/*
 * Turns the authored settings of match modes into what a match needs: properties, a grid, card
 * waves, conditions and the steps at its end. Properties grow along the inheritance chain, where a
 * subclass takes the copy made by its base and changes a few values before returning it.
 * GetConditions extends or replaces the base's lists in the same way, and SetupMatch hands the
 * final lists to the match. FinishMatch then chooses between a reward request, a refreshed user
 * and a plain completion, depending on the mode and the result.
 */
#include "pvp/modes/game_mode_definitions.h"

#include "app/assets/asset_loading_service.h"
#include "backend/answers/response_handler.h"
#include "backend/requests/account_requests.h"
#include "backend/requests/match_requests.h"
#include "backend/requests/reward_requests.h"
#include "core/logging/log_manager.h"
#include "match/engine/match_driver.h"
#include "match/engine/match_store.h"
#include "match/engine/spell_chain_rules.h"
#include "match/grid/game_grid.h"
#include "match/modes/basic_modules.h"
#include "match/modes/finish_modules.h"
#include "match/modes/match_result_creator.h"
#include "match/players/match_mana.h"
#include "match/players/player_model.h"
#include "match/view/arena/arena_providers.h"
#include "match/view/loading_steps.h"
#include "pvp/match/participant_creators.h"
#include "pvp/match_intro_views.h"
#include "pvp/matchmaking/local_controllers.h"
#include "pvp/matchmaking/search_variants.h"

namespace quintara::pvp {

using core::GlobalContext::GetModel;
using match::EMatchTypes;
using match::MatchConditionLists;
using match::MatchResultVO;
namespace Conditions = match::MatchConditions;

namespace {

core::IBrendixLogger& ModeLogger() { return core::Logger<AGameModeDefinition>(); }

// Works on its own copy, so calls can be nested: Offline(OfType(p, BotMatch)) sets the type, then
// the connection, and leaves the definition's fields alone.
GameModeProperties OfType(GameModeProperties properties, EMatchTypes matchType) {
    properties.matchType = matchType;
    return properties;
}

GameModeProperties Offline(GameModeProperties properties) {
    properties.connectionMode = match::EConnectionModes::Offline;
    return properties;
}

// An authored creator wins; the default is used only when the field was left null. The properties
// don't own it.
template<class Creator> GameModeProperties WithDefaultCreator(GameModeProperties properties) {
    if (!properties.matchParticipantCreator) properties.matchParticipantCreator = &engine::The<Creator>();
    return properties;
}

// Needs both the reward flag and a victory. When a wrapper forwards FinishMatch, the mode passed
// here is the wrapped definition, so its own flag counts and not the one the wrapper reports.
bool EarnsReward(const IGameMode& mode, const MatchResultVO& result) {
    return mode.Properties().withRewards && result.GetMatchResult() == match::EMatchResults::Victory;
}

void CompleteWithReward(const IGameMode& mode, const MatchResultVO& result, const std::string& matchId) {
    match::CompleteMatchAfter(
        backend::GetMatchRewardBackendRequest::SendRequest(matchId, mode.Properties().matchType, false), result);
}

// Completes the match even if the request fails, so that the player can leave.
void CompleteWithFreshUser(const MatchResultVO& result) {
    // The handle is taken before the request goes out and reaches HandleBackendUser together with
    // the answer. The callbacks hold copies of the result, since the caller's reference may be
    // gone by then.
    const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
    backend::GetUserBackendRequest::SendRequest(false).Done(
        [result, handle](const backend::BackendUser& user) {
            match::CompleteMatch(result, nullptr);
            backend::BackendResponseHandler::HandleBackendUser(handle, user);
        },
        [result](const std::exception&) { match::CompleteMatch(result, nullptr); });
}

}

// Skips results without replay data, so callers need no check of their own. It stands outside the
// unnamed namespace because the wrapper modes call it too.
void SendReplayOf(const MatchResultVO& result) {
    if (result.replayData) backend::AddMatchReplayDataRequest::SendRequest(*result.replayData);
}

// Base brings in the fields of the parent class. A new field must be listed here as well, or the
// description won't contain it.
void AGameModeDefinition::Describe(engine::Description<AGameModeDefinition>& d) {
    using D = AGameModeDefinition;
    d.Base<ADefinition>()
        .Fields<&D::gameModeName, &D::recordReplay, &D::allowsDeckSelection, &D::gridConfiguration, &D::levelingConfig,
                &D::resultConfig, &D::isMatchPauseable, &D::hasAudience, &D::withRewards, &D::withTreasureBox,
                &D::providesStagePoints, &D::matchPhaseSuddenDeathTick, &D::matchPhaseDrawTick, &D::matchIntroPrefab,
                &D::activeSpellBreakTurnDelay, &D::shouldReplaceWithBot, &D::maxInactiveTime, &D::canPlayOffline>();
}

GameModeProperties AGameModeDefinition::Properties() const {
    // Members not named here, such as the match type, arena provider and participant creator, keep
    // the struct's defaults until a subclass sets them. The initializers must follow the order in
    // which GameModeProperties declares its members, as C++ demands. The grid creator is this
    // definition itself, so it must outlive the properties.
    return {.id = Id(),
            .name = gameModeName,
            .recordReplay = recordReplay,
            .allowsDeckSelection = allowsDeckSelection,
            .isMatchPauseable = isMatchPauseable,
            .hasAudience = hasAudience,
            .withRewards = withRewards,
            .withTreasureBox = withTreasureBox,
            .providesStagePoints = providesStagePoints,
            .replaceWithBot = shouldReplaceWithBot,
            .canPlayOffline = canPlayOffline,
            .maxInactiveTime = maxInactiveTime,
            .matchPhaseSuddenDeathTick = matchPhaseSuddenDeathTick,
            .matchPhaseDrawTick = matchPhaseDrawTick,
            .activeSpellBreakTurnDelay = activeSpellBreakTurnDelay,
            .gridConfiguration = gridConfiguration,
            .levelingConfig = levelingConfig,
            .resultConfig = resultConfig,
            .gridCreator = this};
}

std::shared_ptr<match::SpellChainRuleSet> AGameModeDefinition::SpellChainRuleSet() const {
    return std::make_shared<match::SpellChainRuleSet>();
}

std::shared_ptr<match::IMatchResultCreator> AGameModeDefinition::MatchResultCreator() const {
    return std::make_shared<match::DefaultMatchResultCreator>();
}

const MatchIntroView* AGameModeDefinition::GetIntroView() const {
    return core::GlobalContext::GetService<app::AssetLoadingService>()->LoadAsset<MatchIntroView>(matchIntroPrefab);
}

match::GameGrid* AGameModeDefinition::CreateGrid(match::QuintaraPlayer* owner) const {
    if (!gridConfiguration) throw engine::NullReferenceError("gridConfiguration");
    return match::MakeInMatch<match::GameGrid>(owner, gridConfiguration->gridWidth, gridConfiguration->gridHeight);
}

MatchConditionLists AGameModeDefinition::GetConditions() const {
    const auto state = GetModel<match::MatchStateModel>();
    const auto players = GetModel<match::PlayerModel>();
    // The draw tick is copied into the lambda, so the condition doesn't need this definition. It
    // comes from the field and not from Properties(), so a wrapper that reports another draw tick
    // doesn't change when the match is over.
    const auto isOver = [state, players, drawTick = matchPhaseDrawTick] {
        return !Conditions::EnoughParticipantsAlive(*players) || Conditions::IsTimeOut(*state, drawTick);
    };
    return {.tick = {[state] { return state->isMatchRunning; }}, .win = {isOver}};
}

// GetConditions is virtual, so a mode can change its conditions by overriding that method alone
// and keep this one.
void AGameModeDefinition::SetupMatch(match::QntMatch& match) const { match.SetConditions(GetConditions()); }

void ADeckGameModeDefinition::Describe(engine::Description<ADeckGameModeDefinition>& d) {
    using D = ADeckGameModeDefinition;
    d.Base<AGameModeDefinition>().Fields<&D::spawnSupportCount, &D::arenaProvider, &D::matchParticipantCreator>();
}

GameModeProperties ADeckGameModeDefinition::Properties() const {
    GameModeProperties properties = AGameModeDefinition::Properties();
    properties.arenaProvider = arenaProvider;
    properties.matchParticipantCreator = matchParticipantCreator;
    return properties;
}

match::ICardWaveProvider* ADeckGameModeDefinition::CreateWaveProvider(match::QuintaraPlayer* player) const {
    return match::MakeInMatch<match::DeckCardWaveProvider>(player->PlayerProfile().Deck(), false, spawnSupportCount);
}

GameModeProperties BotGameModeDefinition::Properties() const {
    return Offline(OfType(ADeckGameModeDefinition::Properties(), EMatchTypes::BotMatch));
}

GameModeProperties AreaBossGameModeDefinition::Properties() const {
    return WithDefaultCreator<AreaBossParticipantCreator>(
        OfType(ADeckGameModeDefinition::Properties(), EMatchTypes::BossMatch));
}

// Completes in one of three ways: a victory with rewards goes through the reward request, a
// victory without them completes directly, and any other result counts as an attack on the boss.
// With withRewards off, for example, a victory takes the second way and a defeat the third.
void AreaBossGameModeDefinition::FinishMatch(const MatchResultVO& result, const std::string& matchId) const {
    ModeLogger().LogInfo("Finishing Boss Match!");
    if (EarnsReward(*this, result))
        CompleteWithReward(*this, result, matchId);
    else if (result.GetMatchResult() == match::EMatchResults::Victory)
        // Here the winner is the player, so his hit points don't tell the damage to the boss.
        match::CompleteMatch(result, nullptr);
    else
        match::CompleteBossAttack(result, false);
    SendReplayOf(result);
}

void ADefaultGameModeDefinition::Describe(engine::Description<ADefaultGameModeDefinition>& d) {
    d.Base<ADeckGameModeDefinition>().Fields<&ADefaultGameModeDefinition::requiredPlayerCount>();
}

GameModeProperties ADefaultGameModeDefinition::Properties() const {
    GameModeProperties properties = ADeckGameModeDefinition::Properties();
    properties.requiredPlayerCount = requiredPlayerCount;
    return properties;
}

// Extends the base's lists: the result has two tick conditions (match running, no hash mismatch),
// two turn conditions and the base's single win condition.
MatchConditionLists ADefaultGameModeDefinition::GetConditions() const {
    const auto state = GetModel<match::MatchStateModel>();
    const auto players = GetModel<match::PlayerModel>();
    MatchConditionLists conditions = AGameModeDefinition::GetConditions();
    conditions.tick.push_back(Conditions::HasNoHashCodeMismatch);
    conditions.turn = {[=] { return Conditions::ArePlayersInSync(*players, *state); },
                       [=] { return Conditions::IsFirstHandshakeReceived(*players); }};
    return conditions;
}

// A defeat, or any result in a mode without rewards, takes the second path, which requests the
// user before completing the match.
void ADefaultGameModeDefinition::FinishMatch(const MatchResultVO& result, const std::string& matchId) const {
    ModeLogger().LogInfo("Finishing Match: {0}", Path());
    EarnsReward(*this, result) ? CompleteWithReward(*this, result, matchId) : CompleteWithFreshUser(result);
    SendReplayOf(result);
}

void PvPGameModeDefinition::Describe(engine::Description<PvPGameModeDefinition>& d) {
    using D = PvPGameModeDefinition;
    d.Base<ADefaultGameModeDefinition>().Fields<&D::maximalMatchmakingDuration, &D::maximalPhotonPlayerLifeTime>();
}

MatchConditionLists PvPGameModeDefinition::GetConditions() const {
    MatchConditionLists conditions = ADefaultGameModeDefinition::GetConditions();
    // Goes to the front, which gives the order unpaused, players in sync, first handshake
    // received.
    conditions.turn.insert(conditions.turn.begin(), Conditions::IsGameUnpaused);
    return conditions;
}

// Requests the reward after any result, a defeat included, and doesn't look at withRewards, in
// contrast to the base.
void PvPGameModeDefinition::FinishMatch(const MatchResultVO& result, const std::string& matchId) const {
    ModeLogger().LogInfo("Finishing PvP Match!");
    CompleteWithReward(*this, result, matchId);
    SendReplayOf(result);
}

GameModeProperties EventGameModeDefinition::Properties() const {
    return OfType(PvPGameModeDefinition::Properties(), EMatchTypes::EventMatch);
}

std::shared_ptr<IMatchmakingController> EventGameModeDefinition::MatchmakingController() const {
    return std::make_shared<GameEventPvpMatchmakingController>(1, "");
}

GameModeProperties FriendGameModeDefinition::Properties() const {
    return WithDefaultCreator<FriendMatchParticipantCreator>(
        OfType(PvPGameModeDefinition::Properties(), EMatchTypes::FriendMatch));
}

match::LoaderConfig FriendGameModeDefinition::GetLoaderConfig() const {
    return {{match::UIPrefabLoadingStep("match/view/hud/friend_match")}};
}

// Replaces the inherited steps, which would request a reward even if withRewards is set.
void FriendGameModeDefinition::FinishMatch(const MatchResultVO& result, const std::string&) const {
    SendReplayOf(result);
    match::CompleteMatch(result, nullptr);
}

// The outer OfType overwrites FriendMatch; the default participant creator of the friend mode is
// kept.
GameModeProperties ClanTrainingGameModeDefinition::Properties() const {
    return OfType(FriendGameModeDefinition::Properties(), EMatchTypes::ClanTrainingMatch);
}

void TutorialGameModeDefinition::Describe(engine::Description<TutorialGameModeDefinition>& d) {
    using D = TutorialGameModeDefinition;
    d.Base<AGameModeDefinition>().Fields<&D::tutorialLevels, &D::fallbackGameMode, &D::tutorialControllerPrefab>();
}

void TutorialGameModeDefinition::OnLoaded() {
    // Refuses an empty list early, because CurrentTutorialLevel dereferences the level it finds
    // without a check.
    if (tutorialLevels.empty()) throw engine::DataError(Path() + ": needs at least one of tutorialLevels");
}

// Looks the level up on each call and stores nothing, so the arena, waves, start and finish follow
// the level that is current at that moment.
const tutorial::TutorialLevelDefinition& TutorialGameModeDefinition::CurrentTutorialLevel() const {
    return *tutorial::CurrentTutorialLevel(tutorialLevels);
}

GameModeProperties TutorialGameModeDefinition::Properties() const {
    GameModeProperties properties = Offline(OfType(AGameModeDefinition::Properties(), EMatchTypes::TutorialMatch));
    properties.arenaProvider = CurrentTutorialLevel().arenaProvider;
    return properties;
}

std::shared_ptr<IMatchmakingController> TutorialGameModeDefinition::MatchmakingController() const {
    return std::make_shared<TutorialMatchmakingController>();
}

match::ICardWaveProvider* TutorialGameModeDefinition::CreateWaveProvider(match::QuintaraPlayer* player) const {
    return CurrentTutorialLevel().CreateWaveProvider(player);
}

MatchConditionLists TutorialGameModeDefinition::GetConditions() const {
    MatchConditionLists conditions = AGameModeDefinition::GetConditions();
    // Replaces the inherited win condition instead of adding to it, which removes the time-out:
    // the draw tick has no effect on this list. The inherited tick condition stays.
    conditions.win = {
        [players = GetModel<match::PlayerModel>()] { return !Conditions::EnoughParticipantsAlive(*players); }};
    return conditions;
}

void TutorialGameModeDefinition::SetupMatch(match::QntMatch& match) const {
    CurrentTutorialLevel().StartMatch(tutorialControllerPrefab);
    AGameModeDefinition::SetupMatch(match);
}

void TutorialGameModeDefinition::FinishMatch(const MatchResultVO& result, const std::string&) const {
    CurrentTutorialLevel().FinishMatch(result);
}

// Lists the concrete modes and leaves out their three shared bases. A new mode class has to be
// added here.
void RegisterGameModeDefinitions() {
    engine::Classes::Register<BotGameModeDefinition, AreaBossGameModeDefinition, StrongBotGameModeDefinition,
                              PvPGameModeDefinition, EventGameModeDefinition, FriendGameModeDefinition,
                              ClanTrainingGameModeDefinition, TutorialGameModeDefinition>();
}

}
