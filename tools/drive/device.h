#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>

#include "app/startup/game_load_parameters.h"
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

// One phone: a screen, a data folder, and the game in a world of its own.
class Device {
public:
    // Without a server the device plays on the one that the options name, and follows the real clock.
    Device(std::string name, engine::ProgramOptions options, std::shared_ptr<server::Server> server);
    ~Device();

    const std::string& Name() const { return name; }
    engine::World& GetWorld() { return *world; }
    app::TutorialSkipping skipped{true, true};  // from the next start on
    sdk::LocalNetwork& Links();                 // to the rooms; a restart mends them

    // What happens to the device's requests, also after a restart. The server acts on a request whose answer is lost.
    struct RequestTroubles {
        double lostPercent = 0, longestDelay = 0;
    };
    void Disturb(RequestTroubles newTroubles);

    // Ends the game, if it runs, and starts it from its first scene with what it has stored.
    void Start(engine::DateTime now, std::uint64_t seed);
    bool HasQuit() const { return hasQuit; }  // by itself; then its frames do nothing

    void RunFrame();
    double busiestFrame = 0;  // the longest so far, in seconds of this thread; whoever measures sets it back
    void Skip(engine::TimeSpan time);
    bool IsStuck() const;  // its screen has had no enabled control for a minute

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
