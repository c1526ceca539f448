#pragma once

#include <memory>

#include "pvp/connection/timer.h"
#include "pvp/match_loader_signals.h"
#include "pvp/matchmaking/matchmaking_controller.h"
#include "pvp/matchmaking/matchmaking_dialog_context.h"
#include "pvp/matchmaking/slow_connection_controller.h"
#include "ui/dialogs/adialog.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::pvp {

class MatchmakingIntroController;

// Searches for an opponent and loads the match. Aborting the search closes the dialog. If the search fails, the player
// gets an offline match against a bot where that is allowed, and otherwise an error. Matches with friends, the clan or
// in events never fall back to a bot. Without a `MatchmakingDialogContext`, it searches for a ranked match, or at rank
// 1 for a match against a bot.
class DefaultMatchmakingDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<DefaultMatchmakingDialog>& d);
    DefaultMatchmakingDialog() { canBeRecovered = false; }

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBackButtonPressed() override;

private:
    void BeginSearch();
    void Run(std::shared_ptr<IMatchmakingController> newController);
    void Unsubscribe();
    void SetCancelingEnabled(bool isEnabled);
    void OnAbortableChanged(bool, bool isAbortable);
    void OnSlowConnectionChanged(bool, bool isSlow);
    void OnStrongBotAvailableChanged(bool wasAvailable, bool isAvailable);

    void OnCanceled(EMatchmakingAbortedReason reason);
    void OnMatchmakingAborted(EMatchmakingAbortedReason reason);
    void StartStrongBotMatch();
    void OnMatchmakingFinished(const MatchPlayers& players, std::shared_ptr<match::BotConfig> botConfig);
    void OnMatchmakingFailed();
    std::shared_ptr<const match::GameMode> GameModeToLoad() const;
    void StartGame(MatchLoadParameters parameters);
    void GiveUp();

    const match::GameModeDefinition *defaultGameMode = nullptr, *strongBotGameMode = nullptr;
    const ui::AAudioProvider *startAudioProvider = nullptr, *circleAudioProvider = nullptr;
    engine::Ref<MatchmakingIntroController> introController;
    engine::Ref<engine::SceneObject> slowConnectionContainer;

    std::shared_ptr<IMatchmakingController> currentMatchmakingController;
    std::shared_ptr<const match::GameMode> gameMode;
    std::unique_ptr<SlowConnectionController> slowConnectionController;
    Timer circleTimer, strongBotTimer;
    bool isCancelingEnabled = false;
};

}
