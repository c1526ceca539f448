/*
 * Ties each record member to the name it has in requests and answers. A Describe method adds one
 * Field per member to the description it is given, and the member's type decides what is nested
 * there: a user contains map slots, and each slot contains a reward. The names are part of the
 * protocol, so changing one on one side only makes the other side miss the value and keep its
 * default. A new member needs an entry here as well as its declaration.
 */
#include "backend/shared/user_records.h"

namespace quintara::backend {

using engine::Description;

// If the answer has no reward, rewardDefinitionId keeps its default of 0, and IsNull(), which
// tests for ids below 1, then reports true.
void BackendMapReward::Describe(Description<BackendMapReward>& d) {
    using D = BackendMapReward;
    d.Field<&D::rewardDefinitionId>("rewardDefinitionId")
        .Field<&D::areaDefinitionId>("areaDefinitionId")
        .Field<&D::bonusCounter>("bonusCounter")
        .Field<&D::timeLeft>("timeLeft")
        .Field<&D::heroSlotList>("heroSlotList")
        .Field<&D::assignedHeroes>("assignedHeroes")
        .Field<&D::seasonId>("seasonId");
}

// The reward is a nested record held by value, so a slot without one still has a BackendMapReward;
// callers tell the difference with its IsNull().
void BackendMapSlot::Describe(Description<BackendMapSlot>& d) {
    using D = BackendMapSlot;
    d.Field<&D::id>("id")
        .Field<&D::mapSlotDefinitionId>("mapSlotDefinitionId")
        .Field<&D::mapSlotReward>("mapSlotReward");
}

void BackendAdOfferDataPair::Describe(Description<BackendAdOfferDataPair>& d) {
    d.Field<&BackendAdOfferDataPair::rewardDefinitionId>("rewardDefinitionId")
        .Field<&BackendAdOfferDataPair::timeLeft>("timeLeft");
}

// The key is sent as text, so stats are matched by name and their order in playerStatList does not
// identify them.
void BackendPlayerStat::Describe(Description<BackendPlayerStat>& d) {
    using D = BackendPlayerStat;
    d.Field<&D::key>("key").Field<&D::counter>("counter").Field<&D::rewardCollected>("rewardCollected");
}

// Both lists hold records, so their elements are described by their own types. A list that is
// missing stays empty.
void BackendPublicProfile::Describe(Description<BackendPublicProfile>& d) {
    using D = BackendPublicProfile;
    d.Field<&D::tag>("tag")
        .Field<&D::clanTag>("clanTag")
        .Field<&D::createdAtTimestamp>("createdAtTimestamp")
        .Field<&D::playerStatList>("playerStatList")
        .Field<&D::matchList>("matchList");
}

void BackendPublicProfileResponse::Describe(Description<BackendPublicProfileResponse>& d) {
    using D = BackendPublicProfileResponse;
    d.Field<&D::publicProfile>("publicProfile").Field<&D::score>("score").Field<&D::clan>("clan");
}

// The optional members separate a value that was not sent from an empty one: without
// unlockedEmotes the optional stays null, while an empty list is a real value. Plain members
// cannot show this, so a missing softCurrency reads as 0. The tag exists twice, here and inside
// publicProfile, and each is filled on its own.
void BackendUser::Describe(Description<BackendUser>& d) {
    using D = BackendUser;
    d.Field<&D::id>("id")
        .Field<&D::hash>("hash")
        .Field<&D::facebookId>("facebookId")
        .Field<&D::appleId>("appleId")
        .Field<&D::googleId>("googleId")
        .Field<&D::accountLevel>("accountLevel")
        .Field<&D::logLevel>("logLevel")
        .Field<&D::papertrailEnabled>("papertrailEnabled")
        .Field<&D::accountStatus>("accountStatus")
        .Field<&D::scoreObject>("scoreObject")
        .Field<&D::friendObject>("friendObject")
        .Field<&D::publicProfile>("publicProfile")
        .Field<&D::tag>("tag")
        .Field<&D::friendToken>("friendToken")
        .Field<&D::softCurrency>("softCurrency")
        .Field<&D::hardCurrency>("hardCurrency")
        .Field<&D::credits>("credits")
        .Field<&D::unlockTokens>("unlockTokens")
        .Field<&D::premiumScore>("premiumScore")
        .Field<&D::teamBonus>("teamBonus")
        .Field<&D::tutorialProgress>("tutorialProgress")
        .Field<&D::asynchronousTutorialProgress>("asynchronousTutorialProgress")
        .Field<&D::areaDefinitionId>("areaDefinitionId")
        .Field<&D::stageDefinitionId>("stageDefinitionId")
        .Field<&D::stagePoints>("stagePoints")
        .Field<&D::winCountRewardVictoryCount>("winCountRewardVictoryCount")
        .Field<&D::winCountRewardTimePassed>("winCountRewardTimePassed")
        .Field<&D::nextIdleRewardTimeLeft>("nextIdleRewardTimeLeft")
        .Field<&D::currentIdleRewardStacks>("currentIdleRewardStacks")
        .Field<&D::questBonusTimeLeft>("questBonusTimeLeft")
        .Field<&D::nextHeroKeysTimeLeft>("nextHeroKeysTimeLeft")
        .Field<&D::nextAdChestTimeLeft>("nextAdChestTimeLeft")
        .Field<&D::adOffers>("adOffers")
        .Field<&D::friendList>("friendList")
        .Field<&D::heroList>("heroList")
        .Field<&D::mapSlotList>("mapSlotList")
        .Field<&D::boughtNonConsumableProducts>("boughtNonConsumableProducts")
        .Field<&D::areaBossAttackCount>("areaBossAttackCount")
        .Field<&D::areaBossDamage>("areaBossDamage")
        .Field<&D::offlineMatchTickets>("offlineMatchTickets")
        .Field<&D::daysSinceLastOfflineMatch>("daysSinceLastOfflineMatch")
        .Field<&D::lastMatchState>("lastMatchState")
        .Field<&D::processedRefunds>("processedRefunds")
        .Field<&D::spellSharingData>("spellSharingData")
        .Field<&D::renamingTokens>("renamingTokens")
        .Field<&D::unlockedEmotes>("unlockedEmotes")
        .Field<&D::unlockedFeatures>("unlockedFeatures")
        .Field<&D::eventPassTimeLeft>("eventPassTimeLeft");
}

}
