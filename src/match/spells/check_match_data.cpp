#include "match/spells/check_match_data.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/text.h"
#include "match/bots/bot_reaction.h"
#include "match/bots/contracts/bot_definitions.h"
#include "match/players/contracts/mana_definition.h"
#include "match/spells/contracts/spell_chain_info.h"
#include "match/spells/contracts/spell_entity.h"
#include "match/spells/contracts/spell_tree.h"
#include "match/spells/contracts/token_match_definition.h"
#include "player/contracts/game_database.h"
#include "pvp/contracts/match_categories.h"

namespace quintara::match {

using engine::Format;
using engine::JsonValue;

namespace {

using Faults = std::vector<std::string>;

// Records that would do nothing, or harm the match, without one of these fields.
const std::multimap<std::string_view, std::vector<std::string_view>> neededFields = {
    {"SequenceSpellEffectDefinition", {"effects"}},
    {"ChanceBasedSpellEffectDefinition", {"followupEffectDefinition"}},
    {"ExecuteOnceSpellEffectDefinition", {"successEffect"}},
    {"SpellLengthBasedSpellEffectDefinition", {"successSpell"}},
    {"ResultSwitchSpellEffectDefinition", {"sourceEffect"}},
    {"ValidateOnLevelUpSpellEffectDefinition", {"target"}},
    {"ActiveSpellEffectDefinition", {"tickEffect"}},
    {"SpellBasedActiveSpellEffectDefinition", {"tickEffect"}},
    {"ActiveTickSpellEffectDefinition", {"tickEffect"}},
    {"RepeatedSpellEffectDefinition", {"repeatCount"}},
    {"MultipleProjectileSpellEffectDefinition", {"projectileCount"}},
    {"EffectPerChainEntrySpellEffectDefinition", {"executionPerEntry"}},
    {"CheckSpellPowerModifierSpellEffectDefinition", {"modifier"}},
    {"SpawnManaCardSpellEffectDefinition", {"manaDefinitions"}},
    {"SpawnManaAtRandomCoordinateSpellEffectDefinition", {"spawnManaTypes"}},
    {"SpawnSpellSpellEffectDefinition", {"spell"}},
    {"SpawnSpellAtRandomCoordinateSpellEffectDefinition", {"spell"}},
    {"SpawnTokenSpellEffectDefinition", {"tokenToSpawn"}},
    {"SpawnTokenAtRandomCoordinateSpellEffectDefinition", {"token"}},
    {"DestroyAndSpawnManaSpellEffectDefinition", {"spawnManaTypes"}},
    {"ReplaceManaWithTokenSpellEffectDefinition", {"tokens"}},
    {"ReplaceTokenWithManaSpellEffectDefinition", {"replacementManaDefinitions"}},
    {"ReplaceTokenWithTokenSpellEffectDefinition", {"targetToken"}},
    {"RespawnGridEntrySpellEffectDefinition", {"includeMana", "includeSpells", "includeTokens"}},
    {"CloneEntrySpellEffectDefinition", {"includeMana", "includeSpells", "includeTokens", "metaGroups"}},
    {"RepeatedSpellEffectDefinition", {"effect"}},
    {"EffectPerChainEntrySpellEffectDefinition", {"effect"}},
    {"CapSpellPowerModifierDefinition", {"totalSpellPowerCap"}},
    {"HpRemainingSpellPowerModifierDefinition", {"powerMultiplier"}},
    {"ChiTokenEffectDefinition", {"divisor"}},
    {"LightCrystalTokenEffectDefinition", {"levelCap"}},
    {"BuffManaTypeTokenEffectDefinition", {"modifierId"}},
    {"DisableManaTypeTokenEffectDefinition", {"modifierId"}}};
// These may be left out, but not be 0.
const std::map<std::string_view, std::string_view> divisors = {
    {"DivideSpellPowerTokenEffectDefinition", "divisor"},
    {"EnhancedSpellPowerModificationTokenEffectDefinition", "divisor"},
    {"ClearRandomCoordinateSpellEffectDefinition", "count"}};

bool IsGiven(const std::optional<JsonValue>& value) {
    if (!value || value->IsNull()) return false;
    if (value->IsArray()) return value->Size() > 0;
    if (value->IsBool()) return value->Bool();
    return value->IsText() || value->IsObject() || value->Number() >= 1;
}

void CheckRecord(const JsonValue& json, const std::string& file, Faults& faults) {
    if (json.IsArray() || json.IsObject()) {
        for (std::size_t i = 0; i < json.Size(); ++i) CheckRecord(json[i], file, faults);
    }
    if (!json.IsObject()) return;
    const auto type = json.Find("type");
    if (!type || !type->IsText()) return;
    const auto complain = [&](std::string_view what) {
        faults.push_back(Format("{0}: {1}: {2} needs {3}", file, json.Place(), type->Text(), what));
    };
    const auto isGiven = [&](std::string_view field) { return IsGiven(json.Find(field)); };
    const auto rules = neededFields.equal_range(type->Text());
    for (auto rule = rules.first; rule != rules.second; ++rule) {
        if (std::ranges::none_of(rule->second, isGiven)) complain(rule->second.front());
    }
    const auto divisor = divisors.find(type->Text());
    if (divisor == divisors.end()) return;
    const auto value = json.Find(divisor->second);
    if (value && !IsGiven(value)) complain(Format("a {0} of at least 1", divisor->second));
}

class DatabaseCheck {
public:
    DatabaseCheck(const player::GameDatabase& database, Faults& faults) : database(database), faults(faults) {}

