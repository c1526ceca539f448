/*
 * Lists the local player's achievements and moves the list to the type given in the dialog's
 * context, both on opening and when the context changes while the dialog is open.
 */
#include "meta/achievements/achievements_dialog.h"

#include "meta/profile/player_stat_list_widget.h"
#include "player/game_state.h"
#include "player/player_profile.h"

namespace quintara::meta {

void AchievementsDialog::Describe(engine::Description<AchievementsDialog>& d) {
    d.Base<ADialog>().Fields<&AchievementsDialog::listWidget>();
}

void AchievementsDialog::InitializeView() { currencyBar = {.isVisible = true}; }

void AchievementsDialog::OnContextChanged() {
    // Before the opening the list may not have its entries yet, and OnOpen applies the focus after
    // setting them.
    if (IsOpen()) ApplyFocus();
}

void AchievementsDialog::OnOpen() {
    listWidget->SetEntries(player::LocalUser().publicProfile->GetAchievements());
    ApplyFocus();
}

void AchievementsDialog::OnClose() { listWidget->Scroller().ScrollToTop({}); }

void AchievementsDialog::ApplyFocus() {
    if (const auto* const shown = GetContext<Context>()) listWidget->Focus(shown->focusedType, {});
}

}
