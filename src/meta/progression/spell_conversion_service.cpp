/*
 * Converts spell points through a backend request, and answers beforehand what a conversion would
 * yield and whether a reward qualifies. After a successful answer it first clears outdated badges,
 * then announces the result by signal, and finally hands the reward on to the caller.
 */
#include "meta/progression/spell_conversion_service.h"

#include <algorithm>

#include "backend/requests/progression_requests.h"
#include "backend/shared/rules.h"
#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/notifications/notification_service.h"
#include "meta/shop/packages/shop_package_service.h"

namespace quintara::meta {

// Removes the badges of spells that can no longer be upgraded, because their points were converted.
static void RemoveStaleBadges(const player::SpellConversionRequest& request) {
    const auto notifications = core::GlobalContext::GetService<NotificationService>();
    for (const player::SpellConversionRequest::Entry& entry : request.GetEntries()) {
        // Relies on the points having been deducted already, so it must run after the answer, not
        // when the request is sent.
        if (!entry.wasUpgradeable || entry.spell->HasUpgradeAvailable()) continue;
        using enum ENotificationEvents;
        for (const auto kind : {SpellUpgrade, SpellUnlocked}) {
            notifications->RemoveNotification(kind, entry.spell->SpellSlotDefinitionId());
        }
    }
}

engine::Promise<std::shared_ptr<player::Reward>> SpellConversionService::ConvertSpells(
    const player::SpellConversionRequest& request, bool withIndicator) const {
    if (request.GetEntries().empty()) {
        // Nothing is sent for an empty request; the caller gets a rejected promise.
        return engine::Promise<std::shared_ptr<player::Reward>>::Rejected(engine::Error("Invalid request!"));
    }
    return backend::ConvertSpellPoinsRequest::SendRequest(request, withIndicator)
        .Then([request](const std::shared_ptr<player::Reward>& reward) {
            RemoveStaleBadges(request);
            core::GlobalContext::GetSignal<SpellPointsConvertedSignal>().Dispatch(
                {request.sourceId, request.GetTotalPoints(),
                 reward->GetRewardAmount(player::ERewardType::UNLOCK_TOKENS)});
            return reward;
        });
}

// Calculated locally with the shared backend rules, without sending anything.
int SpellConversionService::GetUnlockTokens(const player::SpellConversionRequest& request) const {
    std::vector<backend::rules::ConvertedPoints> points;
    for (const player::SpellConversionRequest::Entry& entry : request.GetEntries()) {
        points.push_back({entry.spell->SpellDefinition()->category, entry.spellPoints});
    }
    return backend::rules::ConversionTokens(points);
}

// A late reward is shown when the player may have used its points, or unlocked his last spell.
bool SpellConversionService::IsConvertible(const player::IReward* item) const {
    // The cast gives null for other rewards and for a null item, and both count as not
    // convertible. The spell must still hold at least the rewarded points: a reward of 30 does not
    // qualify if only 20 are left.
    const auto* const spellPoints = dynamic_cast<const player::SpellPointsReward*>(item);
    return spellPoints && spellPoints->spell && spellPoints->isConvertible &&
           spellPoints->spell->spellPoints >= spellPoints->spellPoints && OwnCollection().HasLockedSpell();
}

bool SpellConversionService::HasConvertibleReward(const player::Reward& reward) const {
    // False for a reward without items.
    return std::ranges::any_of(reward.rewards, [this](const auto& item) { return IsConvertible(item.get()); });
}

}
