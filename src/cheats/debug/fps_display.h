#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "engine/ui/label.h"

namespace quintara::cheats {

// Shows the frame rate, and the used memory after a tap. It measures real time, so it also works while the game is
// paused.
class FpsDisplay : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<FpsDisplay>& d);

    void SetOpenDetailsAllowed(bool isAllowed);
    void ToggleDetails();

    int LowestFps() const { return lowestFps; }
    int HighestFps() const { return highestFps; }
    int AverageFps() const;  // 0 before the first measurement

    void OnFrame() override;

protected:
    void OnStarted() override;

private:
    void Measure();
    void RefreshDetails();

    engine::Ref<engine::Label> fpsTxt;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> details;
    engine::Ref<engine::Label> heapSizeTxt, heapUsedTxt, totalTxt, unusedTxt;
    engine::Ref<engine::Image> colorField;
    std::vector<engine::Color> colors;  // from low frame rates to the target
    float targetFrameRate = 60;
    float updateInterval = 0.1f, detailsUpdateInterval = 1;  // in seconds

    float accum = 0;  // the sum of frame rates since the last measurement
    int frames = 0;
    float timeleft = 0, timeLeftDetails = 0;
    bool showDetails = false;
    int lowestFps = std::numeric_limits<int>::max(), highestFps = 0;
    std::int64_t totalFpsChecks = 0, totalAccumulatedFps = 0;
};

}
