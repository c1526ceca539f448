/*
 * Plays sounds through the audio service and checks what is heard: volumes by category, fades,
 * release after the end, silence while disabled or in the background, and the choice of clips by
 * providers. Time moves only through Pass, so the expected values can be worked out step by step.
 * A last test needs no player and examines the samples of the game's own sound files.
 */
#include "engine/recorded_log.h"
#include "ui/sound/audio_test.h"

namespace quintara::ui {
namespace {

using enum EAudioCategory;

class AudioPlayerTest : public AudioTest {};

TEST_F(AudioPlayerTest, PlaysAtTheVolumesThatThePlayerHasSet) {
    // The volume of a category is multiplied by that of All: an effect is heard at 0.5 * 0.5 =
    // 0.25. The stored 7 is out of range and counts as 1, so the background is heard at 0.5. A
    // sound of the category All gets the master only once.
    world.Store("gameOptions", R"({"options":[{"Key":"vol_All","Value":"0.5"},{"Key":"vol_Effect","Value":"0.5"},
                                              {"Key":"vol_Background","Value":"7"}]})");
    BindAudio();
    const struct {
        EAudioCategory category;
        float heard;
    } cases[] = {{Effect, 0.25f}, {Background, 0.5f}, {All, 0.5f}};
    for (const auto& c : cases) {
        const auto sound = Player().PlaySound(&level, c.category, true);
        Pass(0.1f);
        EXPECT_EQ(HeardVolume(), c.heard) << static_cast<int>(c.category);
        Player().StopSound(sound);
        Pass(0.1f);
    }
    Player().PlaySound(&level, true);
    Pass(0.1f);
    // The 1.7 is limited to 1 before it is used and stored, which leaves 1 * 0.5 for the ear.
    core::GlobalContext::GetSignal<SetAudioVolumeSignal>().Dispatch(Effect, 1.7f);
    EXPECT_EQ(HeardVolume(), 0.5f);
    EXPECT_THAT(world.Stored("gameOptions"), testing::HasSubstr(R"({"Key":"vol_Effect","Value":"1"})"));
    // Very small volumes count as muted; the limit lies between these two values.
    Player().SetVolume(All, 0.0005f);
    EXPECT_TRUE(Player().IsMuted(All));
    Player().SetVolume(All, 0.002f);
    EXPECT_FALSE(Player().IsMuted(All));
}

TEST_F(AudioPlayerTest, ReleasesASoundOneSecondAfterItsEnd) {
    BindAudio();
    const auto once = Player().PlaySound(&level);
    const auto looped = Player().PlaySound(&level, true);
    EXPECT_EQ(once.id, 1);
    Pass(5);
    EXPECT_EQ(Player().GetAudioTrackPosition(once), 5);
    Player().SetAudioTrackPosition(once, 11);  // longer than the clip
    // A position beyond the end is ignored, not limited to the end.
    EXPECT_EQ(Player().GetAudioTrackPosition(once), 5);
    Player().SetAudioTrackPosition(once, 2);
    Pass(5.5f);
    EXPECT_EQ(Player().GetAudioTrackPosition(once), 7.5f);
    // The clip lasts 10 seconds: after 5 + 5.5 + 0.5 = 11 the looped sound stands at 1. The other
    // is released at the same 11 seconds, counted from its start. Moving it back to 2 does not
    // extend that, so it goes from 7.5 to 0 and never reaches 8.
    Pass(0.5f);
    EXPECT_EQ(Player().GetAudioTrackPosition(once), 0);
    EXPECT_EQ(Player().GetAudioTrackPosition(looped), 1);
}

TEST_F(AudioPlayerTest, FadesFromTheOwnVolumeWhateverTheMasterIs) {
    BindAudio();
    Player().SetVolume(All, 0.5f);
    const auto sound = Player().PlaySound(&level, Background, true);
    // The fade runs on the sound's own volume, from 1 to 0 in one second, and the master is
    // applied afterwards. The first step gives 0.8 * 0.5 = 0.4. Since the last argument asks for a
    // stop at the end, the clip is unloaded soon after.
    Player().SweepAudioVolume(sound, 0, 1, true);
    std::vector<float> heard;
    for (int step = 0; step < 6; ++step) {
        Pass(0.2f);
        heard.push_back(HeardVolume());
    }
    Pass(0.2f);
    EXPECT_THAT(heard, testing::Pointwise(testing::FloatNear(1e-5f), {0.4f, 0.3f, 0.2f, 0.1f, 0.0f, 0.0f}));
    EXPECT_FALSE(level.audioClip->IsLoaded());
    Player().SweepAudioVolume(sound, 1, 1, false);  // harmless
}

TEST_F(AudioPlayerTest, ANewFadeTakesOverAndTheSoundStillStops) {
    BindAudio();
    const auto sound = Player().PlaySound(&level, true);
    // The new fade begins at the volume of the moment it starts, still 1, and is halfway to 0.5
    // after 0.2 seconds, which gives 0.75. It does not ask for a stop itself, yet the one
    // requested by the replaced fade still holds.
    const auto replace = [&] { Player().SweepAudioVolume(sound, 0.5f, 0.4f, false); };
    core::GlobalContext::GetService<app::TimerService>()->AddTimer(replace, 0.2f);  // in the frame of a step
    Player().SweepAudioVolume(sound, 0, 0.4f, true);
    Pass(0.2f);
    EXPECT_EQ(HeardVolume(), 1);
    Pass(0.2f);
    EXPECT_EQ(HeardVolume(), 0.75f);
    Pass(0.2f);
    Pass(0.2f);
    EXPECT_FALSE(level.audioClip->IsLoaded());
}

