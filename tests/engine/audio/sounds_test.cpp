/*
 * Plays short WAV files and compares both what the handles report and what the mixer puts out. Two
 * clocks are at work: the frames of the world move the reported position, while Mix fetches the
 * samples, so a test can pass time without listening. A new sound reaches the mixer only with the
 * next Update, which is why tests without frames call Update(0) before they listen.
 */
#include "engine/audio/sounds.h"

#include <gmock/gmock.h>

#include "engine/audio/test_sounds.h"
#include "engine/recorded_log.h"
#include "engine/test_world.h"

namespace quintara::engine {
namespace {

class SoundsTest : public testing::Test {
protected:
    std::vector<float> Mix(std::size_t count) {  // returns the left channel
        std::vector<float> stereo(count * 2), left;
        sounds.Mix(stereo);
        for (std::size_t i = 0; i < stereo.size(); i += 2) {
            EXPECT_EQ(stereo[i], stereo[i + 1]);
            left.push_back(stereo[i]);
        }
        return left;
    }

    // The order of the members matters, as the world has to exist before The finds the sounds and
    // the clips in it.
    TestWorld world;
    TestAssets files;
    Sounds& sounds = The<Sounds>();
    // The clip is fetched before its file exists. The tests write the file afterwards, so fetching
    // must not read it yet.
    AudioClip& clip = The<AudioClips>().Get("clip.wav");
};

TEST_F(SoundsTest, TakeTheirTimeWhereNobodyListens) {
    WriteLevelWav(files, "clip.wav", 2);
    EXPECT_EQ(clip.Length(), 2);
    const struct {
        SoundOptions options;
        float start;
        float time;  // position after one second; negative: it has ended
    } cases[] = {
        {{}, 0, 1},
        {{}, 0.75f, 1.75f},
        {{}, 1.25f, -1},
        {{.pitch = 0.5f}, 0, 0.5f},
        {{.pitch = 2}, 0, -1},
        {{.pitch = 3, .loops = true}, 0.5f, 1.5f},
    };
    for (const auto& c : cases) {
        const Sound sound = sounds.Play(clip, c.options);
        sound.SetTime(c.start);
        // Eight steps of 0.125 add up to exactly one second, so the times can be compared without
        // a tolerance.
        world.Frames(8, 0.125);
        EXPECT_EQ(sound.IsPlaying(), c.time >= 0);
        EXPECT_EQ(sound.Time(), std::max(c.time, 0.0f)) << c.options.pitch << " from " << c.start;
    }
}

TEST_F(SoundsTest, APauseHoldsAll) {
    WriteLevelWav(files, "clip.wav", 2);
    const Sound sound = sounds.Play(clip);
    world.Frames(1, 1);
    sounds.SetPaused(true);
    world.Frames(5, 1);
    // This first call takes in the glide down to silence, so that the next one hears only what
    // remains.
    HeardVolume();
    EXPECT_EQ(HeardVolume(), 0);
    EXPECT_NEAR(sound.Time(), 1, 0.02);
    sounds.SetPaused(false);
    EXPECT_EQ(HeardVolume(), 1);
    world.Frames(1, 1);
    EXPECT_FALSE(sound.IsPlaying());
}

TEST_F(SoundsTest, AreHeardAtTheirPitchFromTheirTimeOn) {
    std::vector<std::int16_t> rising;
    for (int i = 0; i < 32000; i += 32) rising.push_back(static_cast<std::int16_t>(i));
    const struct {
        int rate;
        float pitch;
        int step;  // difference between two samples of the output
    } cases[] = {{44100, 1, 32}, {44100, 2, 64}, {22050, 1, 16}, {22050, 0.5f, 8}};
    for (const auto& c : cases) {
        const std::string path = "rising" + std::to_string(c.rate) + ".wav";
        WriteWav(files, path, rising, c.rate);
        const Sound sound = sounds.Play(The<AudioClips>().Get(path), {.volume = 0.5f, .pitch = c.pitch});
        EXPECT_THAT(Mix(2), testing::Each(0)) << "it begins with the end of the frame";
        sound.SetTime(100.0f / c.rate);
        sounds.Update(0);
        const auto heard = Mix(50);
        // Time 100 / rate is sample 100 with the value 3200. Half the volume halves it, so the
        // factor is 65536 instead of 32768.
        for (int i = 0; i < 50; ++i) EXPECT_NEAR(heard[i] * 65536, 3200 + i * c.step, 0.1) << i;
        sound.Stop();
        // Takes the stopped sound out, so that it does not mix into the next case.
        sounds.Update(0);
    }
}

TEST_F(SoundsTest, NothingJumps) {
    WriteLevelWav(files, "clip.wav", 2);
    const Sound sound = sounds.Play(clip, {.loops = true});
    sounds.Update(0);
    EXPECT_NEAR(Mix(1).at(0), 0, 0.002);
    const auto glidesTo = [&](float level) {
        const auto heard = Mix(1000);
        for (std::size_t i = 1; i < heard.size(); ++i) EXPECT_NEAR(heard[i], heard[i - 1], 0.002);
        EXPECT_EQ(heard.back(), level);
    };
    glidesTo(0.5f);
    sound.SetVolume(0.25f);
    glidesTo(0.125f);
    sounds.SetPaused(true);
    glidesTo(0);
    sounds.SetPaused(false);
    glidesTo(0.125f);
    sound.Stop();
    // The handle reports the end at once, while the mixer still lets the sound fade.
    EXPECT_FALSE(sound.IsPlaying());
    glidesTo(0);
}

// Each sound has the level 0.5, so a plain sum would reach 1 with the second one and 2 with the
// fourth.
TEST_F(SoundsTest, ManyAtOnceAreBentAndNotCut) {
    WriteLevelWav(files, "clip.wav", 2);
    float last = 0;
    for (int count = 1; count <= 4; ++count) {
        sounds.Play(clip);
        sounds.Update(0);
        const float heard = Mix(1000).back();
        EXPECT_GT(heard, last);
        EXPECT_LT(heard, 1);
        last = heard;
    }
}

TEST_F(SoundsTest, AHandleReachesOnlyItsOwnSound) {
    WriteLevelWav(files, "clip.wav", 1);
    const Sound ended = sounds.Play(clip);
    world.Frames(2, 1);
    const Sound next = sounds.Play(clip);
    ended.Stop();
    // If the old handle reached the new sound, the volume heard below would be 0.
    ended.SetVolume(0);
    Sound().Stop();
    world.Frames(1, 0.1);
    EXPECT_TRUE(next.IsPlaying());
    EXPECT_EQ(HeardVolume(), 1);
}

TEST_F(SoundsTest, ALongClipIsInMemoryOnlyWhileItPlays) {
    for (const bool isLong : {true, false}) {
        const std::string path = isLong ? "long.wav" : "short.wav";
        WriteLevelWav(files, path, isLong ? 60 : 1);
        AudioClip& played = The<AudioClips>().Get(path);
        const Sound first = sounds.Play(played), second = sounds.Play(played);
        first.Stop();
        // Only 0.4 seconds pass in each round, so the short clip does not end by itself before it
        // is stopped.
        world.Frames(2, 0.1);
        EXPECT_TRUE(played.IsLoaded());
        second.Stop();
        world.Frames(2, 0.1);
        EXPECT_EQ(played.IsLoaded(), !isLong);
    }
}

TEST_F(SoundsTest, AFileThatIsNoSoundIsSilent) {
    const RecordedLog log;
    files.Write("clip.wav", "RIFF");
    // A loop over a clip of length 0 has nothing to go round in, so it must end at once. Both
    // attempts together may log only one line.
    EXPECT_FALSE(sounds.Play(clip, {.loops = true}).IsPlaying());
    EXPECT_FALSE(sounds.Play(clip).IsPlaying());
    EXPECT_EQ(clip.Length(), 0);
    EXPECT_THAT(log.Lines(), testing::ElementsAre(testing::HasSubstr("clip.wav")));
}

}
}
