#pragma once

#include <string>

#include "app/services/observable.h"
#include "player/cooldowns.h"

namespace quintara::meta {

enum class EPackageState { Locked, OutOfStock, Cooldown, Purchaseable };

// Whether a package can be bought now. A package whose purchases are used up expires; a cooldown that ends gives it one
// more purchase, unless somebody else counts them.
class ShopPackageState : public engine::Living {
public:
    ShopPackageState(const std::string& name, bool hasLifetime);

    EPackageState GetState() const;
    bool IsAlive() const { return !hasLifetime || lifeTimer.IsRunning(); }
    bool ShowLifetime() const;
    void UsePurchase();  // one less, unless they are unlimited

    static constexpr int unlimited = -1;

    app::Observable<bool> isLocked;
    app::Observable<int> purchaseCount;     // how many are left
    app::Observable<int> maxShownLifetime;  // the countdown is shown when so many seconds are left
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
