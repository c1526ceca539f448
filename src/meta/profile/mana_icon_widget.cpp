/*
 * Turns a request to show or hide the icon into one of four animator triggers, animated or
 * immediate.
 */
#include "meta/profile/mana_icon_widget.h"

#include "match/players/mana_definition.h"

namespace quintara::meta {

void ManaIconWidget::Describe(engine::Description<ManaIconWidget>& d) {
    d.Base<AWidget>().Fields<&ManaIconWidget::manaType, &ManaIconWidget::icon, &ManaIconWidget::animator>();
}

void ManaIconWidget::SetVisible(bool state, bool immediate) {
    // Clears triggers left from earlier calls, so that none competes with the one set next.
    for (const char* trigger : {"Visible", "Show", "Hidden", "Hide"}) animator->ResetTrigger(trigger);
    animator->SetTrigger(state ? (immediate ? "Visible" : "Show") : (immediate ? "Hidden" : "Hide"));
}

}
