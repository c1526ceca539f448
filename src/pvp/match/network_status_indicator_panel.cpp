/*
 * Shows a status text by setting its key and an animator flag. The panel is visible from its
 * creation until the first turn update, and from then on follows the synchronization signal.
 */
#include "pvp/match/network_status_indicator_panel.h"

#include "core/messaging/global_context.h"
#include "match/engine/match_signals.h"

namespace quintara::pvp {

using StatusPanel = NetworkStatusIndicatorPanelScript;

void StatusPanel::Describe(engine::Description<StatusPanel>& d) {
    d.Base<Component>().Fields<&StatusPanel::text, &StatusPanel::animator>();
}

void StatusPanel::OnCreated() {
    using core::GlobalContext::GetSignal;
    SetVisible("networkStatus_matchStart", true);
    // Heard only once, because a later turn update should not hide a synchronization message.
    GetSignal<match::TurnUpdatedSignal>().AddListenerOnce(engine::Bind<&StatusPanel::OnMatchStarted>(this));
    GetSignal<match::UpdateMatchStateSynchronizationSignal>().AddListener(
        engine::Bind<&StatusPanel::OnSynchronizationUpdated>(this));
}

void StatusPanel::OnMatchStarted() { SetVisible("", false); }

void StatusPanel::OnSynchronizationUpdated(bool isSynchronizing) {
    SetVisible("networkStatus_isSynchronizing", isSynchronizing);
}

void StatusPanel::SetVisible(const std::string& textKey, bool isVisible) {
    // Hiding at match start passes an empty key, so the start text stays in place.
    if (!textKey.empty()) text->SetKey(textKey);
    animator->SetBool("IsVisible", isVisible);
}

}
