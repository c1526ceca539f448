#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>

#include "engine/app/program.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::server {
class Server;
}

namespace quintara::drive {

// One phone: a screen, a data folder, and the game in a world of its own.
class Device {
public:
    Device(std::string name, engine::ProgramOptions options, std::shared_ptr<server::Server> server);
    ~Device();

    const std::string& Name() const { return name; }
    engine::World& GetWorld() { return *world; }

    // Ends the game, if it runs, and starts it from its first scene with what it has stored.
    void Start(engine::DateTime now, std::uint64_t seed);
    bool HasQuit() const { return hasQuit; }  // by itself; then its frames do nothing

    void RunFrame();
    void Skip(engine::TimeSpan time);
    bool IsStuck() const;  // its screen has had no enabled control for a minute

private:
    void End();

    std::string name;
    engine::ProgramOptions options;
    std::shared_ptr<server::Server> server;
    std::unique_ptr<engine::World> world;
    bool hasQuit = false;
    int framesWithoutControl = 0;
};

}
