/*
 * Runs the dialog of a single quest, from choosing heroes to opening the rewards. OnContextChanged
 * takes the quest from the context and fills the header and slots, and UpdateDialogState picks the
 * animation, timer and buttons that suit the quest's state. Chosen heroes live in the slot list
 * widget and do not touch the quest; OnStart sends them along with StartQuestSignal. OnOpen adds
 * the signal listeners, and OnClose removes them together with the countdown.
 */
#include "meta/progression/quests/quest_details_dialog.h"

#include "app/services/timer_service.h"
#include "backend/network_service.h"
#include "backend/shared/rules.h"
#include "engine/random.h"
#include "engine/ui/image.h"
#include "meta/progression/quests/quest_ad_bonus.h"
#include "meta/progression/quests/quest_reward_intro.h"
#include "meta/progression/quests/quest_signals.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/visit_shop_dialog.h"
#include "meta/widgets/async_images.h"
#include "meta/widgets/buttons.h"
#include "meta/world/map_reward_service.h"
#include "player/area_definitions.h"
#include "player/game_state.h"
#include "player/progress/quest_service.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/reward_description_definition.h"
#include "ui/dialogs/popup.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using player::ERewardType;
using enum player::MapReward::ERewardStates;

void QuestSupportBonusWidget::Describe(engine::Description<QuestSupportBonusWidget>& d) {
    using D = QuestSupportBonusWidget;
    d.Base<AWidget>().Fields<&D::bonusTxt, &D::slotListWidget, &D::animationDuration, &D::animationEase>();
}

// Only calculates and shows nothing. QuestAdBonusWidget calls it without and with the ad bonus to
// get both ends of its count.
float QuestSupportBonusWidget::GetTotalBonus(bool hasAdBonus) const {
    return slotListWidget->GetTotalSupportBonus() + (hasAdBonus ? backend::rules::questAdBonus : 0);
}

void QuestSupportBonusWidget::SetBonus(float bonus) {
    // A count that is still running would overwrite the new value with its next step.
    bonusAnimation.Kill();
    ShowBonus(bonus);
}

void QuestSupportBonusWidget::ShowBonus(float bonus) { bonusTxt->SetText(ui::LocalizedPercentageBonus(bonus)); }

void QuestSupportBonusWidget::AnimateAdBonus(float oldBonus, float newBonus) {
    // Each step goes to ShowBonus and not to SetBonus, which would kill the very animation that
    // calls it.
    bonusAnimation.Start(oldBonus, newBonus, animationDuration, engine::Bind<&QuestSupportBonusWidget::ShowBonus>(this),
                         {.ease = animationEase});
}

void QuestDetailsDialog::Describe(engine::Description<QuestDetailsDialog>& d) {
    using D = QuestDetailsDialog;
    d.Base<ADialog>()
        .Fields<&D::heroSelectionWidget, &D::slotListWidget, &D::animator, &D::questIcon, &D::headerBackground>()
        .Fields<&D::supportBonusWidget, &D::adBonusWidget, &D::autoFillButton, &D::startButton, &D::collectButton,
                &D::currencyButton>()
        .Fields<&D::questNameTxt, &D::questTimerTxt, &D::supportVisuals, &D::starContainers>();
}

void QuestDetailsDialog::InitializeView() {
    currencyBar = ui::CurrencyBarContext{.isVisible = true, .isDimmed = true};
    slotListWidget->OnSlotSelected.Add(engine::Bind<&QuestDetailsDialog::OnSlotSelected>(this));
    heroSelectionWidget->OnHeroClicked.Add(engine::Bind<&QuestDetailsDialog::OnHeroClicked>(this));
    autoFillButton->AddListener(engine::Bind<&QuestDetailsDialog::OnAutoFill>(this));
    startButton->AddListener(engine::Bind<&QuestDetailsDialog::OnStart>(this));
    collectButton->AddListener(engine::Bind<&QuestDetailsDialog::OnCollect>(this));
    currencyButton->AddListener(engine::Bind<&QuestDetailsDialog::OnSpeedUp>(this));
    currencyButton->SetLabel(ui::LocalizedText("button_speedUpQuest_questDetails"));
    currencyButton->SetCurrency(GetService<CurrencyService>()->GetCurrencyDefinition(ERewardType::HARD_CURRENCY));
}

void QuestDetailsDialog::OnContextChanged() {
    const auto* const context = GetContext<QuestDetailsDialogContext>();
    // Leaves the dialog unfilled if the context has another type; OnOpen then closes it.
    if (!context) return;
    quest = context->quest;
    ShowHeader();
    std::vector<QuestSlot> slots;
    for (std::size_t i = 0; i < quest->heroSlots.size(); ++i) {
        // There may be fewer assigned heroes than slots. With three slots and one hero, the first
        // slot gets him and the other two get null.
        slots.push_back({quest->heroSlots[i], i < quest->assignedHeroes.size() ? quest->assignedHeroes[i] : nullptr});
    }
    slotListWidget->SetSlots(slots);
    // Must follow SetSlots and precede UpdateDialogState, which reads the selected slot through
    // UpdateHeroSelection.
    slotListWidget->SelectMainSlot();
    supportVisuals->SetActive(HasQuestSupportSlots());
    // The ad widget needs the quest before UpdateTotalBonus asks it to show the matching state.
    adBonusWidget->SetQuest(quest);
    UpdateDialogState();
    UpdateTotalBonus();
}

