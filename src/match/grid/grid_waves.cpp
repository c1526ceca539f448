/*
 * Schedules the card waves of the players and turns each due wave into spawn requests. `BindWaves`
 * hooks `SpawnDueWaves` to the `PreTurnStart` phase and `SetUp` to the match setup. A due player
 * goes through `SpawnNextWaveForPlayerSignal` to `SpawnNextWave`, whose provider hands its cards
 * to `SpawnGridEntrySignal`. The schedule and the signal handlers share one set of data per player
 * in the model. `SetUp` has to run before the first wave, since it creates the providers.
 */
#include "match/grid/grid_waves.h"

#include "core/messaging/bind_signal.h"
#include "match/engine/card_wave_provider.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_bindings.h"
#include "match/grid/grid_signals.h"
#include "match/grid/wave_providers.h"
#include "match/players/player_model.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_card.h"
#include "player/player_profile.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;

void GridWavePlayerData::SetNextSpawnTurn(EWaveTurnUpdateReasons reason, int turn, const engine::Living& cause) {
    // Listeners hear only of real changes; setting the same turn again is silent.
    if (turn == nextSpawnTurn) return;
    nextSpawnTurn = turn;
    GetSignal<NextWaveTurnUpdatedSignal>().Dispatch(player, cause, reason, turn);
}

void GridWavePlayerData::ModifyNextSpawnTurn(EWaveTurnUpdateReasons reason, int delta, const engine::Living& cause) {
    // `nextSpawnTurn` alone decides when the wave comes, `spawnDelay` just records the shift: with
    // a delta of 2, a wave due on turn 8 moves to turn 10 and the delay grows by 2.
    spawnDelay += delta;
    SetNextSpawnTurn(reason, nextSpawnTurn + delta, cause);
}

void GridWavePlayerData::ConsumeDelayTurn() {
    if (spawnDelay > 0) --spawnDelay;
}

GridWavePlayerData& GridWaveModel::GetPlayerData(QuintaraPlayer* player) {
    GridWavePlayerData& data = playerData[player];
    // Written on each call, because data that is new for this player still holds null.
    data.player = player;
    return data;
}

void WaveService::SetUp(const WaveProviderDefinition& provider, const WaveSpawnDefinition& config) const {
    model->defaultWaveCardCount = config.waveCardCount;
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        // `nextSpawnTurn` is not touched here. It starts at 0, so the first wave is due at the
        // first check.
        GridWavePlayerData& data = model->GetPlayerData(player);
        data.waveProvider = provider.CreateProvider(player);
        data.waveCardCount = config.waveCardCount;
        data.wavesPerSpawn = config.wavesPerSpawn;
    }
}

void WaveService::SpawnDueWaves() const {
    if (!model->autoSpawnWaves) return;
    const int turn = GetModel<MatchStateModel>()->currentTurn;
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        GridWavePlayerData& data = model->GetPlayerData(player);
        // Counts down on each checked turn, whether or not a wave is due; while automatic spawning
        // is off, it stands still.
        data.ConsumeDelayTurn();
        // Not `==`, so that a missed wave stays due: if it was planned for turn 8 and spawning is
        // switched on again on turn 10, it comes on turn 10.
        if (turn >= data.nextSpawnTurn) GetSignal<SpawnNextWaveForPlayerSignal>().Dispatch(player);
    }
}

// If modifiers leave no cards in the wave, it is tried again each turn.
void WaveService::SpawnNextWave(QuintaraPlayer* player) const {
    GridWavePlayerData& data = model->GetPlayerData(player);
    // Fixed before the signal below, so a listener that changes the card count or a modifier
    // affects only later waves.
    const int cardAmount = GetModel<WaveCardCountModifierModel>()->GetModifier(player, data.waveCardCount);
    GetSignal<BeforeSpawningWaveSignal>().Dispatch(player);
    if (cardAmount > 0) {
        const GridWaveVO wave{player, data.waveIndex, cardAmount};
        auto& spawnSignal = GetSignal<SpawnGridEntrySignal>();
        // All rounds share one `wave`: with 2 waves per spawn and 3 cards, the provider is asked
        // twice for 3 cards under the same index, and `waveIndex` rises by 1.
        for (int i = 0; i < data.wavesPerSpawn; ++i) {
            data.waveProvider->SpawnWave(wave, [&](const GridEntrySpawnVO& spawn) { spawnSignal.Dispatch(spawn); });
        }
        data.lastWaveTurn = GetModel<MatchStateModel>()->currentTurn;
        ++data.waveIndex;
        // Counts from the turn of the actual spawn, not from the planned one: with an interval of
        // 8, a wave spawned on turn 10 puts the next on turn 18. This also holds for waves
        // requested early.
        data.SetNextSpawnTurn(EWaveTurnUpdateReasons::Spawn, data.lastWaveTurn + model->WaveSpawnInterval(), *model);
    }
    GetSignal<CardWaveSpawnedSignal>().Dispatch(player);
}

