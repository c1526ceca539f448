/*
 * Copies the backend's records of a clan and its members into the game's objects, and turns clan
 * settings and search filters into records. Clan::Update hands the member list to the storage,
 * which updates known members in place, and each member looks up its requested spell among the
 * local player's heroes.
 */
#include "social/clan.h"

#include <algorithm>

#include "app/services/date_time_utility.h"
#include "backend/shared/clan_records.h"
#include "player/game_state.h"
#include "social/clan_service.h"

namespace quintara::social {

static std::shared_ptr<match::SpellVO> FindRequestedSpell(const backend::BackendSpellPointRequest& request) {
    const player::User& user = *core::GlobalContext::GetModel<player::IGameState>()->User();
    const player::Hero* const hero = user.heroStorage.GetHero(request.heroId);
    return hero ? hero->SpellTree().GetSpellBySlotId(request.spellSlotId) : nullptr;
}

void ClanMember::Update(const backend::BackendClanMember& record) {
    tag = record.tag;
    level = record.level;
    // A record without a score leaves the earlier score as it is.
    if (!record.scoreObject.tag.empty()) score.Parse(record.scoreObject);

    const auto& request = record.spellPointRequest;
    auto spell = request ? FindRequestedSpell(*request) : nullptr;
    // Reached both when the member asks for nothing and when the local player lacks the spell. The
    // field is cleared before the timer is disposed, and the exchanged pointer keeps the request
    // alive until then.
    if (!spell) {
        if (spellPointRequest) std::exchange(spellPointRequest, nullptr)->timer.Dispose();
        return;
    }
    // An open request is refilled rather than replaced, so whoever holds the pointer sees the new
    // numbers.
    if (!spellPointRequest) spellPointRequest = std::make_shared<SpellPointRequest>();
    spellPointRequest->spell = std::move(spell);
    spellPointRequest->requestedPoints = request->requestedSpellPoints;
    spellPointRequest->receivedPoints = request->receivedSpellPoints;
    spellPointRequest->creationDate = app::DateTimeUtility::MillisToDateTime(request->creationDate);
    spellPointRequest->timer.SetSecondsLeft(static_cast<float>(request->timeLeft));
}

std::shared_ptr<ClanMember> ClanMemberStorage::GetClanMember(std::string_view tag) const {
    const auto found = std::ranges::find(members, tag, &ClanMember::tag);
    return found == members.end() ? nullptr : *found;
}

void ClanMemberStorage::RemoveMember(std::string_view tag) {
    // Subtracts what was really erased, so an unknown tag leaves the count alone.
    memberCount -= static_cast<int>(std::erase_if(members, [&](const auto& member) { return member->tag == tag; }));
}

// Builds the new list beside the old one, because known members are looked up in the old one
// meanwhile. Members that the records don't mention are dropped.
void ClanMemberStorage::UpdateMembers(const std::vector<backend::BackendClanMember>& records) {
    std::vector<std::shared_ptr<ClanMember>> listed;
    for (const auto& record : records) {
        const auto known = GetClanMember(record.tag);
        listed.emplace_back(known ? known : std::make_shared<ClanMember>())->Update(record);
    }
    members = std::move(listed);
    // An empty list says nothing about the size of the clan, so the count stays.
    if (!members.empty()) memberCount = static_cast<int>(members.size());
}

void Clan::Update(const backend::BackendClan& record) {
    tag = record.tag;
    token = record.token;
    name = record.clanDisplayName;
    description = record.description;
    if (record.icon) icon.Update(*record.icon);
    requiredScore = record.requiredScore;
    regionCode = record.clanRegion;
    creationDate = app::DateTimeUtility::MillisToDateTime(record.createdAtTimestamp);
    status = static_cast<EClanStatus>(record.clanStatus);
    score = ClanService::ConvertScore(record.score, record.memberCount);
    memberStorage.maxMemberCount = record.maxMemberCount;
    memberStorage.UpdateMembers(record.memberList);
    // Must follow UpdateMembers, which sets the count to the length of the list. A record with a
    // count of 27 and no list ends with 27 here and no members.
    memberStorage.memberCount = record.memberCount;
    memberVersion = record.memberVersion;
    const auto& parts = record.iconStorage;
    // Without emblems the parts received earlier are kept.
    if (!parts.emblems.empty()) iconStorage = {parts.gradients, parts.emblems, parts.icons, parts.gems};
}

backend::BackendClanModifyData ClanModificationData::ToBackend() const {
    return {static_cast<int>(status), icon ? std::optional(icon->ToBackendData()) : std::nullopt, description,
            regionCode, requiredScore};
}

backend::BackendClanFilter ClanFilter::ToBackend() const {
    backend::BackendClanFilter record{.name = name, .region = regionCode, .joinable = isJoinable};
    if (minScore > 0) record.minScore = std::to_string(minScore);
    // Both bounds are sent as soon as one differs from its default: 10 and 30 give "10" and "30",
    // while 0 and 30 send neither.
    if (minMemberCount > 0 || maxMemberCount < ClanConstants::DefaultMaxMemberCount) {
        record.minMember = std::to_string(minMemberCount);
        record.maxMember = std::to_string(maxMemberCount);
    }
    return record;
}

}
