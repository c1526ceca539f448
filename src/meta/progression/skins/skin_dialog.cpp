/*
 * Coordinates the skin list, the large view and the purchase of fragments. A choice in the list
 * goes to the details widget, whose buttons come back here through the delegate methods. Buy
 * pauses the automatic updates of the dialog and the currency bar, so that new amounts do not
 * appear ahead of the animation, and FinishPurchase resumes them once the result was shown or the
 * purchase failed. Closing also releases the bar, because a purchase may still be running then.
 */
#include "meta/progression/skins/skin_dialog.h"

#include "backend/exceptions.h"
#include "backend/requests/progression_requests.h"
#include "core/logging/log_manager.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/notifications/notification_service.h"
#include "meta/progression/skins/hero_skin_list_widget.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/widgets/buttons.h"
#include "meta/widgets/upgrade_widget.h"
#include "player/game_state.h"
#include "player/shared/player_status.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/dialogs/popup.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using player::HeroSkin;
using ui::LocalizedText;

namespace {

// Removes both kinds, because either one is enough to show the badge of a cell.
void RemoveSkinNotifications(int skinId) {
    const auto notifications = GetService<NotificationService>();
    notifications->RemoveNotification(ENotificationEvents::SkinDiscovered, skinId);
    notifications->RemoveNotification(ENotificationEvents::SkinUnlocked, skinId);
}

void ShowToast(const char* key) { GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(LocalizedText(key))); }

}

void SkinDialog::Describe(engine::Description<SkinDialog>& d) {
    using D = SkinDialog;
    d.Base<ADialog>()
        .Fields<&D::detailsWidget, &D::detailsAnimator, &D::skinList>()
        .Fields<&D::spellTreeButton, &D::upgradeWidget, &D::emotesButton, &D::emotesBadge>();
}

void SkinDialog::InitializeView() {
    banderole = ui::BanderoleContext::Titled("label_banderole_skinDialog");
    currencyBar = ui::CurrencyBarContext{.isVisible = true};
    detailsWidget->Delegate = this;
    skinList->SetSkinSelectedCallback(Bind<&SkinDialog::OnSkinSelected>(this));
    userUpdates.UpdateEvent.Add(Bind(this, [this](const player::User&) { Refresh(); }));
    // Both links read the hero at the click, so they follow whichever hero Show set last.
    spellTreeButton->AddListener(Bind(this, [this] {
        RequestClose();
        ui::OpenDialog(std::make_shared<SpellTreeDialogContext>(*hero));
    }));
    emotesButton->AddListener(Bind(this, [this] {
        RequestClose();
        ui::OpenDialog(std::make_shared<EmoteDialogContext>(*hero));
    }));
}

void SkinDialog::OnContextChanged() {
    if (const auto* const context = GetContext<SkinDialogContext>()) return Show(*context->hero, context->skinId);
    Show(player::LocalUser().ActiveHero(), -1);
}

void SkinDialog::Show(player::Hero& newHero, int skinId) {
    hero = &newHero;
    // Without a skin of that id the active one is shown. A skin that exists but is not listed
    // still appears in the details, while the list keeps the active one selected.
    HeroSkin* const asked = hero->skinStorage.GetSkin(skinId);
    HeroSkin& focused = asked ? *asked : hero->ActiveSkin();
    detailsWidget->SetSkin(focused);
    skinList->SetHero(*hero);
    // SetHero has already selected the active skin, so this only matters for another one. Neither
    // call triggers OnSkinSelected, which is why the details are set directly above.
    skinList->SelectSkin(focused);
}

// The details must hold a skin, so this may run only between Show and OnClose.
void SkinDialog::Refresh() {
    detailsWidget->ApplySkinValues();
    skinList->UpdateUI();
}

