/*
 * Shows all tooltips while the player holds a touch, and pauses the match for that time. Each
 * touch runs through one routine: wait briefly, show, wait for the release, hide, and finally
 * decide whether to show the hint about holding.
 */
#include "match/view/hud/ingame_tooltips.h"

#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"

namespace quintara::match {

using core::GlobalContext::GetSignal;

void IngameUITooltipController::Describe(engine::Description<IngameUITooltipController>& d) {
    d.Base<Component>()
        .Fields<&IngameUITooltipController::tooltipClosePanel, &IngameUITooltipController::holdHint>()
        .Call<&IngameUITooltipController::UserActionTooltip>("UserActionTooltip");
}

void IngameUITooltipController::OnCreated() {
    for (auto* tooltip : Object().GetAllBelow<TooltipComponent>(false)) tooltips.push_back(&tooltip->Object());
    SetVisible(false);
}

void IngameUITooltipController::SetVisible(bool isVisible) {
    for (const auto& tooltip : tooltips) tooltip->SetActive(isVisible);
    tooltipClosePanel->SetActive(isVisible);
}

engine::Routine IngameUITooltipController::ShowWhileTouched() {
    constexpr double shortestReading = 0.5;
    holdHint->SetActive(false);
    const double touchTime = engine::The<engine::Clock>().GameTime();
    co_await engine::Seconds(0.125f);
    if (touchActive) {
        SetVisible(true);
        // Identifies this pause request in both signals. It lives in the routine across the waits,
        // so the same object starts and ends the pause.
        const engine::Living pause;
        GetSignal<RequestMatchPauseSignal>().Dispatch(true, pause);
        while (touchActive) co_await engine::NextFrame();
        SetVisible(false);
        GetSignal<RequestMatchPauseSignal>().Dispatch(false, pause);
    }
    // A tap released within the first 0.125 seconds opens no tooltips, and being shorter than 0.5
    // seconds it brings up the hint.
    holdHint->SetActive(engine::The<engine::Clock>().GameTime() - touchTime < shortestReading);
}

}
