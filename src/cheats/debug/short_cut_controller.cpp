/*
 * Binds keys to callbacks and runs, each frame, those whose key was pressed, in the order they
 * were added. A key already taken keeps its first binding.
 */
#include "cheats/debug/short_cut_controller.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/ui/input/input.h"
#include "engine/world.h"

namespace quintara::cheats {

void ShortCutController::Describe(engine::Description<ShortCutController>& d) {
    d.Base<Component>().Call<&ShortCutController::LogShortCuts>("LogShortCuts");
}

void ShortCutController::AddShortcut(std::string name, std::string key, engine::Callback<> callback) {
    // Keys are compared as plain text, so "Ctrl+R" and "ctrl+r" would count as two keys.
    const auto holder = std::ranges::find(shortCuts, key, &ShortCut::key);
    if (holder != shortCuts.end()) {
        return engine::Log::Warning("Could not bind shortcut '{0}' because the key '{1}' is already binded to '{2}'!",
                                    name, key, holder->name);
    }
    shortCuts.push_back({std::move(name), std::move(key), std::move(callback)});
}

void ShortCutController::LogShortCuts() {
    for (const ShortCut& each : shortCuts) engine::Log::Message("{0} - {1}", each.key, each.name);
}

// Loops by index, because a callback may add short cuts.
void ShortCutController::OnFrame() {
    const auto& input = engine::The<engine::Input>();
    if (input.TextField()) return;
    for (std::size_t i = 0; i < shortCuts.size(); ++i) {
        if (!input.WasPressed(shortCuts[i].key)) continue;
        // Runs a copy, because a callback that adds a short cut can make the vector reallocate and
        // destroy the stored callback while it runs.
        const auto callback = shortCuts[i].callback;
        callback();
    }
}

}
