#pragma once

#include <string>

#include "app/services/observable.h"
#include "player/cooldowns.h"

namespace quintara::meta {

enum class EPackageState { Locked, OutOfStock, Cooldown, Purchaseable };

// Whether a package can be bought now. It expires when no purchases are left. When its cooldown ends, it gets another
// purchase, unless `isCountedElsewhere` is set.
class ShopPackageState : public engine::Living {
public:
    ShopPackageState(const std::string& name, bool hasLifetime);

    EPackageState GetState() const;
    bool IsAlive() const { return !hasLifetime || lifeTimer.IsRunning(); }
    bool ShowLifetime() const;
    void UsePurchase();  // no effect if purchases are unlimited

    static constexpr int unlimited = -1;

    app::Observable<bool> isLocked;
    app::Observable<int> purchaseCount;     // number of purchases left
    app::Observable<int> maxShownLifetime;  // the countdown is shown during the last seconds of this number
    player::Cooldown cooldownTimer;
    bool isCountedElsewhere = false;
    const bool hasLifetime;
    player::Cooldown lifeTimer;
    engine::Signal<> onExpire;
    int priority = -1;  // higher ones are shown first

private:
    void OnPurchaseCountChanged(int before, int now);
    void OnCooldownFinished();
    void Expire();
};

}
