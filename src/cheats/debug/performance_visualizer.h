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

// How much the advanced view shows of one module.
enum class EModuleState { Full, Text, Basic, Background, Off };

struct PerformanceVisualizerConfig {
    // The stored form is "2;4;4;4;0.3;False", in the order of the fields.
    std::string ToText() const;
    static PerformanceVisualizerConfig FromText(std::string_view text);  // returns the defaults if the text is invalid

    EModuleState Fps = EModuleState::Basic;
    EModuleState Memory = EModuleState::Off;
    EModuleState Audio = EModuleState::Off;
    EModuleState Device = EModuleState::Off;
    float Opacity = 0.3f;
    bool AllowBasicDetails = false;
};

class SetPerformanceVisualizerSignal : public engine::Signal<EPerformanceVisualizer, PerformanceVisualizerConfig> {};

// Shows the frame rate and other values on top of all scenes. A developer's settings are stored with the account and
// restored at login. For other accounts, nothing is shown.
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
    template<class View> View* Show(const std::string& path);  // null if the template doesn't exist

    std::string basicVisualizer = "cheats/fps_display", advancedVisualizer = "cheats/performance_monitor";

    EPerformanceVisualizer mode = EPerformanceVisualizer::None;
    PerformanceVisualizerConfig config;
    engine::Ref<engine::SceneObject> currentVisualizer;
};

}
