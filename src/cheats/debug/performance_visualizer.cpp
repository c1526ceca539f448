/*
 * Creates the view for the chosen mode, configures it and stores the choice for the user. Nothing
 * happens until a user is loaded: OnUserLoaded then applies the stored or default settings and
 * starts listening for change requests. Both ways lead to SetVisualizer, which replaces the view
 * if the mode differs and writes mode and configuration back. The configuration is stored as text
 * that FromText reads in the order in which ToText writes it.
 */
#include "cheats/debug/performance_visualizer.h"

#include <algorithm>
#include <boost/algorithm/string.hpp>
#include <optional>
#include <vector>

#include "app/assets/asset_loading_service.h"
#include "app/services/game_options_service.h"
#include "cheats/debug/fps_display.h"
#include "cheats/debug/performance_monitor.h"
#include "core/logging/log_manager.h"
#include "engine/text.h"
#include "player/game_state.h"
#include "player/user_storage_service.h"

namespace quintara::cheats {

using app::ParseOptionText;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

namespace {

constexpr const char* modeKey = "PerfMonMode";
constexpr const char* configKey = "PerfMonConfig";

auto& VisualizerLog() { return core::Logger<PerformanceVisualizer>(); }

// Accepts the numbers 0 to 4, so the cast gives a named state; "5", "-1" or a word gives no value.
// The upper bound relies on Off being the last enumerator.
std::optional<EModuleState> ParseState(std::string_view text) {
    const auto number = ParseOptionText<int>(text);
    if (!number || *number < 0 || *number > static_cast<int>(EModuleState::Off)) return std::nullopt;
    return static_cast<EModuleState>(*number);
}

}

static int Number(EModuleState state) { return static_cast<int>(state); }

// Order and number of the parts must match FromText. If a field is added, its expected count has
// to change too, and texts stored before then fall back to the defaults.
std::string PerformanceVisualizerConfig::ToText() const {
    return engine::Format("{0};{1};{2};{3};{4};{5}", Number(Fps), Number(Memory), Number(Audio), Number(Device),
                          Opacity, AllowBasicDetails);
}

// Empty text means that nothing has been stored, so the defaults are returned without an error.
// Otherwise one bad part rejects the whole text: "2;4;4;9;0.3;False" gives the defaults, because 9
// is no state. An opacity out of range is only clamped, so 7 becomes 1.
PerformanceVisualizerConfig PerformanceVisualizerConfig::FromText(std::string_view text) {
    constexpr std::size_t expected = 6;
    if (text.empty()) return {};
    std::vector<std::string> parts;
    boost::split(parts, text, boost::is_any_of(";"));
    if (parts.size() != expected) {
        VisualizerLog().LogError("Failed to parse stored config with length {0} where {1} expected.", parts.size(),
                                 expected);
        return {};
    }
    const auto fps = ParseState(parts[0]), memory = ParseState(parts[1]), audio = ParseState(parts[2]),
               device = ParseState(parts[3]);
    const auto opacity = ParseOptionText<float>(parts[4]);
    const auto details = ParseOptionText<bool>(parts[5]);
    if (!fps || !memory || !audio || !device || !opacity || !details) {
        VisualizerLog().LogError("Failed to parse stored config. Value type failed to parse.");
        return {};
    }
    return {*fps, *memory, *audio, *device, std::clamp(*opacity, 0.0f, 1.0f), *details};
}

void PerformanceVisualizer::Describe(engine::Description<PerformanceVisualizer>& d) {
    using D = PerformanceVisualizer;
    d.Base<Component>().Fields<&D::basicVisualizer, &D::advancedVisualizer>();
}

// The settings belong to an account, so they can't be read before the user is loaded.
void PerformanceVisualizer::OnInstanceCreated() {
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&PerformanceVisualizer::OnUserLoaded>(this));
}

void PerformanceVisualizer::OnUserLoaded(const player::User& user) {
    const auto storage = GetService<player::UserStorageService>();
    if (user.account.accountLevel == player::EAccountLevels::DEVELOPER) {
        // A missing or unreadable mode becomes 0, which is None.
        const auto stored = ParseOptionText<int>(storage->GetValue(modeKey, std::string()));
        SetVisualizer(static_cast<EPerformanceVisualizer>(stored.value_or(0)),
                      PerformanceVisualizerConfig::FromText(storage->GetValue(configKey, std::string())));
    } else {
        // This also stores None and the default configuration, replacing what the account had
        // before.
        SetVisualizer(EPerformanceVisualizer::None, {});
    }
    // Listens only after the settings are restored, so a request can't be overwritten by the
    // stored values.
    GetSignal<SetPerformanceVisualizerSignal>().AddListener(Bind<&PerformanceVisualizer::SetVisualizer>(this));
}

// With an unchanged mode the existing view stays and is just configured again. With a new mode the
// old view is destroyed and the reference emptied first, because Show creates a view only if there
// is none.
void PerformanceVisualizer::SetVisualizer(EPerformanceVisualizer newMode,
                                          const PerformanceVisualizerConfig& newConfig) {
    VisualizerLog().LogInfo("Set new visualizer: {0}", newMode);
    if (newMode != mode) engine::Destroy(std::exchange(currentVisualizer, {}).Get());
    mode = newMode;
    config = newConfig;
    if (mode == EPerformanceVisualizer::Basic) {
        if (auto* const display = Show<FpsDisplay>(basicVisualizer)) {
            display->SetOpenDetailsAllowed(config.AllowBasicDetails);
        }
    }
    if (mode == EPerformanceVisualizer::Advanced) {
        VisualizerLog().LogInfo("Updating advanced modules: F{0}-R{1}-A{2}-D{3}", Number(config.Fps),
                                Number(config.Memory), Number(config.Audio), Number(config.Device));
        if (auto* const monitor = Show<PerformanceMonitor>(advancedVisualizer)) monitor->SetConfig(config);
    }
    // Runs for None as well, so the configuration passed along survives while the display is off.
    // After a restore it replaces invalid stored text with the defaults that were used instead.
    const auto storage = GetService<player::UserStorageService>();
    storage->SetValue(modeKey, std::to_string(static_cast<int>(mode)));
    storage->SetValue(configKey, config.ToText());
}

// Creates the view on first use and returns the existing one afterwards. This needs SetVisualizer
// to have cleared a view of another mode, or the lookup at the end would search the wrong object
// for View. If the asset can't be loaded, the reference stays empty and the next call tries again.
template<class View> View* PerformanceVisualizer::Show(const std::string& path) {
    if (!currentVisualizer) {
        const View* const original = GetService<app::AssetLoadingService>()->LoadAsset<View>(path);
        if (!original) return nullptr;
        currentVisualizer = &engine::Instantiate(*original, &Object()).Object();
    }
    return currentVisualizer->Get<View>();
}

}