    void Run() {
        CheckIds("spells", database.spellDatabase.spells);
        CheckIds("tokens", database.spellDatabase.tokens);
        CheckIds("mana types", database.spellDatabase.manaDefinitions);
        CheckIds("categories", database.spellDatabase.spellCategories);
        CheckIds("heroes", database.characterDatabase.characters);
        CheckIds("bots", database.botDatabase->arenaBots);
        CheckCategories();
        for (const auto* spell : database.spellDatabase.spells) CheckSpell(*spell);
        for (const auto* token : database.spellDatabase.tokens) CheckToken(*token);
        for (const auto* hero : database.characterDatabase.characters) CheckHero(*hero);
        for (const auto* bot : database.botDatabase->arenaBots) CheckBot(*bot);
        Expect(!database.botDatabase->arenaBotFallbackNames.empty(), database, "bots need names");
        CheckRanks();
    }

private:
    void Expect(bool isMet, const engine::Asset& asset, std::string_view what) {
        if (!isMet) faults.push_back(Format("{0}: {1}", asset.Path(), what));
    }

    template<class T> void CheckIds(std::string_view what, const std::vector<const T*>& definitions) {
        std::set<int> ids{-1};  // that of what has none
        for (const T* definition : definitions) {
            Expect(ids.insert(definition->Id()).second, *definition, Format("its id is not its own among {0}", what));
        }
    }

    void CheckCategories() {
        int level = 0;
        for (const auto* category : database.spellDatabase.spellCategories) {
            Expect(category->level == ++level, *category, "the levels of categories are 1, 2, 3 ...");
            Expect(!category->cardWaves.empty() && category->cardWavePickRandomness >= 1, *category,
                   "needs cardWaves and a cardWavePickRandomness");
            Expect(std::ranges::all_of(category->upgradeCosts, [](const auto& cost) { return cost.spellPoints >= 1; }),
                   *category, "an upgrade costs at least one spell point");
        }
    }

    void CheckSpell(const SpellDefinition& spell) {
        Expect(spell.category && spell.manaType && spell.description && spell.spellChargeCalculation, spell,
               "needs a category, manaType, description and spellChargeCalculation");
        Expect(spell.spellChainInfo && !spell.spellChainInfo->values.empty(), spell, "needs a value to show");
        Expect(spell.startLevel >= 1, spell, "startLevel is at least 1");
        Expect(spell.sequence && !spell.sequence->effectEntries.empty(), spell, "does nothing");
        if (!spell.sequence) return;
        for (const auto& entry : spell.sequence->effectEntries) {
            Expect(entry.effectDefinition && entry.targetSelector, spell,
                   "each entry needs an effectDefinition and a targetSelector");
        }
    }

