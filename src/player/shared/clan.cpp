/*
 * Keeps clans, their members and the members' spell point requests in step with the backend's
 * records. Clan::Update passes the member list to ClanMemberStorage, which updates each
 * ClanMember, which in turn updates its request. Objects of known members and of requests for the
 * same spell are reused, so pointers held elsewhere see the new values. The ToBackend methods go
 * the opposite way and build records from the current state.
 */
#include "player/shared/clan.h"

#include <algorithm>

#include "app/services/date_time_utility.h"
#include "backend/shared/clan_records.h"
#include "core/common/ensure.h"
#include "match/spells/owned_spell.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "social/chat/chat_model.h"
#include "social/clans/clan_service.h"

namespace quintara::player {

const std::vector<int>& ClanScoreSteps() {
    static const std::vector<int> steps = [] {
        constexpr struct {
            int end, step;
        } ranges[] = {{500, 100}, {2500, 500}, {15000, 2500}, {90000, 5000}, {250000, 10000}};
        std::vector<int> scores{0};
        // Each range continues from the last score, so its span must be a multiple of its step, or
        // the list would overshoot the end. The result runs 0, 100 to 500, 1000 to 2500, 5000 to
        // 15000, 20000 to 90000 and 100000 to 250000, 46 values in all.
        for (const auto& range : ranges) {
            while (scores.back() < range.end) scores.push_back(scores.back() + range.step);
        }
        return scores;
    }();
    return steps;
}

float SpellPointRequest::Progress() const {
    // The check avoids a division by zero. The result is not capped: 12 points received for 10
    // requested give 1.2.
    return requestedPoints > 0 ? static_cast<float>(receivedPoints) / static_cast<float>(requestedPoints) : 0;
}

backend::BackendSpellPointRequest SpellPointRequest::ToBackend() const {
    return {.heroId = spell->owner->owner->Definition().Id(),
            .spellSlotId = spell->SpellSlotDefinitionId(),
            .requestedSpellPoints = requestedPoints,
            .receivedSpellPoints = receivedPoints,
            .timeLeft = static_cast<int>(timer.SecondsLeft()),
            .creationDate = app::DateTimeUtility::DateTimeToMillis(creationDate)};
}

static std::shared_ptr<match::SpellVO> FindRequestedSpell(const backend::BackendSpellPointRequest& request) {
    const Hero* const hero = LocalUser().heroStorage.GetHero(request.heroId);
    return hero ? hero->SpellTree().GetSpellBySlotId(request.spellSlotId) : nullptr;
}

bool ClanMember::IsLocalPlayer() const { return tag == LocalUser().playerTag; }

void ClanMember::Update(const backend::BackendClanMember& record) {
    // The chat reports only changes of a status. A friend who becomes a clan mate has a known status, so it is looked
    // up.
    if (tag != record.tag) status = core::GlobalContext::GetModel<social::IChatModel>()->GetOnlineStatus(record.tag);
    // Replaced after the comparison above, which needs the old tag.
    tag = record.tag;
    level = record.level;
    // A record without a score tag leaves the known score as it is.
    if (!record.scoreObject.tag.empty()) score.Parse(record.scoreObject);
    UpdateRequest(record.spellPointRequest);
}

void ClanMember::UpdateRequest(const std::optional<backend::BackendSpellPointRequest>& record) {
    auto spell = record ? FindRequestedSpell(*record) : nullptr;
    if (!spell) {
        spellPointRequest = nullptr;
        return;
    }
    // The clan's log shows each request with the card that its spell had at first.
    const bool isOther =
        spellPointRequest && spellPointRequest->spell->SpellSlotDefinitionId() != spell->SpellSlotDefinitionId();
    if (!spellPointRequest || isOther) {
        spellPointRequest = std::make_shared<SpellPointRequest>();
        // Done just for a new object, since connecting on each update would add the listener again
        // and signal one end several times.
        spellPointRequest->timer.OnFinished.AddListener(engine::Bind(
            this, [this] { core::GlobalContext::GetSignal<SpellPointRequestFinishedSignal>().Dispatch(*this); }));
    }
    spellPointRequest->spell = std::move(spell);
    spellPointRequest->requestedPoints = record->requestedSpellPoints;
    spellPointRequest->receivedPoints = record->receivedSpellPoints;
    spellPointRequest->creationDate = app::DateTimeUtility::MillisToDateTime(record->creationDate);
    spellPointRequest->timer.SetSecondsLeft(static_cast<float>(record->timeLeft));
}

backend::BackendClanMember ClanMember::ToBackend() const {
    backend::BackendClanMember record{.tag = tag, .scoreObject = score.ToBackend(), .level = level};
    if (spellPointRequest) record.spellPointRequest = spellPointRequest->ToBackend();
    return record;
}

std::shared_ptr<ClanMember> ClanMemberStorage::GetClanMember(std::string_view tag) const {
    const auto found = std::ranges::find(members, tag, &ClanMember::tag);
    return found == members.end() ? nullptr : *found;
}

void ClanMemberStorage::AddMember(const backend::BackendClanMember& record) {
    if (record.tag.empty() || GetClanMember(record.tag)) return;
    members.emplace_back(std::make_shared<ClanMember>())->Update(record);
    memberCount = static_cast<int>(members.size());
}

void ClanMemberStorage::RemoveMember(std::string_view tag) {
    // Subtracts the number actually erased, so an unknown tag changes nothing: 30 becomes 29 for
    // one match and stays 30 for none.
    memberCount -= static_cast<int>(std::erase_if(members, [&](const auto& member) { return member->tag == tag; }));
}

void ClanMemberStorage::UpdateMembers(const std::vector<backend::BackendClanMember>& records) {
    std::vector<std::shared_ptr<ClanMember>> listed;
    for (const auto& record : records) {
        // The lookup goes through the old list, which is why members is replaced after the loop.
        // Members without a record are dropped, and the order becomes that of the records.
        listed.emplace_back(core::Ensure(GetClanMember(record.tag)))->Update(record);
    }
    members = std::move(listed);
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
    score = social::ClanService::ConvertScore(record.score, record.memberCount);
    memberStorage.maxMemberCount = record.maxMemberCount;
    memberStorage.UpdateMembers(record.memberList);
    // Must follow UpdateMembers, which sets the count to the length of a list that is not empty.
    // The record's own number wins in either case.
    memberStorage.memberCount = record.memberCount;
    memberVersion = record.memberVersion;
    if (record.iconStorage) iconStorage = Database().clanIconDatabase->Collect(*record.iconStorage);
}

void Clan::ApplyModification(const backend::BackendClanModifyData& settings) {
    status = static_cast<EClanStatus>(settings.status);
    description = settings.description;
    regionCode = settings.region;
    requiredScore = settings.requiredScore;
    if (settings.icon) icon.Update(*settings.icon);
}

bool Clan::IsPlayerClan() const {
    // Compares tags rather than objects, so a separate object for the same clan also counts as the
    // player's.
    const auto& own = LocalUser().clan;
    return own && own->tag == tag;
}

backend::BackendClanModifyData ClanModificationData::ToBackend() const {
    // The values are matched by position, so this order must follow the members of
    // BackendClanModifyData; the two adjacent strings could be swapped without a compile error.
    return {static_cast<int>(status), icon ? std::optional(icon->ToBackendData()) : std::nullopt, description,
            regionCode, requiredScore};
}

backend::BackendClanFilter ClanFilter::ToBackend() const {
    backend::BackendClanFilter record{.name = name, .region = regionCode, .joinable = isJoinable};
    if (minScore > 0) record.minScore = std::to_string(minScore);
    // Both limits are sent as soon as one differs from its default: 0 and 20 give "0" and "20",
    // while 0 and 30 give neither.
    if (minMemberCount > 0 || maxMemberCount < ClanConstants::DefaultMaxMemberCount) {
        record.minMember = std::to_string(minMemberCount);
        record.maxMember = std::to_string(maxMemberCount);
    }
    return record;
}

}