void QuestDetailsDialog::ShowHeader() {
    const player::RewardDefinition& definition = *quest->rewardDefinition;
    if (const auto* const description = definition.GetDescription(*quest)) questNameTxt->SetKey(description->title);
    if (quest->areaDefinition) headerBackground->SetMainAsset(quest->areaDefinition->bannerAsset);
    const std::string iconPath = definition.questDetails ? definition.questDetails->questIconAssetPath : "";
    // A quest without details or with an empty path hides the icon, and nothing is loaded.
    questIcon->Object().SetActive(!iconPath.empty());
    if (!iconPath.empty()) questIcon->LoadSprite(iconPath);
    for (std::size_t i = 0; i < starContainers.size(); ++i) {
        // Container i stands for i + 1 stars, and at most one is active: a count of 2 shows only
        // the container at index 1. A count of 0 shows none.
        starContainers[i]->SetActive(static_cast<int>(i) + 1 == definition.starCount);
    }
}

void QuestDetailsDialog::OnOpen() {
    // Returns before any listener is added, as the handlers work with the quest from the context.
    if (!GetContext<QuestDetailsDialogContext>()) return RequestClose();
    GetSignal<MapSlotUpdatedSignal>().AddListener(engine::Bind<&QuestDetailsDialog::OnMapSlotUpdated>(this));
    GetSignal<player::UserUpdatedSignal>().AddListener(engine::Bind<&QuestDetailsDialog::OnUserUpdated>(this));
    heroSelectionWidget->SetHeroes(player::LocalUser().heroStorage.GetHeroes());
    UpdateHeroSelection();
}

void QuestDetailsDialog::OnClose() {
    // The bindings must name the same methods and object as in OnOpen, or the listeners would stay
    // registered after closing.
    GetSignal<MapSlotUpdatedSignal>().RemoveListener(engine::Bind<&QuestDetailsDialog::OnMapSlotUpdated>(this));
    GetSignal<player::UserUpdatedSignal>().RemoveListener(engine::Bind<&QuestDetailsDialog::OnUserUpdated>(this));
    // The countdown repeats and is bound to this dialog, so it has to end here.
    GetService<app::TimerService>()->RemoveTimer(questTimer);
    heroSelectionWidget->Clear();
    slotListWidget->Clear();
    headerBackground->Clear();
}

bool QuestDetailsDialog::IsQuestReadyToStart() const {
    // The main hero is enough; support slots may stay empty.
    return quest && quest->State() == NotStarted && slotListWidget->GetMainHero();
}

bool QuestDetailsDialog::IsQuestStarted() const { return quest && quest->State() != NotStarted; }

void QuestDetailsDialog::UpdateDialogState() {
    const auto timers = GetService<app::TimerService>();
    // Removes the former countdown first, so that repeated updates never leave two running, and a
    // quest that is no longer running has none.
    timers->RemoveTimer(questTimer);
    const player::MapReward::ERewardStates state = quest->State();
    const auto isFree = [](const auto& hero) { return IsFreeForQuest(*hero); };
    // One free hero in the whole storage suffices. Without any, the slots cannot be used either,
    // since no hero could be put into them.
    const bool isStartable =
        state == NotStarted && std::ranges::any_of(player::LocalUser().heroStorage.GetHeroes(), isFree);
    // Apart from the two cases of a quest not yet started, the animator's states must bear the
    // names of the enumerators.
    animator->Play(isStartable ? "Startable" : state == NotStarted ? "NotStartable" : engine::EnumName(state));
    slotListWidget->SetInteractable(isStartable);
    // Before the start the full duration is shown, because `timeLeft` is set only when the quest
    // starts.
    if (state == NotStarted) ShowTime(quest->rewardDefinition->durationInSeconds);
    if (state == Running) {
        questTimer =
            timers->AddTimer(engine::Bind<&QuestDetailsDialog::UpdateQuestTimer>(this), app::countdownInterval, true);
        // Shows the time at once instead of after the first interval.
        UpdateQuestTimer();
    }
    UpdateButtons();
    UpdateHeroSelection();
}

void QuestDetailsDialog::UpdateQuestTimer() {
    ShowTime(quest->timeLeft);
    // The price for skipping is asked for again with each tick, and so is the player's balance.
    UpdateButtons();
}

void QuestDetailsDialog::ShowTime(int seconds) {
    questTimerTxt->SetText(ui::LocalizedTimerWithUnits(engine::TimeSpan::FromSeconds(seconds), 2));
}

