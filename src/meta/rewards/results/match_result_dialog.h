#pragma once

#include <memory>
#include <optional>

#include "core/messaging/promise_listener.h"
#include "match/engine/match_result.h"
#include "meta/rewards/results/match_result_widget.h"
#include "ui/dialogs/adialog.h"

namespace quintara::player {
class Hero;
}
namespace quintara::ui {
class ClickablePanel;
}

namespace quintara::meta {

class MatchResultDialog;

// `pvp::UIMatchService` opens the dialog with this context when the match has finished.
struct MatchResultDialogContext : ui::DialogContext<MatchResultDialog> {
    match::EMatchResults matchResult = match::EMatchResults::Victory;
    std::shared_ptr<const match::GameMode> gameMode;
    const player::Hero* hero = nullptr;      // the local player's hero; null if the user does not have him
    engine::Callback<> resultShownCallback;  // called when the player closes the result; leaves the match
};

// Shows the result widget of the game mode over the arena when a match has ended. The widget gets the reward as soon as
// it arrives; the map gets it when the dialog has closed. If the reward takes too long, the player can leave without
// it.
class MatchResultDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<MatchResultDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBackButtonPressed() override;

private:
    void OnWidgetFinished() { std::exchange(resultShownCallback, nullptr)(); }
    engine::Routine WatchForOverdueReward();
    void ShowReward(const std::shared_ptr<player::MatchReward>& paid);

    engine::Ref<engine::SceneObject> widgetContainer;
    engine::Ref<ui::ClickablePanel> overduePanel;  // covers the widget and takes all taps while the reward is overdue
    float overdueAfter = 6;                        // in seconds

    engine::Ref<MatchResultWidget> resultWidget;
    engine::Callback<> resultShownCallback;
    engine::Promise<std::shared_ptr<player::MatchReward>> reward;
    std::optional<core::PromiseListener<std::shared_ptr<player::MatchReward>>> rewardListener;
};

}
