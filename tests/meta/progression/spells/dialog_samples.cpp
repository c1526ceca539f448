/*
 * Provides samples of the details, upgrade and unlock dialogs for a spell that the player owns.
 * OwnSpell sets up user, gold and heroes and returns the spell with the wanted level and points,
 * and the other builders wrap it in lambdas that make the context for their dialog. SkipToResult
 * then taps an open upgrade dialog on to its last view.
 */
#include "ui/dialog_samples.h"

#include "match/spells/owned_spell.h"
#include "match/spells/spell_definition.h"
#include "meta/profile/sample_profile.h"
#include "meta/progression/spells/spell_details_dialog.h"
#include "meta/progression/spells/spell_unlock_dialog.h"
#include "meta/progression/spells/spell_upgrade_dialog.h"

namespace quintara::meta {
namespace {

// A spell of the player's own, with plenty of gold.
match::SpellVO& OwnSpell(const char* name, int level, int spellPoints) {
    MakeSampleUser();
    player::LocalUser().softCurrency.SetAmount(100'000);
    const auto& definition = engine::The<engine::Assets>().Load<match::SpellDefinition>(std::string("heroes/") + name);
    for (const auto& hero : MakeSampleHeroes()) {
        // The hero's level matters to the samples: "TooHigh" has a spell of level 14 on a hero of
        // level 12.
        hero->level = 12;
        match::SpellVO* const spell = hero->SpellTree().GetSpell(&definition);
        // GetSpell gives null for a hero without this spell, so the search goes on with the next
        // one.
        if (!spell) continue;
        spell->SetLevel(level);
        spell->spellPoints = spellPoints;
        return *spell;
    }
    throw engine::Error("No hero has the spell");
}

auto OwnSpellWith(const char* name, int level, int spellPoints) {
    return [=] {
        const match::SpellVO& spell = OwnSpell(name, level, spellPoints);
        return SpellDetailsDialogContext::CreateFromSpellVo(spell, ESpellDetailsInteraction::All);
    };
}

auto UpgradeOf(const char* name, int level) {
    return [=] {
        match::SpellUpgradeResult result;
        // The spell already stands on its new level when the dialog opens, and the old level is
        // passed beside it: a level of 9 gives a spell at 10, with 9 as the previous level.
        result.spell = &OwnSpell(name, level + 1, 0);
        result.previousSpellLevel = level;
        result.newSpellLevel = level + 1;
        result.consumedSpellPoints = 140;
        result.earnedHeroXp = 60;
        return std::make_shared<SpellUpgradeDialogContext>(result);
    };
}

void SkipToResult(SpellUpgradeDialog& dialog) {
    const auto tap = [&] { dialog.Object().GetBelow<engine::Button>()->OnClick(); };
    tap();  // to the new level
    tap();
}

auto UnlockOf(const char* name) {
    return [=] {
        // The promise is already resolved and holds no reward, so the dialog has nothing to wait
        // for.
        const auto reward = engine::Promise<std::shared_ptr<player::Reward>>::Resolved(nullptr);
        return std::make_shared<SpellUnlockDialogContext>(*OwnSpell(name, 1, 0).SpellDefinition(), reward);
    };
}

const ui::DialogSamples spellSamples = {
    ui::Sample<SpellDetailsDialog>("Upgradeable", OwnSpellWith("maren/spells/mirror_lake", 9, 90)),
    ui::Sample<SpellDetailsDialog>("Collecting", OwnSpellWith("odalys/spells/spores", 10, 12)),
    ui::Sample<SpellDetailsDialog>("TooHigh", OwnSpellWith("quill/spells/sidestep", 14, 999)),
    ui::Sample<SpellDetailsDialog>("Highest", OwnSpellWith("bram/spells/kindle", 15, 43)),
    ui::Sample<SpellUpgradeDialog>("Values", UpgradeOf("maren/spells/moon_tide", 9)),
    ui::Sample<SpellUpgradeDialog>("Result", UpgradeOf("quill/spells/grudge", 10), SkipToResult),
    ui::Sample<SpellUnlockDialog>("", UnlockOf("odalys/spells/world_tree")),
};

}
}