// Ignores both `autoSpawnWaves` and the planned turns.
static void SpawnNextWaves() {
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        GetSignal<SpawnNextWaveForPlayerSignal>().Dispatch(player);
    }
}

// Binds no turn action and no setup. The caller must see to it that the players get their
// providers, for instance by `SetUp` on the returned service, before a wave is requested.
std::shared_ptr<WaveService> BindWavesOnRequest(core::ContextBinder& binder, int waveTurnInterval) {
    const auto model = std::make_shared<GridWaveModel>(waveTurnInterval);
    const auto service = std::make_shared<WaveService>(model);
    binder.BindModel(model);
    binder.BindService(service);
    core::BindSignal<SetWaveAutoSpawningSignal>(binder, [model](bool isOn) { model->autoSpawnWaves = isOn; });
    core::BindSignal<SetCardsPerWaveSignal>(
        binder, [model](QuintaraPlayer* player, int amount) { model->GetPlayerData(player).waveCardCount = amount; });
    core::BindSignal<SpawnNextWaveSignal>(binder, [] { SpawnNextWaves(); });
    core::BindSignal<SpawnNextWaveForPlayerSignal>(
        binder, [service](QuintaraPlayer* player) { service->SpawnNextWave(player); });
    return service;
}

void BindWaves(core::ContextBinder& binder, const WaveProviderDefinition& provider, const WaveSpawnDefinition& config) {
    const auto waves = BindWavesOnRequest(binder, config.waveTurnInterval);
    GetModel<TurnPhaseModel>()->RegisterAction(ETurnPhases::PreTurnStart, [waves] { waves->SpawnDueWaves(); });
    // Captures both definitions by reference, so they must outlive the binding.
    core::BindSignal<SetupMatchSignal>(binder, [waves, &provider, &config] { waves->SetUp(provider, config); });
}

void WaveSpawnDefinition::Describe(engine::Description<WaveSpawnDefinition>& d) {
    using D = WaveSpawnDefinition;
    d.Base<Asset>().Fields<&D::waveCardCount, &D::waveTurnInterval, &D::wavesPerSpawn>();
}

void WaveSpawnDefinition::OnLoaded() {
    // An interval of 0 would make the next wave due at once, and 0 waves per spawn would use up a
    // wave index without calling the provider.
    if (waveCardCount >= 1 && waveTurnInterval >= 1 && wavesPerSpawn >= 1) return;
    const std::string file = Path().empty() ? "" : Path() + ".json: ";
    throw engine::DataError(file + "waveCardCount, waveTurnInterval and wavesPerSpawn are at least 1");
}

void PlayerWaveProviderDefinition::Describe(engine::Description<PlayerWaveProviderDefinition>& d) {
    d.Base<WaveProviderDefinition>()
        .Fields<&PlayerWaveProviderDefinition::allowSpawnInBetween, &PlayerWaveProviderDefinition::spawnSupportCount>();
}

ICardWaveProvider* PlayerWaveProviderDefinition::CreateProvider(QuintaraPlayer* player) const {
    return MakeInMatch<DeckCardWaveProvider>(player->PlayerProfile().Deck(), allowSpawnInBetween, spawnSupportCount);
}

// Needs a current tutorial level, which supplies the provider itself.
ICardWaveProvider* TutorialWaveProviderDefinition::CreateProvider(QuintaraPlayer* player) const {
    return tutorial::CurrentTutorialLevel()->CreateWaveProvider(player);
}

}
