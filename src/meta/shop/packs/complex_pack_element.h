#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "meta/shop/packs/pack_element.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

// The view of a package that brings its own template.
class ComplexShopPackElement : public IShopPackElement {
public:
    static void Describe(engine::Description<ComplexShopPackElement>& d);

    virtual void SetShopPackage(SharedPackage newPackage, const player::RewardDefinition* reward);  // null: unknown
    void UpdatePackage() override {}
    void RemoveEffects();  // so that it can lie below others

protected:
    const SharedPackage& ShopPackage() const { return shopPackage; }

private:
    engine::Ref<engine::Animator> animator;  // its bool "VFX" starts the effects
    SharedPackage shopPackage;
};

// Fills the texts of its template from the package and its reward.
class DynamicComplexShopPackElement : public ComplexShopPackElement {
public:
    static void Describe(engine::Description<DynamicComplexShopPackElement>& d);

    void SetShopPackage(SharedPackage newPackage, const player::RewardDefinition* reward) override;
    void UpdatePackage() override;

private:
    // A line that is shown when the reward has something of that type.
    struct DynamicEntry {
        static void Describe(engine::Description<DynamicEntry>& d);

        player::ERewardType rewardType = player::ERewardType::SOFT_CURRENCY;
        engine::Ref<ui::LocalizedTextComponent> txt;
        std::string locaKey;  // with the amount as parameter; empty for the bare number
        engine::Ref<engine::SceneObject> container;
    };

    std::string bonusValueKey;
    engine::Ref<engine::SceneObject> bonusValueContainer;
    engine::Ref<ui::LocalizedTextComponent> bonusValueTxt, nameTxt;
    engine::Ref<PriceTagWidget> priceTag;
    std::vector<DynamicEntry> entries;
};

// The texts of an area pack. The lines of amounts stand in rows that are shown with them.
class AreaPackTextWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<AreaPackTextWidget>& d);

    void SetShopPackage(const ShopPackage& package);
    void SetReward(const player::RewardDefinition& reward);  // what it does not hold stays as it is

private:
    engine::Ref<ui::LocalizedTextComponent> headerTextLoca, heroUnlockLocaText, hcAmountTextLoca, scAmountTextLoca,
        spellAmountTextLoca, bonusValue, priceText;
};

class AreaPackShopElement : public ComplexShopPackElement {
public:
    static void Describe(engine::Description<AreaPackShopElement>& d);

    void SetShopPackage(SharedPackage newPackage, const player::RewardDefinition* newReward) override;
    void UpdatePackage() override;

private:
    engine::Ref<AreaPackTextWidget> textWidget;
    const player::RewardDefinition* reward = nullptr;
};

}
