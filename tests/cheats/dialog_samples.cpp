/*
 * Registers sample views of the cheat dialog and the user modification dialog, with an optional
 * step before opening and one after it.
 */
#include "ui/dialog_samples.h"

#include "cheats/cheat_dialog.h"
#include "cheats/user_modification_dialog.h"
#include "engine/ui/input/button.h"
#include "player/game_state.h"

namespace quintara::cheats {
namespace {

// Works by its side effect on the local user's level and hands over no context of its own.
ui::ContextOf<CheatDialog> BecomeDeveloper() {
    player::LocalUser().account.accountLevel = player::EAccountLevels::DEVELOPER;
    return nullptr;
}

// Clicks the category button by its object name, which must exist in the dialog, to get from the
// first view to the heroes.
void ShowHeroes(CheatDialog& dialog) {
    const auto buttons = dialog.Object().GetAllBelow<engine::Button>();
    const auto isHeroes = [](const auto* button) { return button->Object().name == "Btn_Cat_Heroes"; };
    (*std::ranges::find_if(buttons, isHeroes))->OnClick();
}

const ui::DialogSamples cheatSamples = {
    ui::Sample<CheatDialog>("", BecomeDeveloper),
    ui::Sample<CheatDialog>("Heroes", BecomeDeveloper, ShowHeroes),
    ui::Sample<UserModificationDialog>(),
};

}
}
