/*
 * Checks the components that start and stop sounds on events of objects, scenes, dialogs,
 * animators and controls. Most tests build an object from JSON, trigger the event and ask Playing
 * how many sounds are heard. That count comes from the measured volume, so the shared test sound
 * has a fixed volume and outlasts each test.
 */
#include "ui/sound/audio_triggers.h"

#include "app/scenes/game_scenes.h"
#include "engine/scenes.h"
#include "engine/ui/input/button.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/animation/particle_attractor.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_renderer.h"
#include "ui/sound/audio_components.h"
#include "ui/sound/audio_test.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::ui {
namespace {

using engine::SceneObject;

class SpeakingDialog : public ADialog {
public:
    static void Describe(engine::Description<SpeakingDialog>& d) { d.Base<ADialog>(); }
};

class AudioTriggerTest : public AudioTest {
protected:
    AudioTriggerTest() {
        engine::Classes::Register<AudioControllerComponent_OnAwake, ACC_OnEnable, ACC_OnDialogOpen,
                                  ACC_ParticleAttractor, ACC_AnimationStateListener>();
        engine::Classes::Register<AudioControllerComponent_Button, AudioControllerComponent_PlayOnStart,
                                  ToggleAudioController, AudioToggleButton, AnimationKeyAudioPlayer, StopAllAudioSMB,
                                  SpeakingDialog, ToggleWidget>();
        engine::Classes::Register<toolbox::ParticleAttractorModule, toolbox::StateEventDispatcher>();
        // An eighth is exact in binary, so several sounds added up and multiplied by eight give
        // whole numbers that EXPECT_EQ can compare.
        files.Write("sound.json", R"({"type": "RandomizedAudioProvider",
            "AudioClips": [{"type": "AudioDefinition", "volume": 0.125, "audioClip": "level.wav"}]})");
        sound = &engine::The<engine::Assets>().Load<AAudioProvider>("sound");
        BindAudio();
    }

    // Takes the components as JSON without the outer brackets. The root is called Object, which is
    // what "@Object" in the tests refers to. The frame at the end takes no time, so a delay has
    // not begun to run down.
    SceneObject& Build(const std::string& components) {
        const std::string name = "object" + std::to_string(++built);
        files.Write(name + ".json", R"({"name": "Object", "components": [)" + components +
                                        R"(], "children": [{"name": "On"}, {"name": "Off"}]})");
        auto& object = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(name));
        Pass(0);
        return object;
    }
    // Two sounds of 0.125 are heard as 0.25, and times 8 that is 2.
    float Playing() {  // number of playing sounds
        Pass(0);
        HeardVolume();
        return HeardVolume() * 8;
    }

    // Gives each template its own file name, so a second object in a test does not overwrite the
    // first.
    int built = 0;
    const AAudioProvider* sound = nullptr;
};

TEST_F(AudioTriggerTest, AnObjectIsHeardWhenItComes) {
    // A delay of 0.005 s is short enough to be skipped: the sound is there although no time has
    // passed.
    Build(R"({"type": "AudioControllerComponent_OnAwake", "onAwakeAudio": "sound", "delay": 0.005})");
    EXPECT_EQ(Playing(), 1);
    auto& late = Build(R"({"type": "AudioControllerComponent_OnAwake", "onAwakeAudio": "sound", "delay": 0.5})");
    Pass(0.25f);
    EXPECT_EQ(Playing(), 1);
    // Two quarters add up to exactly the delay of 0.5 s, and the sound is due at that moment.
    Pass(0.25f);
    EXPECT_EQ(Playing(), 2);
    engine::Destroy(&late);
    EXPECT_EQ(Playing(), 1);

    auto& blinking = Build(R"({"type": "ACC_OnEnable", "onEnableAudio": "sound", "loop": true})");
    // The object is enabled once by Build and twice in this loop, which starts three sounds.
    // Switching it off stops none of them, so with the one from before four are playing.
    for (const bool isActive : {false, true, false, true, false}) blinking.SetActive(isActive);
    EXPECT_EQ(Playing(), 4);
}

TEST_F(AudioTriggerTest, ScenesAndMatchesTakeTheirSoundsWithThem) {
    // One sound for each rule: a signal may take only its own, and the last sound has no such rule
    // and outlives both.
    Build(R"({"type": "ACC_OnEnable", "onEnableAudio": "sound", "stopOnSceneChanged": true},
             {"type": "ACC_OnEnable", "onEnableAudio": "sound", "stopOnFinishMatch": true},
             {"type": "AudioControllerComponent_PlayOnStart", "audio": {"Repeat": true, "AudioProvider": "sound"}})");
    EXPECT_EQ(Playing(), 3);
    core::GlobalContext::GetSignal<app::BeforeChangingSceneSignal>().Dispatch();
    EXPECT_EQ(Playing(), 2);
    core::GlobalContext::GetSignal<StopMatchSoundsSignal>().Dispatch();
    EXPECT_EQ(Playing(), 1);
}