    void CheckToken(const TokenDefinition& token) {
        Expect(token.matchDefinition && token.matchDefinition->effectDefinition, token, "needs an effectDefinition");
        Expect(token.manaType, token, "needs a manaType");
        Expect(token.description.details, token, "needs details");
    }

    void CheckHero(const player::CharacterDefinition& hero) {
        Expect(hero.defaultSkin && hero.bossSkin && hero.levelDefinition, hero,
               "needs a defaultSkin, a bossSkin and a levelDefinition");
        if (!hero.spellTree) return Expect(false, hero, "needs a spellTree");
        const SpellTreeDefinition& tree = *hero.spellTree;
        Expect(database.spellTreeDatabase->GetSpellTreeById(tree.Id()) == &tree, tree, "is not in the database");
        Expect(!tree.GetUsedManaTypes().empty(), tree, "manaDropCycle needs a mana type");

        std::vector<const SpellCategoryDefinition*> deck;  // the categories of its slots
        for (const auto& rule : tree.DeckRules()) deck.insert(deck.end(), rule.count, rule.category);
        std::set<int> filled;
        for (const SpellTreeSpell& slot : tree.spells) {
            Expect(slotIds.insert(slot.id).second, tree, Format("slot {0} is there twice", slot.id));
            if (!slot.spell) {
                Expect(false, tree, Format("slot {0} has no spell", slot.id));
                continue;
            }
            const SpellDefinition& spell = *slot.spell;
            Expect(std::ranges::count(database.spellDatabase.spells, &spell) == 1, spell, "is not in the database");
            Expect(tree.HasManaType(spell.manaType), spell, "its hero never gets that mana");
            Expect(spell.metaInfoSecondaryValue > 0 || spell.metaInfoProjectileCount > 0, spell,
                   "bots think that it is worth nothing");
            const int place = slot.defaultSlotIndex;
            if (place < 0) continue;
            Expect(place < static_cast<int>(deck.size()) && deck[place] == spell.category, spell,
                   "does not fit into its slot of the default deck");
            Expect(filled.insert(place).second && slot.spellUnlockLevel >= 0, spell, "cannot be in the default deck");
        }
        Expect(filled.size() == deck.size(), tree, "the default deck has empty slots");
    }

    void CheckBot(const BotDefinition& bot) {
        Expect(bot.botCharacter && bot.handicap, bot, "needs a BotCharacter and a Handicap");
        Expect(std::ranges::any_of(bot.reactions, [](const auto* reaction) { return !reaction->spells.empty(); }), bot,
               "no reaction casts a spell");
        if (!bot.botCharacter || !bot.botCharacter->spellTree) return;
        for (const SpellDefinition* spell : bot.deck) {
            Expect(bot.botCharacter->spellTree->HasSpell(*spell), bot,
                   Format("its hero has no spell {0}", spell->Path()));
        }
    }

    void CheckRanks() {
        const auto& ranks = database.matchCategoryDatabase->matchCategoryDefinitions;
        Expect(!ranks.empty() && std::ranges::is_sorted(ranks, {}, [](const auto* rank) { return rank->minElo; }),
               *database.matchCategoryDatabase, "needs ranks by rising minElo");
        Expect(std::ranges::any_of(ranks, [](const auto* rank) { return rank->botPowerLevel <= 2.9f; }),
               *database.matchCategoryDatabase, "needs a rank whose bots a beginner can beat");
    }

    const player::GameDatabase& database;
    Faults& faults;
    std::set<int> slotIds;  // of all trees: players' records hold nothing else
};

}

std::vector<std::string> CheckMatchData() {
    Faults faults;
    auto& assets = engine::The<engine::Assets>();
    for (const std::string& file : assets.List()) {
        const engine::JsonDocument document(file, assets.ReadFile(file));
        CheckRecord(document.Root(), file, faults);
        const auto type = document.Root().Find("type");
        if (!type || type->Text() != "GameDatabase") continue;
        DatabaseCheck(assets.Load<player::GameDatabase>(file.substr(0, file.rfind('.'))), faults).Run();
    }
    return faults;
}

}
