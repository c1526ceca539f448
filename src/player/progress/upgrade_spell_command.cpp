/*
 * Applies a spell upgrade to the local data while the backend request is under way. Execute checks
 * its input, sends the request, changes spell, hero, currency and statistics, and then dispatches
 * the signals. This order lets listeners see the finished state instead of a half-applied one. The
 * backend's answer is announced separately, by SpellUpgradeFinishedSignal once the request's
 * promise resolves.
 */
#include "player/progress/upgrade_spell_command.h"

#include "app/services/error_service.h"
#include "backend/requests/progression_requests.h"
#include "core/logging/log_manager.h"
#include "match/spells/owned_spell.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/shared/player_stat.h"

namespace quintara::player {

using core::GlobalContext::GetSignal;

// Errors are shown by the request itself.
static void ReportUpgrade(const Hero& hero, int slotId) {
    // The callback shares ownership of the spell, so the pointer it dispatches is still valid when
    // the answer arrives.
    backend::UpgradeSpellBackendRequest::SendRequest(hero.id, slotId, false)
        .Then([spell = hero.SpellTree().GetSpellBySlotId(slotId)] {
            GetSignal<match::SpellUpgradeFinishedSignal>().Dispatch(spell.get());
        });
}

static match::SpellUpgradeResult ApplyUpgrade(match::SpellVO& spell, Hero& hero, User& user) {
    // Copied before the upgrade, because the cost belongs to the spell's current level.
    // Dereferencing it relies on the HasNextLevel check in Execute.
    const match::SpellUpgradeCost cost = *spell.GetUpgradeCost();
    // The result points to the live spell and hero, so their old levels and experience must be
    // stored before the calls below change them.
    match::SpellUpgradeResult result{.spell = &spell,
                                     .previousSpellLevel = spell.Level(),
                                     .hero = &hero,
                                     .previousHeroLevel = hero.level,
                                     .consumedSpellPoints = cost.spellPoints,
                                     .requiredHeroXp = hero.GetRequiredXpForLevelUp(),
                                     .previousHeroXp = hero.xp,
                                     .earnedHeroXp = cost.xpForHero};
    spell.UpgradeSpell();
    hero.AddXp(cost.xpForHero);
    user.softCurrency.Substract(cost.softCurrency);
    result.newSpellLevel = spell.Level();
    result.newHeroLevel = hero.level;
    return result;
}

static void CountUpgrade(PublicProfile& profile, int spellLevel) {
    PlayerStat* const highest = profile.GetStat(EPlayerStatTypes::SpellLevelReached);
    // This statistic is a maximum: with 7 stored, a spell reaching 5 leaves it at 7, and one
    // reaching 8 raises it to 8.
    if (highest && highest->Score() < spellLevel) highest->OverrideCounter(spellLevel);
    PlayerStat* const upgrades = profile.GetStat(EPlayerStatTypes::SpellUpgraded);
    if (upgrades) upgrades->OverrideCounter(upgrades->Score() + 1);
}

void UpgradeSpellCommand::Execute(match::SpellVO* spell) {
    if (!spell) return core::Logger<UpgradeSpellCommand>().LogError("Trying to upgrade spell which is null!");
    if (!spell->HasNextLevel()) return core::Logger<UpgradeSpellCommand>().LogError("Spell has no more upgrades!");
    User& user = LocalUser();
    if (user.hardCurrency.Amount() < 0) {
        return core::GlobalContext::GetService<app::ErrorService>()->ShowError(app::ErrorCodes::NegativeCurrencies,
                                                                               false);
    }
    Hero& hero = *spell->owner->owner;
    ReportUpgrade(hero, spell->SpellSlotDefinitionId());
    const match::SpellUpgradeResult result = ApplyUpgrade(*spell, hero, user);
    CountUpgrade(*user.publicProfile, result.newSpellLevel);

    GetSignal<HeroUpdatedSignal>().Dispatch(hero);
    GetSignal<match::SpellUpgradedSignal>().Dispatch(result);
    if (result.HeroLevelUp()) {
        GetSignal<HeroLeveledUpSignal>().Dispatch(hero, result.previousHeroLevel, result.newHeroLevel);
    }
    GetSignal<UserUpdatedSignal>().Dispatch(user);
}

}
