/*
 * Shows one clan log entry that asks for spell points and handles its clicks. OnDataApplied stores
 * the entry's request and writes what stays the same, OnDataUpdated redraws what changes as points
 * arrive or time ends, and OnDataReleased detaches the cell from the request again. The pointer
 * `request` links these steps; the button handlers that read it test it first, because their
 * listeners stay attached while the cell is unused. Giving and collecting points run through
 * SpellSharingService, whose replies may come when the cell already shows something else.
 */
#include "social/clans/log/spell_sharing_cell.h"

#include <algorithm>

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/profile/show_player_profile.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/spell_sharing_service.h"
#include "meta/rewards/reward_helper.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/buttons.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "player/shared/clan.h"
#include "player/shared/reward.h"
#include "toolbox/views/progress_bar.h"
#include "ui/dialogs/popup.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using ui::LocalizedText;

static meta::SpellSharingService& Sharing() { return *GetService<meta::SpellSharingService>(); }

void SpellSharingClanLogCellRenderer::Describe(engine::Description<SpellSharingClanLogCellRenderer>& d) {
    using D = SpellSharingClanLogCellRenderer;
    d.Base<ClanLogCell>()
        .Fields<&D::senderTxt, &D::descTxt, &D::progressTxt, &D::availablePointsTxt, &D::updatePointsTxt,
                &D::tooltipTxt, &D::timerTxt, &D::tooltipWidget, &D::infoButton, &D::clickArea, &D::spellClickArea>()
        .Fields<&D::spellCard, &D::progressBar, &D::heroAnchor, &D::shareButton, &D::collectButton>()
        .Fields<&D::timerVisuals, &D::collectVisuals, &D::shareVisuals, &D::finishedVisuals, &D::rewardPivot>();
}

void SpellSharingClanLogCellRenderer::InitializeWidget() {
    clickArea->AddListener(Bind(this, [this] {
        if (Data()) meta::ShowPlayerProfile(Data()->sender.tag);
    }));
    spellClickArea->AddListener(Bind<&SpellSharingClanLogCellRenderer::OnSpellClicked>(this));
    infoButton->AddListener(Bind<&SpellSharingClanLogCellRenderer::OnInfoClicked>(this));
    shareButton->AddListener(Bind<&SpellSharingClanLogCellRenderer::OnShareClicked>(this));
    collectButton->AddListener(Bind<&SpellSharingClanLogCellRenderer::OnCollectClicked>(this));
    collectButton->SetLabel(LocalizedText("label_collectSpellPoints_eventLog"));
    // The spell's points belong to the user's state and limit what can be given, so a change of
    // the user redraws the cell. An unused cell has no request and must skip this.
    GetSignal<player::UserUpdatedSignal>().AddListener(Bind(this, [this](const player::User&) {
        if (request) UpdateData();
    }));
}

// Dereferences `request`, so call it only between OnDataApplied and OnDataReleased or after a null
// check.
const match::SpellVO& SpellSharingClanLogCellRenderer::Spell() const { return *request->spell; }

void SpellSharingClanLogCellRenderer::OnDataApplied(ClanLogMessage& entry) {
    // The entry must hold a SpellSharingClanLogMessage, as the result of Get is dereferenced at
    // once.
    const auto& sharing = *entry.Get<SpellSharingClanLogMessage>();
    request = sharing.request;
    isOwn = sharing.clanMember->IsLocalPlayer();
    tooltipWidget->Hide(true);
    senderTxt->SetText(ui::PlayerText(entry.sender.name));
    // The request names only the spell; the hero is found through the spell's owner. The portrait
    // takes the hero's default skin, whatever skin the sender uses.
    const player::CharacterDefinition& hero = Spell().owner->owner->Definition();
    heroAnchor->SetSkinUI("SpellSharingClanLogCell", hero.defaultSkin, hero.defaultSkin);
    heroAnchor->SetAnimated(false);
    descTxt->SetKey("label_spellSharingDesc_eventLog", ui::SharedText(LocalizedText(hero.details.characterName)));
    spellCard->SetSpell(*Spell().SpellDefinition());
    // These two listeners sit on the request's timer, not on a part of the cell. OnDataReleased
    // has to remove both, or the old request would go on writing into a cell that shows another
    // one.
    request->timer.OnUpdated.AddListener(Bind<&SpellSharingClanLogCellRenderer::UpdateTimer>(this));
    request->timer.OnFinished.AddListener(Bind<&SpellSharingClanLogCellRenderer::OnTimerFinished>(this));
}

