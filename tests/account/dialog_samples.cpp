/*
 * Registers sample contexts for the dialog that offers a saved game: an ordinary one, and one
 * whose name is long and contains markup.
 */
#include "ui/dialog_samples.h"

#include "account/progression_save_dialog.h"
#include "player/game_database.h"

namespace quintara::account {
namespace {

std::shared_ptr<ProgressionSaveDialogContext> SampleSave(const char* name, ECloudServices service) {
    const player::CloudData game{"id", name, engine::DateTime::FromParts(2026, 9, 24, 18, 45), 12'500,
                                 player::Database().firstArea->nextArea->Id()};
    return std::make_shared<ProgressionSaveDialogContext>(game, service, nullptr);
}

// The functions put off the making of a context until a sample is wanted, because SampleSave reads
// the game database.
const ui::DialogSamples accountSamples = {
    ui::Sample<ProgressionSaveDialog>("", [] { return SampleSave("Wilhelmina", ECloudServices::GooglePlay); }),
    ui::Sample<ProgressionSaveDialog>(
        "LongName", [] { return SampleSave("Wilhelmina <b>Wunderwald</b> W", ECloudServices::Facebook); }),
};

}
}
