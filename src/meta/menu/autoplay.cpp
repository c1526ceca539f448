/*
 * Plays matches without a person: once a second a routine looks at the dialog in front and closes
 * it, presses play or quits, while listeners hand the local player to a bot and count the finished
 * matches. The count in the Autoplay singleton links them: the listener lowers it, and ActOn reads
 * it on the map. StartAutoplay connects all this and must be called once, since a second call
 * would add the listeners again and count a match twice.
 */
#include "meta/menu/autoplay.h"

#include "account/progression_save_dialog.h"
#include "app/context/application_signals.h"
#include "app/scenes/game_load_parameters.h"
#include "app/scenes/game_scenes.h"
#include "app/scenes/match_loading_signals.h"
#include "engine/application.h"
#include "engine/ui/input/button.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_model.h"
#include "match/engine/match_signals.h"
#include "match/players/player_model.h"
#include "meta/menu/main_dialog.h"
#include "meta/menu/menu_action_service.h"
#include "meta/progression/area_unlock_dialog.h"
#include "meta/rewards/results/match_result_dialog.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/settings/game_rating_dialog.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;

namespace {

template<class... D> bool IsOneOf(const ui::ADialog& dialog) { return (dynamic_cast<const D*>(&dialog) || ...); }

void QuitAutoplay() { The<engine::Application>().Quit(); }

void LetBotPlay() {
    match::QuintaraPlayer* const player = GetService<match::PlayerService>()->GetLocalPlayer();
    GetSignal<match::AttachBotToPlayerSignal>().Dispatch(
        player, *GetService<match::BotDefintionService>()->GetAppropriatedBotByPlayer(*player));
}

// At the end of an area the play button opens a panel with a button for the boss.
void PressPlay(const MainDialog& dialog) {
    // The boss comes first, so its button wins when both can be pressed. Returning after the first
    // click keeps it to one press per poll.
    for (const std::string_view name : {"Boss fight", "Play"}) {
        for (engine::Button* const button : dialog.Tabs().mapTab->Object().GetAllBelow<engine::Button>(false)) {
            if (button->Object().name == name && button->IsInteractable()) return button->OnClick();
        }
    }
}

void ActOn(const ui::ADialog& dialog) {
    if (IsOneOf<ui::PopupDialog, account::ProgressionSaveDialog>(dialog)) return QuitAutoplay();
    if (IsOneOf<MatchResultDialog, RewardsDialog, AreaUnlockDialog, GameRatingDialog>(dialog)) {
        return GetSignal<app::BackButtonPressedSignal>().Dispatch();
    }
    const auto* const main = dynamic_cast<const MainDialog*>(&dialog);
    // More than one loaded scene means that the curtain is still closed. Nothing is pressed then,
    // and the next poll tries again.
    const bool isCurtainOpen = The<engine::SceneSystem>().LoadedScenes().size() == 1;
    if (!main || !isCurtainOpen || !GetService<MenuActionService>()->CanExecuteActions()) return;
    // Started with 2, the count is 1 after the first match and 0 after the second. Quitting waits
    // for the main dialog, so the results of the last match are clicked through first.
    The<Autoplay>().matchesLeft > 0 ? PressPlay(*main) : QuitAutoplay();
}

class Autoplayer : public engine::Component {
protected:
    void OnStarted() override { StartRoutine(Run()); }

private:
    static engine::Routine Run() {
        while (true) {
            // The wait comes first, so that the continue below cannot turn the loop into a busy
            // one.
            co_await engine::Seconds(1);
            if (!core::GlobalContext::Services().HasBinding<ui::DialogControllerService>()) continue;
            const ui::DialogController* const dialogs = GetService<ui::DialogControllerService>()->Controller();
            if (dialogs && dialogs->GetForegroundDialog()) ActOn(*dialogs->GetForegroundDialog());
        }
    }
};

}

void StartAutoplay(int matches) {
    The<Autoplay>().matchesLeft = matches;
    The<app::TutorialSkipping>().SkipAll();
    GetSignal<app::MatchLoadingAbortedSignal>().AddListener(engine::Bind<&QuitAutoplay>());
    GetSignal<match::MatchStartedSignal>().AddListener(engine::Bind<&LetBotPlay>());
    GetSignal<match::MatchFinishedSignal>().AddListener([](const auto&) { --The<Autoplay>().matchesLeft; });
    engine::SceneObject& object = engine::NewObject("[Autoplay]");
    The<engine::SceneSystem>().KeepAlive(object);
    object.Add<Autoplayer>();
}

}
