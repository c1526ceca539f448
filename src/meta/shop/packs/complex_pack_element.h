#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "meta/shop/packs/pack_element.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

// Shows a package that has a template of its own.
class ComplexShopPackElement : public IShopPackElement {
public:
    static void Describe(engine::Description<ComplexShopPackElement>& d);

    virtual void SetShopPackage(SharedPackage newPackage,
                                const player::RewardDefinition* reward);  // null if the reward is unknown
    void UpdatePackage() override {}
    void RemoveEffects();  // for elements that are covered by others

protected:
    const SharedPackage& ShopPackage() const { return shopPackage; }

private:
    engine::Ref<engine::Animator> animator;  // its bool "VFX" starts the effects
    SharedPackage shopPackage;
};

// Fills in the texts of its template from the package and its reward.
class DynamicComplexShopPackElement : public ComplexShopPackElement {
public:
    static void Describe(engine::Description<DynamicComplexShopPackElement>& d);

    void SetShopPackage(SharedPackage newPackage, const player::RewardDefinition* reward) override;
    void UpdatePackage() override;

private:
    // A line that is only shown if the reward contains this type.
    struct DynamicEntry {
        static void Describe(engine::Description<DynamicEntry>& d);

        player::ERewardType rewardType = player::ERewardType::SOFT_CURRENCY;
        engine::Ref<ui::LocalizedTextComponent> txt;
        std::string locaKey;  // gets the amount as its parameter; if empty, only the number is shown
        engine::Ref<engine::SceneObject> container;
    };

    std::string bonusValueKey;
    engine::Ref<engine::SceneObject> bonusValueContainer;
    engine::Ref<ui::LocalizedTextComponent> bonusValueTxt, nameTxt;
    engine::Ref<PriceTagWidget> priceTag;
    std::vector<DynamicEntry> entries;
};

// The texts of an area pack. A row is shown if one of its amounts is.
class AreaPackTextWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<AreaPackTextWidget>& d);

    void SetShopPackage(const ShopPackage& package);
    void SetReward(const player::RewardDefinition& reward);  // texts for missing types stay unchanged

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
