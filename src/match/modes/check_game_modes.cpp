#include "match/modes/check_game_modes.h"

#include <algorithm>
#include <map>

#include "engine/text.h"
#include "match/modes/basic_modules.h"
#include "match/modes/contracts/game_mode.h"

namespace quintara::match {

using engine::Format;

static void CheckMode(const GameModeDefinition& definition, std::vector<std::string>& faults) {
    const auto mode = GameModeBuilder(definition.Id(), EMatchTypes::PvPMatch).With(definition).Build();
    const GameModules& modules = mode->GetGameModules();
    const auto complain = [&](const std::string& what) { faults.push_back(definition.Path() + ": " + what); };
    if (modules.empty() || !dynamic_cast<const DefaultMatchModule*>(modules.front().get())) {
        complain("DefaultMatchModule must be the first module");
    }
    if (!mode->GetGameModule<IMatchResultCreator>()) complain("has no IMatchResultCreator");
    for (auto module = modules.begin(); module != modules.end(); ++module) {
        const bool isFirst = module == modules.begin();  // all others may follow it
        for (const GameModuleRole& role : (*module)->RequiredGameModules()) {
            const bool isThere = std::any_of(modules.begin(), isFirst ? modules.end() : module,
                                             [&](const auto& other) { return role.isPlayedBy(*other); });
            if (isThere) continue;
            complain(
                Format("{0} needs {1}{2}", engine::Classes::Of(**module).name, role.name, isFirst ? "" : " before it"));
        }
    }
}

static void CheckIds(const GameModeDatabase& database, std::vector<std::string>& faults) {
    std::map<int, int> count;
    for (const auto* module : database.gameModules) ++count[module->Id()];
    for (const auto* definition : database.gameModeDefinitions) {
        const auto mode = GameModeBuilder(definition->Id(), EMatchTypes::PvPMatch).With(*definition).Build();
        for (const auto& module : mode->GetGameModules()) {
            if (!module->IsReplayable() || (module->Id() != -1 && count[module->Id()] == 1)) continue;
            faults.push_back(Format("{0}: replays cannot find module {1} of {2}", database.Path(), module->Id(),
                                    definition->Path()));
        }
    }
}

std::vector<std::string> CheckGameModes() {
    std::vector<std::string> faults;
    auto& assets = engine::The<engine::Assets>();
    for (const std::string& file : assets.List()) {
        const std::string text = assets.ReadFile(file);
        if (text.find("\"GameModeDefinition\"") == text.npos && text.find("\"GameModeDatabase\"") == text.npos)
            continue;
        const engine::Asset& asset = assets.LoadAny(file.substr(0, file.rfind('.')));
        if (const auto* mode = dynamic_cast<const GameModeDefinition*>(&asset)) CheckMode(*mode, faults);
        if (const auto* database = dynamic_cast<const GameModeDatabase*>(&asset)) CheckIds(*database, faults);
    }
    return faults;
}

}
