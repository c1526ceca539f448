#pragma once

#include <optional>
#include <string>
#include <vector>

#include "player/currency.h"
#include "player/shared/player_stat_types.h"

namespace quintara::engine {
template<class T> class Description;
}

namespace quintara::player {

struct User;

struct SlotRewardSnapshot {
    static void Describe(engine::Description<SlotRewardSnapshot>& d);

    int definitionId = 0;
};

struct MapSlotSnapshot {
    static void Describe(engine::Description<MapSlotSnapshot>& d);

    int slotDefinitionId = 0;
    std::optional<SlotRewardSnapshot> reward;
};

struct AreaWorldState {
    static void Describe(engine::Description<AreaWorldState>& d);

    const MapSlotSnapshot* GetSlotSnapshot(int slotDefinitionId) const;  // or null

    int areaId = 0;
    int stageId = 0;
    int stagePoints = 0;  // within the stage
    bool bossAvailable = false;
    float bossDamage = 0;  // as a share of its hit points
    std::vector<MapSlotSnapshot> mapSlots;
};

struct PlayerStatSnapshot {
    static void Describe(engine::Description<PlayerStatSnapshot>& d);

    EPlayerStatTypes type{};
    int score = 0;
    int level = 0;
};

struct PublicProfileSnapshot {
    static void Describe(engine::Description<PublicProfileSnapshot>& d);

    std::vector<PlayerStatSnapshot> playerStats;
};

struct HeroSnapshot {
    static void Describe(engine::Description<HeroSnapshot>& d);
    std::string ToString() const;

    int definitionId = 0, skinId = 0, rank = 0, level = 0, keys = 0;
};

// A copy of the user's progress at one time. Screens can still show an older snapshot, and animate from one to the
// next.
struct PlayerProfileSnapshot {
    static void Describe(engine::Description<PlayerProfileSnapshot>& d);

    static constexpr ERewardType currencyTypes[] = {ERewardType::SOFT_CURRENCY, ERewardType::HARD_CURRENCY,
                                                    ERewardType::CREDITS, ERewardType::UNLOCK_TOKENS};

    PlayerProfileSnapshot() = default;
    explicit PlayerProfileSnapshot(const User& user);

    int GetCurrencyAmount(ERewardType type) const;  // 0 for other reward types
    void TakeCurrencies(const User& user);
    std::string ToString() const;  // for the log

    AreaWorldState worldState;
    PublicProfileSnapshot publicProfile;
    std::optional<HeroSnapshot> hero;  // the active hero
    int softCurrency = 0, hardCurrency = 0, credits = 0, unlockTokens = 0;
    int winCountTimePassed = 0;  // in seconds
    int winCountPoints = 0;
    float teamBonus = 0;  // the victory point multiplier
};

}
