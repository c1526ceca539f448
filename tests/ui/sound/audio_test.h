/*
 * Sets up the sound system for a test: the constructor registers the definition classes, binds the
 * timers and writes the clip, and BindAudio installs the services once a derived fixture has its
 * own assets ready. From then on Pass moves the time.
 */
#pragma once

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/core_services.h"
#include "app/services/game_options_service.h"
#include "app/services/timer_service.h"
#include "core/messaging/game_context.h"
#include "engine/audio/test_sounds.h"
#include "engine/time.h"
#include "ui/sound/audio_config.h"
#include "ui/sound/audio_definitions.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::ui {

// A world with the sound of the game. The clip "level.wav" lasts ten seconds.
class AudioTest : public testing::Test {
protected:
    AudioTest() {
        engine::Classes::Register<AudioDefinition, AudioRangedVolumePitchDefinition, RandomizedAudioProvider>();
        BindService(app::TimerService::Instance());
        WriteLevelWav(files, "level.wav", 10);
        level.audioClip = &engine::The<engine::AudioClips>().Get("level.wav");
    }

    AudioPlayerService& Player() { return *core::GlobalContext::GetService<AudioPlayerService>(); }
    void BindAudio() {
        BindService(std::make_shared<app::GameOptionsService>("gameOptions"));
        context.Configure(std::make_shared<AudioConfig>());
        core::GlobalContext::InstallContext(context);
    }
    // Time goes two ways, as a signal and as a frame; with just one of them, whatever waits for
    // the other would stand still.
    void Pass(float seconds) {
        core::GlobalContext::GetSignal<app::UnityUpdateSignal>().Dispatch(seconds);
        world.Frames(1, seconds);
    }

    StoringWorld world;
    TestAssets files;
    core::GameContext context{"Audio"};
    AudioDefinition level;
};

}
