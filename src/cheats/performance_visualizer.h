#pragma once

#include <string>
#include <string_view>

#include "engine/signal.h"
#include "toolbox/scene/singleton_component.h"

namespace quintara::player {
struct User;
}

namespace quintara::cheats {

enum class EPerformanceVisualizer { None, Basic, Advanced };

// How much a part of the advanced view shows.
enum class EModuleState { Full, Text, Basic, Background, Off };

struct PerformanceVisualizerConfig {
    // As it is stored: "2;4;4;4;0.3;False", in the order of the fields.
    std::string ToText() const;
    static PerformanceVisualizerConfig FromText(std::string_view text);  // the default one if it cannot be read

    EModuleState Fps = EModuleState::Basic;
    EModuleState Memory = EModuleState::Off;
    EModuleState Audio = EModuleState::Off;
    EModuleState Device = EModuleState::Off;
    float Opacity = 0.3f;
    bool AllowBasicDetails = false;
};

class SetPerformanceVisualizerSignal : public engine::Signal<EPerformanceVisualizer, PerformanceVisualizerConfig> {};

// Shows the frame rate and more over every scene. A developer's choice is stored with the account and restored at the
// login; for other accounts nothing is shown.
class PerformanceVisualizer : public toolbox::SingletonComponent<PerformanceVisualizer> {
public:
    static void Describe(engine::Description<PerformanceVisualizer>& d);

    EPerformanceVisualizer Mode() const { return mode; }
    PerformanceVisualizerConfig GetConfig() const { return config; }
    void SetVisualizer(EPerformanceVisualizer newMode, const PerformanceVisualizerConfig& newConfig);

protected:
    void OnInstanceCreated() override;

private:
    void OnUserLoaded(const player::User& user);
    template<class View> View* Show(const std::string& path);  // null when there is no such template

    std::string basicVisualizer = "cheats/fps_display", advancedVisualizer = "cheats/performance_monitor";

    EPerformanceVisualizer mode = EPerformanceVisualizer::None;
    PerformanceVisualizerConfig config;
    engine::Ref<engine::SceneObject> currentVisualizer;
};

}