TEST_F(AudioTriggerTest, ParticlesAreHeardEveryTwoSeconds) {
    auto& object = Build(R"({"type": "ParticleSystem", "emissionRate": 0}, {"type": "ParticleAttractorModule"},
                            {"type": "ACC_ParticleAttractor", "reachedPositionAudio": "sound", "loop": true})");
    // Arrivals come at 0, 0.5, 1 and so on up to 4 s. Those at 0, 2 and 4 s start a sound, the
    // rest fall into the pause; looping keeps all three audible for the count.
    for (int arrival = 0; arrival < 9; ++arrival) {
        object.Get<toolbox::ParticleAttractorModule>()->OnParticleReachedTarget();
        Pass(0.5f);
    }
    EXPECT_EQ(Playing(), 3);
}

TEST_F(AudioTriggerTest, StatesOfAnAnimatorStartAndStopSounds) {
    auto& object = Build(R"({"type": "Animator", "graph": {"type": "AnimatorGraph",
            "behaviours": [{"type": "StateEventDispatcher"}], "layers": [{"states": [
                {"name": "Idle"}, {"name": "Win"}, {"name": "Over"},
                {"name": "Mute", "behaviours": [{"type": "StopAllAudioSMB", "onEnter": true}]}]}]}},
        {"type": "ACC_AnimationStateListener", "animator": "@Object", "audioProvider": "sound", "loop": true,
         "animationStateName": "Win", "stopAnimationStates": ["Over"], "deactivateonMatchFinish": true},
        {"type": "AnimationKeyAudioPlayer"})");
    const auto playingIn = [&](const char* state) {
        object.Get<engine::Animator>()->Play(state);
        Pass(0.01f);
        return Playing();
    };
    // This loop runs beside the listener's sound: Win adds one to make 2, Over takes only the
    // listener's away, and Mute silences the loop as well.
    object.Get<AnimationKeyAudioPlayer>()->PlayAudioWithLoop(sound);
    EXPECT_EQ(playingIn("Win"), 2);
    EXPECT_EQ(playingIn("Over"), 1);
    EXPECT_EQ(playingIn("Mute"), 0);
    // After the match the listener no longer reacts, so entering Win again starts nothing.
    core::GlobalContext::GetSignal<StopMatchSoundsSignal>().Dispatch();
    EXPECT_EQ(playingIn("Win"), 0);
}

TEST_F(AudioTriggerTest, ADialogIsHeardWhenItOpensAndSilentWhenItHasClosed) {
    auto& object = Build(R"({"type": "SpeakingDialog"}, {"type": "ACC_OnDialogOpen", "onEnableAudio": "sound"})");
    auto& dialog = *object.Get<ADialog>();
    auto& keys = object.Find("On")->Add<AnimationKeyAudioPlayer>();
    Pass(0);
    dialog.OnOpenAction(dialog);
    EXPECT_EQ(Playing(), 1);
    keys.PlayAudio(sound);
    keys.PlayAudio(sound);  // only the last one of a provider is remembered
    // No time passes in this test, so the fading sound still counts in full: one from the dialog
    // and two from the keys. Closing takes only the dialog's.
    keys.FadeOutAudio(sound);
    EXPECT_EQ(Playing(), 3);
    dialog.Renderer().Close();
    EXPECT_EQ(Playing(), 2);
}

TEST_F(AudioTriggerTest, ControlsAreHeard) {
    auto& object = Build(R"({"type": "Animator"}, {"type": "Button"}, {"type": "ToggleWidget", "animator": "@Object"},
        {"type": "AudioControllerComponent_Button", "audioProvider_any": "sound"},
        {"type": "ToggleAudioController", "audioProviderActivated": "sound", "audioProviderDeactivated": "sound"})");
    object.Get<engine::Button>()->OnClick();
    EXPECT_EQ(Playing(), 1);
    object.Get<ToggleWidget>()->UserActionToggle();
    EXPECT_EQ(Playing(), 2);
    // A disabled controller stays silent when the widget toggles, so the count remains 2.
    object.Get<ToggleAudioController>()->SetEnabled(false);
    object.Get<ToggleWidget>()->UserActionToggle();
    EXPECT_EQ(Playing(), 2);
}

TEST_F(AudioTriggerTest, AButtonSwitchesAllSoundOnAndOff) {
    // Muted before the button exists, so the button has to read the state when it starts and
    // cannot assume that sound is on.
    Player().SetVolume(EAudioCategory::All, 0);
    auto& object = Build(R"({"type": "AudioToggleButton", "audioOn": "@On", "audioOff": "@Off"})");
    for (const bool isOn : {false, true, false}) {
        EXPECT_EQ(object.Find("On")->IsActive(), isOn);
        EXPECT_EQ(object.Find("Off")->IsActive(), !isOn);
        EXPECT_EQ(Player().IsMuted(EAudioCategory::All), !isOn);
        object.Get<AudioToggleButton>()->ToggleSound();
    }
}

}
}
