/*
 * Collects the faults of authored modes, module collections and mode databases in one list, which
 * stays empty if none is found. CheckGameModes goes through the asset files, and Check picks its
 * tests by the dynamic type of the loaded asset. A mode is first built with GameModeBuilder, so
 * that the tests see its modules in their final order, with those of its collections included.
 */
#include "match/modes/check_game_modes.h"

#include <algorithm>
#include <set>

#include "engine/enum_names.h"
#include "engine/text.h"
#include "match/engine/spell_chain_rules.h"
#include "match/modes/basic_modules.h"
#include "match/modes/entry_modules.h"
#include "match/modes/match_rule_modules.h"
#include "match/modes/participant_modules.h"
#include "match/players/match_mana.h"

namespace quintara::match {

using engine::Format;

namespace {

using Faults = std::vector<std::string>;

// Spells, tokens and bots rely on these rules. Without the first, a chain could contain cards that are no longer on the
// grid.
constexpr std::string_view neededChainRules[] = {
    "OnGridSpellChainRuleDefinition",     "EnabledEntrySpellChainRuleDefinition",  "TokenSpellChainRuleDefinition",
    "SpellStartSpellChainRuleDefinition", "AdjacentEntrySpellChainRuleDefinition", "ManaTypeSpellChainRuleDefinition",
    "MinLengthSpellChainRuleDefinition"};

std::string_view ClassName(const engine::Living& object) { return engine::Classes::Of(object).name; }
// An empty list has no null entry and so passes.
bool HasNull(const auto& list) { return std::ranges::count(list, nullptr) > 0; }

// The match type is arbitrary here, because the checks look only at the modules. The builder
// leaves out null entries, so these have to be looked for in the definition itself. A cycle of
// base collections throws here instead of adding a fault.
std::shared_ptr<const GameMode> Build(const GameModeDefinition& definition) {
    return GameModeBuilder(definition.Id(), EMatchTypes::PvPMatch).With(definition).Build();
}

class Check {
public:
    Check(const engine::Asset& asset, Faults& faults) : asset(asset), faults(faults) {}

    void Run() {
        if (const auto* collection = dynamic_cast<const GameModuleCollectionDefinition*>(&asset)) {
            Expect(!HasNull(collection->gameModules), "has an empty entry");
        }
        if (const auto* definition = dynamic_cast<const GameModeDefinition*>(&asset)) {
            Expect(!HasNull(definition->moduleCollections) && !HasNull(definition->modules), "has an empty entry");
            const auto mode = Build(*definition);
            CheckRoles(*mode);
            CheckOrder(mode->GetGameModules());
            CheckEnd(*mode);
            CheckFields(*mode);
        }
        if (const auto* database = dynamic_cast<const GameModeDatabase*>(&asset)) CheckDatabase(*database);
    }

private:
    // Returns the condition, so that a caller can stop before it uses data that is missing.
    bool Expect(bool isMet, std::string_view what) {
        if (!isMet) faults.push_back(Format("{0}: {1}", asset.Path(), what));
        return isMet;
    }

    // Starting, playing and leaving a match needs these modules.
    void CheckRoles(const GameMode& mode) {
        // One module may play several of these roles.
        for (const GameModuleRole& role :
             {RoleOf<IMatchParticipantCreator>(), RoleOf<MatchLoaderModule>(), RoleOf<WaveSpawnerModule>(),
              RoleOf<IMatchResultCreator>(), RoleOf<IMatchFinishModule>()}) {
            const auto playsIt = [&](const auto& module) { return role.isPlayedBy(*module); };
            Expect(std::ranges::any_of(mode.GetGameModules(), playsIt), Format("has no {0}", role.name));
        }
    }

    // In a mode with the modules A, B and C, the needs of B are looked for in A only, so a role
    // that C plays counts as missing. The needs of A are looked for in all three.
    void CheckOrder(const GameModules& modules) {
        // The test for an empty list must come first, because front() needs an entry.
        Expect(!modules.empty() && dynamic_cast<const DefaultMatchModule*>(modules.front().get()),
               "DefaultMatchModule must be the first module");
        for (auto module = modules.begin(); module != modules.end(); ++module) {
            // Finds the first entry with the same pointer. In A, B, A the third entry finds the
            // first one and is reported. Two different modules of one class are no repetition.
            Expect(std::find(modules.begin(), module, *module) == module, Format("has {0} twice", ClassName(**module)));
            const bool isFirst = module == modules.begin();  // the first module may be required by all others
            for (const GameModuleRole& role : (*module)->RequiredGameModules()) {
                const auto playsIt = [&](const auto& other) { return role.isPlayedBy(*other); };
                Expect(std::any_of(modules.begin(), isFirst ? modules.end() : module, playsIt),
                       Format("{0} needs {1}{2}", ClassName(**module), role.name, isFirst ? "" : " before it"));
            }
        }
    }

