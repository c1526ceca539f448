/*
 * Ties a display of the remaining time to two sources: the user's lifetime timer, which updates
 * the text, and the event pass signal, which also decides the visibility again. Set registers for
 * both if the profile is the local player's, and Clear undoes this.
 */
#include "meta/profile/player_profile_event_pass_widget.h"

#include "meta/events/event_pass_service.h"
#include "player/game_state.h"
#include "player/player_profile.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;
using engine::Bind;

void PlayerProfileEventPassWidget::Describe(engine::Description<PlayerProfileEventPassWidget>& d) {
    d.Base<AWidget>().Fields<&PlayerProfileEventPassWidget::visuals, &PlayerProfileEventPassWidget::timerTxt>();
}

void PlayerProfileEventPassWidget::Set(const player::PublicProfile& profile) {
    using D = PlayerProfileEventPassWidget;
    // Removes the listeners of an earlier call, so they aren't registered twice, and hides the
    // visuals before another player's profile returns early.
    Clear();
    if (!profile.isLocalPlayer) return;
    player::LocalUser().eventPassLifetime.OnUpdated.AddListener(Bind<&D::OnTimeUpdated>(this));
    GetSignal<EventPassChangedSignal>().AddListener(Bind<&D::OnEventPassChanged>(this));
    UpdateUI();
}

void PlayerProfileEventPassWidget::Clear() {
    using D = PlayerProfileEventPassWidget;
    visuals->SetActive(false);
    player::LocalUser().eventPassLifetime.OnUpdated.RemoveListener(Bind<&D::OnTimeUpdated>(this));
    GetSignal<EventPassChangedSignal>().RemoveListener(Bind<&D::OnEventPassChanged>(this));
}

void PlayerProfileEventPassWidget::UpdateUI() {
    const engine::TimeSpan remaining = core::GlobalContext::GetService<EventPassService>()->GetRemainingPassTime();
    OnTimeUpdated(remaining);
    // Compared with an empty time span: one second left shows the visuals, none left hides them.
    visuals->SetActive(remaining > engine::TimeSpan());
}

void PlayerProfileEventPassWidget::OnTimeUpdated(engine::TimeSpan remaining) {
    timerTxt->SetKey("label_remainingEventPassTime_playerProfile", ui::LocalizedTimerWithUnits(remaining, 1));
}

}
