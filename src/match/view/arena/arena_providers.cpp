/*
 * Picks the arena in which a match is shown. The randomized providers only supply a list of
 * candidates, from which their shared base class draws one entry with a generator seeded by match
 * data. The provider for the local player's area draws through a helper that gets no seed, and the
 * tutorial provider passes the question on to the provider of the current level. The classes must
 * be registered with the engine through the function at the end, which is also the only way to
 * reach those declared in the unnamed namespaces.
 */
#include "match/view/arena/arena_providers.h"

#include <algorithm>

#include "app/services/random_generator.h"
#include "core/collections/list_tools.h"
#include "core/messaging/global_context.h"
#include "match/players/player_model.h"
#include "match/view/classes.h"
#include "player/area_definitions.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::match {

using app::AssetReference;
using core::GlobalContext::GetModel;

void FixedArenaProvider::Describe(engine::Description<FixedArenaProvider>& d) {
    d.Base<AArenaProviderDefinition>().Fields<&FixedArenaProvider::reference>();
}

AssetReference BaseRandomizedArenaProvider::GetArenaAssetPath() const {
    const auto& players = GetModel<PlayerModel>()->GetPlayers();
    // Taking the highest seed makes the choice independent of the order of the players, as long as
    // the seeds differ. With the seeds 7 and 12, the player with 12 provides both the seed of the
    // draw and the candidates. The list must not be empty, because the result is dereferenced at
    // once.
    const QuintaraPlayer& player = **std::ranges::max_element(players, {}, &QuintaraPlayer::Seed);
    return app::RandomGenerator("Arena", player.Seed()).GetRandom(GetArenas(player));
}

void DefinedAreaArenaProvider::Describe(engine::Description<DefinedAreaArenaProvider>& d) {
    d.Base<BaseRandomizedArenaProvider>().Fields<&DefinedAreaArenaProvider::area>();
}
// The area must be set by then, since the default constructor leaves it null until the fields are
// filled.
std::vector<AssetReference> DefinedAreaArenaProvider::GetArenas(const QuintaraPlayer&) const { return area->arenas; }

namespace {

std::vector<AssetReference> ArenasOfArea(int areaId) {
    const player::GameDatabase& database = GetModel<player::GameDatabaseModel>()->Database();
    const player::AreaDefinition* const area = database.GetAreaDefinition(areaId);
    // An id without a definition falls back to the first area, so the caller still gets that
    // area's candidates.
    return (area ? area : database.firstArea)->arenas;
}

class RandomArenaProvider : public BaseRandomizedArenaProvider {
public:
    static void Describe(engine::Description<RandomArenaProvider>& d) {
        d.Base<BaseRandomizedArenaProvider>().Fields<&RandomArenaProvider::references>();
    }

protected:
    std::vector<AssetReference> GetArenas(const QuintaraPlayer&) const override { return references; }

private:
    std::vector<AssetReference> references;
};

class RandomOfParticipantsArenaProvider
    : public engine::WithoutFields<RandomOfParticipantsArenaProvider, BaseRandomizedArenaProvider> {
protected:
    std::vector<AssetReference> GetArenas(const QuintaraPlayer& player) const override {
        // The base class passes in the player with the highest seed, so both sides look up the
        // area of the same participant and not each their own.
        return ArenasOfArea(player.PlayerProfile().AreaId());
    }
};

// An arena of the area that the local player is in. The devices of a match may show different ones.
class AreaArenaProvider : public engine::WithoutFields<AreaArenaProvider, AArenaProviderDefinition> {
public:
    AssetReference GetArenaAssetPath() const override {
        return core::SelectRandomEntry(ArenasOfArea(GetModel<player::IGameState>()->User()->areaDefinitionId.Value()));
    }
};

class TutorialArenaProviderDefinition
    : public engine::WithoutFields<TutorialArenaProviderDefinition, AArenaProviderDefinition> {
public:
    AssetReference GetArenaAssetPath() const override {
        return tutorial::CurrentTutorialLevel()->arenaProvider->GetArenaAssetPath();
    }
};

}

void RegisterArenaProviders() {
    engine::Classes::Register<FixedArenaProvider, DefinedAreaArenaProvider, RandomArenaProvider,
                              RandomOfParticipantsArenaProvider, AreaArenaProvider, TutorialArenaProviderDefinition>();
}

}
