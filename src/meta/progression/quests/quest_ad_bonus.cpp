/*
 * Lets the player raise a quest's bonus by watching an ad. A click on the widget creates a
 * presenter, which plays the ad, asks the backend for the bonus after a successful playback and
 * reports through OnFinished when the ad is done. The widget derives its state from the quest and
 * the user's shared cooldown instead of storing it, and turns it into animator states.
 */
#include "meta/progression/quests/quest_ad_bonus.h"

#include "backend/requests/progression_requests.h"
#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/progression/quests/quest_details_dialog.h"
#include "meta/shop/ads/ad_presenter.h"
#include "meta/shop/ads/ad_signals.h"
#include "meta/widgets/cooldown_widget.h"
#include "player/game_state.h"

namespace quintara::meta {

static auto& BonusLog() { return core::Logger<QuestAdBonusPresenter>(); }

void QuestAdBonusPresenter::Start() {
    const auto ad = std::make_shared<AdPresenter>(AdPlacementId::quest_boost);
    ad->animatedHide = true;
    const std::weak_ptr<AdPresenter> shown = ad;  // weak, because the ad owns these callbacks
    // shared_from_this needs an object that a shared_ptr already owns, which OnClick ensures with
    // make_shared. The captured `self` matters because OnClick keeps the presenter only in a local
    // variable.
    ad->OnPlaybackFinished.Add([self = shared_from_this(), shown](EAdResults result) {
        if (const auto presenter = shown.lock()) self->OnPlaybackFinished(presenter, result);
    });
    ad->OnDone.Add([self = shared_from_this(), shown] {
        if (const auto presenter = shown.lock()) self->OnDone(presenter->Result());
    });
    // Comes last, so that both callbacks are in place before the ad can end.
    ad->StartPresentation();
}

void QuestAdBonusPresenter::OnPlaybackFinished(const std::shared_ptr<AdPresenter>& ad, EAdResults result) {
    // Any other result sends no request, and `isBonusApplied` stays false for OnDone to report.
    if (result != EAdResults::Succeeded) return;
    core::GlobalContext::GetSignal<QuestAdFinishedSignal>().Dispatch(AdPlacementId::quest_boost, AdViewAction::finished,
                                                                     *quest);
    const auto fail = [ad] {
        BonusLog().LogWarning("Request failed!");
        ad->RequestHide();
    };
    // An answer of the backend may have removed the quest from the map meanwhile.
    const auto& slots = player::LocalUser().mapSlots;
    // Compares pointers, so a slot whose reward was replaced by a new object no longer matches.
    const auto slot = std::ranges::find(slots, quest, &player::MapSlot::activeMapReward);
    if (slot == slots.end()) return fail();
    const auto succeed = [self = shared_from_this(), ad] {
        // Must be set before the ad is asked to hide, because OnDone reads it when the
        // presentation ends.
        self->isBonusApplied = true;
        ad->RequestHide();
    };
    backend::AddQuestBonusBackendRequest::SendRequest(**slot, false).Done(succeed, [fail](const std::exception&) {
        fail();
    });
}

void QuestAdBonusPresenter::OnDone(EAdResults result) {
    BonusLog().LogDebug("Quest ad presentation finished: AdResult = {0}, BonusApplied = {1}", result, isBonusApplied);
    OnFinished(isBonusApplied);
    // Dropping the listeners after the call makes sure that each of them hears the result once.
    OnFinished.Clear();
}

void QuestAdBonusWidget::Describe(engine::Description<QuestAdBonusWidget>& d) {
    using D = QuestAdBonusWidget;
    d.Base<AWidget>()
        .Fields<&D::animator, &D::bonusTxts, &D::cooldownWidget, &D::button, &D::bonusWidget>()
        .Call<&D::Event_ApplyBonus>("Event_ApplyBonus");
}

void QuestAdBonusWidget::InitializeWidget() {
    button->AddListener(engine::Bind<&QuestAdBonusWidget::OnClick>(this));
    for (const auto& text : bonusTxts) text->SetText(ui::LocalizedPercentageBonus(backend::rules::questAdBonus));
    player::Cooldown& cooldown = player::LocalUser().questBonusCooldown;
    cooldownWidget->SetCooldown(&cooldown);
    cooldown.OnFinished.AddListener(engine::Bind<&QuestAdBonusWidget::OnCooldownFinished>(this));
}

QuestAdBonusWidget::EStates QuestAdBonusWidget::GetState(const player::MapReward& quest) {
    // A received bonus outranks the cooldown: with a counter of 1 the quest shows Applied even
    // while the cooldown runs.
    if (quest.bonusCounter > 0) return EStates::Applied;
    return player::LocalUser().questBonusCooldown.IsRunning() ? EStates::OnCooldown : EStates::Applyable;
}

void QuestAdBonusWidget::SetQuest(std::shared_ptr<player::MapReward> value) {
    quest = std::move(value);
    StopAnimation();
}

void QuestAdBonusWidget::StopAnimation() {
    // The quest is null if the widget is enabled before the first SetQuest.
    if (quest) SetState(GetState(*quest), true);
}

void QuestAdBonusWidget::SetState(EStates state, bool isInstant) {
    // The animator gets the enumerator's position, 0 for Applyable, 1 for OnCooldown and 2 for
    // Applied, so reordering EStates changes what its transitions react to.
    animator->SetInteger("State", static_cast<int>(state));
    if (!isInstant) return;
    animator->Play(engine::EnumName(state));
    // Steps the animator by the smallest positive normal float, practically no time, so that the
    // new state takes effect now and not at the next regular update.
    animator->Advance(std::numeric_limits<float>::min());
}

// Sets OnCooldown first, so that the animator plays the transition from it.
void QuestAdBonusWidget::OnCooldownFinished() {
    if (!quest) return;
    SetState(EStates::OnCooldown, true);
    SetState(GetState(*quest), false);
}

void QuestAdBonusWidget::OnClick() {
    // Works the state out anew instead of relying on the one shown, which may be out of date.
    if (!quest || GetState(*quest) != EStates::Applyable) return;
    const auto presenter = std::make_shared<QuestAdBonusPresenter>(quest);
    presenter->OnFinished.Add(engine::Bind<&QuestAdBonusWidget::OnAdFinished>(this));
    presenter->Start();
}

void QuestAdBonusWidget::OnAdFinished(bool isBonusApplied) {
    if (!isBonusApplied) return;
    // Snaps to Applyable first, so that the transition to Applied starts there whatever the
    // animator showed during the ad.
    SetState(EStates::Applyable, true);
    SetState(EStates::Applied, false);
}

void QuestAdBonusWidget::Event_ApplyBonus() {
    // Counts from the support bonus alone to the sum with the ad bonus; if these were 0.2 and 0.5,
    // from 0.2 to 0.7.
    bonusWidget->AnimateAdBonus(bonusWidget->GetTotalBonus(false), bonusWidget->GetTotalBonus(true));
}

}
