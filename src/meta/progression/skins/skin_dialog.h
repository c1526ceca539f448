/*
 * Declares the dialog that joins the list of a hero's skins with the large view of one of them. It
 * is itself the delegate of the details widget, so clicks on the buttons there arrive in
 * OnActivateSkin and OnBuyFragments. Opening, closing and saving the state all dereference the
 * hero, so Show has to run first.
 */
#pragma once

#include <memory>

#include "meta/menu/player_profile_update_notifier.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/skins/skin_details_widget.h"
#include "ui/dialogs/adialog.h"

namespace quintara::player {
struct Reward;
struct SkinFragmentReward;
}
namespace quintara::ui {
class NotificationBadge;
}

namespace quintara::meta {

enum class ENotificationEvents;

class HeroSkinListWidget;
class UpgradeWidget;

// The skins of a hero. The player can preview and activate them, and buy missing fragments.
class SkinDialog : public ui::ADialog, public SkinDetailsWidget::IDelegate {
public:
    static void Describe(engine::Description<SkinDialog>& d);

    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

    bool OnActivateSkin() override;
    void OnBuyFragments(int amount) override;

protected:
    void InitializeView() override;
    void DestroyView() override { userUpdates.Dispose(); }
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void Show(player::Hero& newHero, int skinId);
    void Refresh();
    void UpdateLinks();
    void OnSkinSelected(player::HeroSkin& skin);

    void Buy(player::HeroSkin& skin, int amount);
    void OnFragmentsBought(const std::shared_ptr<player::Reward>& reward);
    void OnPurchaseFailed(const std::exception& failure);
    void FinishPurchase();
    void ReleaseCurrencyBar();

    void OnNotificationAdded(ENotificationEvents kind, int id);
    void OnNotificationRemoved(ENotificationEvents kind, int id);

    engine::Ref<SkinDetailsWidget> detailsWidget;
    engine::Ref<SkinDetailsAnimator> detailsAnimator;
    engine::Ref<HeroSkinListWidget> skinList;
    engine::Ref<ui::BaseButton> spellTreeButton, emotesButton;
    engine::Ref<UpgradeWidget> upgradeWidget;
    engine::Ref<ui::NotificationBadge> emotesBadge;

    // Not owned. Show replaces it, and closing leaves it set.
    player::Hero* hero = nullptr;
    PlayerProfileUpdateNotifier userUpdates;  // disabled while a purchase is animated
    // True from Buy until FinishPurchase or the next OnOpen. Meanwhile Buy returns without
    // sending.
    bool isBuying = false;
};

// Dispatched after a successful purchase, with the granted reward.
class BoughtSkinFragmentSignal : public engine::Signal<std::shared_ptr<player::Reward>> {};

}
