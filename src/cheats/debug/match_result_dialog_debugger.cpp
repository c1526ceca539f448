/*
 * Plays the end of a match that never took place. The local user is put into the state before the
 * match, the result dialog is opened, and then the user gets the state after it together with a
 * made-up reward. This order gives the dialog a difference to show. Once the dialog reports that
 * the result was shown, the active scene is loaded again.
 */
#include "cheats/debug/match_result_dialog_debugger.h"

#include <cmath>

#include "app/scenes/game_scenes.h"
#include "engine/log.h"
#include "engine/scenes.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "meta/rewards/results/match_result_dialog.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "player/shared/match_categories.h"

namespace quintara::cheats {

using core::GlobalContext::GetSignal;

static void SetRank(player::Hero& hero, int rank, int highestReachedRank) {
    // A hero stores elo, so the rank is turned into the lowest elo of its category. If no category
    // has this rank, the elo stays, but the highest reached rank is still set.
    const auto* const category = player::Database().matchCategoryDatabase->GetMatchCategoryByRank(rank);
    if (category) hero.elo = category->minElo;
    hero.highestReachedRank = highestReachedRank;
}

static void ReloadScene() {
    engine::Log::Message("Finished.");
    const std::string& scene = engine::The<engine::SceneSystem>().ActiveScene().Name();
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = {scene}, .showCurtain = true});
}

void MatchResultDialogDebugger::State::Describe(engine::Description<State>& d) {
    d.Fields<&State::keys, &State::rank, &State::highestReachedRank, &State::teamBonus, &State::stagePoints>();
}

void MatchResultDialogDebugger::Describe(engine::Description<MatchResultDialogDebugger>& d) {
    using D = MatchResultDialogDebugger;
    d.Base<Component>()
        .Fields<&D::result, &D::gameMode, &D::previousState, &D::newState, &D::highestHeroRank,
                &D::highestReachedRank>()
        .Fields<&D::softCurrency, &D::hardCurrency, &D::consumedTeamBonus, &D::newMaxHeroRank>()
        .Fields<&D::opponentRewardDefinitionId, &D::opponentReward>()
        .Call<&D::DebugIt>("DebugIt");
}

void MatchResultDialogDebugger::State::Apply() const {
    player::User& user = player::LocalUser();
    user.victoryPointMultiplier.SetValue(teamBonus);
    user.stagePoints = stagePoints;
    // Without an active hero only the values of the user are applied.
    if (player::Hero* const hero = user.heroStorage.ActiveHero()) {
        hero->keys = keys;
        SetRank(*hero, rank, highestReachedRank);
    }
}

void MatchResultDialogDebugger::DebugIt() {
    const player::User& user = player::LocalUser();
    GetSignal<ui::CloseAllDialogsSignal>().Dispatch();
    // This also covers the active hero. `previousState` must be applied afterwards, or its rank
    // would be overwritten here.
    for (const auto& hero : user.heroStorage.GetHeroes()) SetRank(*hero, highestHeroRank, highestReachedRank);
    previousState.Apply();

    const auto context = std::make_shared<meta::MatchResultDialogContext>();
    context->matchResult = result;
    if (gameMode) {
        context->gameMode =
            match::GameModeBuilder(gameMode->Id(), match::EMatchTypes::BotMatch).With(*gameMode).Build();
    }
    context->hero = user.heroStorage.ActiveHero();
    context->resultShownCallback = engine::Bind<&ReloadScene>();

    // Team bonus times rank, rounded to a whole number. In the default rounding mode halves go to
    // the even neighbour: 1.5 times 3 is 4.5 and gives 4, while 1.5 times 5 is 7.5 and gives 8.
    const int stagePoints = static_cast<int>(std::nearbyint(previousState.teamBonus * previousState.rank));
    const auto matchReward = std::make_shared<player::MatchReward>();
    matchReward->reward = cheats::DummyRewardCreator::Create(
        {.conditionType = player::EConditionType::MATCH_REWARD,
         .currency = {.softCurrency = softCurrency, .hardCurrency = hardCurrency, .stagePoints = stagePoints}},
        user);
    matchReward->consumedTeamBonus = consumedTeamBonus;
    matchReward->newHighestRankReached = newMaxHeroRank;
    // Derived from the two states: going from 3 keys to 2 counts as a consumed key, an equal or
    // higher number does not.
    matchReward->consumedKey = newState.keys < previousState.keys;
    if (opponentRewardDefinitionId >= 0) {
        matchReward->opponentRewardDefinitionId = opponentRewardDefinitionId;
        matchReward->opponentReward = cheats::DummyRewardCreator::Create(opponentReward, user);
    }

    GetSignal<match::MatchFinishedSignal>().Dispatch({.isDraw = true});  // clears the reward of the previous match
    ui::OpenDialog(context);
    // Applied only after the dialog was opened with the old values. The snapshot in the next line
    // must follow, since it records the user as he is at that moment.
    newState.Apply();
    matchReward->reward->newProfileState = player::PlayerProfileSnapshot(user);
    GetSignal<player::UserUpdatedSignal>().Dispatch(user);
    GetSignal<match::MatchCompletedSignal>().Dispatch({}, matchReward);
}

}
