/*
 * Starts sounds and keeps an entry for each in `activeSounds` until it is stopped or its timer
 * runs out. Callers hold only handles, which are looked up on each call, so a handle whose entry
 * is gone has no effect. What the engine gets is computed by SourceVolume() from the sound's own
 * volume, the options and `isAudioEnabled`; UpdateVolume() repeats this for all entries when one
 * of the latter two changes. Pointers to entries are valid only until a sound is added or removed.
 */
#include "ui/sound/audio_player_service.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "app/context/application_signals.h"
#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/audio/sounds.h"
#include "ui/sound/audio_definitions.h"
#include "ui/sound/linear_float_sweep.h"

namespace quintara::ui {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;

struct AudioPlayerService::Entry {
    AudioPlayerHandle handle;
    engine::AudioClip* clip;
    engine::Sound sound;
    EAudioCategory category;
    // The sound's own volume, without category and master, so that the audible volume can be
    // computed anew at any time.
    float volume;
    // Owned by the entry, so removing the entry also destroys a running sweep.
    std::unique_ptr<LinearFloatSweep> sweep;
    bool stopsAfterSweep = false;
};

AudioPlayerService::AudioPlayerService() {
    GetSignal<SetAudioVolumeSignal>().AddListener(engine::Bind<&AudioPlayerService::SetVolume>(this));
    GetSignal<StopAllSoundSignal>().AddListener(engine::Bind<&AudioPlayerService::StopAllSounds>(this));
    // The service is its own anchor here, so resuming the application does not lift a block set by
    // another anchor.
    GetSignal<app::ApplicationPauseChangedSignal>().AddListener(
        engine::Bind(this, [this](bool isPaused) { SetAudioEnabled(*this, !isPaused); }));
}

// Defined here because destroying the vector needs the complete Entry, which the header only
// declares.
AudioPlayerService::~AudioPlayerService() = default;

AudioPlayerHandle AudioPlayerService::PlaySound(const AAudioDefinition* audioDefinition, EAudioCategory category,
                                                bool loop) {
    constexpr float secondsUntilRelease = 1;  // time after the end of a sound until its entry is removed
    if (!audioDefinition) {
        core::Logger<AudioPlayerService>().LogError("AudioDefinition is null when trying to play audio");
        return {};
    }
    engine::AudioClip* const clip = audioDefinition->AudioClip();
    if (!clip) {
        core::Logger<AudioPlayerService>().LogError("AudioClip is null when trying to play audio, AudioDefinition: {0}",
                                                    audioDefinition->Path());
        return {};
    }
    // Read once and kept, because a ranged definition returns another value on the next call.
    const float volume = audioDefinition->Volume();
    const engine::SoundOptions heard{SourceVolume(category, volume), audioDefinition->Pitch(), loop};
    // Counts up before use, so the first sound gets 1 and 0 keeps meaning no sound.
    const AudioPlayerHandle handle{++lastHandleId};
    activeSounds.push_back({handle, clip, The<engine::Sounds>().Play(*clip, heard), category, volume});
    if (!loop) {
        // The timer is not cancelled if the sound is stopped earlier. Its call then finds no
        // entry, and as ids count upwards it does not hit a later sound.
        GetService<app::TimerService>()->AddTimer(engine::Bind(this, [this, handle] { StopSound(handle); }),
                                                  clip->Length() + secondsUntilRelease);
    }
    if (isLogEnabled) {
        core::Logger<AudioPlayerService>().LogDebug("Playing {0}: {1} - {2} with duration = {3} and loop = {4}",
                                                    handle.id, audioDefinition->Path(), clip->Path(), clip->Length(),
                                                    loop);
    }
    return handle;
}

void AudioPlayerService::StopSound(AudioPlayerHandle handle) {
    const Entry* const entry = Find(handle);
    if (!entry) return;
    entry->sound.Stop();
    // Copied before the erase, after which `entry` must not be used. The log counts the sounds of
    // this clip that are left: 1 if two were playing.
    const engine::AudioClip* const clip = entry->clip;
    std::erase_if(activeSounds, [&](const Entry& each) { return each.handle == handle; });
    if (isLogEnabled) {
        core::Logger<AudioPlayerService>().LogDebug("Stopping {0}: {1}, remaining playCount = {2}", handle.id,
                                                    clip->Path(), std::ranges::count(activeSounds, clip, &Entry::clip));
    }
}

// StopSound() removes the entry it is given, so the loop ends. It takes the handle by value, which
// keeps it valid while its entry is erased.
void AudioPlayerService::StopAllSounds() {
    while (!activeSounds.empty()) StopSound(activeSounds.front().handle);
}

void AudioPlayerService::SetAudioVolume(AudioPlayerHandle handle, float newVolume) {
    Entry* const entry = GetAudio(handle);
    if (!entry) return;
    // A running sweep overwrites this value with its next step.
    entry->volume = newVolume;
    entry->sound.SetVolume(SourceVolume(entry->category, newVolume));
}

void AudioPlayerService::SweepAudioVolume(AudioPlayerHandle handle, float targetVolume, float duration,
                                          bool stopOnFinish) {
    Entry* const entry = GetAudio(handle);
    if (!entry) return;
    // The flag is only ever set, never cleared: after a fade-out with stop, a new sweep up to 1
    // without it still ends the sound.
    entry->stopsAfterSweep |= stopOnFinish;
    // Replaces a running sweep and starts from the volume that it had reached, so there is no
    // jump.
    entry->sweep = std::make_unique<LinearFloatSweep>(
        engine::Bind(this, [this, handle](float volume, bool isFinished) { OnSweep(handle, volume, isFinished); }),
        entry->volume, targetVolume, duration);
}

void AudioPlayerService::OnSweep(AudioPlayerHandle handle, float newVolume, bool isFinished) {
    // Relies on the entry still being there: the sweep belongs to it and must not call back once
    // destroyed.
    Entry& entry = *Find(handle);
    if (isFinished) entry.sweep = nullptr;
    if (isFinished && entry.stopsAfterSweep)
        StopSound(handle);
    else
        SetAudioVolume(handle, newVolume);
}

void AudioPlayerService::SetAudioTrackPosition(AudioPlayerHandle handle, float time) {
    const Entry* const entry = GetAudio(handle);
    if (!entry) return;
    // A time equal to the length is still accepted.
    if (time > entry->clip->Length()) {
        core::Logger<AudioPlayerService>().LogWarning(
            "Trying to set track position which is higher than the clip length! AudioClip {0}", entry->clip->Path());
        return;
    }
    entry->sound.SetTime(time);
}

float AudioPlayerService::GetAudioTrackPosition(AudioPlayerHandle handle) {
    const Entry* const entry = GetAudio(handle);
    return entry ? entry->sound.Time() : 0;
}

AudioPlayerService::Entry* AudioPlayerService::GetAudio(AudioPlayerHandle handle) {
    // Only the handle with id 0 is reported. A sound that has ended is a normal case and gives
    // null without a warning.
    if (!handle) core::Logger<AudioPlayerService>().LogWarning("Trying to get audio with null handle!");
    return Find(handle);
}

AudioPlayerService::Entry* AudioPlayerService::Find(AudioPlayerHandle handle) {
    const auto found = std::ranges::find(activeSounds, handle, &Entry::handle);
    return found == activeSounds.end() ? nullptr : &*found;
}

void AudioPlayerService::SetVolume(EAudioCategory category, float newVolume) {
    options.SetVolume(category, std::clamp(newVolume, 0.0f, 1.0f));
    // Applies the new volume to the sounds already playing, then hands the complete options to the
    // save command.
    UpdateVolume();
    GetSignal<SaveAudioConfigSignal>().Dispatch(options);
}

// Looks at this category alone: it can be false while the master volume is 0 or the sound is
// disabled.
bool AudioPlayerService::IsMuted(EAudioCategory category) const { return std::abs(GetVolume(category)) < 0.001f; }

void AudioPlayerService::SetAudioEnabled(const engine::Living& anchor, bool isEnabled) {
    isAudioEnabled.SetValue(anchor, isEnabled);
    core::Logger<AudioPlayerService>().LogDebug("IsAudioEnabled updated: {0}", IsAudioEnabled());
    // Disabling sets the volume of running sounds to 0 but does not stop them, so they are heard
    // again at their current position once enabled.
    UpdateVolume();
}

float AudioPlayerService::SourceVolume(EAudioCategory category, float volume) const {
    if (!isAudioEnabled) return 0;
    // The master volume is applied below, so a sound of category All uses 1 here to avoid counting
    // it twice. With a master of 0.5, a volume of 0.8 gives 0.4; in a category at 0.5 it gives
    // 0.2.
    const float ofCategory = category == EAudioCategory::All ? 1 : GetVolume(category);
    return volume * ofCategory * GetVolume(EAudioCategory::All);
}

void AudioPlayerService::UpdateVolume() {
    // Starts from each entry's own volume, so repeated changes do not add up.
    for (const Entry& entry : activeSounds) entry.sound.SetVolume(SourceVolume(entry.category, entry.volume));
}

}
