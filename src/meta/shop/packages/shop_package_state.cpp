/*
 * Derives whether a package is for sale from a lock, a purchase count, a cooldown and an optional
 * lifetime. GetState combines them on demand. Both timers act on the count, whose change to 0
 * dispatches onExpire.
 */
#include "meta/shop/packages/shop_package_state.h"

namespace quintara::meta {

ShopPackageState::ShopPackageState(const std::string& name, bool hasLifetime)
    : isLocked("SPS-IsLocked-" + name),
      purchaseCount("SPS-PurchaseCount-" + name, unlimited),
      maxShownLifetime("SPS-MaxShownLT-" + name),
      cooldownTimer("ShopPackageState-Cooldown" + name),
      hasLifetime(hasLifetime),
      lifeTimer("ShopPackageState-LifeTimer" + name),
      onExpire("SPS-Expire-" + name) {
    purchaseCount.Subscribe(engine::Bind<&ShopPackageState::OnPurchaseCountChanged>(this));
    lifeTimer.OnFinished.AddListener(engine::Bind<&ShopPackageState::Expire>(this));
    cooldownTimer.OnFinished.AddListener(engine::Bind<&ShopPackageState::OnCooldownFinished>(this));
}

EPackageState ShopPackageState::GetState() const {
    if (isLocked.Value()) return EPackageState::Locked;
    // A package with a lifetime is out of stock until its lifeTimer is started, whatever its
    // count.
    if (!IsAlive()) return EPackageState::OutOfStock;
    // Unlimited is -1, so this must not test for a positive count.
    if (purchaseCount.Value() != 0) return EPackageState::Purchaseable;
    return cooldownTimer.IsRunning() ? EPackageState::Cooldown : EPackageState::OutOfStock;
}

bool ShopPackageState::ShowLifetime() const {
    return hasLifetime && lifeTimer.IsRunning() && lifeTimer.SecondsLeft() <= maxShownLifetime.Value();
}

void ShopPackageState::UsePurchase() {
    // Another step down from 0 would give -1, which means unlimited.
    if (purchaseCount.Value() > 0) purchaseCount.SetValue(purchaseCount.Value() - 1);
}

void ShopPackageState::OnPurchaseCountChanged(int before, int now) {
    if (before != now && now == 0) onExpire.Dispatch();
}

void ShopPackageState::OnCooldownFinished() {
    // Adding 1 to unlimited, -1, would give 0 and sell the package out.
    if (isCountedElsewhere || purchaseCount.Value() == unlimited) return;
    purchaseCount.SetValue(purchaseCount.Value() + 1);
}

// Without purchases left, setting the count to 0 would not dispatch `onExpire`.
void ShopPackageState::Expire() {
    if (purchaseCount.Value() == 0) return onExpire.Dispatch();
    purchaseCount.SetValue(0);
}

}