    // Every match needs a last tick, so that it ends even if nobody plays. Only the tutorial waits forever.
    void CheckEnd(const GameMode& mode) {
        if (mode.GetGameModule<TutorialModule>()) return;
        Expect(!mode.GetGameModule<TutorialMatchConditionModule>(), "its conditions know no draw tick");
        const auto* timer = mode.GetGameModule<MatchTimerModule>();
        // Without a timer there is nothing to compare below, so the check ends here.
        if (!Expect(timer && timer->matchPhaseDrawTick >= 1, "needs a matchPhaseDrawTick")) return;
        // With a matchPhaseDrawTick of 100, a suddenDeathTick of 99 passes and one of 100 does
        // not. Values below 1 mean no sudden death and pass too.
        Expect(timer->suddenDeathTick < timer->matchPhaseDrawTick, "its suddenDeathTick comes too late");
    }

    // Both modules are optional here: their data is checked only in modes that have them.
    void CheckFields(const GameMode& mode) {
        if (const auto* levels = mode.GetGameModule<MatchLevelModule>()) {
            const auto isPositive = [](int xp) { return xp > 0; };
            // A levelingConfig without any levels passes, because all_of is true for an empty
            // list.
            Expect(levels->levelingConfig && std::ranges::all_of(levels->levelingConfig->requiredLevelUpXp, isPositive),
                   "needs a levelingConfig in which each level takes experience");
        }
        if (const auto* input = mode.GetGameModule<QntMatchInputModule>()) CheckChainRules(input->ruleSet);
    }

    void CheckChainRules(const SpellChainRuleSetDefinition* ruleSet) {
        // The loop below dereferences each rule, so a null among them must end the check.
        if (!Expect(ruleSet && !HasNull(ruleSet->rules), "needs a ruleSet without empty entries")) return;
        for (const std::string_view name : neededChainRules) {
            // Compares the name of the exact class, so a rule of a derived class does not count.
            const auto isIt = [name](const engine::Asset* rule) { return ClassName(*rule) == name; };
            Expect(std::ranges::any_of(ruleSet->rules, isIt), Format("its ruleSet has no {0}", name));
        }
    }

    void CheckDatabase(const GameModeDatabase& database) {
        const auto& modes = database.gameModeDefinitions;
        // The code below dereferences the listed modes.
        if (!Expect(!HasNull(modes) && !HasNull(database.gameModules), "has an empty entry")) return;
        const auto isListed = [&](const GameModeDefinition* mode) { return std::ranges::count(modes, mode) > 0; };
        // An unset mode fails as well, because the list has no null entries at this point.
        Expect(isListed(database.pvpGameMode) && isListed(database.friendGameMode) && isListed(database.clanGameMode) &&
                   isListed(database.bossGameMode),
               "needs a pvp, friend, clan and boss mode among its gameModeDefinitions");
        // Goes through the members of the enum, so a new match type is reported until it gets a
        // name.
        for (const auto& [number, name] : engine::EnumMembers<EMatchTypes>()) {
            Expect(!database.GetGameModeNameKey(static_cast<EMatchTypes>(number)).empty(),
                   Format("{0} has no name", name));
        }
        // Sudden death would leave the boss with one hit point, as if he had not been hurt.
        if (database.bossGameMode) {
            const auto* timer = Build(*database.bossGameMode)->GetGameModule<MatchTimerModule>();
            Expect(!timer || timer->suddenDeathTick < 1, "there is no sudden death against a boss");
        }
        std::set<int> ids{-1};  // -1 means "no id"
        for (const GameModeDefinition* mode : modes) {
            // insert() returns false for an id that is already in the set. With the ids 3, 5, 3
            // the last mode is reported, and so is any mode with the id -1.
            Expect(ids.insert(mode->Id()).second, Format("{0} needs an id of its own", mode->Path()));
            CheckModuleIds(database, *mode);
        }
    }

    void CheckModuleIds(const GameModeDatabase& database, const GameModeDefinition& definition) {
        const auto mode = Build(definition);
        for (const auto& module : mode->GetGameModules()) {
            // The lookup must return this very module. If two modules share an id, it can find
            // only one of them, and a replay would get the wrong one for the other.
            const bool isFound = module->Id() != -1 && database.GetModule(module->Id()) == module.get();
            Expect(isFound || !module->IsReplayable(),
                   Format("replays cannot find module {0} of {1}", module->Id(), definition.Path()));
        }
    }

    // Both are references, so the asset and the list must outlive the check.
    const engine::Asset& asset;
    Faults& faults;
};

}

std::vector<std::string> CheckGameModes() {
    Faults faults;
    auto& assets = engine::The<engine::Assets>();
    for (const std::string& file : assets.List()) {
        // Skips files without game modes or modules.
        if (assets.ReadFile(file).find("\"GameMod") == std::string::npos) continue;
        // LoadAny gets the path without its extension. Only the last dot counts, so "a.b.json"
        // becomes "a.b".
        Check(assets.LoadAny(file.substr(0, file.rfind('.'))), faults).Run();
    }
    return faults;
}

}
