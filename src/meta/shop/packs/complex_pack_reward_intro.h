#pragma once

#include "meta/rewards/intros/reward_intros.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {

// Shows the purchased pack and tears it apart. Each half is a masked copy of the pack's element.
class ComplexShopPackRewardIntro : public SimpleRewardIntro {
public:
    static void Describe(engine::Description<ComplexShopPackRewardIntro>& d);
    void Setup(const SharedPackage& package);

private:
    engine::Ref<ui::LocalizedTextComponent> headerTxt, sublineTxt;
    engine::Ref<engine::Transform> leftPackContainer, rightPackContainer;
    engine::Vector2 cardSize;  // used unless it is an area pack
    float cardScale = 1;
};

// For a package whose contents are a ComplexShopPackageContext.
class ComplexShopPackRewardIntroFactory : public RewardIntroFactoryOf<ComplexShopPackRewardIntro> {
public:
    explicit ComplexShopPackRewardIntroFactory(SharedPackage package) : package(std::move(package)) {}

protected:
    ERewardIntroType GetIntroType() const override { return ERewardIntroType::ComplexShopPack; }
    void SetupIntro(ComplexShopPackRewardIntro& intro) const override { intro.Setup(package); }

private:
    SharedPackage package;
};

}
