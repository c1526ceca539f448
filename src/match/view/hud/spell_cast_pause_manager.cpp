/*
 * Polls a flag once a frame and turns its changes into pause requests, naming itself as the caller
 * both when it pauses and when it releases.
 */
#include "match/view/hud/spell_cast_pause_manager.h"

#include "core/messaging/global_context.h"
#include "match/engine/match_signals.h"

namespace quintara::match {

void SpellCastPauseManager::Describe(engine::Description<SpellCastPauseManager>& d) {
    d.Base<Component>()
        .Field<&SpellCastPauseManager::isCastingSpell>("IsCastingSpell")
        .Call<&SpellCastPauseManager::StartPauseManagement>("RunPauseManagement");
}

engine::Routine SpellCastPauseManager::RunPauseManagement() {
    bool wasCasting = false;
    while (true) {
        // The exchange stores the new value and returns the old one, so a request goes out only
        // when the flag changes.
        if (std::exchange(wasCasting, isCastingSpell) != isCastingSpell) {
            core::GlobalContext::GetSignal<RequestMatchPauseSignal>().Dispatch(isCastingSpell, *this);
        }
        co_await engine::NextFrame();
    }
}

}
