#pragma once

#include <memory>

#include "app/context/definition.h"
#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "match/players/player_map.h"

namespace quintara::match {

class ICardWaveProvider;

enum class EWaveTurnUpdateReasons { Spawn, Effect, ActiveSpellBroken };

class SpawnNextWaveSignal : public engine::Signal<> {};  // for every player now
class SpawnNextWaveForPlayerSignal : public engine::Signal<QuintaraPlayer*> {};
class SetCardsPerWaveSignal : public engine::Signal<QuintaraPlayer*, int> {};
class SetWaveAutoSpawningSignal : public engine::Signal<bool> {};
class BeforeSpawningWaveSignal : public engine::Signal<QuintaraPlayer*> {};
class CardWaveSpawnedSignal : public engine::Signal<QuintaraPlayer*> {};  // also sent if the wave had no cards
// Passes what caused the change, its reason, and the turn of the next wave.
class NextWaveTurnUpdatedSignal
    : public engine::Signal<QuintaraPlayer*, const engine::Living&, EWaveTurnUpdateReasons, int> {};

struct GridWaveVO {
    QuintaraPlayer* player;
    int waveIndex;
    int cardAmount;
};

// The waves of one player.
struct GridWavePlayerData {
    QuintaraPlayer* player = nullptr;
    ICardWaveProvider* waveProvider = nullptr;  // null until the match is set up
    int waveCardCount = 0;                      // cards in a wave, before modifiers
    int wavesPerSpawn = 0;                      // how often the provider is called for each wave
    int waveIndex = 0;                          // the index of the next wave
    int lastWaveTurn = 0;
    int nextSpawnTurn = 0;
    int spawnDelay = 0;  // turns by which effects delay the next wave; counted down

    void SetNextSpawnTurn(EWaveTurnUpdateReasons reason, int turn, const engine::Living& cause);
    void ModifyNextSpawnTurn(EWaveTurnUpdateReasons reason, int delta, const engine::Living& cause);
    void ConsumeDelayTurn();
};

class GridWaveModel : public core::IModel {
public:
    explicit GridWaveModel(int waveSpawnInterval) : waveSpawnInterval(waveSpawnInterval) {}

    int WaveSpawnInterval() const { return waveSpawnInterval; }  // in turns
    GridWavePlayerData& GetPlayerData(QuintaraPlayer* player);   // the reference stays valid

    bool autoSpawnWaves = true;
    int defaultWaveCardCount = 0;

private:
    const int waveSpawnInterval;
    PlayerMap<GridWavePlayerData> playerData;
};

class WaveProviderDefinition;
struct WaveSpawnDefinition;

// Spawns the waves of cards.
class WaveService : public core::IService {
public:
    explicit WaveService(std::shared_ptr<GridWaveModel> model) : model(std::move(model)) {}

    void SetUp(const WaveProviderDefinition& provider, const WaveSpawnDefinition& config) const;  // for all players
    void SpawnDueWaves() const;
    void SpawnNextWave(QuintaraPlayer* player) const;

private:
    const std::shared_ptr<GridWaveModel> model;
};

struct WaveSpawnDefinition : engine::Asset {
    static void Describe(engine::Description<WaveSpawnDefinition>& d);

    int waveCardCount = 3;
    int waveTurnInterval = 8;
    int wavesPerSpawn = 1;

private:
    void OnLoaded() override;
};

// Decides which cards the waves of a player bring.
class WaveProviderDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<WaveProviderDefinition>& d) { d.Base<Asset>(); }
    virtual ICardWaveProvider* CreateProvider(QuintaraPlayer* player) const = 0;  // creates it in the match store
};

}
