#pragma once

#include <array>
#include <cstddef>
#include <string>
#include <string_view>

#include "engine/callback_list.h"
#include "engine/signal.h"

namespace quintara::engine {

// Connects the game with the device: events from the device, and requests to it.
class Application {
public:
    Application();

    void Quit() { isQuitting = true; }  // at the end of this frame
    bool IsQuitting() const { return isQuitting; }

    CallbackList<> OnBackKey;           // without a listener, the back key quits the game
    CallbackList<std::string> OpenUrl;  // opens a page in the browser; has no listener without a window
    CallbackList<> MoveToBackground;    // quits a game in a window, because a desktop may not bring it back

    Signal<bool> OnFocusChanged{"OnFocusChanged"};
    Signal<bool> OnPauseChanged{"OnPauseChanged"};  // true: the game goes to the background or is about to end
    Signal<> OnLowMemory{"OnLowMemory"};
    Signal<> OnQuit{"OnQuit"};  // after the last frame, before anything is destroyed

    const std::string& Version() const { return version; }
    void SetVersion(std::string value) { version = std::move(value); }

    // The folder for the game's files, without a trailing slash. Empty if it may not write any.
    const std::string& DataFolder() const { return dataFolder; }
    void SetDataFolder(std::string value) { dataFolder = std::move(value); }

    int TargetFrameRate() const { return targetFrameRate; }
    void SetTargetFrameRate(int framesPerSecond) { targetFrameRate = framesPerSecond; }

    bool MaySleep() const { return maySleep; }  // whether the device may turn off the screen when nobody touches it
    void SetMaySleep(bool value) { maySleep = value; }

    static constexpr std::array<std::string_view, 2> qualityLevels{"Low", "High"};
    int QualityLevel() const { return qualityLevel; }
    void SetQualityLevel(int level) { qualityLevel = level; }

private:
    bool isQuitting = false;
    std::string version;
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
void ReturnFreeMemory();  // gives unused heap memory back to the system

}
