/*
 * Builds the loading steps of a match. The functions at the end return callables that keep their
 * arguments and start a new coroutine on each call, and the coroutines spread their work over
 * several frames. Their results go to shared places: the arena and heroes to the projector of
 * `MatchArenaService`, the grid to `GridModel`, effects to `TemplatePool`. Cameras come from
 * `MatchCameraModel`, which must be filled before the arena and interface steps run.
 */
#include "match/view/loading_steps.h"

#include <algorithm>
#include <array>
#include <map>

#include "app/assets/flow_handle.h"
#include "core/logging/log_manager.h"
#include "core/logging/runtime_assertions.h"
#include "core/messaging/global_context.h"
#include "core/pools/template_pool.h"
#include "engine/scenes.h"
#include "engine/ui/canvas.h"
#include "match/grid/grid_model.h"
#include "match/players/player_model.h"
#include "match/spells/mana_match_definition.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_card.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_entity.h"
#include "match/spells/token_match_definition.h"
#include "match/view/arena/match_arena_service.h"
#include "match/view/arena/match_cameras.h"
#include "match/view/grid/match_grid_projector.h"
#include "player/character_definition.h"
#include "player/game_database.h"
#include "player/hero_skins.h"
#include "player/player_profile.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::RuntimeAssertions::IsNotNull;
using engine::NextFrame;
using engine::Ref;
using engine::Routine;
using engine::SceneObject;
using engine::The;

namespace {

SceneObject& MakeFrom(const std::string& templatePath, SceneObject* parent = nullptr) {
    return engine::Instantiate(The<engine::Assets>().LoadTemplate(templatePath), parent);
}

// Searches the loaded scenes for a path such as "Hud/Top/Timer": "Hud" must be the name of a root,
// and "Top/Timer" is looked up below it. If a root has the right name but lacks the rest, the
// search goes on with the next one. Returns null if nothing matches.
SceneObject* FindObject(const std::string& path) {
    const std::string top = path.substr(0, path.find('/'));
    for (const auto* scene : The<engine::SceneSystem>().LoadedScenes()) {
        for (const auto& root : scene->Roots()) {
            if (root->name != top) continue;
            if (auto* found = top == path ? root.get() : root->Find(path.substr(top.size() + 1))) return found;
        }
    }
    return nullptr;
}

SceneObject* MakeHero(const QuintaraPlayer& player) {
    const player::CharacterDefinition& hero = player.TheCharacterDefinition();
    // The skin of the profile is used only if its prefab has a valid key, otherwise the default
    // skin of the hero.
    const app::AssetReference& skin = hero.GetSkin(player.PlayerProfile().SkinId(), true)->prefab2D;
    return app::MakeInstance(skin.IsValidKey() ? skin : hero.defaultSkin->prefab2D);
}

// Takes its arguments by value, because they must outlive the first `co_await`. Without a
// projector nothing can be shown and the step ends. Without an arena definition the heroes are
// still created, just with no defeat effect.
Routine LoadArena(app::AssetReference arenaAssetPath, std::array<QuintaraPlayer*, 2> players) {
    co_await NextFrame();
    // The cast gives null for an asset of another type too, so the check below covers both cases.
    const auto* const arena = dynamic_cast<const ArenaDefinition*>(app::LoadAsset(arenaAssetPath));
    auto* const projector = GetService<MatchArenaService>()->ArenaProjector();
    if (!IsNotNull(projector, "arenaProjector")) co_return;

    const SceneObject* defeatEffect = nullptr;
    if (IsNotNull(arena, "arenaDefinition")) {
        if (const auto camera = GetModel<MatchCameraModel>()->perspectiveCamera) {
            camera->Object().SetActive(arena->requiresPerspectiveCamera);
        }
        // Sent before the arena is set up. `BackgroundAudioPlayer` uses it to load the music
        // ahead.
        core::GlobalContext::GetSignal<ArenaCreatedSignal>().Dispatch(*arena);
        projector->SetArena(The<engine::Assets>().LoadTemplate(arena->prefab.RuntimeKey()));
        if (arena->defeatEffect.IsSet()) {
            defeatEffect = &The<engine::Assets>().LoadTemplate(arena->defeatEffect.RuntimeKey());
        }
        co_await NextFrame();
    }
    for (QuintaraPlayer* player : players) {
        auto& hero = projector->GetCharacterProjector(player);
        hero.Setup(player, MakeHero(*player), defeatEffect);
        // Only logs: a missing hero does not keep the other one from being set up, so the opponent
        // is checked again after the loop.
        IsNotNull(hero.HeroInstance(), player == players[0] ? "playerPrefab" : "opponentPrefab");
        co_await NextFrame();
    }
    MatchCharacter* const opponent = projector->GetCharacterProjector(players[1]).HeroInstance();
    if (opponent && LookTheSame(players[0]->PlayerProfile(), players[1]->PlayerProfile())) opponent->ShowMirrored();
}

// The parent is looked up when the step runs, not when it is made, so it may be an object that an
// earlier step has created. An empty or unknown path leaves the instances without a parent.
Routine LoadPrefabs(std::vector<std::string> prefabPaths, std::string parentPath) {
    const Ref<SceneObject> parent = parentPath.empty() ? nullptr : FindObject(parentPath);
    for (const std::string& path : prefabPaths) {
        MakeFrom(path, parent.Get());
        co_await NextFrame();
    }
}

Routine LoadInterface(std::string prefabPath) {
    co_await NextFrame();
    const SceneObject& interface = MakeFrom(prefabPath);
    const auto cameras = GetModel<MatchCameraModel>();
    // Every canvas of the new interface needs the UI camera of this match, which is known only at
    // run time.
    for (auto* canvas : interface.GetAllBelow<engine::Canvas>()) canvas->SetCamera(cameras->uiCamera.Get());
}

// Ends only when the scene is loaded, so the steps after it can rely on its objects.
Routine LoadAdditiveScene(std::string sceneName) {
    const auto operation = The<engine::SceneSystem>().Load(sceneName, engine::ESceneMode::Additive);
    while (!operation->IsDone()) co_await NextFrame();
}

Routine LoadGrid(std::string prefabPath) {
    co_await NextFrame();
    GetModel<GridModel>()->gridProjector = MakeFrom(prefabPath).Get<MatchGridProjector>();
}

// Counts how many copies of each template the match may show at the same time.
class PreloadCollector {
public:
    // Called once for each card in the decks, so a spell held twice is counted twice. The visuals
    // of a mana type or category are counted once, however many spells share it, but the preloads
    // of the spell add up: an amount of 2 on a spell held three times gives 6.
    void Add(const SpellDefinition& spell) {
        if (IsNew(spell.manaType)) {
            const ManaMatchDefinition* mana = GetService<ManaService>()->GetMatchDefinition(spell.manaType);
            RegisterPreload(mana->entryCandidateVisuals.RuntimeKey(), 15);
            RegisterPreload(mana->spawnTrail.RuntimeKey(), 10);
        }
        if (IsNew(spell.category) && !spell.category->entryVisualizerPrefab.empty()) {
            RegisterPreload(spell.category->entryVisualizerPrefab, 10);
        }
        for (const PreloadEntry& entry : spell.sequence->preloads) {
            RegisterPreload(entry.prefab.RuntimeKey(), entry.preloadAmount);
        }
    }
    // Any token may appear on both grids, and several may be active at the same time.
    void Add(const TokenDefinition& token) {
        // Raises the amount to at least 8 instead of adding: a new template gets 8, one that
        // already has 15 keeps 15. This works only if tokens are added after the spells, as in
        // `LoadSpells`. The other way round, the spell's 15 would be added to the 8.
        const TokenMatchDefinition& match = *token.matchDefinition;
        for (const TokenEventConfig* events : {match.localPlayerEventConfig, match.opponentEventConfig}) {
            for (const auto& visual : events->visuals) {
                int& amount = preloads[visual.visualEffect.RuntimeKey()];
                amount = std::max(amount, 8);
            }
        }
    }
    const std::map<std::string, int>& Preloads() const { return preloads; }

private:
    // Also marks the definition as seen, so a second call with the same one returns false.
    // Definitions are compared by address, and mana types and categories share the list.
    bool IsNew(const app::ADefinition* definition) {
        if (std::ranges::find(seen, definition) != seen.end()) return false;
        seen.push_back(definition);
        return true;
    }
    void RegisterPreload(const std::string& path, int amount) {
        if (path.empty()) return core::Logger<"LoadingSteps">().LogError("Template is null and is not added");
        // A new path starts at 0, so templates shared by several spells get the sum of their
        // amounts.
        preloads[path] += amount;
    }

