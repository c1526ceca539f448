#pragma once

#include "engine/signal.h"
#include "toolbox/scene/singleton_component.h"

namespace quintara::cheats {

enum class EPerformanceVisualizer { None, Basic, Advanced };

// How much a part of the advanced view shows.
enum class EModuleState { Full, Text, Basic, Background, Off };

struct PerformanceVisualizerConfig {
    EModuleState Fps = EModuleState::Basic;
    EModuleState Memory = EModuleState::Off;
    EModuleState Audio = EModuleState::Off;
    EModuleState Device = EModuleState::Off;
    float Opacity = 0.3f;
    bool AllowBasicDetails = false;
};

class SetPerformanceVisualizerSignal : public engine::Signal<EPerformanceVisualizer, PerformanceVisualizerConfig> {};

// Shows the frame rate and more over every scene, to developers.
class PerformanceVisualizer : public toolbox::SingletonComponent<PerformanceVisualizer> {
public:
    static void Describe(engine::Description<PerformanceVisualizer>& d) { d.Base<Component>(); }

    PerformanceVisualizerConfig GetConfig() const { return config; }

private:
    PerformanceVisualizerConfig config;
};

}