void SkinDialog::OnOpen() {
    // Closing during a purchase drops the animation's callback, so the flag could still be set
    // from the last visit.
    isBuying = false;
    userUpdates.EnableAutomaticUpdate(*this);
    GetSignal<NotificationAddedSignal>().AddListener(Bind<&SkinDialog::OnNotificationAdded>(this));
    GetSignal<NotificationRemovedSignal>().AddListener(Bind<&SkinDialog::OnNotificationRemoved>(this));
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::SkinMenuPlayerStatus::Instance());
    UpdateLinks();
}

// Called on opening only. The hero must have been set by then.
void SkinDialog::UpdateLinks() {
    const int upgrades = hero->SpellTree().GetUpgradeCount(0).upgradeable;
    upgradeWidget->SetUpgradeAmount(upgrades, true);
    upgradeWidget->SetAnimated(HeroNotifications::HasSpellNotifications(*hero));
    const int newEmotes = HeroNotifications::GetEmoteNotificationCount(*hero);
    emotesBadge->SetText(ui::LocalizedNumber(newEmotes));
    emotesBadge->SetVisible(newEmotes > 0);
    emotesBadge->SetAnimated(true);
}

void SkinDialog::OnClose() {
    // Must precede clearing the details, because an update calls Refresh, which needs a skin.
    userUpdates.DisableAutomaticUpdate(*this);
    GetSignal<NotificationAddedSignal>().RemoveListener(Bind<&SkinDialog::OnNotificationAdded>(this));
    GetSignal<NotificationRemovedSignal>().RemoveListener(Bind<&SkinDialog::OnNotificationRemoved>(this));
    detailsAnimator->StopAnimations();
    detailsWidget->Clear();
    skinList->Clear();
    // Covers skins the player never selected, too, so a mark lasts for one visit at most.
    for (const auto& skin : hero->skinStorage.GetSkins()) RemoveSkinNotifications(skin->Id());
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::MenuPlayerStatus::Instance());
    ReleaseCurrencyBar();
}

// The state is the hero's id, because a reload replaces the hero objects.
std::any SkinDialog::SerializeState() { return hero->Definition().Id(); }

// Expects the int that SerializeState stored; any_cast throws for another type. If the hero is
// gone, the context stays unchanged. The previewed skin is not part of the state.
void SkinDialog::RecoverState(const std::any& state) {
    player::Hero* const recovered = player::LocalUser().heroStorage.GetHero(std::any_cast<int>(state));
    if (recovered) SetContext(std::make_shared<SkinDialogContext>(*recovered));
}

void SkinDialog::OnSkinSelected(HeroSkin& skin) {
    // Ends the animation before the skin changes. Otherwise its next fragment would write the old
    // skin's count into the label of the new one.
    if (isBuying) FinishPurchase();
    RemoveSkinNotifications(skin.Id());
    detailsWidget->SetSkin(skin);
}

bool SkinDialog::OnActivateSkin() {
    if (!detailsWidget->Skin()->ActivateSkin()) return false;
    Refresh();
    return true;
}

void SkinDialog::OnBuyFragments(int amount) {
    HeroSkin& skin = *detailsWidget->Skin();
    if (!skin.CanFragmentsBePurchased(amount)) return ShowToast("label_lockedSkin_skinDialog");
    // A single fragment is bought without asking, also when it comes from the button for all
    // because only one is missing. For 8 fragments at 50 the popup asks about 400 credits.
    if (amount == 1) return Buy(skin, amount);
    const auto popup = std::make_shared<ui::PopUpDialogContext>("SkinDialog-ConfirmPurchase");
    popup->headerText = LocalizedText("label_confirmFragmentPurchase_popUpHeader");
    popup->messageText =
        LocalizedText("label_confirmFragmentPurchase_popUpDesc",
                      ui::LocalizedNumber(amount * skin.Definition()->pricePerFragment), ui::LocalizedNumber(amount));
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, Bind(this, [this, &skin, amount] { Buy(skin, amount); }));
    popup->AddButton(ui::DefaultPopUpButtonLabels::Cancel);
    ui::OpenDialog(popup);
}

