#pragma once

#include <string>
#include <vector>

#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "player/cooldowns.h"

namespace quintara::backend {
struct BackendAdOfferDataPair;
struct BackendCloudData;
}

namespace quintara::player {

class RewardDefinition;

// A reward for watching an advertisement.
struct AdOffer {
    const RewardDefinition* reward = nullptr;  // null if this game doesn't know it
    int timeLeft = 0;                          // in seconds
    int offerIndex = 0;
};

class AdOfferStorage {
public:
    const std::vector<AdOffer>& Offers() const { return offers; }
    bool HasOffers() const { return !offers.empty(); }
    int GetCollectableOfferCount() const {
        return static_cast<int>(
            std::ranges::count_if(offers, [](const AdOffer& offer) { return offer.reward && offer.timeLeft < 1; }));
    }

    // These raise `OnUpdated` even if the offers are equal, but not if the list was empty and stays so.
    void SetData(const std::vector<backend::BackendAdOfferDataPair>& pairs);
    void Clear();

    engine::CallbackList<> OnUpdated;

private:
    std::vector<AdOffer> offers;
};

class SpellSharingResetSignal : public engine::Signal<> {};

// The spell sharing between the player and his clan.
class SpellSharingStorage : public engine::Living {
public:
    SpellSharingStorage() {
        shareResetCooldown.OnFinished.AddListener(engine::Bind<&SpellSharingStorage::Reset>(this));
    }

    void Update(int receivedIncome, int requestSecondsLeft, int sharingResetSecondsLeft) {
        receivedSoftCurrency.SetValue(receivedIncome);
        requestCooldown.SetSecondsLeft(static_cast<float>(requestSecondsLeft));
        shareResetCooldown.SetSecondsLeft(static_cast<float>(sharingResetSecondsLeft));
    }

    Cooldown requestCooldown{"SpellSharing-Request-Cooldown"};
    Cooldown shareResetCooldown{"SpellSharing-Reset-Cooldown"};
    app::Observable<int> receivedSoftCurrency{"SpellSharing-ReceivedSC"};

private:
    void Reset() {
        receivedSoftCurrency.SetValue(0);
        core::GlobalContext::GetSignal<SpellSharingResetSignal>().Dispatch();
    }
};

// A stored game that the player may restore.
struct CloudData {
    static CloudData Parse(const backend::BackendCloudData& record);

    std::string userId, name;
    engine::DateTime creationDate;
    int hardCurrency = 0;
    int areaId = 0;
};

}
