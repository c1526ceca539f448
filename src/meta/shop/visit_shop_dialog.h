#pragma once

#include <vector>

#include "meta/shop/packages/package_selectors.h"
#include "player/currency.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {
class EmoteAnchor;
}

namespace quintara::meta {

class LabelButton;
class VisitShopDialog;

// What the player lacks, and where he can get it.
struct VisitShopContext : ui::DialogContext<VisitShopDialog> {
    // Leads to the best package of the selector. If there is none, it leads to the category that sells the type.
    static std::shared_ptr<VisitShopContext> ForPackage(player::ERewardType type, ShopPackageSelector selector);
    static std::shared_ptr<VisitShopContext> ForCurrency(const player::CurrencyDefinition& currency, int missingAmount);
    static std::shared_ptr<VisitShopContext> ForEmote(const player::CharacterDefinition& hero,
                                                      const player::EmoteDefinition& emote);
    static std::shared_ptr<VisitShopContext> ForEventPass(engine::TimeSpan minimalTime, const std::string& messageKey);

    player::ERewardType rewardType = player::ERewardType::NONE;
    const player::EmoteDefinition* emote = nullptr;  // set if an emote is missing
    ui::SharedText headerText, messageText;          // if null, the texts for the type are used
    std::string buttonKey = "button_gotoShop_currencyDialog";
    engine::Callback<> showDestination;
};

// Tells the player what is missing, and offers to lead him to it.
class VisitShopDialog : public ui::ADialog {
public:
    struct RewardTypeEntry {
        static void Describe(engine::Description<RewardTypeEntry>& d);

        player::ERewardType type = player::ERewardType::NONE;
        engine::Ref<engine::SceneObject> visuals;
        std::string headerKey, messageKey;
    };

    static void Describe(engine::Description<VisitShopDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;

private:
    void OnShopDestination();

    std::vector<RewardTypeEntry> entries;
    engine::Ref<engine::SceneObject> fallbackVisuals;
    engine::Ref<match::EmoteAnchor> emoteAnchor;
    engine::Ref<ui::LocalizedTextComponent> headerTxt, descriptionTxt;
    engine::Ref<LabelButton> visitShopButton, cancelButton;
};

}
