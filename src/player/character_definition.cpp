/*
 * Answers questions about the character data: experience and health by level, a skin by id, a
 * character by id or by skin. The Describe methods hand the fields to the engine, while
 * CharacterDatabase holds the list of characters and a map from skin to character that is derived
 * from it. SetCharacterDefinitions replaces both together. Code that changes the list directly has
 * to call UpdateCharacterSkinMap afterwards, or GetCharacterForSkin answers from the old state.
 */
#include "player/character_definition.h"

#include <algorithm>
#include <cmath>

#include "app/context/find_by_id.h"
#include "engine/log.h"
#include "engine/ui/sprites.h"
#include "match/spells/spell_tree.h"
#include "player/emotes.h"
#include "player/game_database.h"
#include "player/hero.h"
#include "player/hero_skins.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::player {

void CharacterLevelDefinition::Describe(engine::Description<CharacterLevelDefinition>& d) {
    d.Base<ADefinition>()
        .Fields<&CharacterLevelDefinition::requiredLevelXpAmount, &CharacterLevelDefinition::minEloPerLevel>();
}

int CharacterLevelDefinition::GetRequiredXp(int level) const {
    // Entry 0 belongs to level 1. With 3 entries the maximal level is 4: levels 1 to 3 read
    // entries 0 to 2, and level 4 gives 0 because nothing follows it.
    return level >= 1 && level < MaximalCharacterLevel() ? requiredLevelXpAmount[level - 1] : 0;
}

void CharacterDefinition::Describe(engine::Description<CharacterDefinition>& d) {
    using D = CharacterDefinition;
    d.Base<ADefinition>()
        .Fields<&D::isDevCharacter, &D::sortingOrder, &D::details, &D::spellTree, &D::healthPoints, &D::runesToUnlock,
                &D::unlockPriority, &D::startElo, &D::startEloBooster, &D::levelDefinition, &D::isNpc, &D::startKeys,
                &D::hitAudio, &D::defaultSkin, &D::skins, &D::emotes, &D::defaultEmoteDeck, &D::bossSkin>();
}

// All devices must get the same result, so each step is rounded to single precision.
int CharacterDefinition::GetHealthPoints(float level) const {
    // Locked heroes have level 0. Without this line the exponent would be -1, and 1000 points
    // would shrink to 833.
    if (level <= 0) return healthPoints;
    // Level 1 gives the factor 1. At level 3 it is 1.2 * 1.2 = 1.44, so 1000 points become 1440.
    const float growth = static_cast<float>(std::pow(static_cast<double>(1.2f), static_cast<double>(level) - 1));
    constexpr float limit = 2147483520;  // the largest int that a float represents exactly
    // Converting a float beyond the range of int is undefined, so the limit has to apply before
    // the cast.
    return static_cast<int>(std::min(growth * static_cast<float>(healthPoints), limit));
}

const SkinDefinition* CharacterDefinition::GetSkin(int skinId, bool autoReturnDefault) const {
    for (const SkinDefinition* skin : {defaultSkin, bossSkin}) {
        if (skin && skin->Id() == skinId) return skin;
    }
    const SkinDefinition* const found = app::FindById(skins, skinId);
    return found || !autoReturnDefault ? found : defaultSkin;
}

void CharacterDatabase::Describe(engine::Description<CharacterDatabase>& d) {
    d.Fields<&CharacterDatabase::characters>();
}

const CharacterDefinition* CharacterDatabase::GetCharacter(int id) const { return app::FindById(characters, id); }

// The key is the skin's address, so a copy of a skin is not found.
const CharacterDefinition* CharacterDatabase::GetCharacterForSkin(const SkinDefinition& skin) const {
    const auto found = characterSkinMap.find(&skin);
    if (found != characterSkinMap.end()) return found->second;
    engine::Log::Error("Skin not known to CharacterDatabase: {0}", skin.skinName);
    return nullptr;
}

void CharacterDatabase::SetCharacterDefinitions(std::vector<const CharacterDefinition*> definitions) {
    characters = std::move(definitions);
    UpdateCharacterSkinMap();
}

void CharacterDatabase::UpdateCharacterSkinMap() {
    characterSkinMap.clear();
    for (const CharacterDefinition* character : characters) {
        // emplace keeps an existing entry, so a skin listed by two characters stays with the
        // first.
        for (const SkinDefinition* skin : character->skins) characterSkinMap.emplace(skin, character);
        characterSkinMap.emplace(character->defaultSkin, character);
    }
}

// Needs a userSetup with a startHero. That hero comes first in the result and is not tested for
// isNpc or isDevCharacter.
std::vector<std::shared_ptr<Hero>> CharacterDatabase::GenerateUnlockedCharacters() const {
    const auto& userSetup = *Database().userSetup;
    std::vector<std::shared_ptr<Hero>> heroes{std::make_shared<Hero>("StartHero", userSetup.startHero)};
    for (const CharacterDefinition* character : characters) {
        if (character->isNpc || character->isDevCharacter || *character == *userSetup.startHero) continue;
        heroes.push_back(std::make_shared<Hero>("", character));
        heroes.back()->level = 0;
    }
    return heroes;
}

void CharacterDetailsDefinition::Describe(engine::Description<CharacterDetailsDefinition>& d) {
    using D = CharacterDetailsDefinition;
    d.Fields<&D::characterName, &D::bossName, &D::characterSubtitle, &D::characterSex, &D::heroCellBackground,
             &D::emblemReference, &D::spellbookInsignia, &D::shopCoverReference, &D::marketingArtReference,
             &D::boosterPackReference>();
}

void SpellTreeContentDefinition::Describe(engine::Description<SpellTreeContentDefinition>& d) {
    using D = SpellTreeContentDefinition;
    d.Base<ADefinition>().Fields<&D::spellsPerLevel, &D::startDeck, &D::unlockableSlots>();
}

}
