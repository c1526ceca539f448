/*
 * Registers cheats that unlock or change heroes, skins, spells and emotes. The general ones come
 * first and are open to testers, while those for a single hero, skin or emote are generated from
 * the game database and need a developer account. Hero and skin names are localized when the
 * cheats are registered, so the categories keep the language of that moment.
 */
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "player/game_database.h"
#include "player/hero_skins.h"
#include "ui/localization/localized_text.h"

namespace quintara::cheats {

using player::EAccountLevels;

static void RegisterCheatsOf(GameCheater& cheater, const player::CharacterDefinition& hero) {
    // The localized name becomes a part of the path, so a hero called "Mira" gets the category
    // "Heroes/Mira". A slash in a name would split it into two levels.
    const std::string path =
        std::string(CheatCategories::Heroes) + '/' + ui::LocalizedText(hero.details.characterName).Localize();
    const int id = hero.Id();
    // The rank entries share one call and pass a relative step, from -10 to 10.
    cheater.RegisterCheats(path, EAccountLevels::DEVELOPER,
                           {
                               SimpleBackendCheat("Unlock", "unlockHero", {id}),
                               SimpleBackendCheat("Unlock Progress", "getRunes", {id, 1}),
                               SimpleBackendCheat("Unlock spells", "unlockSpellsForHero", {id}),
                               SimpleBackendCheat("Get Spells points", "getSpellPoints", {id}),
                               SimpleBackendCheat("Clear keys", "clearKeys", {id}),
                               SimpleBackendCheat("Level Up", "levelUpHero", {id}),
                               SimpleBackendCheat("Max level", "maxHeroLevel", {id}),
                               SimpleBackendCheat("Rank Up", "changeHeroRank", {id, 1}),
                               SimpleBackendCheat("Rank up x10", "changeHeroRank", {id, 10}),
                               SimpleBackendCheat("Rank down", "changeHeroRank", {id, -1}),
                               SimpleBackendCheat("Rank down x10", "changeHeroRank", {id, -10}),
                           });
    // Registering skin by skin is fine, since the "Skins" category is created by the first and
    // found again by the others. A hero without skins gets no such category.
    for (const player::SkinDefinition* skin : hero.skins) {
        const std::string name = ui::LocalizedText(skin->skinName).Localize();
        cheater.RegisterCheats(path + "/Skins", EAccountLevels::DEVELOPER,
                               {SimpleBackendCheat(name, "unlockSkin", {id, skin->Id()})});
    }
}

// Turns "a/b/Wave.asset" into "Wave.asset". Without a slash rfind returns npos, which wraps to 0
// when 1 is added, so the whole path is kept.
static std::string FileName(const engine::Asset& asset) { return asset.Path().substr(asset.Path().rfind('/') + 1); }

void RegisterHeroCheats(GameCheater& cheater) {
    cheater.RegisterCheats(CheatCategories::Heroes, EAccountLevels::TESTER,
                           {
                               SimpleBackendCheat("Unlock all heroes", "unlockHeroes"),
                               SimpleBackendCheat("Unlock all spells", "unlockSpells"),
                               SimpleBackendCheat("Unlock all skins", "unlockAllSkins"),
                               SimpleBackendCheat("Unlock all emotes", "unlockEmotes"),
                               SimpleBackendCheat("Clear all keys", "clearKeys"),
                           });
    for (const player::CharacterDefinition* hero : player::Database().characterDatabase.characters) {
        // Only playable heroes get a category, so NPCs and development characters are left out.
        if (!hero->isNpc && !hero->isDevCharacter) RegisterCheatsOf(cheater, *hero);
    }
    // Uses the same call as "Unlock all emotes", narrowed to one emote by its id.
    for (const player::EmoteDefinition* emote : player::Database().emoteDatabase.emotes) {
        cheater.RegisterCheats(CheatCategories::Emotes, EAccountLevels::DEVELOPER,
                               {SimpleBackendCheat(FileName(*emote), "unlockEmotes", {emote->Id()})});
    }
}

}
