/*
 * Drives one or more simulated games in fixed frames and feeds input to the one whose world is
 * entered. Time passes only in RunFrame, which counts a frame, brings the server to the new time
 * or waits for real time, runs all devices, and then looks for faults. Input methods add events
 * and run frames so that the game handles them. SwitchTo creates unknown devices and starts them
 * through Restart, which calls SwitchTo again to enter the new world. The clipboard text is
 * carried along whenever a world is left.
 */
#include "drive/playtest.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <thread>
#include <utility>

#include "engine/error.h"
#include "engine/ui/input/clipboard.h"
#include "engine/ui/input/input.h"
#include "sdk/game_services.h"
#include "server/server.h"

namespace quintara::drive {

using engine::EPointerPhase;
using engine::Error;
using engine::The;
using engine::TimeSpan;
using engine::Vector2;

static std::filesystem::path MakeTemporaryFolder() {
    std::string path = std::filesystem::temp_directory_path() / "quintara-drive-XXXXXX";
    // mkdtemp replaces the X's in the string itself, so the path must be mutable, and it holds the
    // real name only after the call.
    if (!mkdtemp(path.data())) throw Error("Cannot make the folder " + path);
    return path;
}

static void Touch(EPointerPhase phase, Vector2 point) {
    The<engine::Input>().Add(engine::PointerEvent{0, phase, point});
}

// Rounds to the nearest frame, so less than half a frame becomes 0.
static long FramesOf(double seconds) { return std::lround(seconds / engine::headlessFrameTime); }

Playtest::Playtest(DeviceSettings settings, int seed, Surroundings surroundings)
    : settings(std::move(settings)),
      seed(seed),
      surroundings(surroundings),
      // Makes the time of day depend on the seed, because matches are seeded by it.
      skipped(TimeSpan::FromSeconds(seed)),
      folder(surroundings.dataFolder.empty() ? MakeTemporaryFolder() : surroundings.dataFolder) {
    // The server pointer stays null for an external server. RunFrame and Skip use this to tell the
    // two cases apart.
    if (!surroundings.clientJson.empty()) return;
    server = std::make_shared<server::Server>();
    server->Seed(seed);
    server->SetTime(Now());
}

Playtest::~Playtest() {
    // The world is left before its device is destroyed, and the folder goes last because the
    // devices keep their data in it. The error code keeps remove_all from throwing out of the
    // destructor.
    inside.reset();
    devices.clear();
    std::error_code ignored;
    if (surroundings.dataFolder.empty()) std::filesystem::remove_all(folder, ignored);
}

engine::DateTime Playtest::Now() const {
    // With seed 90 and no frames played, this is 12:01:30. The clock of the machine has no
    // influence.
    return engine::DateTime::FromParts(2026, 1, 1, 12) + skipped + TimeSpan::FromSeconds(SecondsPlayed());
}

void Playtest::SwitchTo(const std::string& name) {
    const auto known = std::ranges::find(devices, name, &Device::Name);
    if (known != devices.end()) {
        current = known->get();
        // PutDown reads the clipboard through the world that is still entered, so it does not
        // matter that the current device has already changed.
        PutDown();
        inside = std::make_unique<engine::World::Use>(current->GetWorld());
        The<engine::Clipboard>().SetText(copied);
        return;
    }
    // Folders are numbered by the position in the list, and the new device is not in it yet, so
    // its number is the present size.
    const auto folderOf = [&](std::size_t device) { return folder / std::to_string(device); };
    if (!settings.account.empty()) {
        const auto owner = std::ranges::find(devices, settings.account, &Device::Name) - devices.begin();
        const std::string file = sdk::GameServices::accountFile;
        std::filesystem::create_directories(folderOf(devices.size()));
        // In a data folder that was used before, an account file that is already there is kept.
        std::filesystem::copy_file(folderOf(owner) / file, folderOf(devices.size()) / file,
                                   std::filesystem::copy_options::skip_existing);
    }
    const std::string preferences = folderOf(devices.size()) / "preferences.db";
    // Without a region, the one of this machine would count.
    const std::string language = settings.language + (settings.language.find('_') == std::string::npos ? "_US" : "");
    const char* const arguments[] = {"--size",     settings.size.c_str(), "--notch",       settings.notch.c_str(),
                                     "--language", language.c_str(),      "--preferences", preferences.c_str()};
    auto options = engine::ReadProgramOptions(std::size(arguments), arguments);
    options.server = surroundings.clientJson;
    // The device must be in the list before Restart, whose call of SwitchTo would otherwise create
    // another one.
    current = devices.emplace_back(std::make_unique<Device>(name, options, server)).get();
    current->skipped = settings.skippedTutorial;
    Restart();
}

void Playtest::PutDown() {
    // The text has to be read before the world is left.
    if (inside) copied = The<engine::Clipboard>().Text();
    inside.reset();
}

void Playtest::Restart() {
    PutDown();
    Device& device = *std::exchange(current, nullptr);  // if the start fails, there is no current device
    // Starts are counted across all devices. With seed 7, the first start gets 7001 and the second
    // 7002.
    device.Start(Now(), seed * 1000ull + ++starts);
    SwitchTo(device.Name());
    CheckFaults();
}

void Playtest::RunFrame() {
    // Counting first gives the server and the devices the time at the end of this frame.
    ++frames;
    server ? server->SetTime(Now()) : WaitForRealTime();
    for (const auto& device : devices) device->RunFrame();
    CheckFaults();
    for (const auto& device : devices) {
        if (!device->IsStuck()) continue;
        // Makes the stuck device the current one, so that whoever catches the error finds its
        // screen entered.
        SwitchTo(device->Name());
        throw Error("nothing could be done on the screen for a minute");
    }
}

// Delayed frames are caught up, but not after a long pause, such as waiting for input.
void Playtest::WaitForRealTime() {
    using namespace std::chrono;
    // Adds to the previous due time instead of the present, so that small delays do not
    // accumulate.
    frameDueAt += duration_cast<nanoseconds>(duration<double>(engine::headlessFrameTime));
    frameDueAt = std::max(frameDueAt, steady_clock::now() - 250ms);
    std::this_thread::sleep_until(frameDueAt);
}

void Playtest::CheckFaults() const {
    if (faults.HasExceptions()) throw Error("the game logged an exception: " + faults.Exceptions().front());
}

void Playtest::Pass(double seconds) {
    for (long left = FramesOf(seconds); left > 0; --left) RunFrame();
}

bool Playtest::PassUntil(const std::function<bool()>& isDone, double mostSeconds) {
    const long end = frames + FramesOf(mostSeconds);
    while (!isDone()) {
        if (frames >= end) return false;
        // The condition is tested once more after the last step, before the time is declared over.
        Pass(0.1);
    }
    return true;
}

void Playtest::Skip(TimeSpan time) {
    if (!server) throw Error("the clock of a server in another process cannot be moved");
    // The server learns the new time in the next RunFrame.
    skipped = skipped + time;
    for (const auto& device : devices) device->Skip(time);
}

void Playtest::Press(Vector2 point, double seconds) {
    Touch(EPointerPhase::Down, point);
    Pass(seconds);
    Touch(EPointerPhase::Up, point);
    RunFrame();
}

void Playtest::Drag(std::span<const Vector2> way, double secondsPerLeg, double secondsOfRest) {
    Touch(EPointerPhase::Down, way.front());
    RunFrame();
    // With at least one frame per leg, the last share is exactly 1, so every corner of the way is
    // reached. Four frames give 0.25, 0.5, 0.75 and 1.
    const long count = std::max(FramesOf(secondsPerLeg), 1l);
    for (std::size_t leg = 1; leg < way.size(); ++leg) {
        for (long frame = 1; frame <= count; ++frame) {
            Touch(EPointerPhase::Move, Lerp(way[leg - 1], way[leg], static_cast<float>(frame) / count));
            RunFrame();
        }
    }
    Pass(secondsOfRest);
    Touch(EPointerPhase::Up, way.back());
    RunFrame();
}

void Playtest::PressKey(const std::string& name, bool withControl) {
    for (const bool isDown : {true, false}) {
        The<engine::Input>().Add(
            engine::KeyEvent{.name = name, .isDown = isDown, .isBack = name == "Escape", .hasControl = withControl});
        RunFrame();
    }
}

void Playtest::Finish() {
    inside.reset();
    current = nullptr;
    devices.clear();
    // Catches exceptions that were logged while the games were destroyed, which the destructor
    // does not report.
    CheckFaults();
}

}
