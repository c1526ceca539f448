/*
 * Opens the spell upgrade and unlock dialogs with made-up data. For an upgrade, a random spell is
 * put into a temporary tree and slot, and a result with the chosen levels points to it. For an
 * unlock, the dialog gets a promise that stays open until ResolvePromise fulfils it.
 */
#include "cheats/debug/spell_dialog_debuggers.h"

#include "engine/log.h"
#include "engine/random.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_details.h"
#include "meta/progression/spells/spell_unlock_dialog.h"
#include "meta/progression/spells/spell_upgrade_dialog.h"
#include "player/game_state.h"
#include "player/shared/reward.h"

namespace quintara::cheats {

template<class T> static T Draw(const std::vector<T>& from) {
    // Needs a list with at least one element: on an empty one, at throws whatever the index.
    return from.at(engine::The<engine::Random>().Int(0, static_cast<int>(from.size())));
}

void SpellUpgradeDebugger::Describe(engine::Description<SpellUpgradeDebugger>& d) {
    using D = SpellUpgradeDebugger;
    d.Base<Component>()
        .Fields<&D::spells, &D::categoryPool, &D::detailEntries, &D::previousLevel, &D::newLevel, &D::spellTree>()
        .Call<&D::OpenDialog>("OpenDialog");
}

const match::SpellDefinition* SpellUpgradeDebugger::WithRandomEntries(const match::SpellDefinition& original) const {
    auto& assets = engine::The<engine::Assets>();
    auto& description = assets.Create<match::SpellDescriptionDefinition>();
    // Works on copies, so that the random entries don't end up in the authored spell or its
    // description.
    description = *original.description;
    description.detailEntries.clear();
    for (int i = 0; i < detailEntries; ++i) description.detailEntries.push_back({Draw(categoryPool), "42"});
    auto& spell = assets.Create<match::SpellDefinition>();
    spell = original;
    // Has to follow the assignment above, which copies the pointer to the original description.
    spell.description = &description;
    return &spell;
}

void SpellUpgradeDebugger::OpenDialog() {
    const match::SpellDefinition* const spell = Draw(spells);
    // The result below only points to the spell, so tree, slot and spell are members that live on
    // after this call.
    shownTree = std::make_unique<player::HeroSpellTree>(spellTree);
    shownTree->owner = player::LocalUser().heroStorage.ActiveHero();
    shownSlot.spell = categoryPool.empty() ? spell : WithRandomEntries(*spell);
    shownSpell = std::make_unique<match::SpellVO>(shownSlot);
    shownSpell->owner = shownTree.get();
    shownSpell->SetLevel(1);
    shownSpell->spellPoints = 30;

    match::SpellUpgradeResult result;
    result.spell = shownSpell.get();
    result.previousSpellLevel = previousLevel;
    result.newSpellLevel = newLevel;
    result.consumedSpellPoints = 30;
    result.earnedHeroXp = 120;
    ui::OpenDialog(std::make_shared<meta::SpellUpgradeDialogContext>(result));
}

void SpellUnlockDebugger::Describe(engine::Description<SpellUnlockDebugger>& d) {
    using D = SpellUnlockDebugger;
    d.Base<Component>()
        .Fields<&D::spell>()
        .Call<&D::OpenDialog>("OpenDialog")
        .Call<&D::ResolvePromise>("ResolvePromise");
}

void SpellUnlockDebugger::OpenDialog() {
    promise.emplace();
    const auto context = std::make_shared<meta::SpellUnlockDialogContext>(*engine::Ref(spell), *promise);
    context->finishedCallback = [] { engine::Log::Message("Dialog finished!"); };
    ui::OpenDialog(context);
}

void SpellUnlockDebugger::ResolvePromise() {
    if (!promise) return;
    const auto reward = std::make_shared<player::Reward>();
    reward->conditionType = player::EConditionType::SPELL_UNLOCK;
    // Both states are the same snapshot, so nothing differs between before and after.
    reward->previousProfileState = reward->newProfileState = player::PlayerProfileSnapshot(player::LocalUser());
    // Empties the member before resolving, so a second press does nothing and a callback that
    // opens the dialog again keeps its new promise.
    std::exchange(promise, std::nullopt)->Resolve(reward);
}

}
