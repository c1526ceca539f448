#pragma once

#include "engine/callback.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {

class GameRatingDialog;
class LabelButton;

struct GameRatingDialogContext : ui::DialogContext<GameRatingDialog> {
    explicit GameRatingDialogContext(engine::Callback<bool> callback = nullptr) : callback(std::move(callback)) {}

    engine::Callback<bool> callback;  // called once, with whether the player went to rate the game
};

// Asks the player to rate the game in the store. Every other way to close it means "later".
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
    engine::Callback<bool> callback;  // the context is gone by the time of OnClose
};

}
