/*
 * Turns clan signals into tracking records. BindClanEvents connects a handler to each signal. The
 * handlers build on a chain of helpers, in which NamedClanRecord supplies name, tag and action,
 * ClanRecord adds member count and score, and SpellRecord adds spell and hero. A handler then
 * appends its own fields and passes the record to Send. Creating a clan and donating spell points
 * also produce a purchase record, and donating or collecting points reports the reward through
 * CurrencyEarnedTrackingEvent.
 */
#include "match/spells/owned_spell.h"
#include "match/spells/spell_definition.h"
#include "meta/progression/spell_sharing_signals.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "social/clans/log/clan_log_message.h"
#include "tracking/bindings.h"
#include "tracking/events/currency_events.h"
#include "tracking/events/required.h"
#include "tracking/tracking_data.h"

namespace quintara::tracking {

namespace {

namespace Attributes = TrackingAttributes;
using match::SpellVO;
using player::Clan;
using player::ClanMember;
using player::Reward;
using SharedClan = std::shared_ptr<const Clan>;
using SharedMember = std::shared_ptr<const ClanMember>;

TrackingData NamedClanRecord(const Clan& clan, std::string_view action) {
    return TrackingData(TrackingTypes::CLAN_INTERACTION)
        .Attribute(Attributes::ClanName, clan.name)
        .Attribute(Attributes::ClanId, clan.tag)
        .Attribute(Attributes::Action, action);
}

TrackingData ClanRecord(const Clan& clan, std::string_view action) {
    return NamedClanRecord(clan, action)
        .Metric(Attributes::TotalMemberCount, clan.memberStorage.memberCount)
        .Metric(Attributes::ClanVP, clan.score);
}

// Throws through Required if the clan is null, so a player without a clan gets no spell record.
// The hero id comes from the owner of the spell's owner, so both links must be set.
TrackingData SpellRecord(const std::shared_ptr<Clan>& clan, std::string_view action, const SpellVO& spell) {
    return ClanRecord(Required(clan), action)
        .Attribute(Attributes::SpellId, spell.SpellDefinition()->Id())
        .Attribute(Attributes::HeroId, spell.owner->owner->Definition().Id());
}

// Finds the local player by tag in the clan's member list and throws if the lookup yields null.
// Callers evaluate this while they build the record, so a failed lookup means that nothing is
// sent.
int LocalPlayerLevel(const Clan& clan) {
    return Required(clan.memberStorage.GetClanMember(player::LocalUser().playerTag)).level;
}

void CreatedClanTrackingEvent(const SharedClan& clan) {
    // The member count is the constant 1 instead of the clan's stored count, which is why this
    // starts from NamedClanRecord. ClanRecord would add the stored count and the score.
    Send(NamedClanRecord(*clan, "create").Metric(Attributes::TotalMemberCount, 1));
    // The signal carries no price, so the cost is read from the service's creation handler at the
    // time of the event.
    const int cost = core::GlobalContext::GetService<social::ClanService>()->createHandler.GetCreationCost();
    Send(TrackingData(TrackingTypes::PURCHASE_ITEM)
             .Attribute(Attributes::ItemId, "clan_create")
             .Attribute(Attributes::ItemCategory, "clan")
             .Attribute(Attributes::Location, "clan_dialog")
             .Attribute(Attributes::ClanName, clan->name)
             .Attribute(Attributes::ClanTag, clan->tag)
             .Attribute(Attributes::ClanStatus, clan->status)
             .Attribute(Attributes::ClanRegion, clan->regionCode)
             .Metric(Attributes::Quantity, 1)
             .Metric(Attributes::GoldSpent, cost));
}

void ClanJoinedTrackingEvent(const SharedClan& clan) {
    Send(ClanRecord(*clan, "join").Attribute(Attributes::ClanRole, LocalPlayerLevel(*clan)));
}

// Carries no role, so unlike joining and removing it does not need the local player in the member
// list.
void ClanLeftTrackingEvent(const SharedClan& clan) { Send(ClanRecord(*clan, "leave")); }

void ClanKickedTrackingEvent(const SharedClan& clan, const SharedMember& member) {
    // The role is that of the local player, while the tag names the removed member.
    Send(ClanRecord(*clan, "remove")
             .Attribute(Attributes::ClanRole, LocalPlayerLevel(*clan))
             .Attribute(Attributes::TargetPlayerTag, member->tag));
}

void ClanPromoteMemberTrackingEvent(const SharedClan& clan, const SharedMember& member, social::EClanLogEvents change) {
    // Any change other than Promotion is reported as "demote". Here the role is the level of the
    // affected member, not that of the local player.
    Send(ClanRecord(*clan, change == social::EClanLogEvents::Promotion ? "promote" : "demote")
             .Attribute(Attributes::TargetPlayerTag, member->tag)
             .Attribute(Attributes::ClanRole, member->level));
}

void ClanRequestSpellpointsTrackingEvent(const std::shared_ptr<Clan>& clan, const std::shared_ptr<SpellVO>& spell) {
    Send(SpellRecord(clan, "training_spell_request_send", *spell));
}

// The services expect the same action for requests and donations. Only donations have a target.
void ClanDonatedSpellsTrackingEvent(const player::SpellSharingData& data, const std::shared_ptr<Reward>& reward) {
    const std::string& target = data.targetMember->tag;
    const int spellId = data.requestedSpell->SpellDefinition()->Id();
    // This comes first and throws without a clan. In that case the purchase and currency records
    // below are not sent either.
    Send(SpellRecord(player::LocalUser().clan, "training_spell_request_send", *data.requestedSpell)
             .Attribute(Attributes::TargetPlayerTag, target));
    // One spell point counts as one unit. Donating 5 points for an income of 50 gives Quantity 5,
    // SpellPointsSpent 5 and GoldEarned 50.
    Send(TrackingData(TrackingTypes::PURCHASE_ITEM)
             .Attribute(Attributes::ItemId, spellId)
             .Attribute(Attributes::ItemCategory, "transfer_spell")
             .Attribute(Attributes::Location, "clan_dialog")
             .Attribute(Attributes::TargetPlayerTag, target)
             .Metric(Attributes::Quantity, data.amount)
             .Metric(Attributes::SpellPointsSpent, data.amount)
             .Metric(Attributes::GoldEarned, data.income));
    CurrencyEarnedTrackingEvent(spellId, "transfer_spell", reward.get());
}

void ClanCollectedSpellsTrackingEvent(const std::shared_ptr<SpellVO>& spell, const std::shared_ptr<Reward>& reward) {
    Send(SpellRecord(player::LocalUser().clan, "training_spell_request_finished", *spell));
    // The source id is a fixed text here, whereas a donation passes the numeric spell id. A null
    // reward sends no currency record, but the finished request above is still tracked.
    CurrencyEarnedTrackingEvent("transfer_spell", "transfer_spell", reward.get());
}

}

void BindClanEvents(TrackingEventBinder& events) {
    events.Bind<social::ClanCreatedSignal>(CreatedClanTrackingEvent);
    events.Bind<social::ClanJoinedSignal>(ClanJoinedTrackingEvent);
    events.Bind<social::ClanLeftSignal>(ClanLeftTrackingEvent);
    events.Bind<social::ClanMemberRemovedSignal>(ClanKickedTrackingEvent);
    events.Bind<social::ClanMemberLevelChangedSignal>(ClanPromoteMemberTrackingEvent);
    events.Bind<meta::SpellPointRequestStartedSignal>(ClanRequestSpellpointsTrackingEvent);
    events.Bind<meta::SpellPointsSharedSignal>(ClanDonatedSpellsTrackingEvent);
    events.Bind<meta::SpellPointRequestCollectedSignal>(ClanCollectedSpellsTrackingEvent);
}

}
