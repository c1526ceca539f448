/*
 * Particles are emitted by hand at chosen points and the world runs frames of one second, so the
 * pull of the module shows up as exact positions and counts of arrivals. The fixture builds one
 * particle system with its module and counts the reports in arrived. A distance of zero switches
 * the attraction off, so a flow has to be given one before it can arrive.
 */
#include "toolbox/animation/particle_attractor.h"

#include <gtest/gtest.h>

#include "engine/test_world.h"

namespace quintara::toolbox {
namespace {

using engine::ParticleSystem;
using engine::Vector3;

class ParticleAttractorTest : public testing::Test {
protected:
    ParticleAttractorTest() {
        // No emission, no speed and a long life: within these tests a particle does not move or
        // expire by itself.
        FromJson(system, R"({"emissionRate": 0, "speed": 0, "size": 2, "lifetime": 100})");
        module.SetForce(10);
        module.OnParticleReachedTarget.Add([this] { ++arrived; });
    }
    void EmitAt(Vector3 position) { system.Emit(1, {.position = position}); }
    Vector3 Place(int index) const { return system.Particles()[index].position; }

    // Members are initialised in this order: the world has to exist before the object is made, and
    // the system before its module.
    TestWorld world;
    engine::SceneObject& object = engine::NewObject("o");
    ParticleSystem& system = object.Add<ParticleSystem>();
    ParticleAttractorModule& module = *GetModule<ParticleAttractorModule>(&system, true);
    int arrived = 0;
};

TEST_F(ParticleAttractorTest, PullsWhatIsNearAndReportsEachArrivalOnce) {
    object.GetTransform().SetPosition({100, 0});  // the particles live in the space of the object
    // The attractor is set in world space. With the object at x = 100, the target lies at (0, 5)
    // for the particles.
    module.SetAttractorPosition({100, 5});
    for (const float x : {0, 15, 40}) EmitAt({x, 5});
    system.Pause();
    world.Frames(1, 1);
    EXPECT_EQ(arrived, 0);
    system.Play();
    system.Stop();
    module.SetAttractAllParticles(true);
    world.Frames(1, 1);
    EXPECT_EQ(arrived, 0) << "without a distance it is off";
    module.SetAttractAllParticles(false);
    module.SetAttractionDistance(20);
    world.Frames(1, 1);
    EXPECT_EQ(arrived, 1);
    // A force of 10 for one second takes it from 15 to 5, while 40 lies beyond the distance of 20.
    // The arrived particle still holds index 0 at this point.
    EXPECT_EQ(Place(1), (Vector3{5, 5}));
    EXPECT_EQ(Place(2), (Vector3{40, 5}));
    world.Frames(3, 1);
    EXPECT_EQ(arrived, 2);
    EXPECT_EQ(system.Particles().size(), 1u);
    module.SetAttractAllParticles(true);
    world.Frames(10, 1);
    EXPECT_EQ(arrived, 3);
    EXPECT_FALSE(system.IsPlaying());
}

TEST_F(ParticleAttractorTest, SizesFollowTheirCurveAlsoWithoutForce) {
    FromJson(
        module,
        R"({"force": 0, "useSizeCurve": true, "useRelativeSize": true, "sizeCurve": [[0, 0.5]], "attractionDistance": 1})");
    EmitAt({30, 0});
    world.Frames(2, 1);
    EXPECT_EQ(system.Particles()[0].startSize, 0.5f);  // half of the half
    EXPECT_EQ(Place(0), (Vector3{30, 0}));
}

// The next flow begins when the last one has arrived, inside the report.
TEST_F(ParticleAttractorTest, AReportMayBeginTheNextFlow) {
    module.OnParticleReachedTarget.Add([this] {
        // The counter of the fixture was added earlier and already stands at 1 in the first
        // report. Without this return, later arrivals would clear the new flow again.
        if (arrived > 1) return;
        system.Clear();
        module.ResetModule();
        for (int i = 0; i < 500; ++i) EmitAt({50, 0});
    });
    for (int i = 0; i < 3; ++i) EmitAt({0, 0});
    module.SetAttractionDistance(100);
    world.Frames(1, 1);
    // Three particles lay on the target, but the first report cleared the other two before they
    // could be counted.
    EXPECT_EQ(arrived, 1);
    EXPECT_EQ(system.Particles().size(), 500u);
    module.SetAttractionDistance(100);
    world.Frames(10, 1);
    EXPECT_EQ(arrived, 501);
}

TEST_F(ParticleAttractorTest, ReplayEmitsItsBurstAndWaitsForADistance) {
    module.SetAttractionDistance(5);
    module.Parameters = ParticleAttractorParameters{{.position = Vector3{1, 2}}, 3};
    module.Replay();
    EXPECT_EQ(system.Particles().size(), 3u);
    EXPECT_EQ(module.AttractionDistance(), 0);
    EXPECT_EQ(GetModule<ParticleAttractorModule>(nullptr, true), nullptr);
    EXPECT_EQ(GetModule<ParticleAttractorModule>(&engine::NewObject("p").Add<ParticleSystem>(), false), nullptr);
}

}
}
