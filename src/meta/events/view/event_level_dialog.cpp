/*
 * Shows one level's rewards and, while that level is Upcoming, its score and an unlock button paid
 * in hard currency. SetData takes the event and level from the context, holds on to the shared
 * state and points `targetLevel` into it; the other methods read those members. The button opens
 * the shop when currency is short and otherwise starts the purchase, which closes the dialog on
 * success. Signals heard between OnOpen and OnClose refresh the pass marks or the unlock button,
 * or close the dialog, and OnClose drops all the data again.
 */
#include "meta/events/view/event_level_dialog.h"

#include "meta/events/event_pass_service.h"
#include "meta/events/game_event.h"
#include "meta/events/game_event_purchases.h"
#include "meta/events/view/event_reward_cell.h"
#include "meta/events/view/score_widget.h"
#include "meta/progression/spellbook_definition.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/event_pass_shop_dialog.h"
#include "meta/shop/packages/spellbook_details_dialog.h"
#include "meta/shop/visit_shop_dialog.h"
#include "meta/widgets/buttons.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void EventLevelDialog::Describe(engine::Description<EventLevelDialog>& d) {
    using D = EventLevelDialog;
    d.Base<ADialog>()
        .Fields<&D::heightPerReward, &D::maxHeight, &D::levelTxt, &D::rewardList, &D::rewardListSize, &D::scrollRect>()
        .Fields<&D::unlockLevelButton, &D::unlockLevelContainer, &D::levelContainer, &D::scoreWidget, &D::infoWidget>();
}

void EventLevelDialog::InitializeView() {
    currencyBar = ui::CurrencyBarContext{.isVisible = true};
    unlockLevelButton->AddListener(Bind<&EventLevelDialog::OnUnlockLevelClicked>(this));
}

void EventLevelDialog::OnContextChanged() {
    if (const auto* const shown = GetContext<EventLevelDialogContext>()) SetData(shown->event, shown->level);
}

void EventLevelDialog::OnOpen() {
    GetSignal<EventPassChangedSignal>().AddListener(Bind<&EventLevelDialog::OnEventPassChanged>(this));
    GetSignal<GameEventStatusChangedSignal>().AddListener(Bind<&EventLevelDialog::OnEventStatusChanged>(this));
    GetSignal<GameEventEndedSignal>().AddListener(Bind<&EventLevelDialog::OnEventEnded>(this));
}

void EventLevelDialog::OnClose() {
    GetSignal<EventPassChangedSignal>().RemoveListener(Bind<&EventLevelDialog::OnEventPassChanged>(this));
    GetSignal<GameEventStatusChangedSignal>().RemoveListener(Bind<&EventLevelDialog::OnEventStatusChanged>(this));
    GetSignal<GameEventEndedSignal>().RemoveListener(Bind<&EventLevelDialog::OnEventEnded>(this));
    infoWidget->Hide(true);
    // The cells point at rewards reached through the level definition, so they go before the state
    // and the event are released. `targetLevel` likewise goes before `shownState`, which it points
    // into.
    rewardList->Model().ClearCells();
    targetLevel = nullptr;
    shownState = nullptr;
    event = nullptr;
}

void EventLevelDialog::SetData(SharedEvent newEvent, int level) {
    event = std::move(newEvent);
    // The shared pointer is stored first, because `targetLevel` on the next line points into this
    // state.
    shownState = GameEventOf(*event)->SharedState();
    targetLevel = &shownState->GetLevels().at(level);
    levelTxt->SetKey("label_level_eventDialog", level + 1);
    const bool isUpcoming = targetLevel->state == ERewardJourneyLevelState::Upcoming;
    levelContainer->SetActive(isUpcoming);
    if (isUpcoming) ShowUpcomingLevel();
    UpdateUnlockLevel();
    SetRewards(targetLevel->definition->rewards);
}

void EventLevelDialog::ShowUpcomingLevel() {
    const RewardJourneyLevel& level = *targetLevel->definition;
    const auto currencies = GetService<CurrencyService>();
    scoreWidget->SetSegmentsEnabled(GameEventOf(*event)->definition.appearance->useSegments);
    scoreWidget->Set(level.index, targetLevel->reachedScore, level.requiredScore, false);
    unlockLevelButton->SetCurrencyAndAmount(currencies->GetCurrencyDefinition(player::ERewardType::HARD_CURRENCY),
                                            level.purchasePrice);
    // Exactly enough currency counts as enough. The button only reflects the balance at this
    // moment, so OnUnlockLevelClicked works it out again.
    unlockLevelButton->SetPurchaseable(currencies->GetPlayerHardCurrency() >= level.purchasePrice);
}

