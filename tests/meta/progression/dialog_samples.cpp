#include "ui/dialog_samples.h"

#include "meta/profile/sample_profile.h"
#include "meta/progression/achievement_test_dialog.h"
#include "meta/progression/achievements_dialog.h"
#include "meta/progression/area_unlock_dialog.h"

namespace quintara::meta {
namespace {

auto AreaAt(int index) {
    return [index] {
        const player::AreaDefinition* area = player::Database().firstArea;
        while (area->areaIndex < index) area = area->nextArea;
        return std::make_shared<AreaUnlockDialogContext>(area->Id());
    };
}

const ui::DialogSamples progressionSamples = {
    ui::Sample<AchievementsDialog>("", [] { return MakeSampleUser(), nullptr; }),
    ui::Sample<AchievementTestDialog>(),
    ui::Sample<AreaUnlockDialog>("Second", AreaAt(1)),
    ui::Sample<AreaUnlockDialog>("Third", AreaAt(2)),
    ui::Sample<AreaUnlockDialog>("Fourth", AreaAt(3)),
    ui::Sample<AreaUnlockDialog>("Fifth", AreaAt(4)),
};

}
}
