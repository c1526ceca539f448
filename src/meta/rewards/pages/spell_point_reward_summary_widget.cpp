/*
 * Reveals the spells of a reward as a grid of cards and, if a conversion handler is set, lets the
 * player pick some to burn. ShowRewards creates the cells hidden, the routine ShowCells uncovers
 * them in turn, and WaitForChoice opens the buttons. A tap on a convertible cell flips its flag
 * and calls back into UpdateButtons; confirming hands the selection to the handler and starts
 * HideCells, which ends in Finish. The handler must be set before ShowRewards, since its presence
 * decides which cells can be selected.
 */
#include "meta/rewards/pages/spell_point_reward_summary_widget.h"

#include "core/logging/log_manager.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_category_definition.h"
#include "meta/progression/spell_conversion_service.h"
#include "meta/shop/currency_service.h"
#include "meta/widgets/upgrade_widget.h"
#include "player/hero.h"
#include "ui/sound/audio_components.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using engine::Ease;
using engine::Transform;

void SpellPointRewardSummaryCell::Describe(engine::Description<SpellPointRewardSummaryCell>& d) {
    using D = SpellPointRewardSummaryCell;
    d.Base<AWidget>()
        .Fields<&D::visualizer, &D::heroNameTxt, &D::rewardTxt, &D::upgradeArrow, &D::infoButton, &D::selectButton>()
        .Fields<&D::visuals, &D::animator>();
}

void SpellPointRewardSummaryCell::InitializeWidget() {
    infoButton->OnClick.Add(engine::Bind<&SpellPointRewardSummaryCell::ShowDetails>(this));
    selectButton->OnClick.Add(engine::Bind<&SpellPointRewardSummaryCell::ToggleSelection>(this));
}

void SpellPointRewardSummaryCell::SetReward(std::shared_ptr<player::SpellPointsReward> item, bool convertible,
                                            engine::Callback<> onSelected) {
    reward = std::move(item);
    isConvertible = convertible;
    isSelected = false;
    onSelectedDelegate = std::move(onSelected);
    visualizer->SetSpell(*reward->spell->SpellDefinition());
    heroNameTxt->SetKey(reward->hero->Definition().details.characterName);
    if (reward->unlockedSpell)
        rewardTxt->SetKey("label_newSpell_questRewards");
    else
        rewardTxt->SetText(ui::LocalizedRewardAmount(reward->spellPoints));
    // A cell that is not convertible gets no select button, so it can't enter the selection.
    selectButton->Object().SetActive(convertible);
    ShowUpgrade();
}

void SpellPointRewardSummaryCell::ShowUpgrade() {
    const bool hasUpgrade = reward->spell->HasUpgradeAvailable();
    upgradeArrow->SetVisible(hasUpgrade);
    // Returns before the cost is read, as a spell without a next level may have none.
    if (!hasUpgrade) return;
    const int price = reward->spell->GetUpgradeCost()->softCurrency;
    // The arrow moves only if the upgrade is affordable: at a price of 500 it is animated with 500
    // coins and still with 499.
    upgradeArrow->SetAnimated(GetService<CurrencyService>()->GetPlayerSoftCurrency() >= price);
}

void SpellPointRewardSummaryCell::ShowInstantly() {
    // The visuals carry the animator, so they must be active before it is told to play.
    SetVisible(true);
    animator->Play("Show", 0, 0.99f);
}

void SpellPointRewardSummaryCell::ToggleSelection() {
    isSelected = !isSelected;
    // The flag is flipped before the callback runs, because UpdateButtons collects the selection
    // from the flags of the cells.
    animator->SetBool("IsSelected", isSelected);
    onSelectedDelegate();
}

