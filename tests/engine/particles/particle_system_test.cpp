/*
 * Checks the number, movement and appearance of particles over time. Systems are set up from JSON
 * and then driven either by frames of the test world or by direct calls to Emit. Time passes only
 * through the frames a test asks for, so ages and counts can be worked out exactly.
 */
#include "engine/particles/particle_system.h"

#include <gtest/gtest.h>

#include "engine/scene_object.h"
#include "engine/test_world.h"

namespace quintara::engine {
namespace {

class ParticleSystemTest : public testing::Test {
protected:
    // The object is inactive while the component is added and filled, so that the system doesn't
    // start with default values. Activating it afterwards lets it play with the data.
    ParticleSystem& Make(const char* data) {
        SceneObject& object = NewObject("particles");
        object.SetActive(false);
        auto& system = object.Add<ParticleSystem>();
        FromJson(system, data);
        object.SetActive(true);
        return system;
    }

    TestWorld world;
};

TEST_F(ParticleSystemTest, EmitsByRateAndBurstsUpToItsMaximum) {
    // With rate 4 and lifetime 2, as many particles die as are born once there are 4 * 2 = 8.
    // Without a loop, 1.5 seconds give 4 * 1.5 = 6. The bursts give 3 at 0 s and 1 at 1.5 s, then
    // the same again in the next round of 2 seconds: 3, 4, 7, 8.
    struct {
        const char* data;
        int counts[4];  // number of particles after each second
    } cases[] = {
        {R"({"emissionRate": 4, "lifetime": 2})", {4, 8, 8, 8}},
        {R"({"emissionRate": 4, "lifetime": 9, "maxParticles": 10})", {4, 8, 10, 10}},
        {R"({"emissionRate": 4, "lifetime": 9, "duration": 1.5, "loops": false})", {4, 6, 6, 6}},
        {R"({"emissionRate": 0, "lifetime": 9, "duration": 2, "bursts": [{"time": 0, "count": 3}, {"time": 1.5, "count": 1}]})",
         {3, 4, 7, 8}},
        {R"({"playsByItself": false})", {0, 0, 0, 0}},
    };
    for (const auto& c : cases) {
        ParticleSystem& system = Make(c.data);
        for (const int count : c.counts) {
            world.Frames(4, 0.25);
            EXPECT_EQ(system.Particles().size(), count) << c.data;
        }
        Destroy(&system.Object());
    }
}

TEST_F(ParticleSystemTest, PlaysUntilTheLastParticleIsGone) {
    ParticleSystem& system = Make(R"({"playsByItself": false, "lifetime": 1, "maxParticles": 5})");
    EXPECT_FALSE(system.IsPlaying());
    // Emitting nothing must not count as starting to play.
    EXPECT_EQ(system.Emit(0), 0);
    EXPECT_FALSE(system.IsPlaying());
    EXPECT_EQ(system.Emit(4), 4);
    // Only one place is left below the maximum of 5, and the result tells how many particles were
    // really created.
    EXPECT_EQ(system.Emit(4), 1);
    EXPECT_TRUE(system.IsPlaying());
    system.Pause();
    // Two seconds exceed the lifetime of 1, so the five survivors show that particles don't age
    // during a pause.
    world.Frames(2, 1);
    EXPECT_EQ(system.Particles().size(), 5u);
    system.Play();
    // Stopping leaves existing particles alone. They live out their remaining second, and the
    // system counts as playing until then.
    system.Stop();
    world.Frames(1, 0.5);
    EXPECT_TRUE(system.IsPlaying());
    world.Frames(1, 0.5);
    EXPECT_TRUE(system.Particles().empty());
    EXPECT_FALSE(system.IsPlaying());
}

TEST_F(ParticleSystemTest, ParticlesMoveAndChangeOverTheirLife) {
    ParticleSystem& system = Make(R"({"playsByItself": false, "lifetime": 4, "spread": 0, "speed": 10, "size": 2,
        "color": "#FF0000", "gravity": [1, 0], "sizeOverLife": [[0, 1, 0, 0], [1, 0, 0, 0]],
        "speedOverLife": [[0, 0.5]], "colorOverLife": ["#FFFFFF", "#FFFFFF00"]})");
    system.Emit(1);
    world.Frames(1, 2);
    const Particle& particle = system.Particles()[0];
    // After 2 of 4 seconds, y is 10 * 0.5 * 2 = 10, as the speed is halved throughout, and gravity
    // has added 2 to x. At half its life the size is 2 * 0.5 = 1 and the alpha is 0.5.
    EXPECT_EQ(particle.position, (Vector3{2, 10}));
    EXPECT_FLOAT_EQ(system.SizeOf(particle), 1);
    EXPECT_EQ(system.ColorOf(particle), (Color{1, 0, 0, 0.5f}));
}

TEST_F(ParticleSystemTest, ParticlesStartInTheSpaceInWhichTheyFly) {
    for (const bool isLocal : {true, false}) {
        ParticleSystem& system =
            Make(isLocal ? R"({"playsByItself": false, "spread": 0, "speed": 1})"
                         : R"({"playsByItself": false, "spread": 0, "speed": 1, "local": false, "radius": 5})");
        system.GetTransform().SetPosition({100, 0});
        system.GetTransform().SetRotation(Quaternion::FromAngles({0, 0, 90}));
        system.Emit(1);
        system.Emit(1, {.position = Vector3{7, 7}});
        // A given position replaces the starting point. Only with appliesShape is the shape's
        // random offset, here at most the radius 5, added to it.
        system.Emit(1, {.position = Vector3{7, 7}, .appliesShape = true});
        const auto& particles = system.Particles();
        EXPECT_LE((particles[0].position - Vector3(isLocal ? 0 : 100, 0)).Length(), isLocal ? 0 : 5);
        EXPECT_EQ(particles[1].position, (Vector3{7, 7}));
        EXPECT_LE((particles[2].position - Vector3(7, 7)).Length(), 5.001f);
        // A local particle keeps its upward velocity in the object's space. In world space the
        // object's turn by 90 degrees makes up point to the left.
        EXPECT_TRUE((particles[0].velocity - (isLocal ? Vector3{0, 1} : Vector3{-1, 0})).IsNearZero());
    }
}

}
}
