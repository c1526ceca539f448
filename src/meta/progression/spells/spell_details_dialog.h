#pragma once

#include <memory>
#include <optional>
#include <utility>

#include "meta/progression/details_dialogs.h"
#include "meta/progression/spells/spell_details_entry_widget.h"
#include "ui/dialogs/adialog.h"

namespace quintara::match {
struct SpellDetailsEntry;
struct SpellUpgradeResult;
class SpellCardVisualizer;
}
namespace quintara::player {
struct User;
}
namespace quintara::toolbox {
class ProgressBar;
}

namespace quintara::meta {

class DetailedInformationWidget;
class LabelButton;
class LabelWithCurrencyButton;
class PopupWidget;
class ShopOfferNotificationWidget;
class SpellSharingRequestWidget;
class TextTooltipWidget;

// Shows what a spell does at a level. For a spell of the local player it also shows the progress to the next level, and
// the actions that the context allows: put it into the deck, upgrade it, unlock it, or request points from the clan.
//
// The animator has the bools "HasNextLevel", "HasUpgrade" (also unlocked), "IsUpgradeable" (also enough spell points)
// and "IsPurchasable" (also enough gold).
class SpellDetailsDialog : public ui::ADialog, public SpellDetailsEntryWidget::IDelegate {
public:
    struct Footer {
        static void Describe(engine::Description<Footer>& d);

        engine::Ref<engine::SceneObject> container, upgradeReward;
        engine::Ref<LabelWithCurrencyButton> upgradeButton, missingSpellPointsButton, unlockButton;
        engine::Ref<LabelButton> notUpgradableButton, selectButton;
        engine::Ref<ui::LocalizedTextComponent> upgradeRewardTxt;
    };

    static void Describe(engine::Description<SpellDetailsDialog>& d);

    void OnShowDetails(engine::Vector2 position, const match::ASpellDetailsDefinition& details) override;
    void OnShowTooltip(engine::Vector2 position, const match::SpellDetailsCategoryDefinition& category) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    bool Allows(ESpellDetailsInteraction interaction) const;
    bool IsUpgradeAvailable() const;
    int ShownLevel() const;  // 1 for a locked spell

    void ShowSpell();
    void ShowEntries(int level, bool upgradeAvailable);
    SpellDetailsEntryWidget& AddEntry(engine::SceneObject& container);

    void UpdateUI();
    void UpdateProgress();
    void UpdateFooter();
    bool UpdateUpgrading();  // this and the next return whether they show anything
    bool UpdateUnlocking();
    void UpdateShopAvailability();

    void OnSelect();
    void OnUpgrade();
    void OnUnlock();
    void OnNotUpgradable();
    void OnShopOffer();
    void SendToSpellPoints();
    void OnSpellUpgraded(const match::SpellUpgradeResult& result);
    void OnUserUpdated(const player::User&) { UpdateUI(); }

    engine::Ref<engine::Image> underlayImage, categoryIcon, categoryBackground, manaTypeIcon;
    engine::Ref<match::SpellCardVisualizer> spellCard;
    engine::Ref<ui::LocalizedTextComponent> spellNameTxt, spellLevelTxt, categoryTxt, manaTypeTxt, spellPointsTxt;
    engine::Ref<toolbox::ProgressBar> levelProgressBar;
    engine::Ref<engine::Animator> animator;
    engine::Ref<SpellDetailsEntryWidget> entryTemplate;
    engine::Ref<engine::SceneObject> dialogContentContainer, detailsEntryContainer, secondaryEntryContainer;
    engine::Ref<engine::SceneObject> eventPoolVisuals;
    engine::Ref<PopupWidget> detailsPopup;
    engine::Ref<DetailedInformationWidget> detailedInformationWidget;  // inside `detailsPopup`
    engine::Ref<TextTooltipWidget> categoryTooltip;
    engine::Ref<ShopOfferNotificationWidget> shopOfferNotification;
    engine::Ref<SpellSharingRequestWidget> requestWidget;
    Footer footer;

    float authoredUnderlayOpacity = 1;
    const match::SpellDefinition* spell = nullptr;
    std::shared_ptr<match::SpellVO> ownSpell;  // null: read-only
    int givenLevel = 1;
    ESpellDetailsInteraction interactions = ESpellDetailsInteraction::None;
    std::optional<std::pair<int, bool>> shownEntries;  // level, and whether upgrade values are shown
};

}
