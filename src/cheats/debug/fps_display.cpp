/*
 * Averages the frame rate over short intervals and writes it to a label, with a panel of memory
 * figures on demand. Each frame adds its rate to a sum and lowers two timers. When the first runs
 * out, the sum becomes one measurement, which also feeds the lowest, highest and overall average;
 * the second refreshes the panel while it is open.
 */
#include "cheats/debug/fps_display.h"

#include <algorithm>
#include <cmath>

#include "engine/application.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::cheats {

void FpsDisplay::Describe(engine::Description<FpsDisplay>& d) {
    using D = FpsDisplay;
    d.Base<Component>()
        .Fields<&D::fpsTxt, &D::button, &D::details, &D::heapSizeTxt, &D::heapUsedTxt, &D::totalTxt, &D::unusedTxt,
                &D::colorField, &D::colors, &D::targetFrameRate, &D::updateInterval, &D::detailsUpdateInterval>();
}

void FpsDisplay::OnStarted() {
    timeleft = updateInterval;
    timeLeftDetails = detailsUpdateInterval;
}

void FpsDisplay::OnFrame() {
    const float seconds = engine::The<engine::Clock>().UnscaledDeltaTime();
    // A zero step would add an infinite rate. Skipped frames aren't counted, so `frames` is at
    // least 1 when Measure divides by it.
    if (seconds <= 0) return;
    accum += 1 / seconds;
    ++frames;
    timeleft -= seconds;
    timeLeftDetails -= seconds;
    if (timeleft <= 0) {
        Measure();
        timeleft = updateInterval;
    }
    if (showDetails && timeLeftDetails <= 0) {
        RefreshDetails();
        timeLeftDetails = detailsUpdateInterval;
    }
}

void FpsDisplay::Measure() {
    // The mean of the single rates, not frames per elapsed time: frames of 10 ms and 20 ms give
    // (100 + 50) / 2 = 75.
    const int fps = static_cast<int>(std::nearbyint(accum / static_cast<float>(frames)));
    accum = 0;
    frames = 0;
    ++totalFpsChecks;
    totalAccumulatedFps += fps;
    lowestFps = std::min(lowestFps, fps);
    highestFps = std::max(highestFps, fps);

    fpsTxt->SetText(std::to_string(fps));
    if (colors.empty() || targetFrameRate <= 0) return;
    // The cap keeps the index inside the list. With three colors and a target of 60, 45 gives 0.75
    // * 2 = 1.5, so index 1.
    const float share = std::min(static_cast<float>(fps) / targetFrameRate, 1.0f);
    colorField->SetColor(colors[static_cast<std::size_t>(share * static_cast<float>(colors.size() - 1))]);
}

int FpsDisplay::AverageFps() const {
    return totalFpsChecks == 0 ? 0 : static_cast<int>(totalAccumulatedFps / totalFpsChecks);
}

void FpsDisplay::RefreshDetails() {
    const auto memory = engine::GetMemoryUse();
    const auto show = [](engine::Label& label, std::size_t bytes) {
        label.SetText(engine::Format("{0:0.###}", static_cast<float>(bytes) / 1024 / 1024));
    };
    show(*heapSizeTxt, memory.heapSize);
    show(*heapUsedTxt, memory.heapUsed);
    show(*totalTxt, memory.total);
    // The minimum stops the difference from falling below zero, which would show as a huge
    // unsigned size.
    show(*unusedTxt, memory.heapSize - std::min(memory.heapUsed, memory.heapSize));
}

void FpsDisplay::SetOpenDetailsAllowed(bool isAllowed) {
    showDetails = false;
    details->SetActive(false);
    // Removed before it is added, so that repeated calls don't stack up handlers.
    const auto toggle = engine::Bind<&FpsDisplay::ToggleDetails>(this);
    button->OnClick.Remove(toggle);
    if (isAllowed) button->OnClick.Add(toggle);
    colorField->SetTouchTarget(isAllowed);  // otherwise touches reach the game behind it
}

void FpsDisplay::ToggleDetails() {
    showDetails = !showDetails;
    details->SetActive(showDetails);
    if (showDetails) RefreshDetails();
}

}
