/*
 * Ties the members of the match records to the text names that describe them. A member pointer and
 * its name stand side by side, so renaming a member in C++ leaves the described form as it was,
 * while changing the text alters it for whoever reads the record. Matches and reports nest other
 * records, which bring their own Describe functions. A new member has to be added here as well, or
 * the description does not know it.
 */
#include "backend/shared/match_records.h"

namespace quintara::backend {

using engine::Description;

void BackendMatchPlayer::Describe(Description<BackendMatchPlayer>& d) {
    using D = BackendMatchPlayer;
    d.Field<&D::spellDeck>("spellDeck")
        .Field<&D::emoteDeckIds>("emoteDeckIds")
        .Field<&D::areaDefinitionId>("areaDefinitionId")
        .Field<&D::seed>("seed")
        .Field<&D::playerName>("playerName")
        .Field<&D::playerTag>("playerTag")
        .Field<&D::clanName>("clanName")
        .Field<&D::clanIcon>("clanIcon")
        .Field<&D::heroDefinitionId>("heroDefinitionId")
        .Field<&D::skinDefinitionId>("skinDefinitionId")
        .Field<&D::heroLevel>("heroLevel")
        .Field<&D::heroElo>("heroElo");
}

void BackendMatch::Describe(Description<BackendMatch>& d) {
    using D = BackendMatch;
    // Both players go in whole, so a field such as heroElo appears once below playerOne and once
    // below playerTwo.
    d.Field<&D::id>("id")
        .Field<&D::version>("version")
        .Field<&D::timeSince>("timeSince")
        .Field<&D::playerOne>("playerOne")
        .Field<&D::playerTwo>("playerTwo")
        .Field<&D::matchType>("matchType")
        .Field<&D::matchResult>("matchResult")
        .Field<&D::replay>("replay")
        .Field<&D::viewCount>("viewCount");
}

void BackendMatchBotInfo::Describe(Description<BackendMatchBotInfo>& d) {
    using D = BackendMatchBotInfo;
    d.Field<&D::playerName>("playerName")
        .Field<&D::heroDefinitionId>("heroDefinitionId")
        .Field<&D::skinDefinitionId>("skinDefinitionId")
        .Field<&D::heroLevel>("heroLevel")
        .Field<&D::areaDefinitionId>("areaDefinitionId")
        .Field<&D::heroElo>("heroElo");
}

void BackendMatchResult::Describe(Description<BackendMatchResult>& d) {
    using D = BackendMatchResult;
    // isRunning belongs to the reading of winnerId: an empty id stands for a draw, but it is also
    // the default in a report that has no result yet.
    d.Field<&D::matchId>("matchId")
        .Field<&D::winnerId>("winnerId")
        .Field<&D::winnerHp>("winnerHp")
        .Field<&D::isRunning>("isRunning")
        .Field<&D::replay>("replay")
        .Field<&D::endedAt>("endedAt");
}

void BackendMatchRewardRequestData::Describe(Description<BackendMatchRewardRequestData>& d) {
    using D = BackendMatchRewardRequestData;
    d.Field<&D::value>("value").Field<&D::result>("result");
}

void BackendOfflineMatchResult::Describe(Description<BackendOfflineMatchResult>& d) {
    using D = BackendOfflineMatchResult;
    // The opponent's hero has the same field name, heroDefinitionId, but sits inside opponentInfo.
    d.Field<&D::opponentType>("opponentType")
        .Field<&D::gameModeId>("gameModeId")
        .Field<&D::opponentInfo>("opponentInfo")
        .Field<&D::matchResult>("matchResult")
        .Field<&D::heroDefinitionId>("heroDefinitionId");
}

void BackendMatchUserData::Describe(Description<BackendMatchUserData>& d) {
    d.Field<&BackendMatchUserData::matchId>("matchId").Field<&BackendMatchUserData::matchPlayerList>("matchPlayerList");
}

}