    std::vector<const app::ADefinition*> seen;
    std::map<std::string, int> preloads;
};

// First counts the templates needed by the decks of all players and by all tokens, then fills the
// pools. Each template is also taken out of its pool once and stays out for at least a frame, so
// that it is rendered before the match needs it.
Routine LoadSpells() {
    constexpr int countPerFrame = 15;
    std::vector<const SpellDefinition*> spells;
    for (const QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        for (const auto& card : player->PlayerProfile().Deck()) spells.push_back(card->SpellDefinition());
    }
    PreloadCollector collector;
    int count = 0;
    for (const SpellDefinition* spell : spells) {
        collector.Add(*spell);
        // With 40 cards it waits after the 15th and the 30th.
        if (++count % countPerFrame == 0) co_await NextFrame();
    }
    for (const auto* token : player::Database().spellDatabase.tokens) {
        collector.Add(*token);
    }
    std::vector<Ref<SceneObject>> shown;
    for (const auto& [path, amount] : collector.Preloads()) {
        const SceneObject& original = The<engine::Assets>().LoadTemplate(path);
        core::TemplatePool::InitializePool(original, amount, amount);
        shown.push_back(core::TemplatePool::Get(&original));
        if (shown.size() % countPerFrame == 0) co_await NextFrame();
    }
    co_await NextFrame();  // the first rendering of an effect can take long, so it happens here
    // Must come after the wait above, otherwise the instances could go back before they were ever
    // drawn.
    for (const auto& instance : shown) core::TemplatePool::Pool(instance.Get());
}

}

// Only the pointers to the players are kept, so both players must still exist when the step runs.
LoadingStep ArenaLoadingStep(app::AssetReference arenaAssetPath, QuintaraPlayer* player, QuintaraPlayer* opponent) {
    return [=] { return LoadArena(arenaAssetPath, {player, opponent}); };
}
// The lists are copied again into each coroutine, which therefore does not depend on the life of
// the step itself.
LoadingStep PrefabLoadingStep(std::vector<std::string> prefabPaths, std::string parentPath) {
    return [=] { return LoadPrefabs(prefabPaths, parentPath); };
}
LoadingStep UIPrefabLoadingStep(std::string prefabPath) {
    return [=] { return LoadInterface(prefabPath); };
}
LoadingStep AdditiveSceneLoadingStep(std::string sceneName) {
    return [=] { return LoadAdditiveScene(sceneName); };
}
LoadingStep GridLoadingStep(std::string prefabPath) {
    return [=] { return LoadGrid(prefabPath); };
}
// Needs no arguments: the decks are read from `PlayerModel` when the step runs.
LoadingStep SpellsLoadingStep() { return LoadSpells; }

}