void EventLevelDialog::UpdateUnlockLevel() {
    unlockLevelContainer->SetActive(targetLevel->state == ERewardJourneyLevelState::Upcoming &&
                                    CanPurchaseLevel(*event));
}

// Only spell books have a description: their content.
static bool HasDescription(const EventReward& reward) {
    // dynamic_cast gives null for null data as well as for other types. The `reward.reward` test
    // matters later too: OnInfoClicked dereferences that pointer without a check, and is only
    // bound when this returns true.
    return dynamic_cast<const SpellbookDefinition*>(reward.visuals.data) && reward.reward &&
           reward.reward->spellpointRewardDetails;
}

void EventLevelDialog::SetRewards(const std::vector<EventReward>& rewards) {
    const bool hasPass = GetService<EventPassService>()->HasPass();
    std::vector<std::shared_ptr<EventRewardCellData>> cells;
    for (const EventReward& reward : rewards) {
        const auto& cell = cells.emplace_back(
            std::make_shared<EventRewardCellData>(&reward, hasPass, Bind<&EventLevelDialog::OnRewardClicked>(this)));
        if (HasDescription(reward)) cell->infoCallback = Bind<&EventLevelDialog::OnInfoClicked>(this);
    }
    // With the default 150 per reward and a limit of 600, three rewards take 450 and don't scroll,
    // four fill the 600 exactly and still don't, and five would need 750, so the list stays at 600
    // and scrolls.
    const float height = heightPerReward * static_cast<float>(rewards.size());
    rewardListSize->preferred.y = std::min(height, maxHeight);
    scrollRect->SetScrollable(height > maxHeight, false);
    scrollRect->ScrollToTop({});
    rewardList->Model().SetCells(cells);
}

void EventLevelDialog::OnUnlockLevelClicked() {
    if (!targetLevel) return;
    const auto currencies = GetService<CurrencyService>();
    // With a price of 50 and a balance of 30, 20 are missing and the shop opens for that amount;
    // zero or less goes on to the purchase.
    const int missing = targetLevel->definition->purchasePrice - currencies->GetPlayerHardCurrency();
    if (missing > 0) {
        const player::CurrencyDefinition& gems = *currencies->GetCurrencyDefinition(player::ERewardType::HARD_CURRENCY);
        return ui::OpenDialog(VisitShopContext::ForCurrency(gems, missing));
    }
    // If the purchase is rejected, the event may have changed since the dialog was opened.
    const auto onRefused = [this](const std::exception& failure) {
        if (HasEventChanged(failure)) return RequestClose();
        // The dialog may have closed while the purchase was pending, which resets `event`.
        // Otherwise the same level is loaded again from the current state. The index is read
        // before SetData replaces `targetLevel`.
        if (event) SetData(event, targetLevel->definition->index);
    };
    BuyUpcomingLevel(*event, *targetLevel->definition, true)
        .Then(Bind<&EventLevelDialog::RequestClose>(this))
        .Catch(Bind(this, onRefused));
}

void EventLevelDialog::OnRewardClicked(const EventReward& reward) {
    if (reward.requiresPass && !GetService<EventPassService>()->HasPass()) ui::OpenDialog<EventPassShopDialog>();
}

void EventLevelDialog::OnInfoClicked(const EventReward& reward, engine::Vector2 position) {
    infoWidget->Configure(player::SpellpointRewardDetailsDefinition::BuildDescription(*reward.reward));
    infoWidget->Show(reward.visuals.data, position);
}

void EventLevelDialog::OnEventPassChanged(bool hasPass) {
    // std::exchange stores the new value and returns the old one, so the callback reports true
    // only for cells whose flag really changed.
    rewardList->Model().Foreach<EventRewardCellData>(
        [hasPass](int, EventRewardCellData& data) { return std::exchange(data.hasEventPass, hasPass) != hasPass; });
}

void EventLevelDialog::OnEventStatusChanged(const SharedEvent& changed, EEventStatus) {
    // The events themselves are compared, not the pointers. `event` is null after OnClose, so it's
    // tested before it's dereferenced.
    if (event && *event == *changed) UpdateUnlockLevel();
}

void EventLevelDialog::OnEventEnded(const SharedEvent& ended) {
    if (event && *event == *ended) RequestClose();
}

}
