/*
 * Offers to rate now or later and reports the choice through the callback of its context. The
 * later button merely closes the dialog, and the negative answer then comes from OnClose.
 */
#include "meta/settings/game_rating_dialog.h"

#include "app/services/url_constants.h"
#include "core/logging/log_manager.h"
#include "meta/widgets/buttons.h"
#include "sdk/store.h"

namespace quintara::meta {

void GameRatingDialog::Describe(engine::Description<GameRatingDialog>& d) {
    d.Base<ADialog>().Fields<&GameRatingDialog::rateButton, &GameRatingDialog::rateLaterButton>();
}

void GameRatingDialog::InitializeView() {
    rateButton->SetLabel(ui::LocalizedText("button_rate_ratingDialog"));
    rateButton->AddListener(engine::Bind<&GameRatingDialog::OnRateGame>(this));
    rateLaterButton->SetLabel(ui::LocalizedText("button_rateLater_ratingDialog"));
    rateLaterButton->AddListener(engine::Bind<&GameRatingDialog::RequestClose>(this));
}

void GameRatingDialog::OnContextChanged() {
    const auto* const shown = GetContext<GameRatingDialogContext>();
    callback = shown ? shown->callback : nullptr;
}

void GameRatingDialog::OnRateGame() {
    core::Logger<GameRatingDialog>().LogDebug("User rates game.");
    sdk::Store::ShowAppPage(app::UrlConstants::AndroidStore);
    // Must come before closing: it empties the callback, so the "false" that OnClose reports no
    // longer reaches the caller.
    ReportRating(true);
    RequestClose();
}

}
