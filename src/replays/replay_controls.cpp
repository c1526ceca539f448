/*
 * Drives the interface over a running replay: progress, quitting and sharing. The progress base
 * class reads the current tick from the match state and the end tick from the bound replay on each
 * tick signal, updates the bar, and leaves the text to its subclasses. Both quit buttons and the
 * back key end in the same scene change to the menu. The replay comes from a service that is bound
 * during playback, so whatever reads it depends on that binding.
 */
#include "replays/replay_controls.h"

#include <algorithm>

#include "app/context/application_signals.h"
#include "app/scenes/game_scenes.h"
#include "core/common/fraction.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_types.h"
#include "match/view/hear.h"
#include "replays/replay_modules.h"
#include "social/links/sharing_service.h"
#include "toolbox/views/progress_bar.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::replays {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using core::GlobalContext::Services;

// Needs the playback service to be bound. The reference points into the replay that the service
// holds.
static const match::MatchReplay& PlayingReplay() { return GetService<MatchReplayPlaybackService>()->GetReplay(); }

// For example, tick 300 of 1200 gives 0.25.
static float ShareOfReplay(int currentTick, int matchEndTick) {
    return core::Fraction(static_cast<float>(currentTick), static_cast<float>(matchEndTick));
}

static void QuitReplay() {
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
}

void AReplayProgressWidget::Describe(engine::Description<AReplayProgressWidget>& d) {
    d.Base<Component>().Fields<&AReplayProgressWidget::timeProgressbar, &AReplayProgressWidget::timerTxt>();
}

void AReplayProgressWidget::OnStarted() {
    // This check has to come first, because the update below reads the replay from this service.
    if (!Services().HasBinding<MatchReplayPlaybackService>()) return engine::Destroy(&Object());
    // Fills the bar and the text at once, without waiting for the first tick signal.
    UpdateTimerProgress();
    match::Hear<match::MatchTickSignal>(this, &AReplayProgressWidget::UpdateTimerProgress);
}

void AReplayProgressWidget::UpdateTimerProgress() {
    const int currentTick = GetModel<match::MatchStateModel>()->currentTick;
    const int matchEndTick = PlayingReplay().matchEndTick;
    // The match can run past the recorded end tick, so the bar is capped at full. ShowText gets
    // the uncapped ticks.
    timeProgressbar->SetProgress(std::min(ShareOfReplay(currentTick, matchEndTick), 1.0f));
    ShowText(currentTick, matchEndTick);
}

void ReplayTimerWidget::ShowText(int currentTick, int matchEndTick) {
    // From the end tick on, the text is empty, so no zero or negative time is shown.
    if (currentTick >= matchEndTick) return timerTxt->SetText(ui::EmptyText());
    const double secondsLeft = (matchEndTick - currentTick) * double{match::MatchTypes::TICK_TIME};
    timerTxt->SetText(ui::LocalizedTimerWithUnits(engine::TimeSpan::FromSeconds(secondsLeft)));
}

void ReplayConsoleWidget::Describe(engine::Description<ReplayConsoleWidget>& d) {
    d.Base<AReplayProgressWidget>().Fields<&ReplayConsoleWidget::quitButton>();
}

void ReplayConsoleWidget::OnStarted() {
    quitButton->AddListener(engine::Bind<&QuitReplay>());
    // The base call comes last, because it destroys the object if no replay is played.
    AReplayProgressWidget::OnStarted();
}

void ReplayConsoleWidget::ShowText(int currentTick, int matchEndTick) {
    timerTxt->SetText(ui::LocalizedPercentage(ShareOfReplay(currentTick, matchEndTick)));
}

void ReplayQuitButton::Describe(engine::Description<ReplayQuitButton>& d) {
    d.Base<Component>().Fields<&ReplayQuitButton::button>();
}

void ReplayQuitButton::OnStarted() {
    button->AddListener(engine::Bind<&QuitReplay>());
    GetSignal<app::BackButtonPressedSignal>().AddListener(engine::Bind<&ReplayQuitButton::OnBackButtonPressed>(this));
}

// Remembers whether a dialog was in front, for the back key handler. A dialog that closes on the
// same key press may be gone when the handler runs, and asking only then would quit the replay as
// well.
void ReplayQuitButton::OnFrame() {
    // There may be no dialog controller, which counts as no dialog.
    const auto* const dialogs = GetService<ui::DialogControllerService>()->Controller();
    isBehindDialog = dialogs && dialogs->GetForegroundDialog();
}

// Ignored before and after the match: the loader can't be interrupted, and after the match the result dialog handles
// the back key. A spell's details hear the key before this button, and have already closed.
void ReplayQuitButton::OnBackButtonPressed() {
    if (GetModel<match::MatchStateModel>()->isMatchRunning && !isBehindDialog) QuitReplay();
}

void ShareReplayButton::Describe(engine::Description<ShareReplayButton>& d) {
    d.Base<Component>().Fields<&ShareReplayButton::button>();
}

void ShareReplayButton::OnStarted() { button->AddListener(engine::Bind<&ShareReplayButton::OnShareReplay>(this)); }

void ShareReplayButton::OnShareReplay() {
    GetService<social::SharingService>()->ShareReplay(PlayingReplay().id, PlayingReplay().version, "");
}

}
