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
enum class EDamageFlags { None = 0, HealNegation = 1, Blockable = 2 };  // the first: a heal that was turned into damage

struct DamageSource {
    static DamageSource OfSpell(const ISpellCard& card, bool isBlockable) {
        return {EDamageSourceTypes::Spell, isBlockable, &card};
    }
    static DamageSource OfToken(const TokenDefinition& token) {
        return {EDamageSourceTypes::Token, false, nullptr, &token};
    }

    bool CanCancelActiveSpell() const { return type == EDamageSourceTypes::Spell; }

    EDamageSourceTypes type = EDamageSourceTypes::Cheat;
    bool isBlockable = false;  // by shields
    const ISpellCard* spell = nullptr;
    const TokenDefinition* token = nullptr;
};

// A request for damage. The modifiers of the target change it on its way.
struct DealDamageVO {
    QuintaraPlayer* damageDealer;  // never null
    QuintaraPlayer* target;
    int damage;
    DamageSource source;
    EDamageFlags flags = EDamageFlags::None;
};

// What became of a request. It lives as long as the match.
struct DamageResult {
    int tick = 0;
    int sourceDamage = 0;    // as requested
    int appliedDamage = 0;   // after all modifiers; this is taken from the hit points
    int receivedDamage = 0;  // what of it the target still had
    QuintaraPlayer* target = nullptr;
    QuintaraPlayer* damageDealer = nullptr;
    bool activeSpellBroken = false;
    DamageSource source;
    EDamageFlags flags = EDamageFlags::None;
    float normalizedPercentualDamage = 0;
};

// Damage that met a shield.
struct DamageBlockVO {
    int UnblockedDamage() const { return originalDamage - blockedDamage; }
    bool IsBlockedCompletely() const { return UnblockedDamage() < 1; }

    DealDamageVO damageVo;
    int originalDamage;
    int blockedDamage;
    float normalizedOriginalDamage;
};
class SpellBlockedSignal : public engine::Signal<const DamageBlockVO&> {};

// A hit that carries power and no damage.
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

// Lets a share of the damage through.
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

// The damage of a match, and what protects its players from it.
class MatchDamageModel : public core::IModel {
public:
    void AddModifier(const QuintaraPlayer* player, IDamageModifier* modifier);
    void RemoveModifier(const QuintaraPlayer* player, IDamageModifier* modifier);
    const std::vector<IDamageModifier*>& GetModifiers(const QuintaraPlayer* player);

    // An immortal player is not killed. Each anchor lets go for itself, and should then ask for a kill check.
    void AddImmortality(const QuintaraPlayer* player, const engine::Living& anchor);
    void RemoveImmortality(const QuintaraPlayer* player, const engine::Living& anchor);
    bool IsPlayerImmortal(const QuintaraPlayer* player) const;

    void StoreDamageResult(const DamageResult& result) { damageResults.push_back(&result); }
    // The newest one, or null. Of any player or spell category where none is given.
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

    // All damage goes this way. Nobody dies of it before the end of the tick.
    const DamageResult& DealDamage(DealDamageVO request);
    // Only what is stronger than the cast of an active spell breaks it.
    bool BreaksActiveSpell(const QuintaraPlayer* target, int power) const;
    float NormalizeDamage(int damage) const;  // as a share of the largest maximum of hit points, for looks

private:
    const std::shared_ptr<MatchDamageModel> model;
};

}
