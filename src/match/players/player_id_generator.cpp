#include "match/players/player_id_generator.h"

#include "app/services/installation_id.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::match {

// Other players see the id, so it does not contain the device id, by which the backend recognises this device.
PlayerId PlayerIdGenerator::GenerateId() {
    const auto ticks = engine::The<engine::Clock>().UtcNow().Ticks();
    index = ticks == lastTicks ? index + 1 : 0;
    lastTicks = ticks;
    return {engine::Format("{0}_{1}_{2}", app::GetInstallationId("publicInstallationId"), ticks, index)};
}

}
