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

// A character in the player's collection. Characters that he doesn't own are included, with level 0. Skins and spells
// refer to their hero, so a `Hero` is never copied.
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
    void AddXp(int addedXp);         // gains at most one level, and raises no signal
    int HealthPoints() const { return definition->GetHealthPoints(level); }
    float UnlockProgress() const;  // the share of the required runes
    int Rank() const;              // depends on `elo`

    bool IsActive() const;            // whether it is the player's active hero
    MapReward* RunningQuest() const;  // or null
    bool IsAvailableInShop() const;

    // Returns null if the character has been removed from the game. The record is read in any case.
    static std::shared_ptr<Hero> Read(engine::ByteReader& bytes);
    void Write(engine::ByteWriter& bytes) const;

    std::string id;  // assigned by the backend; empty for local heroes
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

// The player's heroes in the order of adding, at most one per character. Getters return null if there is no such hero.
class HeroStorage {
public:
    Hero* ActiveHero() const { return activeHero.get(); }  // null if there are no heroes
    const std::vector<std::shared_ptr<Hero>>& GetHeroes() const { return heroes; }
    int UnlockedHeroCount() const;
    Hero* GetHero(int characterId) const;
    Hero* GetHero(std::string_view id) const;
    Hero* GetUnlockedHero(int characterId) const;
    bool HasHero(int characterId) const { return GetHero(characterId); }
    bool HasHeroUnlocked(int characterId) const { return GetUnlockedHero(characterId); }
    bool HasHeroKeys() const;

    void SetActiveHero(Hero* hero);  // ignores locked heroes and those that are not in this storage
    void SetActiveHero(int characterId) { SetActiveHero(GetHero(characterId)); }
    void AddHero(std::shared_ptr<Hero> hero);  // the first one becomes active
    void SetHeroes(std::vector<std::shared_ptr<Hero>> newHeroes) { heroes = std::move(newHeroes); }
    void Reset();

private:
    std::vector<std::shared_ptr<Hero>> heroes;
    std::shared_ptr<Hero> activeHero;
};

class CharacterService : public core::IService {
public:
    // The index of the first area in which the character can be played, starting with 0.
    std::optional<int> GetAvailableAreaIndex(const CharacterDefinition& character) const;
};

class HeroUpdatedSignal : public engine::Signal<const Hero&> {};
class HeroLeveledUpSignal : public engine::Signal<const Hero&, int, int> {};  // old level, new level
class HeroUnlockedSignal : public engine::Signal<const Hero&> {};
class SkinUnlockedSignal : public engine::Signal<const HeroSkin&> {};
class SpellUnlockedSignal : public engine::Signal<const match::SpellVO&> {};
class EmoteUnlockedSignal : public engine::Signal<const EmoteDefinition&> {};
class NewHighestSkillRankReachedSignal : public engine::Signal<int, int, int> {};  // character id, old rank, new rank
class HideWinnerHeroSignal : public engine::Signal<> {};

}
