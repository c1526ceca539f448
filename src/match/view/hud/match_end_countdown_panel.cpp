#include "match/view/hud/match_end_countdown_panel.h"

#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/view/hear.h"

namespace quintara::match {

void MatchEndCountdownPanelScript::Describe(engine::Description<MatchEndCountdownPanelScript>& d) {
    d.Base<Component>().Fields<&MatchEndCountdownPanelScript::animator, &MatchEndCountdownPanelScript::infoText>();
}

void MatchEndCountdownPanelScript::OnStarted() {
    Hear<SuddenDeathModeStartedSignal>(
        this, [](MatchEndCountdownPanelScript* panel) { panel->Show(ui::LocalizedText("suddendeath_start")); });
    Hear<SuddenDeathCountdownSignal>(
        this, [](MatchEndCountdownPanelScript* panel, int seconds) { panel->Show(ui::LocalizedNumber(seconds)); });
}

void MatchEndCountdownPanelScript::Show(ui::SharedText text) {
    infoText->SetText(std::move(text));
    animator->SetTrigger("Show");
}

}