void SpellPointRewardSummaryWidget::Describe(engine::Description<SpellPointRewardSummaryWidget>& d) {
    using D = SpellPointRewardSummaryWidget;
    d.Base<RewardWidget>()
        .Fields<&D::animator, &D::scroller, &D::grid, &D::touches, &D::cellPrefab, &D::conversionHint>()
        .Fields<&D::convertButton, &D::continueButton, &D::convertTxt, &D::moveTarget, &D::burnCardsAudio>()
        .Fields<&D::hideCardsAudio, &D::startScrollRow, &D::cellShowDelay, &D::cellHideDelay, &D::continueDelay>()
        .Fields<&D::burnTransitionDelay, &D::hideDuration, &D::moveDelay, &D::moveDuration>();
}

void SpellPointRewardSummaryWidget::InitializeWidget() {
    for (const auto& button : {convertButton, continueButton}) {
        // Both buttons share one handler. What happens next depends on the selected cells, not on
        // the button pressed.
        button->OnClick.Add(engine::Bind<&SpellPointRewardSummaryWidget::OnConfirmed>(this));
    }
}

void SpellPointRewardSummaryWidget::ShowRewards() {
    // The player has just seen a single card, so it needs no summary.
    const std::size_t fewest = IsConversionAllowed() ? 1 : 2;
    // An empty queue ends here in either case. A single card gets a summary only if it could be
    // converted.
    if (rewardQueue.size() < fewest) return Finish();
    const auto service = GetService<SpellConversionService>();
    for (const auto& item : rewardQueue) {
        SpellPointRewardSummaryCell& cell = engine::Instantiate(*cellPrefab, &grid->Object());
        cell.Initialize();
        cell.SetReward(item, IsConversionAllowed() && service->IsConvertible(item.get()),
                       engine::Bind<&SpellPointRewardSummaryWidget::UpdateButtons>(this));
        cell.SetVisible(false);
        cells.push_back(&cell);
    }
    conversionHint->SetActive(IsConversionAllowed());
    // Brings the layout up to date before ShowCells scrolls, as the scroll aims at the transform
    // of the last cell.
    engine::RebuildNow(Object());
    StartRoutine(ShowCells());
}

engine::Routine SpellPointRewardSummaryWidget::ShowCells() {
    currentState = EShowStates::Show;
    touches->SetBlocksTouches(false);  // until all cards are visible, a tap on a card shows them all
    scroller->ScrollToTop({});
    co_await engine::NextFrame();
    const int count = static_cast<int>(cells.size()), columns = grid->constraintCount;
    for (int i = 0; i < count; ++i) {
        // `startScrollRow` counts from 1. With 4 and three columns, scrolling starts at index 9,
        // the first card of the fourth row; nine cards or fewer don't scroll. For 20 cards the
        // duration is 0.25 * (20 - 12) + 1 = 3 seconds, close to the 2.75 that the remaining 11
        // cards take to appear.
        if (i == (startScrollRow - 1) * columns) {
            const float duration = cellShowDelay * static_cast<float>(count - startScrollRow * columns) + 1;
            scroller->ScrollTo(cells.back()->GetTransform(), {.duration = duration, .ease = Ease::Linear});
        }
        cells[i]->SetVisible(true);
        co_await engine::Seconds(cellShowDelay);
    }
    co_await engine::Seconds(continueDelay);
    WaitForChoice();
}

void SpellPointRewardSummaryWidget::WaitForChoice() {
    // Set before UpdateButtons, which shows the buttons only in this state. Both the end of
    // ShowCells and a tap during it lead here.
    currentState = EShowStates::Idle;
    touches->SetBlocksTouches(true);
    using enum ERewardPresentationStates;
    SetPresentationState(IsConversionAllowed() ? SpellConversionSelection : SpellSummary);
    UpdateButtons();
}

player::SpellConversionRequest SpellPointRewardSummaryWidget::GetSelection() const {
    // Built anew from the cells at each call, so the flags of the cells are the one record of the
    // selection.
    player::SpellConversionRequest request(reward->definitionId);
    for (const auto& cell : GetCells(&SpellPointRewardSummaryCell::IsSelected)) {
        request.AddSpell(cell->Spell(), cell->Reward().spellPoints);
    }
    return request;
}

