/*
 * Computes a hero's progress, turns heroes into byte records and back, and keeps the player's
 * collection with its active hero. Level, xp and rank follow the shared backend rules, so the
 * methods here only pass in the hero's values and take over the results. `Write` and `Read` form a
 * pair and have to agree on the fields and their order. The storage shares ownership of its heroes
 * and hands out plain pointers to them.
 */
#include "player/hero.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/spells/spell_tree.h"
#include "meta/shop/shop_content_service.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::player {

Hero::Hero(std::string id, const CharacterDefinition* definition)
    : Hero(std::move(id), definition, std::make_unique<HeroSpellTree>(definition->spellTree)) {}

// `skinStorage` receives `this` while `definition` and `spellTree` are still unset, because
// members are initialized in the order of their declaration. Its constructor may therefore keep
// the pointer, but not use the hero.
Hero::Hero(std::string id, const CharacterDefinition* definition, std::unique_ptr<HeroSpellTree> newSpellTree)
    : id(std::move(id)),
      runes(definition->details.characterName + "-Runes"),
      skinStorage(this, *definition),
      emoteStorage(definition->emotes, definition->defaultEmoteDeck, backend::rules::emoteSlotCount),
      definition(definition),
      spellTree(std::move(newSpellTree)) {
    // The tree is made before its hero exists, so the link back can only be set here. It must not
    // be null.
    spellTree->owner = this;
}

float Hero::GetLevelProgress() const {
    if (IsMaxLevel()) return 1;
    const int required = GetRequiredXpForLevelUp();
    // With 30 of 120 required xp, this gives 0.25. A requirement of 0 gives 0 instead of a
    // division by zero.
    return required > 0 ? static_cast<float>(xp) / static_cast<float>(required) : 0;
}

void Hero::AddXp(int addedXp) {
    const auto after = backend::rules::AddXp(*definition->levelDefinition, {level, xp}, addedXp);
    level = after.level;
    xp = after.xp;
}

float Hero::UnlockProgress() const {
    const int required = definition->runesToUnlock;
    // A hero that requires no runes counts as complete. The share is not capped: 30 runes of 20
    // give 1.5.
    return required >= 1 ? static_cast<float>(runes.Value()) / static_cast<float>(required) : 1;
}

int Hero::Rank() const { return backend::rules::Rank(Database(), elo); }
bool Hero::IsActive() const { return LocalUser().heroStorage.ActiveHero() == this; }
MapReward* Hero::RunningQuest() const { return LocalUser().GetRunningQuest(*this); }
bool Hero::IsAvailableInShop() const {
    return core::GlobalContext::GetService<meta::ShopContentService>()->IsHeroPurchasable(*definition);
}

void Hero::Write(engine::ByteWriter& bytes) const {
    // `Read` takes these values in the same order, with the spell tree last. The backend id,
    // `skillElo`, the emotes and the skin fragments are not part of the record.
    bytes(definition->Id(), ActiveSkin().Id(), level, xp, elo, highestReachedRank, runes.Value(), keys,
          spellUnlockCounter);
    spellTree->Write(bytes);
}

std::shared_ptr<Hero> Hero::Read(engine::ByteReader& bytes) {
    const CharacterDefinition* const character = Database().characterDatabase.GetCharacter(bytes.Read<int>());
    if (!character) core::Logger<Hero>().LogWarning("Character was deleted!");
    int skinId = 0, level = 0, xp = 0, elo = 0, highestRank = 0, runes = 0, keys = 0, spellUnlockCounter = 0;
    bytes(skinId, level, xp, elo, highestRank, runes, keys, spellUnlockCounter);
    auto spellTree = HeroSpellTree::Read(bytes);
    // Returning before the spell tree was read would leave the reader in the middle of the record,
    // and whatever follows would be misread.
    if (!character) return nullptr;
    if (!spellTree || *spellTree->SpellTreeDefinition() != *character->spellTree) {
        core::Logger<Hero>().LogError("Spell Tree was deleted or changed!");
        // Progress in a different tree can't be carried over, so the hero starts afresh at level
        // 1, and the level, xp, elo, runes and keys just read are dropped too.
        return std::make_shared<Hero>("", character);
    }
    const auto hero = std::make_shared<Hero>("", character, std::move(spellTree));
    hero->level = level;
    hero->xp = xp;
    hero->elo = elo;
    hero->highestReachedRank = highestRank;
    hero->keys = keys;
    hero->spellUnlockCounter = spellUnlockCounter;
    hero->runes.SetValue(runes);
    hero->skinStorage.SetActiveSkin(skinId);
    return hero;
}

int HeroStorage::UnlockedHeroCount() const {
    return static_cast<int>(std::ranges::count_if(heroes, [](const auto& hero) { return !hero->IsLocked(); }));
}

Hero* HeroStorage::GetHero(int characterId) const {
    const auto found = std::ranges::find(heroes, characterId, [](const auto& hero) { return hero->Definition().Id(); });
    return found == heroes.end() ? nullptr : found->get();
}

Hero* HeroStorage::GetHero(std::string_view id) const {
    const auto found = std::ranges::find(heroes, id, &Hero::id);
    return found == heroes.end() ? nullptr : found->get();
}

Hero* HeroStorage::GetUnlockedHero(int characterId) const {
    Hero* const hero = GetHero(characterId);
    return hero && !hero->IsLocked() ? hero : nullptr;
}

bool HeroStorage::HasHeroKeys() const {
    return std::ranges::any_of(heroes, [](const auto& hero) { return hero->keys > 0; });
}

void HeroStorage::SetActiveHero(Hero* hero) {
    // Searching by address also yields the shared pointer that `activeHero` needs. The search has
    // to come before `IsLocked`, because a null hero is not found and so never dereferenced.
    const auto found = std::ranges::find(heroes, hero, &std::shared_ptr<Hero>::get);
    if (found != heroes.end() && !hero->IsLocked()) activeHero = *found;
}

// The hero must not be null, as the getters dereference each entry. The first one becomes active
// even if it is locked, which `SetActiveHero` would refuse.
void HeroStorage::AddHero(std::shared_ptr<Hero> hero) {
    heroes.push_back(std::move(hero));
    if (!activeHero) activeHero = heroes.back();
}

void HeroStorage::Reset() {
    // The active hero is shared, so it would outlive the cleared list and keep `AddHero` from
    // choosing a new one.
    activeHero = nullptr;
    heroes.clear();
}

std::optional<int> CharacterService::GetAvailableAreaIndex(const CharacterDefinition& character) const {
    const int index = Database().GetCharacterAreaIndex(character.Id());
    // Index 0 is a valid area, so the result must be compared with `NoArea` and not tested for
    // zero.
    return index == GameDatabase::NoArea ? std::nullopt : std::optional(index);
}

}
