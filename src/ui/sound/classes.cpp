/*
 * Makes the sound module's providers, services, components and animator behaviours known to the
 * engine, in one call that is grouped by kind. A new class of this kind needs an entry here as
 * well.
 */
#include "ui/classes.h"

#include "ui/sound/audio_components.h"
#include "ui/sound/audio_config.h"
#include "ui/sound/audio_definitions.h"
#include "ui/sound/audio_triggers.h"
#include "ui/sound/menu_audio_service.h"

namespace quintara::ui {

void RegisterSoundClasses() {
    engine::Classes::Register<AudioConfig, MenuAudioService, AudioDefinition, AudioRangedVolumePitchDefinition,
                              RandomizedAudioProvider>();
    // Their base AudioControllerComponent is not listed: it describes no key for its provider, so
    // it could not be given a sound in data.
    engine::Classes::Register<AudioControllerComponent_OnAwake, ACC_OnEnable, ACC_OnDialogOpen, ACC_ParticleAttractor,
                              ACC_AnimationStateListener>();
    engine::Classes::Register<AudioControllerComponent_Button, AudioControllerComponent_LongPressButton,
                              AudioControllerComponent_PlayOnStart, ToggleAudioController>();
    engine::Classes::Register<AnimationKeyAudioPlayer, StopAllAudioSMB, StopAudioSMB>();
    engine::Classes::Register<AudioToggleButton, ButtonSound, ToggleSound>();
}

}
