/*
 * Decides which spells the player can unlock for tokens and at what price, and carries the unlock
 * out. The queries build on each other: a shared backend rule gives the price, which is compared
 * with the player's tokens, and the searches through a hero's tree apply these checks to its
 * spells. UnlockSpell opens a dialog around the promise of SpellUnlockHandler, which checks the
 * conditions, sends the request and, on success, dispatches a signal and removes the badges.
 */
#include "meta/progression/spells/unlock_token_service.h"

#include <algorithm>
#include <iterator>
#include <limits>

#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "backend/requests/progression_requests.h"
#include "backend/shared/rules.h"
#include "match/spells/owned_spell.h"
#include "meta/notifications/notification_service.h"
#include "meta/progression/spells/spell_unlock_dialog.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/reward.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using match::SpellVO;

// Computed once, so the database has to be loaded before the service is created. The first price
// of a category stands for its lowest: categories with the prices 3, 5 and 2, 4 give 2. If no
// category has prices, the result stays at the largest int.
UnlockTokenService::UnlockTokenService() : minimalUnlockCost(std::numeric_limits<int>::max()) {
    for (const match::SpellCategoryDefinition* category : player::Database().spellDatabase.spellCategories) {
        if (category->spellUnlockCosts.empty()) continue;
        minimalUnlockCost = std::min(minimalUnlockCost, category->spellUnlockCosts.front());
    }
}

int UnlockTokenService::GetUnlockTokens() const { return player::LocalUser().unlockTokens.Amount(); }

int UnlockTokenService::GetRequiredTokens(const SpellVO& spell) const {
    // The hero is reached through the spell's owner, so neither link may be null.
    return GetRequiredTokens(*spell.owner->owner, *spell.SpellDefinition()->category);
}

int UnlockTokenService::GetRequiredTokens(const player::Hero& hero,
                                          const match::SpellCategoryDefinition& category) const {
    // The hero's counter goes into the price, so a price that was read before an unlock is out of
    // date after it.
    return backend::rules::UnlockCost(category, hero.spellUnlockCounter);
}

// Null is allowed and counts as not unlockable. A spell from another pool, such as the event pool,
// is refused even if it could be unlocked there.
bool UnlockTokenService::IsSpellUnlockable(const SpellVO* spell) const {
    return spell && spell->UnlockPool() == match::ESpellUnlockPool::Default && spell->IsUnlockable() &&
           !spell->owner->owner->IsLocked() &&
           GetService<app::FeatureService>()->HasStatus(app::EFeatures::UNLOCK_TOKENS, app::EFeatureStatus::UNLOCKED);
}

bool UnlockTokenService::CanUnlockBePurchased(const SpellVO& spell) const {
    return GetUnlockTokens() >= GetRequiredTokens(spell);
}

bool UnlockTokenService::IsSpellUnlockPurchaseable(const SpellVO* spell) const {
    // The order matters: the first check rejects null before the second one dereferences the
    // spell.
    return IsSpellUnlockable(spell) && CanUnlockBePurchased(*spell);
}

bool UnlockTokenService::HasPurchaseableUnlock(const player::Hero& hero) const {
    return std::ranges::any_of(hero.SpellTree().SpellList(),
                               [this](const auto& spell) { return IsSpellUnlockPurchaseable(spell.get()); });
}

bool UnlockTokenService::HasUnlockableSpell(const player::HeroSpellTree& spellTree) const {
    return std::ranges::any_of(spellTree.SpellList(),
                               [this](const auto& spell) { return IsSpellUnlockable(spell.get()); });
}

std::vector<std::shared_ptr<SpellVO>> UnlockTokenService::GetUnlockableSpells(const player::Hero& hero) const {
    std::vector<std::shared_ptr<SpellVO>> spells;
    // The price is ignored, so the result can contain spells that the player can't afford yet.
    std::ranges::copy_if(hero.SpellTree().SpellList(), std::back_inserter(spells),
                         [this](const auto& spell) { return IsSpellUnlockable(spell.get()); });
    return spells;
}

void UnlockTokenService::UnlockSpell(const std::shared_ptr<SpellVO>& spell) const {
    if (!spell) throw engine::MissingArgumentError("spell");
    // The request is sent before the dialog opens, and the dialog gets its promise. It therefore
    // opens even when the promise has already been rejected, for example offline.
    ui::OpenDialog(std::make_shared<SpellUnlockDialogContext>(*spell->SpellDefinition(),
                                                              SpellUnlockHandler::UnlockSpell(spell, false)));
}

// The player has just seen these spells, so they needn't be marked as new.
static void RemoveUnlockBadges(const player::Reward& reward) {
    for (const auto& item : reward.GetRewards<player::SpellPointsReward>()) {
        if (!item->spell) continue;
        GetService<NotificationService>()->RemoveNotification(ENotificationEvents::SpellUnlocked,
                                                              item->spell->SpellSlotDefinitionId());
    }
}

engine::Promise<std::shared_ptr<player::Reward>> SpellUnlockHandler::UnlockSpell(std::shared_ptr<SpellVO> spell,
                                                                                 bool showIndicator) {
    using Unlock = engine::Promise<std::shared_ptr<player::Reward>>;
    // Failed checks come back as rejected promises instead of exceptions, so callers can handle
    // them in the same place as a failed request.
    if (!GetService<backend::NetworkService>()->InternetReachable(true, false)) {
        return Unlock::Rejected(backend::NoInternetException());
    }
    if (!spell || !spell->IsUnlockable() || spell->owner->owner->IsLocked()) {
        return Unlock::Rejected(engine::Error("Spell is not unlockable!"));
    }
    const auto tokens = GetService<UnlockTokenService>();
    if (!tokens->CanUnlockBePurchased(*spell)) return Unlock::Rejected(engine::Error("Not enough unlock tokens!"));

    // Errors are shown by the request itself.
    const int price = tokens->GetRequiredTokens(*spell);
    // The price was read before the request because the unlock moves the hero on to the next
    // price. If this spell costs 2 and the next one 3, the signal has to report 2. The
    // continuation holds the spell, which keeps it alive until the answer arrives.
    return backend::UnlockSpellWithTokensRequest::SendRequest(spell->owner->owner->id, spell->SpellSlotDefinitionId(),
                                                              showIndicator)
        .Then([spell, price](const std::shared_ptr<player::Reward>& reward) {
            core::GlobalContext::GetSignal<SpellUnlockedWithTokensSignal>().Dispatch(*spell, price);
            RemoveUnlockBadges(*reward);
            return reward;
        });
}

}
