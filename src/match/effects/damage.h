#pragma once

#include <cmath>
#include <memory>
#include <vector>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "core/modifiers/modifier.h"
#include "engine/signal.h"
#include "match/players/player_map.h"

namespace quintara::match {

class ISpellCard;
class SpellCategoryDefinition;
class TokenDefinition;

enum class EDamageSourceTypes { Spell, Token, Cheat };
enum class EDamageFlags { None = 0, HealNegation = 1, Blockable = 2 };  // HealNegation: the damage comes from a heal

struct DamageSource {
    static DamageSource OfSpell(const ISpellCard& card, bool isBlockable) {
        return {EDamageSourceTypes::Spell, isBlockable, &card};
    }
    static DamageSource OfToken(const TokenDefinition& token) {
        return {EDamageSourceTypes::Token, false, nullptr, &token};
    }

    bool CanCancelActiveSpell() const { return type == EDamageSourceTypes::Spell; }

    EDamageSourceTypes type = EDamageSourceTypes::Cheat;
    bool isBlockable = false;  // whether shields can block it
    const ISpellCard* spell = nullptr;
    const TokenDefinition* token = nullptr;
};

// A request for damage. The target's modifiers change it before it is applied.
struct DealDamageVO {
    QuintaraPlayer* damageDealer;  // never null
    QuintaraPlayer* target;
    int damage;
    DamageSource source;
    EDamageFlags flags = EDamageFlags::None;
};

// The result of a request for damage. It lives as long as the match.
struct DamageResult {
    int tick = 0;
    int sourceDamage = 0;    // as requested, before modifiers
    int appliedDamage = 0;   // after all modifiers; the hit points are lowered by this
    int receivedDamage = 0;  // at most the hit points that the target had left
    QuintaraPlayer* target = nullptr;
    QuintaraPlayer* damageDealer = nullptr;
    bool activeSpellBroken = false;
    DamageSource source;
    EDamageFlags flags = EDamageFlags::None;
    float normalizedPercentualDamage = 0;
};

// Damage that a shield has blocked, at least in part.
struct DamageBlockVO {
    int UnblockedDamage() const { return originalDamage - blockedDamage; }
    bool IsBlockedCompletely() const { return UnblockedDamage() < 1; }

    DealDamageVO damageVo;
    int originalDamage;
    int blockedDamage;
    float normalizedOriginalDamage;
};
class SpellBlockedSignal : public engine::Signal<const DamageBlockVO&> {};

// A hit that has power but does no damage.
struct NonDamageHitResult {
    int sourcePower;
    int receivedPower;
    QuintaraPlayer* target;
    QuintaraPlayer* caster;
    bool activeSpellBroken = false;
};

class IDamageModifier {
public:
    virtual ~IDamageModifier() = default;
    virtual void ModifyDamage(DealDamageVO& request) = 0;
};

// Multiplies the damage by `modifier`.
class PercentualDamageModifier : public IDamageModifier {
public:
    explicit PercentualDamageModifier(float modifier) : modifier(modifier) {}
    void ModifyDamage(DealDamageVO& request) override {
        const float damage = std::nearbyint(modifier * static_cast<float>(request.damage));
        request.damage = static_cast<int>(std::max(damage, 0.0f));
    }

private:
    const float modifier;
};

// Subtracts `amount`. The result is never below 0.
class FlatDamageModifier : public core::IModifier<int> {
public:
    explicit FlatDamageModifier(int amount) : amount(amount) {}
    int Modify(int value) override { return std::max(value - amount, 0); }

private:
    const int amount;
};

// All damage of a match, and the modifiers and immortalities of its players.
class MatchDamageModel : public core::IModel {
public:
    void AddModifier(const QuintaraPlayer* player, IDamageModifier* modifier);
    void RemoveModifier(const QuintaraPlayer* player, IDamageModifier* modifier);
    const std::vector<IDamageModifier*>& GetModifiers(const QuintaraPlayer* player);

    // A player can't be killed while any anchor makes him immortal. After removing an anchor, dispatch
    // `RegisterKillCheckSignal`.
    void AddImmortality(const QuintaraPlayer* player, const engine::Living& anchor);
    void RemoveImmortality(const QuintaraPlayer* player, const engine::Living& anchor);
    bool IsPlayerImmortal(const QuintaraPlayer* player) const;

    void StoreDamageResult(const DamageResult& result) { damageResults.push_back(&result); }
    // The latest matching result, or null. A null player or category matches all.
    const DamageResult* GetLatestDamageResult(const QuintaraPlayer* player, bool requiresReceivedDamage) const;
    const DamageResult* GetLatestDamageResult(const QuintaraPlayer* player, const SpellCategoryDefinition* minCategory,
                                              bool requiresReceivedDamage) const;
    const std::vector<const DamageResult*>& DamageResults() const { return damageResults; }  // oldest first

    bool requiresKillCheck = false;

private:
    struct PlayerData {
        std::vector<IDamageModifier*> modifiers;
        core::AnchoredBool isImmortal{false};
    };
    PlayerMap<PlayerData> players;
    std::vector<const DamageResult*> damageResults;
};

class MatchDamageService : public core::IService {
public:
    explicit MatchDamageService(std::shared_ptr<MatchDamageModel> model) : model(std::move(model)) {}

    // All damage goes through this function. Players are killed only at the end of the tick.
    const DamageResult& DealDamage(DealDamageVO request);
    // A hit breaks an active spell only if it is stronger than that spell's cast.
    bool BreaksActiveSpell(const QuintaraPlayer* target, int power) const;
    float NormalizeDamage(int damage) const;  // as a share of the highest maximum of hit points, for visual effects

private:
    const std::shared_ptr<MatchDamageModel> model;
};

}
