#pragma once

#include <deque>
#include <string>

#include "cheats/debug/performance_visualizer.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace quintara::cheats {

// A bar chart of the latest values, scaled to the highest one.
class HistoryGraph : public engine::Graphic {
public:
    static void Describe(engine::Description<HistoryGraph>& d) { d.Base<Graphic>(); }
    HistoryGraph() { SetTouchTarget(false); }
    void Add(float value);

protected:
    void Fill(engine::Mesh& mesh) override;

private:
    static constexpr std::size_t capacity = 60;
    std::deque<float> values;
};

// Shows frame rate, memory, sounds and device. The configuration sets how much of each is shown.
class PerformanceMonitor : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<PerformanceMonitor>& d);
    void SetConfig(const PerformanceVisualizerConfig& newConfig);
    void OnFrame() override;

private:
    struct Module {
        static void Describe(engine::Description<Module>& d) { d.Fields<&Module::text, &Module::graph>(); }
        engine::Ref<engine::Label> text;
        engine::Ref<HistoryGraph> graph;  // may be null
    };
    static void Prepare(const Module& module, EModuleState state);
    static void Show(const Module& module, EModuleState state, float value, const std::string& brief,
                     const std::string& details);
    void Refresh();

    engine::Ref<engine::Image> background;
    Module fps, memory, audio, device;
    float updateInterval = 0.25f;  // in seconds

    PerformanceVisualizerConfig config;
    float timePassed = 0;
    int frames = 0;
};

}
