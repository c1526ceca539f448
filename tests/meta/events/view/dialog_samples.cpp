/*
 * Offers the event dialogs in typical states as named samples, each with a game event built from
 * an authored definition. The samples hold functions rather than contexts, so the game database is
 * not needed until a sample is opened.
 */
#include "ui/dialog_samples.h"

#include "meta/events/view/event_dialog.h"
#include "meta/events/view/event_level_dialog.h"
#include "meta/events/view/event_sample.h"

namespace quintara::meta {
namespace {

// Of 30 and 50 points the first two levels are reached.
auto ForgeLevel(int level) {
    // Levels count from 0. Of 92 points, 30 + 50 fill levels 0 and 1 and the remaining 12 go to
    // level 2, so 1 is finished, 2 is under way and 4 is still locked.
    return [level] { return std::make_shared<EventLevelDialogContext>(SampleGameEvent(1, {.score = 92}), level); };
}

auto GameEventView(int definitionId, SerializedGameEventState progress, float secondsToRun = 100'000) {
    return [=] { return std::make_shared<EventDialogContext>(SampleGameEvent(definitionId, progress, secondsToRun)); };
}

const ui::DialogSamples eventViewSamples = {
    ui::Sample<EventDialog>("Unlimited", GameEventView(1, {.score = 92, .collectedRewards = {{0, 0}}})),
    ui::Sample<EventDialog>("Lives",
                            GameEventView(4, {.score = 12, .limitation = {{"lives", "1"}, {"nextLifeRegen", "3800"}}})),
    ui::Sample<EventDialog>("OverWithTeam", GameEventView(5, {.score = 9, .limitation = {{"tries", "4"}}}, 0)),
    ui::Sample<EventLevelDialog>("Finished", ForgeLevel(1)),
    ui::Sample<EventLevelDialog>("Upcoming", ForgeLevel(2)),
    ui::Sample<EventLevelDialog>("Locked", ForgeLevel(4)),
};

}
}