void QuestDetailsDialog::UpdateButtons() {
    startButton->SetInteractable(IsQuestReadyToStart());
    // The rest concerns the speed-up button, whose price matters only while the quest runs.
    if (quest->State() != Running) return;
    const int price = GetService<CurrencyService>()->GetRewardSkipPrice(*quest);
    currencyButton->SetAmount(price);
    currencyButton->SetPurchaseable(player::LocalUser().hardCurrency.Amount() >= price);
}

void QuestDetailsDialog::UpdateTotalBonus() {
    supportBonusWidget->UpdateBonus(quest->bonusCounter > 0);
    // Also brings the ad widget back to the state that follows from the quest and the cooldown.
    adBonusWidget->StopAnimation();
}

void QuestDetailsDialog::UpdateHeroSelection() {
    heroSelectionWidget->UpdateSelection(slotListWidget->SelectedSlot().manaType, slotListWidget->IsMainSlotSelected(),
                                         slotListWidget->GetMainHero());
}

void QuestDetailsDialog::OnSlotSelected() {
    UpdateHeroSelection();
    // For an empty slot this passes null, as OnHeroClicked does when no hero is to be selected.
    heroSelectionWidget->Select(slotListWidget->SelectedSlot().assignedHero);
}

void QuestDetailsDialog::OnHeroClicked(player::Hero& hero) {
    // The slot list decides what the click does to the slot. If it returns false, the selection is
    // emptied.
    heroSelectionWidget->Select(slotListWidget->UpdateSelectedSlot(hero) ? &hero : nullptr);
    // The click may have changed the main hero, on whom the start button depends, as well as the
    // support bonus.
    UpdateButtons();
    UpdateTotalBonus();
}

void QuestDetailsDialog::OnAutoFill() {
    // AutoFill works on a separate list, so the widget shows its choice only after SetSlots.
    auto slots = slotListWidget->CreateSlotList();
    AutoFill(player::LocalUser().heroStorage.GetHeroes(), slots, engine::The<engine::Random>());
    slotListWidget->SetSlots(slots);
    // The selected slot may have a different hero now, although nobody clicked on him.
    heroSelectionWidget->Select(slotListWidget->SelectedSlot().assignedHero);
    UpdateButtons();
    UpdateTotalBonus();
}

// Tells the player that no further quest can start now: with an offer to visit the shop if an
// event pass is on sale, otherwise with a plain notice.
static void ShowRunningQuest() {
    const bool isPassOnSale = GetService<ShopContentService>()->GetBestFittingPackage(EventPassSelector({})) != nullptr;
    if (isPassOnSale)
        return ui::OpenDialog(VisitShopContext::ForEventPass({}, "label_msg_eventPass_parallelQuest_visitShopDialog"));
    ui::ShowNotice("QuestDetailsDialog-QuestRunning", ui::LocalizedText("label_questRunning_popUpHeader"),
                   ui::LocalizedText("label_questRunning_popUpMessage"));
}

void QuestDetailsDialog::OnStart() {
    // The checks go from the dialog's own state to the limit on parallel quests and then to the
    // connection, so the player learns of the limit even when offline. Only a signal is sent, and
    // the dialog stays open.
    if (!IsQuestReadyToStart()) return;
    if (!GetService<player::QuestService>()->CanStartQuest()) return ShowRunningQuest();
    if (!GetService<backend::NetworkService>()->InternetReachable(true, false)) return;
    GetSignal<StartQuestSignal>().Dispatch(quest, slotListWidget->GetAssignedHeroes());
}

void QuestDetailsDialog::OnSpeedUp() {
    // The quest may have ended since the button was last updated.
    if (quest->State() != Running) return;
    const auto currencies = GetService<CurrencyService>();
    // Calculated again, because the price on the button can be as old as the last tick.
    const int price = currencies->GetRewardSkipPrice(*quest), owned = player::LocalUser().hardCurrency.Amount();
    if (owned < price) {
        const player::CurrencyDefinition& gems = *currencies->GetCurrencyDefinition(ERewardType::HARD_CURRENCY);
        // Asks only for what is missing: a price of 50 with 30 owned leads to an offer for 20.
        return ui::OpenDialog(VisitShopContext::ForCurrency(gems, price - owned));
    }
    OpenRewards(GetService<MapRewardService>()->SpeedUpQuest(quest, price));
    RequestClose();
}

void QuestDetailsDialog::OnCollect() {
    OpenRewards(GetService<MapRewardService>()->CollectMapReward(quest, false));
    RequestClose();
}

// Opens the rewards dialog at once and hands it the promise, so that it does not wait here for the
// answer. Speeding up and collecting both end in this method.
void QuestDetailsDialog::OpenRewards(RewardPromise reward) {
    const auto context = std::make_shared<RewardsDialogContext>();
    context->introFactory = std::make_shared<QuestRewardIntroFactory>(*quest);
    context->rewardPromise = std::move(reward);
    ui::OpenDialog(context);
}

}
