/*
 * Declares a factory that picks its sub-factory once, in the constructor, and forwards the
 * building of intros to it.
 */
#pragma once

#include <memory>

#include "meta/rewards/intros/reward_intros.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {

// Creates the intro that matches the contents of a package.
class ShopPackageRewardIntroFactory : public IRewardIntroFactory {
public:
    explicit ShopPackageRewardIntroFactory(const SharedPackage& package);
    RewardIntro* BuildIntro(const RewardIntroDatabase& database, engine::SceneObject& parent) const override {
        return subFactory->BuildIntro(database, parent);
    }

private:
    // Every branch of the constructor assigns it, so BuildIntro needs no null check.
    std::unique_ptr<IRewardIntroFactory> subFactory;
};

}
