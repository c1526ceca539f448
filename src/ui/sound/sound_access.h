/*
 * Lets components play and stop sounds without checking whether the audio service is bound.
 * Without it, playing returns an empty handle and stopping does nothing.
 */
#pragma once

#include "core/messaging/global_context.h"
#include "ui/sound/audio_definitions.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::ui {

// Null if the scene is shown without the game's services.
inline AudioPlayerService* FindAudioPlayer() {
    const auto& services = core::GlobalContext::Services();
    return services.HasBinding<AudioPlayerService>() ? services.Get<AudioPlayerService>().Get() : nullptr;
}

// A null provider is passed on as a null clip, so callers need no check of their own. Keep the
// returned handle if the sound has to be stopped later, above all for a loop.
inline AudioPlayerHandle PlayAny(const AAudioProvider* provider, EAudioCategory category = EAudioCategory::Effect,
                                 bool loop = false) {
    auto* const player = FindAudioPlayer();
    if (!player) return {};
    return player->PlaySound(provider ? provider->GetAudioClip() : nullptr, category, loop);
}

inline void StopSound(AudioPlayerHandle handle) {
    if (auto* const player = FindAudioPlayer()) player->StopSound(handle);
}

}
