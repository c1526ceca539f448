/*
 * Runs one simulated phone: it creates the game's world, connects it to a server, advances it by
 * frames and ends it. Code that uses The<...> must first enter the world with World::Use, since
 * several devices can exist side by side. Start replaces the world and its network, while name,
 * options, server, troubles and the tutorial setting live in the device and outlast it. RunFrame
 * also watches for a screen that offers nothing to press.
 */
#include "drive/device.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "backend/embedded_transport.h"
#include "drive/sight.h"
#include "drive/thread_time.h"
#include "engine/error.h"
#include "engine/scenes.h"

namespace quintara::drive {

using engine::The;
using engine::World;

// At 60 frames a second this is one minute, or 60 surveys in a row without an enabled control.
constexpr int framesBeforeStuck = 60 * 60;
constexpr int framesBetweenSurveys = 60;

Device::Device(std::string name, engine::ProgramOptions options, std::shared_ptr<server::Server> server)
    : name(std::move(name)),
      options(std::move(options)),
      server(std::move(server)) {}

Device::~Device() { End(); }

backend::EmbeddedTransport& Device::Network() {
    if (!network) throw engine::Error("the network to a server in another process cannot be disturbed");
    return *network;
}

sdk::LocalNetwork& Device::Links() { return Network().links; }

void Device::Disturb(RequestTroubles newTroubles) {
    troubles = newTroubles;
    DisturbRequests();
}

// Half of the lost answers break the connection at once. The others make the game wait for the timeout.
void Device::DisturbRequests() {
    using Result = backend::TransferResult;
    constexpr double usualTimeout = 10;
    Network().isDown = troubles.isServerAway;
    // The function reads the troubles at each request, so a later change applies at once. With 0
    // percent no answer is lost.
    Network().intercept = [this](const backend::HttpRequest&, Result& result) {
        const bool isLost = chance.Float(0, 100) < troubles.lostPercent;
        const bool isSilent = isLost && chance.Int(0, 2) == 0;
        // A silent loss is reported after the full 10 s, and other results after a random part of
        // the longest delay.
        network->delay = isSilent ? usualTimeout : chance.Float(0, troubles.longestDelay);
        if (isSilent)
            result = {.state = Result::EState::TimedOut};
        else if (isLost)
            result = {.state = Result::EState::Error,
                      .cause = Result::ECause::BrokenConnection,
                      .message = "Connection reset"};
    };
}

void Device::Start(engine::DateTime now, std::uint64_t seed) {
    End();
    // The old world is destroyed before the new one is built. The assignment alone would have both
    // alive for a moment.
    world.reset();
    world = std::make_unique<World>();
    hasQuit = false;
    framesWithoutControl = 0;
    const World::Use inside(*world);
    The<engine::Clock>().SetUtcNow(now);
    The<engine::Random>().Seed(seed);
    // Troubles draw from their own generator, so they do not shift the game's random numbers, and
    // the same seed repeats them.
    chance.Seed(seed);
    engine::SetUpDevice(options);
    The<app::TutorialSkipping>() = skipped;
    if (server) {
        // Each start gets a new transport, so the stored troubles have to be applied to it again.
        network = &backend::UseServer(server);
        if (troubles.lostPercent > 0 || troubles.longestDelay > 0 || troubles.isServerAway) DisturbRequests();
    } else {
        backend::UseRemoteServer(options.server);
        The<engine::Clock>().FollowDevice();
    }
    The<engine::SceneSystem>().Load("Splash");
}

void Device::End() {
    // Exchanging the flag ends a program once per start, even if the game quits and the destructor
    // follows.
    if (!world || std::exchange(hasQuit, true)) return;
    const World::Use inside(*world);
    engine::EndProgram();
}

void Device::RunFrame() {
    if (hasQuit) return;
    // A sleeping frame still moves the clock by the length of a normal one, and is not counted as
    // a frame without control.
    if (framesToSleep > 0) {
        --framesToSleep;
        return Skip(engine::TimeSpan::FromSeconds(engine::headlessFrameTime));
    }
    const World::Use inside(*world);
    // The game reads the language from an environment variable, which all devices share.
    const char* const language = std::getenv("LC_ALL");
    // The variable is written only if another device has left a different language in it.
    if (!language || language != options.language) setenv("LC_ALL", options.language.c_str(), true);
    const double began = ThreadSeconds();
    engine::RunHeadlessFrame();
    busiestFrame = std::max(busiestFrame, ThreadSeconds() - began);
    if (The<engine::Application>().IsQuitting()) return End();

    // The screen is searched once in 60 frames. A find resets the count, otherwise it goes on
    // towards the limit.
    if (++framesWithoutControl % framesBetweenSurveys != 0) return;
    if (std::ranges::any_of(Sight().Controls(), &Sight::Control::isEnabled)) framesWithoutControl = 0;
}

// Stops the game time meanwhile, as if the phone was asleep. Otherwise a running match would have to catch up on hours
// of ticks, and all open requests would time out.
void Device::Skip(engine::TimeSpan time) {
    auto& clock = world->Get<engine::Clock>();
    const float scale = clock.TimeScale();
    // The previous scale is put back afterwards, so a game that had slowed or paused itself stays
    // so.
    clock.SetTimeScale(0);
    clock.Advance(time.TotalSeconds());
    clock.SetTimeScale(scale);
}

bool Device::IsStuck() const { return !hasQuit && framesWithoutControl >= framesBeforeStuck; }

}
