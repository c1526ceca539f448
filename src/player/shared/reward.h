#pragma once

#include <memory>
#include <variant>
#include <vector>

#include "engine/error.h"
#include "engine/signal.h"
#include "engine/time.h"
#include "player/currency.h"
#include "player/shared/profile_snapshot.h"

namespace quintara::match {
enum class EMatchTypes;
class SpellVO;
}

namespace quintara::player {

class EmoteDefinition;
class Hero;
class HeroSkin;
struct MapReward;
struct MapSlot;
class RewardDefinition;

// One item of a reward. Its pointers to heroes, skins and spells refer to the user's own objects, which already contain
// the values after the grant. They are null if the user does not have them.
class IReward {
public:
    virtual ~IReward() = default;
    virtual ERewardType RewardType() const = 0;
    virtual int Amount() const = 0;
};

using RewardItems = std::vector<std::shared_ptr<IReward>>;

// Currency or stage points.
struct SimpleValueReward : IReward {
    ERewardType RewardType() const override { return rewardType; }
    int Amount() const override { return value; }

    ERewardType rewardType = ERewardType::NONE;
    int value = 0;
    bool wasExtendedMatchReward = false;
};

struct HeroKeysReward : IReward {
    ERewardType RewardType() const override { return ERewardType::HERO_KEYS; }
    int Amount() const override { return amount; }

    Hero* hero = nullptr;
    int amount = 0;
};

struct HeroRunesReward : IReward {
    ERewardType RewardType() const override { return ERewardType::HERO_RUNES; }
    int Amount() const override { return runes; }

    bool UnlockedHero() const;  // whether these runes have unlocked the hero

    // The share of the runes that are needed to unlock the hero, rounded down to whole percents.
    float UnlockProgress() const;    // by this item alone; can be above 1
    float PreviousProgress() const;  // before this item
    float TotalProgress() const;     // including this item

    Hero* hero = nullptr;
    int runes = 0;
};

struct SpellPointsReward : IReward {
    // Sorts by hero, mana type, new spells first (if `includeUnlocking` is set), category and start level. Unknown
    // spells come last.
    struct Comparer {
        bool operator()(const SpellPointsReward& a, const SpellPointsReward& b) const;

        bool includeUnlocking = false;
    };

    ERewardType RewardType() const override { return ERewardType::SPELL_POINTS; }
    int Amount() const override { return spellPoints; }

    bool UnlockedUpgrade() const;  // with these points, the player can buy the next upgrade

    Hero* hero = nullptr;
    std::shared_ptr<match::SpellVO> spell;
    int spellPoints = 0;
    bool isConvertible = false;  // can be converted into unlock tokens
    bool unlockedSpell = false;  // the player receives this spell for the first time
};

struct SkinFragmentReward : IReward {
    ERewardType RewardType() const override { return ERewardType::SKIN_FRAGMENT; }
    int Amount() const override { return amount; }

    bool UnlockedSkin() const;
    bool DiscoveredSkin() const;  // these are the skin's first fragments

    HeroSkin* skin = nullptr;
    int amount = 0;
};

struct EmoteReward : IReward {
    ERewardType RewardType() const override { return ERewardType::EMOTE; }
    int Amount() const override { return 1; }

    const EmoteDefinition* emote = nullptr;
    bool unlocked = false;  // the emote was locked before this item
};

struct EventPassReward : IReward {
    ERewardType RewardType() const override { return ERewardType::EVENT_PASS; }
    int Amount() const override { return 1; }

    engine::TimeSpan duration;
};

// A quest or a chest that was put on the map.
struct MapSlotReward : IReward {
    ERewardType RewardType() const override { return ERewardType::MAP_REWARD; }
    int Amount() const override { return 1; }

    const RewardDefinition* rewardDefinition = nullptr;
    std::shared_ptr<MapReward> mapReward;  // null when the user has no such slot
    std::shared_ptr<MapSlot> mapSlot;      // keeps the owner of mapReward alive
};

enum class ERewardDetails { MatchType, MapSlotId };

struct RewardDetail {
    ERewardDetails type;
    std::variant<std::monostate, int, match::EMatchTypes> value;
};

// The result of one grant by the backend. It is only for display: the user already has the new values.
struct Reward {
    int GetRewardAmount(ERewardType type) const;  // the sum over the items of that type
    bool HasReward(ERewardType type) const { return GetRewardAmount(type) > 0; }

    // The first item of that type; null if there is none or if it has another class.
    template<class T> std::shared_ptr<T> GetReward(ERewardType type) const {
        for (const auto& item : rewards) {
            if (item->RewardType() == type) return std::dynamic_pointer_cast<T>(item);
        }
        return nullptr;
    }
    template<class T> std::vector<std::shared_ptr<T>> GetRewards() const {
        std::vector<std::shared_ptr<T>> found;
        for (const auto& item : rewards) {
            if (auto typed = std::dynamic_pointer_cast<T>(item)) found.push_back(std::move(typed));
        }
        return found;
    }
    template<class T> std::vector<std::shared_ptr<T>> GetRewards(ERewardType type) const {
        auto found = GetRewards<T>();
        std::erase_if(found, [type](const auto& item) { return item->RewardType() != type; });
        return found;
    }

    // Returns the first detail of that type.
    template<class T> T GetDetail(ERewardDetails type, T defaultValue) const {
        for (const RewardDetail& detail : details) {
            if (detail.type != type) continue;
            if (std::holds_alternative<std::monostate>(detail.value)) break;
            if (const T* value = std::get_if<T>(&detail.value)) return *value;
            throw engine::InvalidCastError("The reward's detail is of another type.");
        }
        return defaultValue;
    }

    int definitionId = 0;
    EConditionType conditionType = EConditionType::NONE;
    PlayerProfileSnapshot previousProfileState, newProfileState;  // the user before and after the grant
    std::vector<RewardDetail> details;
    RewardItems rewards;
};

class MatchReward {
public:
    std::shared_ptr<Reward> reward;       // or null
    int opponentRewardDefinitionId = -1;  // negative if there is none
    std::shared_ptr<Reward> opponentReward;
    float consumedTeamBonus = 0;
    bool newHighestRankReached = false;
    bool consumedKey = false;
};

class RewardsReceivedSignal : public engine::Signal<std::shared_ptr<Reward>> {};
class MatchRewardReceivedSignal : public engine::Signal<std::shared_ptr<MatchReward>> {};

}
