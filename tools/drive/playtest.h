#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "app/services/run_faults.h"
#include "drive/device.h"
#include "engine/math.h"

namespace quintara::drive {

// The settings for devices that are started from now on. Most correspond to the game's command line options.
struct DeviceSettings {
    std::string size = "1080x1920", notch = "0x0", language = "en";
    app::TutorialSkipping skippedTutorial{true, true};
    std::string account;  // of the device with this name, which a new device can restore; empty: one of its own
};

struct Surroundings {
    std::filesystem::path clientJson;  // of an external server; empty: the playtest runs its own
    std::filesystem::path dataFolder;  // for all devices; empty: a temporary folder
};

// The devices of a script and their server, which share a clock. One device is the current one: its world is entered,
// and it receives the input. Failures throw an `engine::Error`.
class Playtest {
public:
    Playtest(DeviceSettings settings, int seed, Surroundings surroundings = {});
    ~Playtest();

    DeviceSettings settings;

    void SwitchTo(const std::string& name);  // starts the device if it is new
    void Restart();
    bool HasDevice() const { return current != nullptr; }
    Device& Current() const { return *current; }
    const std::vector<std::unique_ptr<Device>>& Devices() const { return devices; }
    server::Server* OwnServer() const { return server.get(); }  // null if the server is external

    // Runs all devices for this time. Throws if an exception was logged or a device is stuck.
    void Pass(double seconds);
    bool PassUntil(const std::function<bool()>& isDone, double mostSeconds = 30);  // false if the time runs out
    void Skip(engine::TimeSpan time);
    bool HasFaults() const { return faults.HasExceptions(); }
    double SecondsPlayed() const { return frames * engine::headlessFrameTime; }

    void Press(engine::Vector2 point, double seconds);
    // The finger rests at the end of the drag, so that a list stops there. If the rest is 0, the list continues to
    // scroll.
    void Drag(std::span<const engine::Vector2> way, double secondsPerLeg, double secondsOfRest);
    void PressKey(const std::string& name, bool withControl = false);

    void Finish();  // ends all games; throws if one fails while it ends

private:
    void PutDown();  // leaves the world of the current device
    void RunFrame();
    void WaitForRealTime();
    void CheckFaults() const;
    engine::DateTime Now() const;

    const int seed;
    const Surroundings surroundings;
    int starts = 0;
    long frames = 0;
    std::chrono::steady_clock::time_point frameDueAt;
    engine::TimeSpan skipped;
    std::filesystem::path folder;  // for the data of all devices
    app::RunFaults faults;
    std::shared_ptr<server::Server> server;
    std::vector<std::unique_ptr<Device>> devices;
    Device* current = nullptr;
    std::unique_ptr<engine::World::Use> inside;
    std::string copied;  // the clipboard is shared by all devices, as if the players had sent each other the text
};

}
