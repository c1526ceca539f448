/*
 * Declares the intro for purchases and the factory that builds it from the Shop template and hands
 * it the package's text.
 */
#pragma once

#include "meta/rewards/intros/reward_intros.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {

// A chest with the name of the purchased package.
class ShopRewardIntro : public SimpleRewardIntro {
public:
    static void Describe(engine::Description<ShopRewardIntro>& d);
    void Setup(ui::SharedText packageTitle);

private:
    engine::Ref<ui::LocalizedTextComponent> packageNameTxt;  // optional
};

// Keeps its own handle to the package, since the text is created when the intro is built, not when
// the factory is made.
class SimpleShopRewardIntroFactory : public RewardIntroFactoryOf<ShopRewardIntro> {
public:
    explicit SimpleShopRewardIntroFactory(SharedPackage package) : package(std::move(package)) {}

protected:
    ERewardIntroType GetIntroType() const override { return ERewardIntroType::Shop; }
    void SetupIntro(ShopRewardIntro& intro) const override { intro.Setup(package->description.description.Create()); }

private:
    SharedPackage package;
};

}
