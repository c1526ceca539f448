#pragma once

#include <memory>
#include <optional>

#include "core/messaging/binding.h"
#include "engine/assets.h"
#include "match/players/player_map.h"

namespace quintara::match {

struct PlayerHealthConfig {
    static void Describe(engine::Description<PlayerHealthConfig>& d);

    int health = 0;
    int maxHealth = 0;
};

// The hit points with which a player starts.
class PlayerStartHealthDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<PlayerStartHealthDefinition>& d) { d.Base<Asset>(); }
    // `baseHitPoints`: those of the hero at the player's level.
    virtual PlayerHealthConfig GetHealthConfig(int baseHitPoints) const = 0;
};

class FixedPlayerHealthDefinition : public PlayerStartHealthDefinition {
public:
    static void Describe(engine::Description<FixedPlayerHealthDefinition>& d);
    PlayerHealthConfig GetHealthConfig(int baseHitPoints) const override;

    int startHealth = 1;
    int startMaxHealth = 700;
};

class LeveledPlayerHealthDefinition : public PlayerStartHealthDefinition {
public:
    static void Describe(engine::Description<LeveledPlayerHealthDefinition>& d);
    PlayerHealthConfig GetHealthConfig(int baseHitPoints) const override;

    float startHealthMultiplier = 1;  // the start health as a share of the maximum
    float startMaxHealthMultiplier = 1;
};

// A second set of hit points, besides those of the `QuintaraPlayer`. Damage and heals don't use it; the mode that binds
// the service decides what it is for.
struct PlayerHealth {
    explicit PlayerHealth(const PlayerHealthConfig& config) : hitPoints(config.health, config.maxHealth) {}
    void Kill(bool isSuicide);  // can't be undone

    HitPointStorage hitPoints;
    bool isKilled = false;
    bool hasComittedSuicide = false;
};

class PlayerHealthModel : public core::IModel {
public:
    PlayerMap<std::optional<PlayerHealth>> healthData;
};

// Announces changes with the same signals as `QuintaraPlayer`.
class PlayerHealthService : public core::IService {
public:
    PlayerHealthService(std::shared_ptr<PlayerHealthModel> model, const PlayerHealthConfig& config)
        : model(std::move(model)),
          config(config) {}

    PlayerHealth& GetPlayerHealth(int matchPlayerId);
    void SetHealth(int matchPlayerId, int newHealth);
    void ApplyHealthDelta(int matchPlayerId, int delta);
    void ApplyMaxHealthDelta(int matchPlayerId, int delta);
    void Heal(int matchPlayerId, int healPower);
    void ClampHitpoints(int matchPlayerId);  // sends no signal
    void KillPlayer(int matchPlayerId, bool isSuicide) { GetPlayerHealth(matchPlayerId).Kill(isSuicide); }

private:
    static QuintaraPlayer* PlayerOf(int matchPlayerId);

    const std::shared_ptr<PlayerHealthModel> model;
    const PlayerHealthConfig config;
};

}
