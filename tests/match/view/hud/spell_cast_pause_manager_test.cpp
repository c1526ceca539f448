/*
 * Switches the casting flag of the pause manager on and off over several frames and collects the
 * pause requests that it sends.
 */
#include "match/view/hud/spell_cast_pause_manager.h"

#include <gmock/gmock.h>

#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "engine/test_world.h"
#include "match/engine/match_signals.h"

namespace quintara::match {

TEST(SpellCastPauseManager, AsksOnceForEachChange) {
    TestWorld world;
    std::vector<bool> requests;
    core::GlobalContext::GetSignal<RequestMatchPauseSignal>().AddListener(
        [&](bool isPaused, const engine::Living&) { requests.push_back(isPaused); });
    auto& manager = engine::NewObject("Pause").Add<SpellCastPauseManager>();
    manager.StartPauseManagement();
    // Each value comes twice and lasts two frames, yet only the two changes may cause a request:
    // one to pause, one to go on.
    for (const bool isCasting : {true, true, false, false}) {
        manager.isCastingSpell = isCasting;
        world.Frames(2);
    }
    EXPECT_THAT(requests, testing::ElementsAre(true, false));
}

}
