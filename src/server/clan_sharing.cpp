/*
 * Lets a clan member ask for points of one spell, lets others give theirs for soft currency, and
 * pays out what was given. The request lives in the asking member's account: RequestSpellPoints
 * creates it, ShareSpellPoints raises its received count, and PayRequestedPoints removes it and
 * grants the points. Given points therefore leave the giver at once, but reach the asker only when
 * he collects them or leaves the clan. The three handlers report their changes through
 * CountMemberChange.
 */
#include <algorithm>

#include "backend/shared/rules.h"
#include "match/spells/spell_tree.h"
#include "player/shared/spell_sharing_definition.h"
#include "server/clans.h"
#include "server/economy.h"
#include "server/heroes.h"
#include "server/map.h"
#include "server/settings.h"
#include "server/timers.h"
#include "server/users.h"

// Clan members can ask for spell points, and get gold for giving theirs.
namespace quintara::server {

using namespace backend;
using enum EBackendErrorCode;

namespace {

const player::SpellSharingDefinition& Sharing(const Call& call, const Account& account) {
    // The rules come from the account's current area. An area may have none, and then the call is
    // refused.
    const auto* const sharing = AreaOf(call, account).spellSharingDefinition;
    Require(sharing);
    return *sharing;
}

bool HasEventPass(const Call& call, const Account& account) { return !IsOver(call, account.wallet.eventPassEndsAt); }

decltype(routes.requestSpellPoints)::Answer RequestSpellPoints(Call& call, const StringIntPair& body) {
    const auto& [heroId, slotId] = body;
    Account& account = call.Caller();
    ClanMembership& membership = account.clan;
    Require(!membership.tag.empty(), NoClanMember);
    // A request that has run out still blocks a new one until it is collected, even when the rest
    // time is over.
    Require(!membership.request && IsOver(call, membership.nextRequestAt));

    const auto hero = std::ranges::find(account.heroes, heroId, &BackendHero::id);
    Require(hero != account.heroes.end() && hero->level >= 1, NotExisting);
    const match::SpellTreeSpell* const slot = CharacterOf(call, *hero).spellTree->GetSpellSlot(slotId);
    const BackendSpell* const spell = FindSpell(*hero, slotId);
    Require(slot && spell, NotExisting);
    const match::SpellCategoryDefinition& category = *slot->spell->category;
    const int size = rules::SharingLimit(Sharing(call, account).GetRequestSize(category), HasEventPass(call, account));
    Require(size > 0 && rules::MayAskForPoints(category, spell->level, spell->spellPoints, hero->level));

    // Both times count from now, so the wait for the next request already runs while this one is
    // open.
    membership.request = {hero->heroDefinitionId, slotId, size, 0, call.now, call.now + Economy().pointRequestSeconds};
    membership.nextRequestAt = call.now + Economy().pointRequestRestSeconds;
    CountMemberChange(call, membership.tag);
    return {ToBackendUser(call, account), ToBackendClan(call, account)};
}

// The body has the tag of the requesting member, the spell slot and the number of points.
decltype(routes.shareSpellPoints)::Answer ShareSpellPoints(Call& call,
                                                           const decltype(routes.shareSpellPoints)::Body& body) {
    const auto& [memberTag, slotId, amount] = body;
    Account& account = call.Caller();
    Require(!account.clan.tag.empty(), NoClanMember);
    Account* const member = call.FindByTag(memberTag);
    Require(member && member != &account && member->clan.tag == account.clan.tag, TimedOut);
    auto& request = member->clan.request;
    Require(request && request->spellSlotId == slotId && !IsOver(call, request->endsAt), TimedOut);
    // Several members can fill one request in parts: with 20 requested and 15 received, 5 more are
    // accepted and 6 are refused.
    Require(amount >= 1 && amount <= request->requested - request->received, AlreadyFullfilled);

    BackendHero* const hero = FindUnlockedHero(account, request->heroId);
    BackendSpell* const spell = hero ? FindSpell(*hero, slotId) : nullptr;
    // Each lookup gives null if the one before it did, so the single test of the slot below also
    // covers the hero and the spell.
    const auto* const slot = spell ? CharacterOf(call, *hero).spellTree->GetSpellSlot(slotId) : nullptr;
    Require(slot && spell->spellPoints >= amount);
    // The limits and the income are those of the giver's area, not of the asker's.
    const player::SpellSharingDefinition& sharing = Sharing(call, account);
    const match::SpellCategoryDefinition& category = *slot->spell->category;
    Require(amount <= sharing.GetPointsPerSpending(category));
    // Multiplied in 64 bits and then limited to the range of int, so a large product cannot
    // overflow.
    const int income = rules::Saturated(std::int64_t{amount} * sharing.GetIncomePerPoint(category));
    const int cap = rules::SharingLimit(sharing.softCurrencyCap, HasEventPass(call, account));
    ClanMembership& membership = account.clan;
    // The last condition before anything changes, so a refusal here leaves both accounts as they
    // were.
    Require(!rules::ReachesSharingCap(membership.sharingIncome, income, cap));

    // An income of 0 marks a new period, so the first paid gift sets its end and later ones do not
    // move it. This must come before the income is added.
    if (membership.sharingIncome == 0) membership.sharingResetAt = call.now + Economy().sharingResetSeconds;
    membership.sharingIncome += income;
    spell->spellPoints -= amount;
    request->received += amount;
    CountMemberChange(call, membership.tag);
    BackendRewardResult reward;
    Grant(call, account, player::ERewardType::SOFT_CURRENCY, income, reward);
    reward.user = ToBackendUser(call, account);
    return {ToBackendClan(call, account), reward};
}

// Possible when the time is over, or when all requested points have been given.
decltype(routes.collectSpellPoints)::Answer CollectSpellPoints(Call& call) {
    Account& account = call.Caller();
    const auto& request = account.clan.request;
    Require(!account.clan.tag.empty(), NoClanMember);
    // A request that ended with nothing received can be collected too, which makes room for the
    // next one.
    Require(request && (IsOver(call, request->endsAt) || request->received >= request->requested), NotExisting);
    BackendRewardResult reward;
    PayRequestedPoints(call, account, reward);
    CountMemberChange(call, account.clan.tag);
    reward.user = ToBackendUser(call, account);
    return {ToBackendClan(call, account), reward};
}

}

void PayRequestedPoints(Call& call, Account& account, BackendRewardResult& reward) {
    // Taken out of the account first, so it cannot be paid twice. It is gone even if the hero or
    // the slot is not found, and without a request nothing happens.
    const auto request = std::exchange(account.clan.request, std::nullopt);
    BackendHero* const hero = request ? FindUnlockedHero(account, request->heroId) : nullptr;
    const auto* const slot = hero ? CharacterOf(call, *hero).spellTree->GetSpellSlot(request->spellSlotId) : nullptr;
    if (slot) Grant(call, account, player::ERewardType::SPELL_POINTS, request->received, reward, slot->spell);
}

void BindClanSharing(Handlers& handlers) {
    handlers.Bind(routes.requestSpellPoints, RequestSpellPoints);
    handlers.Bind(routes.shareSpellPoints, ShareSpellPoints);
    handlers.Bind(routes.collectSpellPoints, CollectSpellPoints);
}

}