void SpellSharingClanLogCellRenderer::OnDataUpdated() {
    const bool isFinished = request->HasFinished();
    progressBar->SetProgress(request->Progress());
    progressTxt->SetKey("label_spellSharingProgress_eventLog", request->receivedPoints, request->requestedPoints);
    // There may be no upgrade cost, in which case 0 is shown as the needed number.
    const match::SpellUpgradeCost* const cost = Spell().GetUpgradeCost();
    availablePointsTxt->SetText(ui::LocalizedNumber(Spell().spellPoints));
    updatePointsTxt->SetText(ui::LocalizedNumber(cost ? cost->spellPoints : 0));

    // The two flags select exactly one of the four groups. For example, an own request that has
    // finished shows only `collectVisuals`, and another member's open request only `shareVisuals`.
    timerVisuals->SetActive(isOwn && !isFinished);
    collectVisuals->SetActive(isOwn && isFinished);
    shareVisuals->SetActive(!isOwn && !isFinished);
    finishedVisuals->SetActive(!isOwn && isFinished);
    // Writes the time at once; otherwise the text of the previous entry would stay until the
    // timer's next update.
    UpdateTimer(request->timer.TimeLeft());
    shareButton->SetLabel(LocalizedText("button_share_eventLog", GetShareAmount()));
    // Only the spell's own points disable the button. A request that has nothing left to fill is
    // answered by the notice in OnShareClicked.
    shareButton->SetInteractable(Spell().spellPoints > 0);
}

void SpellSharingClanLogCellRenderer::OnDataReleased(ClanLogMessage&) {
    // Must name the same methods as OnDataApplied, and must run before `request` is reset, since
    // the timer is reached through it.
    request->timer.OnUpdated.RemoveListener(Bind<&SpellSharingClanLogCellRenderer::UpdateTimer>(this));
    request->timer.OnFinished.RemoveListener(Bind<&SpellSharingClanLogCellRenderer::OnTimerFinished>(this));
    heroAnchor->Clear();
    request = nullptr;
}

int SpellSharingClanLogCellRenderer::GetShareAmount() const {
    // The smallest of three limits: the points at hand, the points still missing, and the most
    // that one spending may give. With 50 at hand, 35 of 40 received and 10 per spending, this is
    // min(50, 5, 10) = 5. It falls to 0 when nothing is missing, so callers must check it.
    return std::min({Spell().spellPoints, request->requestedPoints - request->receivedPoints,
                     Sharing().GetPointsPerSpending(*Spell().SpellDefinition()->category)});
}

void SpellSharingClanLogCellRenderer::UpdateTimer(engine::TimeSpan timeLeft) {
    timerTxt->SetText(ui::LocalizedTimerWithUnits(timeLeft));
}

void SpellSharingClanLogCellRenderer::OnSpellClicked() {
    if (!request) return;
    ui::OpenDialog(meta::SpellDetailsDialogContext::CreateFromSpellVo(Spell(), meta::ESpellDetailsInteraction::None));
}

void SpellSharingClanLogCellRenderer::OnInfoClicked() {
    if (!request) return;
    const match::SpellCategoryDefinition& category = *Spell().SpellDefinition()->category;
    tooltipTxt->SetKey("label_sharingTooltip_eventLog",
                       ui::SharedText(ui::ColoredLocalizedText(LocalizedText(category.categoryName), category.color)),
                       Sharing().GetIncomePerPoint(category), Sharing().GetSoftCurrencyCap());
    tooltipWidget->Toggle(infoButton.Get());
}

// The currency bar is not updated until the gold has flown there, or the request has failed.
void SpellSharingClanLogCellRenderer::OnShareClicked() {
    if (!request) return;
    // Computed anew, because the request may have received points since the label was written.
    const int amount = GetShareAmount();
    if (amount < 1) {
        return ui::ShowNotice("SpellSharingCell-RequestFulfilled",
                              LocalizedText("label_spellRequestFullfilled_popUpHeader"),
                              LocalizedText("label_spellRequestFullfilled_popUpMessage"));
    }
    // Both dispatches must pass the same object. The callbacks hold copies of the pointer, so it
    // lives until the reply even if the cell does not.
    const auto hold = std::make_shared<engine::Living>();
    GetSignal<meta::ToggleCurrencyAutoUpdateSignal>().Dispatch(*hold, false);
    const auto release = [hold] { GetSignal<meta::ToggleCurrencyAutoUpdateSignal>().Dispatch(*hold, true); };
    // Read before the request starts: by the time of the reply the cell may have moved or be gone.
    // For the same reason the callbacks capture no `this`.
    const engine::Vector3 place = rewardPivot->Position();
    Sharing()
        .ShareSpellPoints(Data()->sender.tag, amount, true)
        .Done(
            [release, position = engine::Vector2(place.x, place.y)](const std::shared_ptr<player::Reward>& reward) {
                GetSignal<ui::UpdateCurrencyBarSignal>().Dispatch(
                    ui::CurrencyBarContext{.isVisible = true, .autoHide = 3}, false);
                // Dispatched before `release`, so the animation is set up while the automatic
                // update is still off.
                GetSignal<meta::AnimateCurrencyCollectionSignal>().Dispatch(
                    meta::RewardHelper::CreateRewardFlowAnimation(*reward, position));
                release();
            },
            [release](const std::exception&) { release(); });
}

void SpellSharingClanLogCellRenderer::OnCollectClicked() {
    // Success needs no step here. The two listed exception types are exempt from the error
    // display.
    Sharing().Collect().Done([] {}, app::ShowErrorUnless<backend::NoInternetException, backend::BackendException>(
                                        app::ErrorCodes::Exception));
}

}
