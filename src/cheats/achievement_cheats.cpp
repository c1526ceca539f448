/*
 * Registers the cheats that change or block player statistics, in two menu categories. Every cheat
 * here holds the same AchievementDebugger through a shared_ptr, so the debugger lives as long as
 * they do, and a type picked under "Set Stat" affects the others from then on. Until one is
 * picked, MatchWon is used.
 */
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "cheats/debug/achievement_debugger.h"
#include "engine/enum_names.h"

namespace quintara::cheats {

// All of these cheats use the statistic that "Set Stat" selects.
void RegisterAchievementCheats(GameCheater& cheater) {
    const auto debugger = std::make_shared<AchievementDebugger>(player::EPlayerStatTypes::MatchWon);
    const auto run = [debugger](std::string name, void (AchievementDebugger::*operation)() const) {
        return DelegatedCheat(std::move(name), [debugger, operation] { ((*debugger).*operation)(); });
    };
    // The 0 leaves the collected rewards as they are. With a score of 7 and 2 rewards collected,
    // "+10 (local)" leads to a score of 17 and still 2 rewards.
    const auto change = [debugger](std::string name, bool localOnly, int delta) {
        return DelegatedCheat(std::move(name), [=] { debugger->Change(localOnly, delta, 0); });
    };
    // Sets totals, so the 0 also clears the collected rewards: "Finish" asks for 10000 with none
    // collected.
    const auto set = [debugger](std::string name, bool localOnly, int counter) {
        return DelegatedCheat(std::move(name), [=] { debugger->Set(localOnly, counter, 0); });
    };
    cheater.RegisterCheats(CheatCategories::Achievements, player::EAccountLevels::DEVELOPER,
                           {
                               run("Force update", &AchievementDebugger::ForceUpdate),
                               run("Clear block", &AchievementDebugger::ForceUnblock),
                               run("Block type", &AchievementDebugger::BlockType),
                               run("Unblock type", &AchievementDebugger::UnblockType),
                               change("+1 (local)", true, 1),
                               change("+10 (local)", true, 10),
                               set("Finish (local)", true, 10000),
                               set("Reset (local)", true, 0),
                               change("+1 (Server)", false, 1),
                               change("+10 (Server)", false, 10),
                               set("Finish (Server)", false, 10000),
                               set("Reset (Server)", false, 0),
                           });

    // Holds one choice for each member that EnumMembers lists, so a statistic added to the enum
    // needs no change here.
    std::vector<Cheat> choices;
    for (const auto& [value, name] : engine::EnumMembers<player::EPlayerStatTypes>()) {
        choices.push_back(DelegatedCheat(std::string(name), [debugger, value] {
            debugger->SetStatType(static_cast<player::EPlayerStatTypes>(value));
        }));
    }
    cheater.RegisterCheats("Features/Achievements/Set Stat", player::EAccountLevels::DEVELOPER, std::move(choices));
}

}
