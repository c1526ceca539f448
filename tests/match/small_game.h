/*
 * Builds a small but complete game in memory and binds it, so that tests can play matches without
 * the real game data. Two JSON assets describe the mode and the sequence of the attack spells. The
 * constructor links the other definitions by pointers, from the bot to its hero, the spell tree
 * and the spells with their mana and category, and Mode() turns the JSON mode into one that can be
 * played. Several pointers lead to members of the object itself, so it has to stay where it is and
 * outlive their use.
 */
#pragma once

#include "engine/random.h"
#include "engine/test_assets.h"
#include "match/bots/bot_definitions.h"
#include "match/bots/bot_model.h"
#include "match/bots/bot_participants.h"
#include "match/classes.h"
#include "match/players/mana_definition.h"
#include "match/players/player_match_participant.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_entity.h"
#include "match/test_match.h"
#include "player/hero_skins.h"
#include "player/shared/match_categories.h"

namespace quintara::match {

// A game with one hero, who has four spells that do damage, and a mode with all that a match needs. Its bots cast
// whatever they find.
class SmallGame {
public:
    SmallGame() {
        // The classes have to be registered before Load can make objects of the "type" names in
        // the JSON.
        RegisterClasses();
        // The numbers keep a match short and simple. Thresholds of 10 and 20 make three levels, a
        // chain needs at least two cards, and the force [0, -1] pulls cards toward row 0. Sudden
        // death at tick 1500 comes 300 ticks before the draw at 1800.
        files.Write("mode.json", R"({"type": "GameModeDefinition", "id": 5, "modules": [
            {"type": "DefaultMatchModule"},
            {"type": "QntMatchSettingsModule"},
            {"type": "PvPMatchConditionModule"},
            {"type": "MatchTimerModule", "suddenDeathTick": 1500, "matchPhaseDrawTick": 1800},
            {"type": "DefaultMatchResultCreator"},
            {"type": "DefaultSpellSystemModuleDefinition", "durationDefinition": {"type": "SpellDurationDefinitions",
                "castSpeeds": {"Instant": 1, "Normal": 10}}},
            {"type": "DefaultManaSystemModule"},
            {"type": "MatchLevelModule", "levelingConfig": {"type": "MatchLevelingDefinition",
                "requiredLevelUpXp": [10, 20]}},
            {"type": "GameGridModule", "gridConfig": {"type": "MatchGridDefinition"}},
            {"type": "QntMatchInputModule", "ruleSet": {"type": "SpellChainRuleSetDefinition", "rules": [
                {"type": "SpellStartSpellChainRuleDefinition"}, {"type": "AdjacentEntrySpellChainRuleDefinition"},
                {"type": "ManaTypeSpellChainRuleDefinition"}, {"type": "OnGridSpellChainRuleDefinition"},
                {"type": "MinLengthSpellChainRuleDefinition", "minLength": 2}]}},
            {"type": "GridForceModule", "gridForce": [0, -1]},
            {"type": "WaveSpawnerModule", "provider": {"type": "PlayerWaveProviderDefinition"},
                "config": {"type": "WaveSpawnDefinition"}},
            {"type": "BotModule"},
            {"type": "DefaultMatchFinishModule"}]})");
        // The asset has to be written before the loop below loads it as "attack". Its one entry
        // runs on the cast and aims at the opponent, with a factor of 1 that leaves the power as
        // it is.
        files.Write("attack.json", R"({"type": "SpellSequenceDefinition", "effectEntries": [{"trigger": "OnCast",
            "targetSelector": {"type": "OpponentTargetSelectorDefinition"},
            "effectDefinition": {"type": "FactorDamageSpellEffectDefinition", "damageFactor": 1}}]})");
        category.level = 1;
        category.cardWaves = {1};
        category.cardWavePickRandomness = 1;
        tree.manaDropCycle = {&mana, &otherMana};
        // The spells get the ids 100 to 103. The first two belong to one mana and the last two to
        // the other, so both kinds in the drop cycle have spells. Each spell goes into the tree of
        // the hero and into the deck of the bot, which therefore hold the same cards.
        for (int i = 0; i < 4; ++i) {
            auto& spell = MakeDefinition<SpellDefinition>(100 + i);
            spell.basePower = 10;
            spell.category = &category;
            spell.manaType = i < 2 ? &mana : &otherMana;
            spell.sequence = &engine::The<engine::Assets>().Load<SpellSequenceDefinition>("attack");
            spell.spellChargeCalculation = &charge;
            spell.metaInfoProjectileCount = 1;
            tree.spells.push_back({.id = i, .spell = &spell, .spellUnlockLevel = 0});
            bot.deck.push_back(&spell);
        }
        hero.spellTree = &tree;
        hero.healthPoints = 200;
        hero.defaultSkin = &MakeDefinition<player::SkinDefinition>(70);
        bot.botCharacter = &hero;
        bot.handicap = &handicap;
        bots.arenaBots = {&bot};
        bots.arenaBotFallbackNames = {"Rook"};
        categories.matchCategoryDefinitions = {&matchCategory};
        matchCategory.botPowerLevel = 1;
        database.spellDatabase.spellCategories = {&category};
        database.characterDatabase.characters = {&hero};
        database.matchCategoryDatabase = &categories;
        database.botDatabase = &bots;
        // Binding comes last, when the database already points to its spells, characters, bots and
        // categories.
        BindGameAroundMatch(database);
    }

    // The mode takes its id, 5, from the JSON and is built as a bot match from the modules listed
    // there.
    std::shared_ptr<const GameMode> Mode() {
        const auto& definition = engine::The<engine::Assets>().Load<GameModeDefinition>("mode");
        return GameModeBuilder(definition.Id(), EMatchTypes::BotMatch).With(definition).Build();
    }

    TestAssets files;
    // The initializers run before the constructor's body, so all these definitions exist by then
    // and can be linked in any order.
    ManaDefinition& mana = MakeDefinition<ManaDefinition>(1);
    ManaDefinition& otherMana = MakeDefinition<ManaDefinition>(2);
    SpellCategoryDefinition& category = MakeDefinition<SpellCategoryDefinition>(3);
    SpellTreeDefinition& tree = MakeDefinition<SpellTreeDefinition>(4);
    // All four spells point to this one member, so a change to it affects each of them.
    SpellLengthSpellChargeCalculationDefinition charge;
    player::CharacterDefinition& hero = MakeDefinition<player::CharacterDefinition>(7);
    BotHandicapDefinition handicap;
    BotDefinition& bot = MakeDefinition<BotDefinition>(8);
    BotDatabase bots;
    player::MatchCategoryDefinition& matchCategory = MakeDefinition<player::MatchCategoryDefinition>(9);
    player::MatchCategoryDatabase categories;
    player::GameDatabase database;
};

}
