/*
 * Counts frames and periodically turns them, together with readings of memory, sounds and device,
 * into texts and bar charts. OnFrame collects until the update interval has passed, then Refresh
 * computes the values and hands each module to Show, which applies its configured level. SetConfig
 * first lets Prepare switch the labels and graphs on or off, and then refreshes at once.
 */
#include "cheats/debug/performance_monitor.h"

#include <algorithm>

#include "cheats/debug/device_helper.h"
#include "engine/application.h"
#include "engine/audio/sounds.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/ui/screen.h"

namespace quintara::cheats {

using engine::Format;
using engine::The;

// Keeps the latest 60 values by dropping the oldest one when a 61st arrives.
void HistoryGraph::Add(float value) {
    values.push_back(value);
    if (values.size() > capacity) values.pop_front();
    SetDirty();
}

// Bars are aligned to the right, with the newest last. In an area 300 wide each slot takes 5 and
// its bar 4, leaving a gap of 1; 15 values then start at 225. The scale is at least 1, which
// prevents a division by zero when all values are 0, and negative values get no height.
void HistoryGraph::Fill(engine::Mesh& mesh) {
    const engine::Rect area = GetTransform().LocalRect();
    const float highest = std::max(1.0f, values.empty() ? 0 : *std::ranges::max_element(values));
    const float width = area.width / static_cast<float>(capacity);
    float left = area.x + area.width - width * static_cast<float>(values.size());
    for (const float value : values) {
        mesh.AddQuad({left, area.y, width - 1, area.height * std::max(value, 0.0f) / highest}, GetColor());
        left += width;
    }
}

void PerformanceMonitor::Describe(engine::Description<PerformanceMonitor>& d) {
    using D = PerformanceMonitor;
    d.Base<Component>().Fields<&D::background, &D::fps, &D::memory, &D::audio, &D::device, &D::updateInterval>();
}

void PerformanceMonitor::SetConfig(const PerformanceVisualizerConfig& newConfig) {
    config = newConfig;
    background->SetColor({0, 0, 0, config.Opacity});
    Prepare(fps, config.Fps);
    Prepare(memory, config.Memory);
    Prepare(audio, config.Audio);
    Prepare(device, config.Device);
    // Prepare has just emptied the texts, so they are filled now instead of after the next
    // interval.
    Refresh();
}

void PerformanceMonitor::Prepare(const Module& module, EModuleState state) {
    // Show writes nothing in the Background state. Emptying the text here is what removes the old
    // one while the label stays active.
    module.text->SetText("");
    module.text->Object().SetActive(state != EModuleState::Off);
    if (module.graph) module.graph->Object().SetActive(state == EModuleState::Full);
}

void PerformanceMonitor::OnFrame() {
    // Unscaled time keeps the frame rate right while the game's clock is slowed down or stopped.
    timePassed += The<engine::Clock>().UnscaledDeltaTime();
    ++frames;
    if (timePassed >= updateInterval) Refresh();
}

// Relies on the order of EModuleState: Full and Text come first and get the brief text with
// details, Basic gets the brief text alone, and later states get none.
void PerformanceMonitor::Show(const Module& module, EModuleState state, float value, const std::string& brief,
                              const std::string& details) {
    if (module.graph && state == EModuleState::Full) module.graph->Add(value);
    if (state <= EModuleState::Text) return module.text->SetText(brief + details);
    if (state == EModuleState::Basic) module.text->SetText(brief);
}

void PerformanceMonitor::Refresh() {
    // For example, 15 frames in 0.25 seconds give 60 FPS and 16.7 ms. Both divisions are guarded,
    // as SetConfig can call this before any time has passed.
    const float rate = timePassed > 0 ? static_cast<float>(frames) / timePassed : 0;
    Show(fps, config.Fps, rate, Format("{0:0} FPS", rate), Format(", {0:0.0} ms", rate > 0 ? 1000 / rate : 0));
    timePassed = 0;
    frames = 0;

    constexpr float megabyte = 1024 * 1024;
    const auto use = engine::GetMemoryUse();
    const float heap = static_cast<float>(use.heapUsed) / megabyte;
    Show(memory, config.Memory, heap, Format("{0:0.0} MB", heap),
         Format(" of {0:0.0} MB, {1:0.0} MB in all", static_cast<float>(use.heapSize) / megabyte,
                static_cast<float>(use.total) / megabyte));

    const auto& sounds = The<engine::Sounds>();
    const int playing = sounds.PlayingCount();
    Show(audio, config.Audio, static_cast<float>(playing), Format("{0} sounds", playing),
         sounds.IsPaused() ? ", paused" : "");

    // Background and Off would show nothing, so the device isn't queried for them.
    if (config.Device > EModuleState::Basic) return;
    const engine::Screen& screen = The<engine::Screen>();
    Show(device, config.Device, 0, DeviceHelper::GetDeviceModel(),
         Format("\n{0}\n{1} cores, {2} MB\n{3}x{4}, {5:0} dpi", DeviceHelper::GetDevicePlatformVersion(),
                DeviceHelper::GetCPUCores(), DeviceHelper::GetDeviceMemoryKB() / 1024,
                static_cast<int>(screen.Size().x), static_cast<int>(screen.Size().y), screen.DotsPerInch()));
}

}
