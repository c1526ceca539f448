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

// What the devices that start from now on are like, mostly in the words of the game's command line.
struct DeviceSettings {
    std::string size = "1080x1920", notch = "0x0", language = "en";
    app::TutorialSkipping skippedTutorial{true, true};
};

struct Surroundings {
    std::filesystem::path clientJson;  // of a server in another process; empty: the playtest has its own
    std::filesystem::path dataFolder;  // of all devices; empty: a temporary one
};

// The devices of one script and their server, on one clock. One device is in the player's hand: its world is the
// current one, and it gets the touches. What goes wrong is thrown as an engine::Error.
class Playtest {
public:
    Playtest(DeviceSettings settings, int seed, Surroundings surroundings = {});
    ~Playtest();

    DeviceSettings settings;

    void SwitchTo(const std::string& name);  // starts the device when it is new
    void Restart();
    bool HasDevice() const { return current != nullptr; }
    Device& Current() const { return *current; }
    const std::vector<std::unique_ptr<Device>>& Devices() const { return devices; }
    server::Server* OwnServer() const { return server.get(); }  // null with a server in another process

    // Time passes on all devices. These throw when an exception was logged or a device is stuck.
    void Pass(double seconds);
    bool PassUntil(const std::function<bool()>& isDone, double mostSeconds = 30);  // false when the time is up
    void Skip(engine::TimeSpan time);
    bool HasFaults() const { return faults.HasExceptions(); }
    double SecondsPlayed() const { return frames * engine::headlessFrameTime; }

    void Press(engine::Vector2 point, double seconds);
    // The finger rests at the end of its way, so that a list stops there. Without a rest the list coasts on.
    void Drag(std::span<const engine::Vector2> way, double secondsPerLeg, double secondsOfRest);
    void PressKey(const std::string& name, bool withControl = false);

    void Finish();  // ends all games, which may fail, too

private:
    void PutDown();  // the current device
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
    std::filesystem::path folder;  // of all devices' data
    app::RunFaults faults;
    std::shared_ptr<server::Server> server;
    std::vector<std::unique_ptr<Device>> devices;
    Device* current = nullptr;
    std::unique_ptr<engine::World::Use> inside;
    std::string copied;  // the devices share one clipboard, as if their players sent each other its text
};

}
