/*
 * Registers the base class of the result widgets and sends the two signals that clear the winner
 * and the match's input display off the screen.
 */
#include "meta/rewards/results/match_result_widget.h"

#include "core/messaging/global_context.h"
#include "engine/description.h"
#include "match/engine/input_signals.h"
#include "player/hero.h"

namespace quintara::meta {

void MatchResultWidget::Describe(engine::Description<MatchResultWidget>& d) { d.Base<AWidget>(); }

void HideMatch() {
    core::GlobalContext::GetSignal<player::HideWinnerHeroSignal>().Dispatch();
    core::GlobalContext::GetSignal<match::SetMatchInputUIVisibilitySignal>().Dispatch(false);
}

}