// Blocks further purchases until this one has been shown, so that a double tap pays only once.
void SkinDialog::Buy(HeroSkin& skin, int amount) {
    // The exchange sets the flag and tests its old value in one step, so a second call returns
    // before anything is sent.
    if (std::exchange(isBuying, true)) return;
    userUpdates.DisableAutomaticUpdate(*this);
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, false);
    backend::BuySkinFragmentRequest::SendRequest(skin, amount, true)
        .Done(Bind<&SkinDialog::OnFragmentsBought>(this), Bind<&SkinDialog::OnPurchaseFailed>(this));
}

void SkinDialog::OnFragmentsBought(const std::shared_ptr<player::Reward>& reward) {
    const auto items = reward->GetRewards<player::SkinFragmentReward>();
    // An answer without a fragment is handled like a failed request, which also ends the purchase.
    if (items.empty() || !items.front()->skin) return OnPurchaseFailed(engine::Error("No skin fragment was granted."));
    const HeroSkin& skin = *items.front()->skin;
    const int credits = player::LocalUser().credits.Amount(), amount = items.front()->amount;
    // The last fragment unlocks the skin, which is celebrated in the rewards dialog instead of the
    // animation. The promise is already resolved, as the reward is here, and the purchase ends
    // when that dialog closes.
    if (skin.isUnlocked) {
        detailsAnimator->StopAnimations();
        ReleaseCurrencyBar();
        const auto rewards = std::make_shared<RewardsDialogContext>();
        rewards->rewardPromise = engine::Promise<std::shared_ptr<player::Reward>>::Resolved(reward);
        rewards->dialogClosedCallback = Bind<&SkinDialog::FinishPurchase>(this);
        ui::OpenDialog(rewards);
    } else if (detailsWidget->Skin() != &skin) {  // the player has selected another one
        FinishPurchase();
    } else {
        // The skin and the credits already hold the new values, so the old ones are calculated
        // back. After buying 2 fragments at 50, with 12 fragments and 400 credits now, the
        // animation starts from 10 and 500.
        detailsAnimator->Animate(skin.fragments - amount, amount,
                                 credits + amount * skin.Definition()->pricePerFragment, credits,
                                 Bind<&SkinDialog::FinishPurchase>(this));
    }
    skinList->UpdateCell(skin.Id());
    GetSignal<BoughtSkinFragmentSignal>().Dispatch(reward);
}

// If only the answer was lost, the player has paid for the fragment, and gets it. The request has told him to reload.
void SkinDialog::OnPurchaseFailed(const std::exception& failure) {
    // Null for an error from elsewhere, such as the one for a missing fragment, and then the toast
    // is shown.
    const auto* const error = dynamic_cast<const backend::BackendException*>(&failure);
    if (!error || error->httpErrorCode != backend::EHttpErrorCode::TimeOut)
        ShowToast("label_purchaseFailed_skinDialog");
    core::Logger<SkinDialog>().LogError("Failed to buy fragment: {0}", failure.what());
    FinishPurchase();
}

void SkinDialog::FinishPurchase() {
    isBuying = false;
    ReleaseCurrencyBar();
    // After closing, the details have no skin for Refresh, and the updates must stay off. The bar
    // is released before this check because it is used outside the dialog as well.
    if (!IsOpen()) return;
    detailsAnimator->StopAnimations();
    userUpdates.EnableAutomaticUpdate(*this);
    Refresh();
}

// Also shows the current amounts, because the bar has ignored updates while they were disabled.
void SkinDialog::ReleaseCurrencyBar() {
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, true);
    GetSignal<UpdateCurrienciesSignal>().Dispatch(player::LocalUser());
}

void SkinDialog::OnNotificationAdded(ENotificationEvents, int id) {
    const HeroSkin* const shown = detailsWidget->Skin();
    // The player is looking at this skin already, so its notification is removed at once instead
    // of marking the cell.
    if (shown && id == shown->Id()) return RemoveSkinNotifications(id);
    skinList->UpdateNotifications(id);
}

void SkinDialog::OnNotificationRemoved(ENotificationEvents, int id) { skinList->UpdateNotifications(id); }

}
