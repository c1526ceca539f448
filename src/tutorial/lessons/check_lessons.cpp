/*
 * Loads the game database and the menu controller's template, and gathers a text for each fault it
 * finds in the lessons. StagesOf picks the stage ids out of the lesson types it knows, and
 * CheckLessons looks them up in the database. The check goes on after a fault, so one call can
 * report several.
 */
#include "tutorial/lessons/check_lessons.h"

#include <set>

#include "engine/assets.h"
#include "engine/scene_object.h"
#include "engine/text.h"
#include "player/game_database.h"
#include "tutorial/lessons/main_menu_async_tutorial_heroes.h"
#include "tutorial/lessons/main_menu_async_tutorial_matches.h"
#include "tutorial/lessons/main_menu_async_tutorial_stages.h"
#include "tutorial/menu_tutorial_controller.h"

namespace quintara::tutorial {

using Lesson = AMainMenuTutorialSequenceDefinition;

// The ids of the stages that a lesson waits for; 0 stands for none.
static std::vector<int> StagesOf(const Lesson& lesson) {
    if (const auto* const at = dynamic_cast<const MainMenuAsyncTutorialStageDialog*>(&lesson)) return {at->stage};
    if (const auto* const range = dynamic_cast<const MainMenuAsyncTutorialStageRangeDialog*>(&lesson))
        return {range->startStage, range->endStage};
    if (const auto* const hero = dynamic_cast<const MainMenuAsyncTutorialHeroProgress*>(&lesson))
        return {hero->minStage, hero->maxStage};
    if (const auto* const bonus = dynamic_cast<const MainMenuAsyncTutorialNoVPMultiplier*>(&lesson))
        return {bonus->blockStageDefinition};
    // Other kinds of lessons give no stage here, so only their id is checked.
    return {};
}

std::vector<std::string> CheckLessons() {
    auto& assets = engine::The<engine::Assets>();
    const auto& database = assets.Load<player::GameDatabase>("database");
    const auto* const controller = assets.LoadTemplate("tutorial/menu_controller").Get<MenuTutorialController>();

    std::vector<std::string> faults;
    std::set<int> ids;
    for (const Lesson* lesson : controller->Lessons()) {
        // insert() fails for an id already in the set, so with the ids 3, 5, 3 only the last
        // lesson is reported.
        if (lesson->Id() <= 0 || !ids.insert(lesson->Id()).second)
            faults.push_back(engine::Format("{0}.json: a lesson needs an id of its own, above 0", lesson->Path()));
        for (const int stage : StagesOf(*lesson)) {
            // For a range from 0 to 40, only 40 is looked up.
            if (stage && !database.GetStageDefinition(stage))
                faults.push_back(engine::Format("{0}.json: there is no stage {1}", lesson->Path(), stage));
        }
    }
    return faults;
}

}
