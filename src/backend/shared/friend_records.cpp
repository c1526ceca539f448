/*
 * Ties the members of the friend, score, season and leaderboard records to their field names.
 * Season results nest in a player's score, and scores stand beside friends in the friend list.
 * Each Describe lists the fields of one level, and the nested types have their own.
 */
#include "backend/shared/friend_records.h"

namespace quintara::backend {

using engine::Description;

void BackendSeasonResult::Describe(Description<BackendSeasonResult>& d) {
    using D = BackendSeasonResult;
    d.Field<&D::seasonId>("seasonId")
        .Field<&D::rank>("rank")
        .Field<&D::score>("score")
        .Field<&D::topXPercent>("topXPercent")
        .Field<&D::rewardGenerated>("rewardGenerated")
        .Field<&D::month>("month");
}

void BackendPlayerScore::Describe(Description<BackendPlayerScore>& d) {
    using D = BackendPlayerScore;
    // BackendClanMember embeds this record as scoreObject, so a change of names here also reaches
    // the clan data.
    d.Field<&D::tag>("tag")
        .Field<&D::clanTag>("clanTag")
        .Field<&D::name>("name")
        .Field<&D::board>("board")
        .Field<&D::country>("country")
        .Field<&D::skinId>("skinId")
        .Field<&D::heroId>("heroId")
        .Field<&D::score>("score")
        .Field<&D::hallOfFameScore>("hallOfFameScore")
        .Field<&D::seasonResults>("seasonResults");
}

void BackendLeaderboardSettings::Describe(Description<BackendLeaderboardSettings>& d) {
    using D = BackendLeaderboardSettings;
    // min and max are text, while limit is a number.
    d.Field<&D::limit>("limit").Field<&D::min>("min").Field<&D::max>("max").Field<&D::board>("board");
}

void BackendFriend::Describe(Description<BackendFriend>& d) {
    using D = BackendFriend;
    d.Field<&D::userVersion>("userVersion")
        .Field<&D::tag>("tag")
        .Field<&D::facebookId>("facebookId")
        .Field<&D::score>("score")
        .Field<&D::friendBonusScore>("friendBonusScore")
        .Field<&D::friendBonusTimeLeft>("friendBonusTimeLeft")
        .Field<&D::friendBonusCollected>("friendBonusCollected");
}

void BackendFriendList::Describe(Description<BackendFriendList>& d) {
    // These are two separate lists paired by index, so sorting or filtering one requires the same
    // on the other.
    d.Field<&BackendFriendList::friendList>("friendList").Field<&BackendFriendList::scoreList>("scoreList");
}

void BackendFriendRequest::Describe(Description<BackendFriendRequest>& d) {
    // Both names carry targetUser, unlike the plain tag of BackendFriend.
    d.Field<&BackendFriendRequest::targetUserTag>("targetUserTag")
        .Field<&BackendFriendRequest::targetUserToken>("targetUserToken");
}

}
