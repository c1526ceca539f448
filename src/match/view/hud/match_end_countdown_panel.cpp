/*
 * Shows a text with a caption when the sudden death starts and at each countdown signal. Both
 * cases go through `Show`, which fills the texts and triggers the animation. The caption of a
 * countdown depends on the remaining ticks of the match phase. Independently of this, a level-up
 * of the local player hides the caption for a while.
 */
#include "match/view/hud/match_end_countdown_panel.h"

#include "core/messaging/global_context.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_state_model.h"
#include "match/modes/game_mode.h"
#include "match/players/player_signals.h"
#include "match/players/quintara_player.h"
#include "match/view/hear.h"

namespace quintara::match {

void MatchEndCountdownPanelScript::Describe(engine::Description<MatchEndCountdownPanelScript>& d) {
    using D = MatchEndCountdownPanelScript;
    d.Base<Component>().Fields<&D::animator, &D::infoText, &D::captionText>();
}

// `SuddenDeathCountdownSignal` is used for both the sudden death and the end of the match.
static bool IsLastCountdown(int secondsLeft) {
    using core::GlobalContext::GetModel;
    const int ticksLeft = GetModel<MatchTimerModel>()->matchPhaseDrawTick - GetModel<MatchStateModel>()->currentTick;
    // Ten ticks make one second. At 5 seconds, exactly 50 ticks must remain until the draw; with
    // any other number the countdown is taken to lead to the sudden death.
    return ticksLeft == 10 * secondsLeft;
}

void MatchEndCountdownPanelScript::OnStarted() {
    using Panel = MatchEndCountdownPanelScript;
    Hear<SuddenDeathModeStartedSignal>(
        this, [](Panel* panel) { panel->Show(ui::LocalizedText("suddendeath_start"), "label_suddenDeath_match"); });
    Hear<SuddenDeathCountdownSignal>(this, [](Panel* panel, int seconds) {
        panel->Show(ui::LocalizedNumber(seconds),
                    IsLastCountdown(seconds) ? "label_untilEnd_match" : "label_untilSuddenDeath_match");
    });
    Hear<PlayerLeveledUpSignal>(this, [](Panel* panel, const PlayerLevelUpVO& levelUp) {
        const bool showsPopUp = levelUp.player->IsLocalPlayer() && levelUp.IsGain();
        // The routine belongs to the panel and runs beside the countdown, which is not paused.
        if (showsPopUp) panel->StartRoutine(panel->MakeRoomForLevelUp());
    });
}

// The popup for a new level has its text where the caption is, and fades out after this time.
engine::Routine MatchEndCountdownPanelScript::MakeRoomForLevelUp() {
    captionText->Object().SetActive(false);
    co_await engine::Seconds(1.6f);
    captionText->Object().SetActive(true);
}

// The trigger comes last, so that the animation starts with the new texts.
void MatchEndCountdownPanelScript::Show(ui::SharedText text, const std::string& caption) {
    infoText->SetText(std::move(text));
    captionText->SetText(ui::LocalizedText(caption));
    animator->SetTrigger("Show");
}

}
