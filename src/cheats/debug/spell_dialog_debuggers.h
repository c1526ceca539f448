#pragma once

#include <memory>
#include <vector>

#include "engine/component.h"
#include "engine/promise.h"
#include "match/spells/owned_spell.h"
#include "player/hero_spell_tree.h"

namespace quintara::match {
class SpellDetailsCategoryDefinition;
}
namespace quintara::player {
struct Reward;
}

namespace quintara::cheats {

// For developers: opens the upgrade dialog without an upgrade.
class SpellUpgradeDebugger : public engine::Component {
public:
    static void Describe(engine::Description<SpellUpgradeDebugger>& d);
    void OpenDialog();

private:
    const match::SpellDefinition* WithRandomEntries(const match::SpellDefinition& original) const;

    std::vector<const match::SpellDefinition*> spells;                       // one is chosen at random
    std::vector<const match::SpellDetailsCategoryDefinition*> categoryPool;  // if not empty, for random detail entries
    int detailEntries = 3;
    int previousLevel = 1, newLevel = 2;
    const match::SpellTreeDefinition* spellTree = nullptr;

    std::unique_ptr<player::HeroSpellTree> shownTree;
    match::SpellTreeSpell shownSlot;
    std::unique_ptr<match::SpellVO> shownSpell;
};

// For developers: opens the unlock dialog. ResolvePromise simulates the backend's answer.
class SpellUnlockDebugger : public engine::Component {
public:
    static void Describe(engine::Description<SpellUnlockDebugger>& d);
    void OpenDialog();
    void ResolvePromise();

private:
    const match::SpellDefinition* spell = nullptr;
    std::optional<engine::Promise<std::shared_ptr<player::Reward>>> promise;
};

}
