/*
 * Gives a developer named operations that free memory or change the scene, each passed on to the
 * engine, the asset service or an application signal. The component keeps no state of its own
 * between calls.
 */
#include "cheats/debug/memory_debugger.h"

#include "app/assets/asset_loading_service.h"
#include "app/context/application_signals.h"
#include "app/scenes/game_scenes.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void MemoryDebugger::Describe(engine::Description<MemoryDebugger>& d) {
    using D = MemoryDebugger;
    d.Base<Component>()
        .Call<&D::RunGC>("RunGC")
        .Call<&D::UnloadUnusedAssets>("UnloadUnusedAssets")
        .Call<&D::LoadMenu>("LoadMenu")
        .Call<&D::ReloadGame>("ReloadGame")
        .Call<&D::LoadEmptyScene>("LoadEmptyScene");
}

void MemoryDebugger::RunGC() { engine::ReturnFreeMemory(); }
void MemoryDebugger::UnloadUnusedAssets() { GetService<app::AssetLoadingService>()->UnloadUnusedAssets(false); }
// Only sends the request. The scene is loaded by whoever listens to the signal, so this returns
// without a result to check.
void MemoryDebugger::LoadMenu() {
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
}
void MemoryDebugger::ReloadGame() { GetSignal<app::ReloadGameSignal>().Dispatch(); }

}
