#pragma once

#include <array>
#include <cstddef>
#include <string>
#include <string_view>

#include "engine/callback_list.h"
#include "engine/signal.h"

namespace quintara::engine {

// The running program, as the game sees it: what the device tells the game, and what the game wants of it.
class Application {
public:
    void Quit() { isQuitting = true; }  // after this frame
    bool IsQuitting() const { return isQuitting; }

    CallbackList<> OnBackKey;           // while nobody listens, the key quits
    CallbackList<std::string> OpenUrl;  // shows a page in the device's browser; without a window nobody does
    CallbackList<> MoveToBackground;    // minimizes the window, if there is one

    Signal<bool> OnFocusChanged{"OnFocusChanged"};
    Signal<bool> OnPauseChanged{"OnPauseChanged"};  // true: into the background, also before the end
    Signal<> OnLowMemory{"OnLowMemory"};
    Signal<> OnQuit{"OnQuit"};  // the last frame was played, and everything is still there

    const std::string& Version() const { return version; }
    void SetVersion(std::string value) { version = std::move(value); }

    // Where the game may write files, without an ending slash; empty when it may not.
    const std::string& DataFolder() const { return dataFolder; }
    void SetDataFolder(std::string value) { dataFolder = std::move(value); }

    int TargetFrameRate() const { return targetFrameRate; }
    void SetTargetFrameRate(int framesPerSecond) { targetFrameRate = framesPerSecond; }

    bool MaySleep() const { return maySleep; }  // whether the screen goes dark when nobody touches it for long
    void SetMaySleep(bool value) { maySleep = value; }

    static constexpr std::array<std::string_view, 2> qualityLevels{"Low", "High"};
    int QualityLevel() const { return qualityLevel; }
    void SetQualityLevel(int level) { qualityLevel = level; }

private:
    bool isQuitting = false;
    std::string version = "1.3.0";
    std::string dataFolder;
    int targetFrameRate = 60;
    bool maySleep = true;
    int qualityLevel = qualityLevels.size() - 1;
};

// In bytes.
struct MemoryUse {
    std::size_t heapUsed, heapSize, total;
};
MemoryUse GetMemoryUse();
void ReturnFreeMemory();  // to the device

}
