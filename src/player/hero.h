#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/services/observable.h"
#include "player/character_definition.h"
#include "player/emotes.h"
#include "player/hero_skins.h"
#include "player/hero_spell_tree.h"

namespace quintara::player {

struct MapReward;

// A character of the player's collection. One that he doesn't own yet is there, too, locked: at level 0.
// It stays where it is as long as anybody may hold it; its skins and spells refer to it.
class Hero {
public:
    Hero(std::string id, const CharacterDefinition* definition);  // at level 1, with a new spell tree
    Hero(std::string id, const CharacterDefinition* definition, std::unique_ptr<HeroSpellTree> spellTree);
    Hero(const Hero&) = delete;
    Hero& operator=(const Hero&) = delete;

    const CharacterDefinition& Definition() const { return *definition; }
    HeroSpellTree& SpellTree() const { return *spellTree; }
    HeroDeckStorage& DeckStorage() const { return spellTree->DeckStorage(); }
    HeroSpellDeck& ActiveDeck() const { return DeckStorage().ActiveDeck(); }
    HeroSkin& ActiveSkin() const { return skinStorage.ActiveSkin(); }

    bool IsLocked() const { return level < 1; }
    int MaxLevel() const { return definition->levelDefinition->MaximalCharacterLevel(); }
    bool IsMaxLevel() const { return level >= MaxLevel(); }
    int GetRequiredXpForLevelUp() const { return definition->levelDefinition->GetRequiredXp(level); }
    bool HasEnougXpForUpgrade() const { return xp >= GetRequiredXpForLevelUp(); }
    float GetLevelProgress() const;  // from 0 to 1
    void AddXp(int addedXp);         // reaches one new level at most, and tells nobody
    int HealthPoints() const { return definition->GetHealthPoints(level); }
    float UnlockProgress() const;  // the share of the runes that are needed
    int Rank() const;              // by its Elo

    bool IsActive() const;            // the player plays with it
    MapReward* RunningQuest() const;  // or null
    bool IsAvailableInShop() const;

    // Null, with everything read, when the character is gone from the game.
    static std::shared_ptr<Hero> Read(engine::ByteReader& bytes);
    void Write(engine::ByteWriter& bytes) const;

    std::string id;  // the backend's; empty when it was made here
    int level = 1;
    int xp = 0;
    app::Observable<int> runes;
    int spellUnlockCounter = 0;
    int keys = 0;
    int elo = 0;
    int skillElo = 0;
    int highestReachedRank = 0;
    HeroSkinStorage skinStorage;
    EmoteStorage emoteStorage;

private:
    const CharacterDefinition* definition;
    std::unique_ptr<HeroSpellTree> spellTree;
};

// The player's heroes in the order of adding, at most one per character. All searches may end with null.
class HeroStorage {
public:
    Hero* ActiveHero() const { return activeHero.get(); }  // null before there is a hero
    const std::vector<std::shared_ptr<Hero>>& GetHeroes() const { return heroes; }
    int UnlockedHeroCount() const;
    Hero* GetHero(int characterId) const;
    Hero* GetHero(std::string_view id) const;
    Hero* GetUnlockedHero(int characterId) const;
    bool HasHero(int characterId) const { return GetHero(characterId); }
    bool HasHeroUnlocked(int characterId) const { return GetUnlockedHero(characterId); }
    bool HasHeroKeys() const;

    void SetActiveHero(Hero* hero);  // only an unlocked one of these
    void SetActiveHero(int characterId) { SetActiveHero(GetHero(characterId)); }
    void AddHero(std::shared_ptr<Hero> hero);  // the first one is active
    void SetHeroes(std::vector<std::shared_ptr<Hero>> newHeroes) { heroes = std::move(newHeroes); }
    void Reset();

private:
    std::vector<std::shared_ptr<Hero>> heroes;
    std::shared_ptr<Hero> activeHero;
};

class CharacterService : public core::IService {
public:
    // The place in the chain of the first area where it can be played, from 0 on.
    std::optional<int> GetAvailableAreaIndex(const CharacterDefinition& character) const;
};

class HeroUpdatedSignal : public engine::Signal<const Hero&> {};
class HeroLeveledUpSignal : public engine::Signal<const Hero&, int, int> {};  // the old level, the new one
class HeroUnlockedSignal : public engine::Signal<const Hero&> {};
class SkinUnlockedSignal : public engine::Signal<const HeroSkin&> {};
class SpellUnlockedSignal : public engine::Signal<const match::SpellVO&> {};
class EmoteUnlockedSignal : public engine::Signal<const EmoteDefinition&> {};
class NewHighestSkillRankReachedSignal : public engine::Signal<int, int, int> {};  // character id, old rank, new rank
class HideWinnerHeroSignal : public engine::Signal<> {};

}
