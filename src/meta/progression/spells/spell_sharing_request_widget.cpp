/*
 * Turns the sharing state of one spell into at most one visible button and carries out the request
 * or the collection behind it. UpdateUI asks the SpellSharingService for the state each time
 * instead of storing it, and runs again when the spell, the cooldown, the clan or a request
 * changes. OnRequest and OnCollect hand the work to the service and refresh the buttons once it is
 * done.
 */
#include "meta/progression/spells/spell_sharing_request_widget.h"

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_details.h"
#include "meta/progression/spell_sharing_service.h"
#include "meta/progression/spell_sharing_signals.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "social/clans/clan_signals.h"
#include "ui/dialogs/popup.h"
#include "ui/dialogs/toast.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using enum ESpellSharingRequestState;

void SpellSharingRequestWidget::Describe(engine::Description<SpellSharingRequestWidget>& d) {
    using D = SpellSharingRequestWidget;
    d.Base<AWidget>()
        .Fields<&D::requestButton, &D::collectButton, &D::otherRequestButton, &D::cooldownButton, &D::timerTxt>();
}

// Names the spell of the running request and the character it belongs to, since that may be
// another spell than the one shown here. Shows nothing if the request has ended by the time of the
// tap.
static void ShowOtherRequest() {
    const auto request = GetService<SpellSharingService>()->GetPlayerRequest();
    if (!request) return;
    const match::SpellVO& requested = *request->spell;
    ui::ShowNotice("SpellSharingRequestWidget-requestRunning",
                   ui::LocalizedText("label_spellRequestRunning_popUpHeader"),
                   ui::LocalizedText("label_spellRequestRunning_popUpMessage",
                                     ui::LocalizedText(requested.SpellDefinition()->description->name),
                                     ui::LocalizedText(requested.owner->owner->Definition().details.characterName)));
}

void SpellSharingRequestWidget::InitializeWidget() {
    requestButton->AddListener(Bind<&SpellSharingRequestWidget::OnRequest>(this));
    collectButton->AddListener(Bind<&SpellSharingRequestWidget::OnCollect>(this));
    otherRequestButton->AddListener(&ShowOtherRequest);
    cooldownButton->AddListener([] {
        GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText("label_requestCooldownRunning_toast")));
    });

    // Takes any arguments and ignores them, so the same listener fits signals with different
    // parameters.
    const auto update = Bind(this, [this](const auto&...) { UpdateUI(); });
    player::Cooldown& cooldown = player::LocalUser().spellSharingStorage.requestCooldown;
    cooldown.OnStarted.AddListener(update);
    // Only the timer text changes while the cooldown runs; the choice of button changes when it
    // starts or finishes.
    cooldown.OnUpdated.AddListener(Bind<&SpellSharingRequestWidget::UpdateCooldownTimer>(this));
    cooldown.OnFinished.AddListener(update);
    GetSignal<social::ClanJoinedSignal>().AddListener(update);
    GetSignal<social::ClanLeftSignal>().AddListener(update);
    GetSignal<player::SpellPointRequestFinishedSignal>().AddListener(update);
    GetSignal<SpellPointRequestCollectedSignal>().AddListener(update);
}

void SpellSharingRequestWidget::SetSpell(std::shared_ptr<match::SpellVO> newSpell) {
    spell = std::move(newSpell);
    UpdateUI();
}

void SpellSharingRequestWidget::UpdateUI() {
    // No spell counts as NotRequestable, a state that matches none of the buttons below, so all of
    // them are hidden.
    const auto state = spell ? GetService<SpellSharingService>()->GetSharingState(*spell) : NotRequestable;
    requestButton->SetVisible(state == CanBeRequested || state == LevelDifference);  // a tap then shows the reason
    collectButton->SetVisible(state == Collectable);
    otherRequestButton->SetVisible(state == OtherRequestRunning);
    cooldownButton->SetVisible(state == Cooldown);
    // Fills in the time at once, so the button does not show an old text until the next OnUpdated.
    if (state == Cooldown) UpdateCooldownTimer(player::LocalUser().spellSharingStorage.requestCooldown.TimeLeft());
}

void SpellSharingRequestWidget::UpdateCooldownTimer(engine::TimeSpan remaining) {
    timerTxt->SetText(ui::LocalizedTimerWithUnits(remaining, 2));
}

void SpellSharingRequestWidget::OnRequest() {
    const auto service = GetService<SpellSharingService>();
    // The request button stands for two states, so the state is asked again here: LevelDifference
    // only explains itself, and CanBeRequested goes on. The fresh look also covers a state that
    // has changed since the button was drawn.
    const auto state = service->GetSharingState(*spell);
    if (state == LevelDifference) {
        return ui::ShowNotice("SpellSharingRequestWidget_spellLvlDiff",
                              ui::LocalizedText("label_spellSharingLvlDifference_popUpHeader"),
                              ui::LocalizedText("label_spellSharingLvlDifference_popUpMessage"));
    }
    if (state != CanBeRequested) return;
    // The buttons are refreshed when the request is done, not when it is sent. The second handler
    // shows an error for failures other than the two listed exception types.
    service->RequestSpellPoints(spell, true)
        .Done(Bind<&SpellSharingRequestWidget::UpdateUI>(this),
              app::ShowErrorUnless<backend::NoInternetException, backend::BackendException>(app::ErrorCodes::Exception,
                                                                                            true));
}

void SpellSharingRequestWidget::OnCollect() {
    // Collect takes no spell: the service itself knows which request is to be collected. The
    // refresh then picks the button for the state that follows.
    GetService<SpellSharingService>()->Collect().Done(
        Bind<&SpellSharingRequestWidget::UpdateUI>(this),
        app::ShowErrorUnless<backend::NoInternetException, backend::BackendException>(app::ErrorCodes::Exception,
                                                                                      true));
}

}
