#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "app/scenes/game_load_parameters.h"
#include "engine/app/program.h"
#include "engine/random.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::backend {
class EmbeddedTransport;
}

namespace quintara::sdk {
class LocalNetwork;
}

namespace quintara::server {
class Server;
}

namespace quintara::drive {

// A simulated phone with a screen, a data folder, and the game in its own world.
class Device {
public:
    // If `server` is null, the device uses the server that the options name, and the real time.
    Device(std::string name, engine::ProgramOptions options, std::shared_ptr<server::Server> server);
    ~Device();

    const std::string& Name() const { return name; }
    engine::World& GetWorld() { return *world; }
    app::TutorialSkipping skipped{true, true};  // applies from the next start on
    sdk::LocalNetwork& Links();                 // the connections to the rooms; restored by a restart

    // Simulated network problems, which persist after a restart. If an answer is lost, the server has still processed
    // the request.
    struct RequestTroubles {
        double lostPercent = 0, longestDelay = 0;
        bool isServerAway = false;  // no request reaches it
    };
    void Disturb(RequestTroubles newTroubles);

    // Starts the game from its first scene, with its stored data. A running game is ended first.
    void Start(engine::DateTime now, std::uint64_t seed);
    bool HasQuit() const { return hasQuit; }  // the game has ended by itself; further frames do nothing

    void RunFrame();
    double busiestFrame = 0;  // the longest one so far, in seconds of processor time; can be reset for a measurement
    void Skip(engine::TimeSpan time);
    int framesToSleep = 0;  // during these, the game does nothing, but its clocks go on
    bool IsStuck() const;   // true if there was no enabled control on the screen for a minute

private:
    void End();
    backend::EmbeddedTransport& Network();
    void DisturbRequests();

    std::string name;
    engine::ProgramOptions options;
    std::shared_ptr<server::Server> server;
    std::unique_ptr<engine::World> world;
    backend::EmbeddedTransport* network = nullptr;
    RequestTroubles troubles;
    engine::Random chance;
    bool hasQuit = false;
    int framesWithoutControl = 0;
};

}
