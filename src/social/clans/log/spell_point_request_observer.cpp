/*
 * Keeps the log's entries for spell point requests in line with the clan's members. Anchors give
 * each member's entry its place, and Refresh first removes outdated entries, then updates or adds
 * one for each member with a request. Without a clan, Refresh leaves the log as it is.
 */
#include "social/clans/log/spell_point_request_observer.h"

#include <algorithm>

#include "core/collections/dictionary_tools.h"
#include "player/game_state.h"
#include "player/shared/clan.h"

namespace quintara::social {

void SpellPointRequestObserver::UpdateAnchor(const std::string& tag, int messageIndex) {
    const auto [anchor, isNew] = requestAnchors.try_emplace(tag, messageIndex);
    // An anchor only moves forward. After 12, a call with 9 or 12 changes nothing, while 15 moves
    // the entry.
    if (!isNew && anchor->second >= messageIndex) return;
    anchor->second = messageIndex;
    Refresh();
}

void SpellPointRequestObserver::Refresh() {
    const auto clan = player::LocalUser().clan;
    if (!clan) return;
    const auto members = clan->memberStorage.GetMembers();  // a copy, since the log's listeners may change the clan

    log.RemoveMessages([&](const ClanLogMessage& entry) {
        const auto* const shown = entry.Get<SpellSharingClanLogMessage>();
        if (!shown) return false;
        // An entry made at 12 fails this test once the anchor is 15. It is removed here and added
        // again at 15 below.
        const bool isInPlace = entry.messageIndex == core::GetOrDefault(requestAnchors, entry.sender.tag, -1);
        return !isInPlace || !std::ranges::count(members, shown->clanMember) ||
               shown->clanMember->spellPointRequest != shown->request;
    });
    for (const auto& member : members) {
        if (!member->spellPointRequest) continue;
        const auto isOfMember = [&](const auto& entry) {
            const auto* const shown = entry->template Get<SpellSharingClanLogMessage>();
            return shown && shown->clanMember == member;
        };
        const auto shown = std::ranges::find_if(log.Messages(), isOfMember);
        if (shown != log.Messages().end()) {
            log.UpdateMessage(*shown);
            continue;
        }
        const SharedClanLogMessage entry(
            new ClanLogMessage{{member->spellPointRequest->creationDate, member->tag, member->Name()},
                               SpellSharingClanLogMessage{member, member->spellPointRequest},
                               core::GetOrDefault(requestAnchors, member->tag, -1)});
        log.AddMessage(entry);
    }
}

}
