/*
 * Fills the shop elements of packs with names, prices and reward amounts. SetShopPackage stores
 * the package and then calls the virtual UpdatePackage, which can also be called alone to refresh
 * the element. DynamicComplexShopPackElement fills its reward entries once and refreshes only the
 * price, while AreaPackShopElement has its text widget write everything anew each time.
 */
#include "meta/shop/packs/complex_pack_element.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/canvas.h"
#include "meta/rewards/reward_helper.h"
#include "meta/shop/packages/shop_package_service.h"
#include "player/character_definition.h"
#include "player/hero_skins.h"
#include "ui/dialogs/canvas_sorting.h"

namespace quintara::meta {

using enum player::ERewardType;

void ComplexShopPackElement::Describe(engine::Description<ComplexShopPackElement>& d) {
    d.Base<IShopPackElement>().OptionalFields<&ComplexShopPackElement::animator>();
}

void ComplexShopPackElement::SetShopPackage(SharedPackage newPackage, const player::RewardDefinition*) {
    shopPackage = std::move(newPackage);
    // Runs the override of the derived class, so whatever that override reads must be set before
    // this method is called.
    UpdatePackage();
}

void ComplexShopPackElement::RemoveEffects() {
    if (animator) animator->SetBool("VFX", false);
    for (auto* const sortable : Object().GetAllBelow<ui::CanvasSortable>()) {
        // The canvas is found through the sortable's object, so the sortable has to go last.
        engine::Destroy(sortable->Object().Get<engine::Canvas>());
        engine::Destroy(sortable);
    }
}

void DynamicComplexShopPackElement::DynamicEntry::Describe(engine::Description<DynamicEntry>& d) {
    using D = DynamicEntry;
    d.Fields<&D::rewardType, &D::txt, &D::locaKey>().OptionalFields<&D::container>();
}

void DynamicComplexShopPackElement::Describe(engine::Description<DynamicComplexShopPackElement>& d) {
    using D = DynamicComplexShopPackElement;
    d.Base<ComplexShopPackElement>().Fields<&D::entries, &D::bonusValueKey>();
    d.OptionalFields<&D::bonusValueContainer, &D::bonusValueTxt, &D::priceTag, &D::nameTxt>();
}

void DynamicComplexShopPackElement::SetShopPackage(SharedPackage newPackage, const player::RewardDefinition* reward) {
    // Comes first, because the lines below read the package through ShopPackage(). It also sets
    // the price by way of UpdatePackage.
    ComplexShopPackElement::SetShopPackage(std::move(newPackage), reward);
    const player::ShopPackageDescription& description = ShopPackage()->description;
    if (bonusValueContainer) bonusValueContainer->SetActive(description.bonusValue > 0);
    if (bonusValueTxt) bonusValueTxt->SetKey(bonusValueKey, description.bonusValue);
    if (nameTxt) nameTxt->SetText(description.name.Create());
    const auto collection = OwnCollection();
    for (const DynamicEntry& entry : entries) {
        const bool isOfUse = collection.IsOfUse(entry.rewardType, nullptr);  // otherwise it becomes gold
        // Without a reward each amount is 0, which hides the containers.
        const int amount = reward && isOfUse ? RewardHelper::GetRewardAmount(entry.rewardType, *reward) : 0;
        // Switches the container both ways, so that an element can be given another package.
        if (entry.container) entry.container->SetActive(amount > 0);
        if (amount <= 0) continue;
        // An entry without a key shows the bare number. Otherwise the number is inserted into the
        // localized text.
        if (entry.locaKey.empty())
            entry.txt->SetText(ui::LocalizedNumber(amount));
        else
            entry.txt->SetKey(entry.locaKey, amount);
    }
}

void DynamicComplexShopPackElement::UpdatePackage() {
    // The package is still null if this is called before SetShopPackage.
    if (ShopPackage() && priceTag) priceTag->SetPrice(ShopPackage()->cost);
}

void AreaPackTextWidget::Describe(engine::Description<AreaPackTextWidget>& d) {
    using D = AreaPackTextWidget;
    d.Base<AWidget>()
        .Fields<&D::headerTextLoca, &D::heroUnlockLocaText, &D::hcAmountTextLoca, &D::scAmountTextLoca,
                &D::spellAmountTextLoca, &D::bonusValue, &D::priceText>();
}

void AreaPackTextWidget::SetShopPackage(const ShopPackage& package) {
    bonusValue->SetKey("label_shop_areapack_bonus", package.description.bonusValue);
    priceText->SetText(package.cost.GetCostText());
    headerTextLoca->SetText(package.description.name.Create());
}

void AreaPackTextWidget::SetReward(const player::RewardDefinition& reward) {
    const auto amountOf = [&](player::ERewardType type) {
        float amount = 0;
        for (const player::RewardPair& pair : reward.rewardList) {
            // Adds up all pairs of the type. For a reward with a range, the sum contains the lower
            // end, so the label doesn't promise more than that.
            if (pair.rewardType == type) amount += pair.minValue;
        }
        // Rounds down after adding: two pairs of 1.5 give 3, whereas rounding each one would give
        // 2.
        return static_cast<int>(std::floor(amount));
    };
    const struct {
        player::ERewardType type;
        ui::LocalizedTextComponent& label;
        const char* key;
    } lines[] = {
        {HARD_CURRENCY, *hcAmountTextLoca, "label_shop_areapack_hc"},
        {SOFT_CURRENCY, *scAmountTextLoca, "label_shop_areapack_sc"},
        {SPELL_POINTS, *spellAmountTextLoca, "label_shop_area_pack_spellbook"},
    };
    for (const auto& line : lines) {
        const int amount = amountOf(line.type);
        if (amount <= 0) continue;
        line.label.SetKey(line.key, ui::SharedText(ui::LocalizedNumber(amount)));
        // The parent holds the whole row. Rows are only switched on here, so they have to start
        // inactive to stay hidden when the reward has nothing for them.
        line.label.Object().Parent()->SetActive(true);
    }

    const auto pairOf = [&](player::ERewardType type) {
        // Unlike amountOf, this looks at the first pair of the type only.
        const auto found = std::ranges::find(reward.rewardList, type, &player::RewardPair::rewardType);
        return found == reward.rewardList.end() ? nullptr : &*found;
    };
    // Without a definition, the hero or skin is chosen when the reward is granted, so it has no name yet.
    const auto firstOf = [](const player::RewardPair& pair) {
        return pair.definedRewards.empty() ? nullptr : pair.definedRewards.front().definition;
    };
    // Runes, skin fragments and keys share one label, so only the first kind found is named: a
    // pack with runes and keys mentions the hero. Runes without a known hero leave the label as it
    // is, even if there are fragments or keys.
    if (const auto* const runes = pairOf(HERO_RUNES)) {
        // The cast also gives null if the definition is missing or isn't a hero, so one check
        // covers each case.
        const auto* const hero = dynamic_cast<const player::CharacterDefinition*>(firstOf(*runes));
        if (hero)
            heroUnlockLocaText->SetKey(
                OwnCollection().isOwned(hero) ? "label_shop_areapack_unlocked" : "label_shop_areapack_unlock",
                ui::SharedText(ui::LocalizedText(hero->details.characterName)));
    } else if (const auto* const fragments = pairOf(SKIN_FRAGMENT)) {
        const auto* const skin = dynamic_cast<const player::SkinDefinition*>(firstOf(*fragments));
        if (skin)
            heroUnlockLocaText->SetKey(
                OwnCollection().isOwned(skin) ? "label_shop_areapack_unlocked_skin" : "label_shop_areapack_unlock_skin",
                ui::SharedText(ui::LocalizedText(skin->skinName)));
    } else if (const int keys = amountOf(HERO_KEYS); keys > 0) {
        heroUnlockLocaText->SetKey("label_shop_areapack_keys", keys);
    }
}

void AreaPackShopElement::Describe(engine::Description<AreaPackShopElement>& d) {
    d.Base<ComplexShopPackElement>().Fields<&AreaPackShopElement::textWidget>();
}

void AreaPackShopElement::SetShopPackage(SharedPackage newPackage, const player::RewardDefinition* newReward) {
    // Has to be set before the base method, which calls UpdatePackage at once. In the other order,
    // the texts would show the previous reward. Only the pointer is kept, so the reward must
    // outlive later updates.
    reward = newReward;
    ComplexShopPackElement::SetShopPackage(std::move(newPackage), reward);
}

void AreaPackShopElement::UpdatePackage() {
    if (ShopPackage()) textWidget->SetShopPackage(*ShopPackage());
    // Asks for the ownership again on each update, so "unlock" can turn into "unlocked" once the
    // player has the hero or skin.
    if (reward) textWidget->SetReward(*reward);
}

}
