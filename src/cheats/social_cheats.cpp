/*
 * Registers the developer cheats for rankings and friends. The ranking cheats work on local data:
 * loaded scorings, stored ranks, the score filter and the friends' scores. The friend cheats
 * remove through the backend, in two groups told apart by whether a friend has a Facebook name.
 */
#include "app/context/definition.h"
#include "backend/requests/social_requests.h"
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "cheats/debug/add_friend_dialog.h"
#include "cheats/progress_cheats.h"
#include "cheats/random_between.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "social/friends/facebook_service.h"
#include "social/rankings/leaderboard_model.h"

namespace quintara::cheats {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// One list for both cheats that clear leaderboard data, so that they cover the same boards; it is
// built at the first call.
static const std::vector<player::ELeaderboardType>& Leaderboards() {
    using enum player::ELeaderboardType;
    static const std::vector boards{Clan, Global, Local, HallOfFame, Friends};
    return boards;
}

// Overwrites the stored ranks of each board with an empty list. It does not go through the
// LeaderboardModel, so boards without a loaded scoring are covered too.
static void ForgetRanks() {
    for (const auto board : Leaderboards()) social::RankDeltaScoring(board).Serialize({});
}

// Gives each friend a local score from 0 to 99998, both included, and then announces the user so
// that listeners can refresh. Nothing is sent to the backend.
static void ScrambleFriendScores() {
    const player::User& user = player::LocalUser();
    for (const auto& other : user.friends.Value()) other->score.score.SetValue(RandomBetween(0, 99998));
    GetSignal<player::UserUpdatedSignal>().Dispatch(user);
}

static std::vector<std::string> FriendTags(bool fromFacebook) {
    std::vector<std::string> tags;
    for (const auto& other : player::LocalUser().friends.Value()) {
        // Takes those whose Facebook name is present exactly when fromFacebook is true. For a
        // friend with a name, empty() is false, so he is taken for true and skipped for false;
        // without a name it is the other way round.
        if (other->facebookName.empty() != fromFacebook) tags.push_back(other->Tag());
    }
    return tags;
}

// Works on a separate list of tags, so it does not matter if the user's list of friends changes
// while the requests run.
static void RemoveFriends(const std::vector<std::string>& tags) {
    for (const std::string& tag : tags) backend::RemoveFriendRequest::SendRequest(tag, true);
}

// Removed friends would be added again while the game is connected to the social network, so it logs out first. The
// listener is added before `Logout`, which raises the signal.
static void RemoveFacebookFriends() {
    // The tags are collected now, before the logout, so that later changes to the friends do not
    // alter who is removed.
    const auto remove = [tags = FriendTags(true)] { RemoveFriends(tags); };
    // Reacts to the next change of the id, whatever the new one is, and then stops listening. The
    // friend list is requested first, and the removal starts only when it has arrived; if that
    // request fails, nobody is removed.
    GetSignal<social::FacebookIdUpdatedSignal>().AddListenerOnce([remove](const std::string&) {
        backend::GetFriendListBackendRequest::SendRequest(false).Done(remove, [](const std::exception&) {});
    });
    GetService<social::FacebookService>()->Logout();
}

void RegisterSocialCheats(GameCheater& cheater) {
    cheater.RegisterCheats(
        CheatCategories::Ranking, player::EAccountLevels::DEVELOPER,
        {
            DelegatedCheat("Clear Scorings",
                           [] { GetModel<social::LeaderboardModel>()->ClearScorings(Leaderboards()); }),
            ScrambleRankDeltaCheat(),
            DelegatedCheat("Clear RankDelta Prefs", &ForgetRanks),
            DelegatedCheat("Disable Score Filter", [] { GetModel<social::LeaderboardModel>()->filterScore = -1; }),
            DelegatedCheat("Scramble Friend Scores", &ScrambleFriendScores),
        });
    cheater.RegisterCheats(CheatCategories::Friends, player::EAccountLevels::DEVELOPER,
                           {
                               DelegatedCheat("Add Friend", [] { ui::OpenDialog<AddFriendDialog>(); }),
                               DelegatedCheat("Remove Non-FB Friends", [] { RemoveFriends(FriendTags(false)); }),
                               DelegatedCheat("Remove FB Friends", &RemoveFacebookFriends),
                           });
}

}
