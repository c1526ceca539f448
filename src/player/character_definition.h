#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "app/context/definition.h"
#include "engine/draw/picture.h"

namespace quintara::match {
class SpellCategoryDefinition;
class SpellTreeDefinition;
}
namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::player {

class EmoteDefinition;
class Hero;
class SkinDefinition;

// Names and pictures. The names are text keys.
struct CharacterDetailsDefinition {
    static void Describe(engine::Description<CharacterDetailsDefinition>& d);

    std::string characterName, bossName, characterSubtitle, characterSex;
    engine::Sprite heroCellBackground;
    app::AssetReference emblemReference, spellbookInsignia, shopCoverReference, marketingArtReference,
        boosterPackReference;
};

class CharacterLevelDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<CharacterLevelDefinition>& d);

    int MaximalCharacterLevel() const { return static_cast<int>(requiredLevelXpAmount.size()) + 1; }
    int GetRequiredXp(int level) const;  // the experience for the next level; 0 outside the table

    std::vector<int> requiredLevelXpAmount;
    std::vector<int> minEloPerLevel;
};

class CharacterDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<CharacterDefinition>& d);

    int GetHealthPoints(float level) const;                                   // 20 % more with each level
    const SkinDefinition* GetSkin(int skinId, bool autoReturnDefault) const;  // includes the boss skin; may return null

    bool isDevCharacter = false;
    int sortingOrder = 0;
    CharacterDetailsDefinition details;
    const match::SpellTreeDefinition* spellTree = nullptr;
    int healthPoints = 1000;  // at level 1
    int runesToUnlock = 0;
    int unlockPriority = 0;
    int startElo = 0;
    int startEloBooster = 0;
    const CharacterLevelDefinition* levelDefinition = nullptr;
    bool isNpc = false;
    int startKeys = 5;
    const ui::AAudioProvider* hitAudio = nullptr;
    const SkinDefinition* defaultSkin = nullptr;
    std::vector<const SkinDefinition*> skins;  // without the default and the boss skin
    std::vector<const EmoteDefinition*> emotes;
    std::vector<const EmoteDefinition*> defaultEmoteDeck;
    const SkinDefinition* bossSkin = nullptr;
};

struct SpellTreeContentDefinition : app::ADefinition {
    static void Describe(engine::Description<SpellTreeContentDefinition>& d);

    float spellsPerLevel = 2;
    std::vector<const match::SpellCategoryDefinition*> startDeck, unlockableSlots;
};

class CharacterDatabase {
public:
    static void Describe(engine::Description<CharacterDatabase>& d);

    const CharacterDefinition* GetCharacter(int id) const;  // or null
    const std::vector<const CharacterDefinition*>& GetCharacters() const { return characters; }
    const CharacterDefinition* GetCharacterForSkin(const SkinDefinition& skin) const;  // null for boss skins
    void SetCharacterDefinitions(std::vector<const CharacterDefinition*> definitions);
    void UpdateCharacterSkinMap();

    // Creates the heroes of a new player: the unlocked one of the user set-up, and all others as locked heroes.
    std::vector<std::shared_ptr<Hero>> GenerateUnlockedCharacters() const;

    std::vector<const CharacterDefinition*> characters;

private:
    // Only for look-ups, because its order is not defined.
    std::map<const SkinDefinition*, const CharacterDefinition*> characterSkinMap;
};

}
