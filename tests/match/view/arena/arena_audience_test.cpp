/*
 * Checks which reactions the audience chooses when the local player is healed. The controller
 * comes from a JSON template whose clips are NotedReaction objects; each adds its note to the
 * shared string when it is asked for a clip, and the test reads the choice from there.
 */
#include "match/view/arena/arena_audience.h"

#include <gmock/gmock.h>

#include "engine/scene_object.h"
#include "engine/test_assets.h"
#include "match/players/classes.h"
#include "match/players/player_signals.h"
#include "match/test_match.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {
namespace {

std::string heard;

class NotedReaction : public ui::AAudioProvider {
public:
    static void Describe(engine::Description<NotedReaction>& d) {
        d.Base<AAudioProvider>().Field<&NotedReaction::note>("note");
    }
    const ui::AAudioDefinition* GetAudioClip() const override {
        heard += note;
        return nullptr;
    }
    std::string note;
};

TEST(ArenaAudience, ReactsToWhatIsWorthIt) {
    TestMatch match;
    TestAssets files;
    BindService(std::make_shared<ui::AudioPlayerService>());
    engine::Classes::Register<ArenaAudienceController, NotedReaction>();
    // For example, clip("a", ...) with a percentage of 0.1 gives {"AudioProvider": {"type":
    // "NotedReaction", "note": "a"}, "RequiredPercentage": 0.1}.
    const auto clip = [](const std::string& note, const std::string& rest) {
        return R"({"AudioProvider": {"type": "NotedReaction", "note": ")" + note + "\"}" + rest + "}";
    };
    files.Write("audience.json", R"({"name": "Audience", "components": [{"type": "ArenaAudienceController",
        "localPlayerClips": {"ReceiveHeal": [)" +
                                     clip("a", R"(, "RequiredPercentage": 0.1)") + "," +
                                     clip("b", R"(, "RequiredPercentage": 0.3)") + "," +
                                     clip("c", R"(, "RequiredPercentage": 0.3)") + "," +
                                     clip("!", R"(, "RequiredPercentage": 0.8, "Overrides": true)") + "]}}]}");
    match.Setup();
    engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("audience"));
    const auto heal = [&](int power) {
        heard.clear();
        core::GlobalContext::GetSignal<PlayerReceivedHealSignal>().Dispatch({match.players[0], power, power});
        return heard;
    };
    EXPECT_EQ(heal(40), "") << "before the match";
    core::GlobalContext::GetSignal<StartMatchSignal>().Dispatch();
    // A heal of 5 is below the lowest threshold, and 40 reaches 0.3, where b comes before c. One
    // second later 20 stays silent, but 90 overrides the pause. After that, 20 is still silent at
    // 2.9 seconds and heard at 3.1.
    const struct {
        int power;  // of 100 hit points
        double secondsLater;
        const char* heard;
    } steps[] = {{5, 0, ""}, {40, 1, "b"}, {20, 1, ""}, {90, 2.9, "!"}, {20, 0.2, ""}, {20, 0, "a"}};
    for (const auto& step : steps) {
        EXPECT_EQ(heal(step.power), step.heard) << step.power;
        // One single frame of that length, so the time counts towards the next row.
        match.world.Frames(1, step.secondsLater);
    }
}

}
}
