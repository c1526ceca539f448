/*
 * Builds the cheats that change the player's progress; they do nothing until their action is run.
 * Some change the local user directly, some send a cheat code to the backend, and the tutorial
 * cheat does both. The match cheats feed the backend's reward into the regular response handling,
 * so that the user is updated on the same path as by other answers. The rank cheat works on the
 * leaderboards that are already loaded, without the backend.
 */
#include "cheats/progress_cheats.h"

#include "backend/answers/response_handler.h"
#include "backend/requests/settings_requests.h"
#include "cheats/cheat_kinds.h"
#include "engine/random.h"
#include "match/modes/game_mode.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/shared/player_stat.h"
#include "social/clans/clan_update_service.h"
#include "social/rankings/leaderboard_model.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::cheats {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Sets the progress locally before the backend is asked, and once more when it confirms, which
// overwrites a value that arrived in between. If the request fails, the local value stays as set
// and no toast appears.
Cheat SetTutorialProgressCheat(std::string name, int tutorialProgress) {
    return {name, [name, tutorialProgress] {
                const auto set = [tutorialProgress] {
                    player::LocalUser().tutorialProgress.SetValue(tutorialProgress);
                };
                set();
                const auto confirm = [set, name] {
                    set();
                    ShowCheatToast("Executed: " + name);
                };
                backend::SetTutorialProgressBackendRequest::SendRequest(tutorialProgress, -1, true)
                    .Done(confirm, [](const std::exception&) {});  // the request has already logged the error
            }};
}

Cheat ReloadMenuCheat() { return {"Reload menu", &ReloadMenu}; }

Cheat UnlockEverythingCheat() {
    return {"Join paradise", [] {
                // This cheat is a temporary that is gone after the statement, while its answer
                // comes later. The callbacks hold copies of the name and the progress, so they do
                // not depend on it.
                SetTutorialProgressCheat("All", tutorial::tutorialFinished).execute();
                for (const char* code : {"unlockHeroes", "unlockAllSkins", "unlockSpells", "getSoftCurrency",
                                         "getHardCurrency", "getCredits", "getUnlockTokens"}) {
                    SendCheatRequest(code, {});
                }
                ReloadMenu();
            }};
}

// Moves only the local user to the endgame area and its first stage; no request is sent. If the
// area has no stages, the former stage id remains. The signal comes last, so that listeners see
// both new ids.
Cheat UnlockWorldCheat() {
    return {"Unlock world temp.", [] {
                const player::AreaDefinition& area = player::Database().Endgame();
                player::User& user = player::LocalUser();
                user.areaDefinitionId.SetValue(area.Id());
                if (!area.stages.empty()) user.stageDefinitionId.SetValue(area.stages.front()->Id());
                GetSignal<player::UserUpdatedSignal>().Dispatch(user);
            }};
}

// Code and toast are kept as bare pointers until the answer arrives, so callers must pass string
// literals or other text that lives as long.
static Cheat FinishMatchCheat(const char* name, const char* code, const char* toast) {
    return {name, [code, toast] {
                // The update is registered when the cheat runs and before its request is sent; the
                // handle then ties the later reward to this registration.
                const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
                const auto apply = [handle, toast](const backend::BackendMatchReward& reward) {
                    backend::BackendResponseHandler::HandleBackendMatchReward(handle, reward,
                                                                              match::EMatchTypes::PvPMatch);
                    ShowCheatToast(toast);
                };
                backend::CheatBackendRequest::SendRequest<backend::BackendMatchReward>(code, {}).Done(apply,
                                                                                                      &OnCheatFailed);
            }};
}

Cheat WinMatchCheat() { return FinishMatchCheat("Win match", "winMatch", "Match won!"); }
Cheat LoseMatchCheat() { return FinishMatchCheat("Lose Match", "loseMatch", "Match lost!"); }

Cheat PremiumizeCheat(std::string name, int premiumScore) {
    return SimpleBackendCheat(std::move(name), "setPremiumScore", {premiumScore});
}

Cheat ResetSpellRequestCheat() {
    return SimpleBackendCheat("Reset Spell Request", "resetSpellRequest", {},
                              [] { GetService<social::ClanUpdateService>()->UpdatePlayerClan(false); });
}

// Sends a request of its own for each stat in the public profile, with the same two numbers: 20
// stats make 20 requests. A stat that the profile does not list is left out.
Cheat UpdateAchievementsCheat(std::string name, int counter, int collectedRewards) {
    return {std::move(name), [counter, collectedRewards] {
                for (const auto& stat : player::LocalUser().publicProfile->stats) {
                    SendCheatRequest("increasePlayerStat", {stat->Type(), counter, collectedRewards});
                }
            }};
}

// Changes the remembered ranks, so that the leaderboards show differences.
static void ScrambleRanks() {
    using enum player::ELeaderboardType;
    const auto boards = GetModel<social::LeaderboardModel>();
    engine::Random random;
    bool isAnyChanged = false;
    for (const auto type : {Local, Global, HallOfFame, Clan, Friends}) {
        // Asked first, because GetOrAddScoring would otherwise create a scoring for a board that
        // has none.
        if (!boards->HasScoring(type)) continue;
        social::Scoring& scoring = boards->GetOrAddScoring(type);
        const int count = static_cast<int>(scoring.rows.size());
        // Every third row gets its own position as rank, the others a random one from -5 to count
        // - 1, as Int leaves out its upper bound. With 4 rows, rows 0 and 3 get the ranks 1 and 4,
        // and rows 1 and 2 something from -5 to 3.
        for (int i = 0; i < count; ++i) scoring.rows[i]->rank = i % 3 == 0 ? i + 1 : random.Int(-5, count);
        // The rows are reached through pointers, so the loaded scoring has changed already; this
        // also stores the new ranks for the comparison.
        scoring.rankDelta.Serialize(scoring.rows);
        isAnyChanged = true;
    }
    // -1 switches the score filter off, as the cheat "Disable Score Filter" does. Without any
    // loaded scoring the filter is left alone and the toast reports a failure.
    if (isAnyChanged) boards->filterScore = -1;
    ShowCheatToast(isAnyChanged ? "Cheat Executed" : "Cheat Failed!");
}

Cheat ScrambleRankDeltaCheat() { return {"Scramble Rank Delta", &ScrambleRanks}; }

}
