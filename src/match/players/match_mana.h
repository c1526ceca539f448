#pragma once

#include <algorithm>
#include <vector>

#include "app/assets/asset_reference.h"
#include "core/messaging/binding.h"
#include "engine/assets.h"
#include "engine/signal.h"
#include "match/players/quintara_player.h"

namespace quintara::match {

class GridEntry;
struct SpellChain;

// The experience that each level of a match requires.
class MatchLevelingDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<MatchLevelingDefinition>& d);

    int MaximalPlayerLevel() const { return static_cast<int>(requiredLevelUpXp.size()) + 1; }
    int StartLevel() const { return std::clamp(startLevel, 1, MaximalPlayerLevel()); }
    int GetRequiredLevelUpXp(int currentLevel) const;  // 0 at the maximal level

    std::vector<int> requiredLevelUpXp;  // the first entry is for level 2
    int startLevel = 1;
};

// Only bound if the mode has levels.
class PlayerLevelService : public core::IService {
public:
    explicit PlayerLevelService(const MatchLevelingDefinition* definition) : definition(definition) {}

    int GetPlayerStartLevel() const { return definition->StartLevel(); }
    int GetMaximalPlayerLevel() const { return definition->MaximalPlayerLevel(); }
    int GetRequiredXpPerLevel(const QuintaraPlayer* player) const {
        return definition->GetRequiredLevelUpXp(player->Level());
    }
    float GetProgressOfNextLevel(const QuintaraPlayer* player) const;  // 0 to 1; 1 at the maximal level
    bool HasPlayerMaxLevel(const QuintaraPlayer* player) const { return player->Level() >= GetMaximalPlayerLevel(); }

private:
    const MatchLevelingDefinition* definition;
};

// The mana that a player earns in a match is his experience.
class MatchManaService : public core::IService {
public:
    int GetSpellMana(const SpellChain& chain) const;         // 0 unless the chain begins with a spell card
    int EarnSpellMana(const SpellChain& chain) const;        // returns the amount
    int ModifyMana(QuintaraPlayer* player, int mana) const;  // the amount after the player's modifiers
    void ApplyManaChange(QuintaraPlayer* player, int mana) const;
};

// A visual effect: mana flies from a card to the player.
struct ManaDropData {
    QuintaraPlayer* player;
    const GridEntry* source;                  // may have left its grid
    app::AssetReference customDropProjector;  // null: the default effect
};
class DropManaSignal : public engine::Signal<ManaDropData> {};
class NoManaForSpellCastSignal : public engine::Signal<QuintaraPlayer*> {};

}