void SpellPointRewardSummaryWidget::UpdateButtons() {
    const int tokens = GetService<SpellConversionService>()->GetUnlockTokens(GetSelection());
    animator->SetBool("Visible", currentState == EShowStates::Idle);
    animator->SetBool("Burning", tokens > 0);
    // Without tokens the old label stays, since "Burning" is then false and selects the other
    // button.
    if (tokens > 0) convertTxt->SetKey("button_convert_spellPointSummary", tokens);
}

void SpellPointRewardSummaryWidget::Step() {
    if (currentState == EShowStates::Show) {
        // Stops ShowCells first; otherwise it would go on revealing cards and call WaitForChoice a
        // second time. In the state Idle a step does nothing: the player has to press a button.
        StopAllRoutines();
        for (const auto& cell : cells) cell->ShowInstantly();
        scroller->ScrollToBottom({});
        WaitForChoice();
    } else if (currentState == EShowStates::Hide) {
        // HideCells must not run on, as it would call Finish again at its end.
        StopAllRoutines();
        Finish();
    }
}

void SpellPointRewardSummaryWidget::OnConfirmed() {
    if (currentState != EShowStates::Idle) return;
    // Leaving Idle first makes a second press return above, and lets UpdateButtons hide the
    // buttons.
    currentState = EShowStates::Hide;
    touches->SetBlocksTouches(false);
    UpdateButtons();
    if (const player::SpellConversionRequest request = GetSelection(); !request.GetEntries().empty()) {
        core::Logger<SpellPointRewardSummaryWidget>().LogDebug(
            "Selected {0} spells for conversion, which should yield {1} unlock tokens.", request.GetEntries().size(),
            GetService<SpellConversionService>()->GetUnlockTokens(request));
        // The handler can't be empty here: a selected cell was convertible, and ShowRewards makes
        // cells convertible only if a handler is set.
        conditionalRewardCallback(request);
    }
    StartRoutine(HideCells());
}

// First the cards that are kept shrink. Then the selected ones burn and move to `moveTarget`.
engine::Routine SpellPointRewardSummaryWidget::HideCells() {
    // The two lists split the cells between them, so each card either shrinks or burns.
    const Cells kept = GetCells([](const auto& cell) { return !cell.IsSelected(); });
    const Cells burnt = GetCells(&SpellPointRewardSummaryCell::IsSelected);
    if (!kept.empty()) ui::PlayAny(hideCardsAudio);
    for (const auto& cell : kept) {
        Transform& transform = cell->GetTransform();
        engine::Tween().Start(transform.LocalScale(), {}, hideDuration,
                              engine::Bind<&Transform::SetLocalScale>(&transform), {.ease = Ease::InBack});
        // Staggers the cards. With five kept cards the tweens start 0.05 seconds apart, the last
        // one at 0.2.
        co_await engine::Seconds(cellHideDelay);
    }
    // The last tween has just begun, so its full duration is waited for before the burning starts.
    if (!kept.empty()) co_await engine::Seconds(hideDuration);
    co_await engine::Seconds(moveDelay);
    if (!burnt.empty()) {
        ui::PlayAny(burnCardsAudio);
        for (const auto& cell : burnt) {
            cell->Object().SetParent(&Object(), true);  // the list would clip the cell and change its position
            cell->Burn();
            Transform& transform = cell->GetTransform();
            // The start position is read after the change of parent and in world space, like that
            // of the target.
            engine::Tween().Start(transform.Position(), moveTarget->Position(), moveDuration,
                                  engine::Bind<&Transform::SetPosition>(&transform), {.ease = Ease::InQuad});
        }
        // The burning cards set off together, so one wait covers them all. Then the target grows
        // from nothing, as if made from them.
        co_await engine::Seconds(moveDuration);
        engine::Tween().Start(engine::Vector3(), {1, 1, 1}, cellHideDelay,
                              engine::Bind<&Transform::SetLocalScale>(moveTarget.Get()), {.ease = Ease::InQuad});
        co_await engine::Seconds(burnTransitionDelay);
    }
    Finish();
}

void SpellPointRewardSummaryWidget::CleanUp() { ui::SoundUtility::StopAllSounds(*animator); }

}
