/*
 * Lists, for each struct of an account document, which fields are stored and under which key. Call
 * reads a document from the database into an Account and later writes the Account back as JSON,
 * and Account::Describe leads from there to the descriptions of the nested structs. The keys are
 * part of what is already stored: a renamed key no longer matches the existing documents, and a
 * field without an entry here is not kept between requests. NoteOnce is separate and keeps short
 * lists of report ids.
 */
#include "server/account.h"

#include <algorithm>

namespace quintara::server {

using engine::Description;

// Call::Save also copies country and isBanned into columns of the accounts table, so that queries
// can use them without reading documents. The document stays the source: loading an account does
// not look at those columns.
void Identity::Describe(Description<Identity>& d) {
    using D = Identity;
    d.Field<&D::name>("name")
        .Field<&D::friendToken>("friendToken")
        .Field<&D::createdAt>("createdAt")
        .Field<&D::level>("level")
        .Field<&D::isBanned>("isBanned")
        .Field<&D::device>("device")
        .Field<&D::googleId>("googleId")
        .Field<&D::gameCenterId>("gameCenterId")
        .Field<&D::socialId>("socialId")
        .Field<&D::email>("email")
        .Field<&D::language>("language")
        .Field<&D::country>("country")
        .Field<&D::version>("version")
        .Field<&D::socialFriends>("socialFriends")
        .Field<&D::tutorialProgress>("tutorialProgress")
        .Field<&D::sideTutorials>("sideTutorials")
        .Field<&D::logLevel>("logLevel")
        .Field<&D::isRemoteLogEnabled>("isRemoteLogEnabled");
}

// The two maps have different keys: boughtOffers goes by a text for the offer, convertiblePoints
// by the number of the spell slot. None of these fields has a column of its own, so a query over
// many players has to read the documents for them.
void Wallet::Describe(Description<Wallet>& d) {
    using D = Wallet;
    d.Field<&D::softCurrency>("softCurrency")
        .Field<&D::hardCurrency>("hardCurrency")
        .Field<&D::credits>("credits")
        .Field<&D::unlockTokens>("unlockTokens")
        .Field<&D::renamingTokens>("renamingTokens")
        .Field<&D::premiumScore>("premiumScore")
        .Field<&D::eventPassEndsAt>("eventPassEndsAt")
        .Field<&D::emotes>("emotes")
        .Field<&D::boughtOffers>("boughtOffers")
        .Field<&D::ownedProducts>("ownedProducts")
        .Field<&D::convertiblePoints>("convertiblePoints")
        .Field<&D::hasUntoldRefund>("hasUntoldRefund");
}

// Stored inside Progress::slots, where a slot that was reached can also hold no reward at all. An
// empty endsAt is not the same as 0: empty means not started, while 0 would be a moment long past.
void SlotReward::Describe(Description<SlotReward>& d) {
    using D = SlotReward;
    d.Field<&D::rewardId>("rewardId")
        .Field<&D::areaId>("areaId")
        .Field<&D::heroSlots>("heroSlots")
        .Field<&D::assignedHeroes>("assignedHeroes")
        .Field<&D::endsAt>("endsAt")
        .Field<&D::bonusCounter>("bonusCounter")
        .Field<&D::seasonId>("seasonId");
}

// Call::Save copies areaId and hallOfFameScore into columns as well. The slots map nests
// SlotReward, so a change to that struct's keys affects this part of the document.
void Progress::Describe(Description<Progress>& d) {
    using D = Progress;
    d.Field<&D::areaId>("areaId")
        .Field<&D::stageId>("stageId")
        .Field<&D::stagePoints>("stagePoints")
        .Field<&D::teamBonus>("teamBonus")
        .Field<&D::bossAttacks>("bossAttacks")
        .Field<&D::bossDamage>("bossDamage")
        .Field<&D::slots>("slots")
        .Field<&D::questGroups>("questGroups")
        .Field<&D::features>("features")
        .Field<&D::hallOfFameScore>("hallOfFameScore");
}

// Timers holds two of these in a fixed array. Nothing in the entry says which of the two it is, so
// only its position tells them apart, and the order must be kept.
void AdOffer::Describe(Description<AdOffer>& d) {
    using D = AdOffer;
    d.Field<&D::rewardId>("rewardId").Field<&D::readyAt>("readyAt");
}

// These are points in time, so the passing of time alone does not alter them. A stored countdown
// would make the text that Call::Save compares differ at nearly every request.
void Timers::Describe(Description<Timers>& d) {
    using D = Timers;
    d.Field<&D::idleStacks>("idleStacks")
        .Field<&D::nextIdleStackAt>("nextIdleStackAt")
        .Field<&D::dailyChestCollectedAt>("dailyChestCollectedAt")
        .Field<&D::dailyChestWins>("dailyChestWins")
        .Field<&D::freeKeysAt>("freeKeysAt")
        .Field<&D::nextAdChestAt>("nextAdChestAt")
        .Field<&D::adOffers>("adOffers")
        .Field<&D::friendBonusEndsAt>("friendBonusEndsAt")
        .Field<&D::friendBonusScore>("friendBonusScore")
        .Field<&D::isFriendBonusCollected>("isFriendBonusCollected")
        .Field<&D::questBonusAt>("questBonusAt");
}

// Which statistic this is stands only in the key of Account::statistics, so an entry means nothing
// once it is taken out of that map.
void Statistic::Describe(Description<Statistic>& d) {
    using D = Statistic;
    d.Field<&D::counter>("counter").Field<&D::collectedRewards>("collectedRewards");
}

// The parameters are a map of texts, so a new message type can bring its own values without a new
// field here.
void Message::Describe(Description<Message>& d) {
    using D = Message;
    d.Field<&D::id>("id")
        .Field<&D::type>("type")
        .Field<&D::sentAt>("sentAt")
        .Field<&D::parameters>("parameters")
        .Field<&D::rewards>("rewards");
}

// The reward type is stored by name, so renaming an enumerator affects requests that still wait in
// a document.
void Modification::Describe(Description<Modification>& d) {
    using D = Modification;
    d.Field<&D::rewardType>("rewardType").Field<&D::heroId>("heroId").Field<&D::amount>("amount");
}

// offlineMatches is a count for one day only, and lastOfflineMatchAt says which day. Both have to
// be stored and changed together, or the count would be taken for another day.
void Playing::Describe(Description<Playing>& d) {
    using D = Playing;
    d.Field<&D::openMatchId>("openMatchId")
        .Field<&D::openElsewhere>("openElsewhere")
        .Field<&D::lateDuels>("lateDuels")
        .Field<&D::friendlyDuels>("friendlyDuels")
        .Field<&D::spellReports>("spellReports")
        .Field<&D::lastOfflineMatchAt>("lastOfflineMatchAt")
        .Field<&D::offlineMatches>("offlineMatches");
}

// Present only while ClanMembership::request has a value, so an account without a request does not
// store zeros that look like one.
void PointRequest::Describe(Description<PointRequest>& d) {
    using D = PointRequest;
    d.Field<&D::heroId>("heroId")
        .Field<&D::spellSlotId>("spellSlotId")
        .Field<&D::requested>("requested")
        .Field<&D::received>("received")
        .Field<&D::createdAt>("createdAt")
        .Field<&D::endsAt>("endsAt");
}

// Call::Save copies the tag into the clan column, which the chat server uses to find clan mates.
// An empty tag means no clan there too, so queries must exclude it explicitly.
void ClanMembership::Describe(Description<ClanMembership>& d) {
    using D = ClanMembership;
    d.Field<&D::tag>("tag")
        .Field<&D::level>("level")
        .Field<&D::request>("request")
        .Field<&D::nextRequestAt>("nextRequestAt")
        .Field<&D::sharingIncome>("sharingIncome")
        .Field<&D::sharingResetAt>("sharingResetAt")
        .Field<&D::lastTag>("lastTag")
        .Field<&D::leftAt>("leftAt")
        .Field<&D::creationCost>("creationCost");
}

// nextLifeAt is the one moment here that can be empty. The others start at 0, which a reader has
// to treat as not having happened yet.
void EventProgress::Describe(Description<EventProgress>& d) {
    using D = EventProgress;
    d.Field<&D::eventId>("eventId")
        .Field<&D::definitionId>("definitionId")
        .Field<&D::endsAt>("endsAt")
        .Field<&D::team>("team")
        .Field<&D::tier>("tier")
        .Field<&D::score>("score")
        .Field<&D::left>("left")
        .Field<&D::lastLossAt>("lastLossAt")
        .Field<&D::nextLifeAt>("nextLifeAt")
        .Field<&D::lastLoginAt>("lastLoginAt")
        .Field<&D::collectedRewards>("collectedRewards")
        .Field<&D::isSettled>("isSettled");
}

// A repeated id leaves the list as it is and does not move to the end, so the order is that of the
// first reports.
bool NoteOnce(std::vector<std::string>& noted, const std::string& id) {
    constexpr std::size_t maxNoted = 50;
    if (std::ranges::count(noted, id)) return false;
    noted.push_back(id);
    // The oldest id is at the front. With 50 ids noted, a new one makes 51 and the first is
    // erased. That erased id would count as new if it were reported again.
    if (noted.size() > maxNoted) noted.erase(noted.begin());
    return true;
}

// Call::Add writes id and tag into their columns once, and Call::Save finds the row by id without
// updating either. They must therefore stay the same for the life of the account, or FindById and
// FindByTag would search for the old values.
void Account::Describe(Description<Account>& d) {
    using D = Account;
    d.Field<&D::id>("id")
        .Field<&D::tag>("tag")
        .Field<&D::identity>("identity")
        .Field<&D::wallet>("wallet")
        .Field<&D::heroes>("heroes")
        .Field<&D::progress>("progress")
        .Field<&D::timers>("timers")
        .Field<&D::statistics>("statistics")
        .Field<&D::playing>("playing")
        .Field<&D::clan>("clan")
        .Field<&D::messages>("messages")
        .Field<&D::modifications>("modifications")
        .Field<&D::gameEvents>("gameEvents");
}

}
