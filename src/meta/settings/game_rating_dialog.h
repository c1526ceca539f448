#pragma once

#include "engine/callback.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {

class GameRatingDialog;
class LabelButton;

struct GameRatingDialogContext : ui::DialogContext<GameRatingDialog> {
    explicit GameRatingDialogContext(engine::Callback<bool> callback = nullptr) : callback(std::move(callback)) {}

    engine::Callback<bool> callback;  // called once; true if the player opened the store
};

// Asks the player to rate the game in the store. Closing it in any other way means "later".
class GameRatingDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<GameRatingDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnClose() override { ReportRating(false); }

private:
    void OnRateGame();
    void ReportRating(bool hasRated) { std::exchange(callback, nullptr)(hasRated); }

    engine::Ref<LabelButton> rateButton, rateLaterButton;
    engine::Callback<bool> callback;  // a copy, as OnClose has no context any more
};

}