TEST_F(AudioPlayerTest, IsSilentWhileAnybodyHoldsItDisabled) {
    BindAudio();
    const engine::Living advert, overlay;
    Player().PlaySound(&level, true);
    Pass(0.1f);
    Player().SetAudioEnabled(advert, false);
    // Each holder has to let go for itself. After the advert does, the overlay still keeps
    // everything silent, even a sound that was started and given a volume in the meantime.
    Player().SetAudioEnabled(overlay, false);
    Player().SetAudioVolume(Player().PlaySound(&level, true), 1);
    Player().SetAudioEnabled(advert, true);
    Pass(0.1f);
    EXPECT_EQ(HeardVolume(), 0);
    Player().SetAudioEnabled(overlay, true);
    EXPECT_GT(HeardVolume(), 1) << "both";

    core::GlobalContext::GetSignal<StopAllSoundSignal>().Dispatch();
    Pass(0.1f);
    EXPECT_FALSE(level.audioClip->IsLoaded());
}

TEST_F(AudioPlayerTest, IsSilentWhileTheGameIsInTheBackground) {
    BindAudio();
    auto& onPauseChanged = core::GlobalContext::GetSignal<app::ApplicationPauseChangedSignal>();
    const engine::Living advert;
    Player().PlaySound(&level, Background, true);
    Player().SetAudioEnabled(advert, false);
    onPauseChanged.Dispatch(true);
    // Neither the end of the other hold nor a new volume may break the silence of a paused game.
    // The volume is remembered, though, and heard on return.
    Player().SetAudioEnabled(advert, true);
    Player().SetVolume(Background, 0.5f);
    Pass(0.1f);
    EXPECT_EQ(HeardVolume(), 0);
    onPauseChanged.Dispatch(false);
    EXPECT_EQ(HeardVolume(), 0.5f);
}

TEST_F(AudioPlayerTest, SaysWhatIsMissing) {
    BindAudio();
    const RecordedLog log;
    const AudioDefinition empty;
    EXPECT_FALSE(Player().PlaySound(nullptr));
    EXPECT_FALSE(Player().PlaySound(&empty));
    // An empty handle belongs to no sound, and calls with it have to return without harm.
    Player().StopSound({});
    Player().SetAudioVolume({}, 1);
}

TEST_F(AudioPlayerTest, ProvidersNeverRepeatThemselvesIfTheyCan) {
    const auto load = [&](const std::string& name, const std::string& clips) -> const AAudioProvider& {
        files.Write(name + ".json", R"({"type": "RandomizedAudioProvider", "AudioClips": [)" + clips + "]}");
        return engine::The<engine::Assets>().Load<AAudioProvider>(name);
    };
    files.Write("a.json", R"({"type": "AudioDefinition", "audioClip": "level.wav"})");
    files.Write("b.json", R"({"type": "AudioRangedVolumePitchDefinition", "volumeMin": 0.8, "volumeMax": 0.8})");
    // The first and the third entry are the same asset, so the provider has to compare clips and
    // not positions: going from index 0 to 2 would be a repetition.
    const auto& both = load("both", R"("a", "b", "a")");
    const auto* last = both.GetAudioClip();
    for (int i = 0; i < 20; ++i) {
        const auto* const next = both.GetAudioClip();
        EXPECT_NE(next, std::exchange(last, next));
    }
    // Equal limits leave the random volume a single value, so it can be compared exactly.
    EXPECT_EQ(both.GetAudioClip(1)->Volume(), 0.8f);
    EXPECT_EQ(both.GetAudioClip(0)->AudioClip(), level.audioClip);
    EXPECT_EQ(both.GetAudioClip(-1), nullptr);
    EXPECT_EQ(both.GetAudioClip(3), nullptr);
    const auto& same = load("same", R"("a", "a")");
    // With only one distinct clip a repetition is allowed, since the choice would otherwise find
    // nothing.
    EXPECT_EQ(same.GetAudioClip(), same.GetAudioClip());
    EXPECT_EQ(load("none", "").GetAudioClip(), nullptr);
    EXPECT_THROW(load("lost", R"({"type": "AudioDefinition", "audioClip": "lost.wav"})"), engine::DataError);
}

// What clips or ends in the middle of a wave is heard as a click.
TEST(AuthoredSounds, NeitherClipNorClick) {
    TestWorld world;
    const auto files = engine::The<engine::Assets>().List(".wav");
    // Without a file the loop below would pass and prove nothing.
    ASSERT_FALSE(files.empty());
    for (const std::string& file : files) {
        const auto samples = engine::The<engine::AudioClips>().Get(file).Load();
        ASSERT_GT(samples->Count(), 0u) << file;
        std::vector<std::int16_t> values;
        // The values hold one entry for each channel of a frame, so their number divided by the
        // channels is the next frame to decode.
        while (values.size() < samples->Count() * samples->channels)
            samples->Decode(values.size() / samples->channels, values);
        const auto [lowest, highest] = std::ranges::minmax(values);
        // The signs turn both values into int, so that -32768 can be negated without overflow and
        // max gets two equal types.
        EXPECT_LT(std::max(-lowest, +highest), 30000) << file;
        EXPECT_GT(highest, 3000) << file;
        // Compares the first frame with the last, channel by channel: of 10 values in stereo, 0 is
        // held against 8 and 1 against 9.
        for (std::size_t i = 0; i < samples->channels; ++i)  // also where a loop closes
            EXPECT_NEAR(values[i], values[values.size() - samples->channels + i], 600) << file;
    }
}

}
}
