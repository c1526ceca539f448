/*
 * Declares a service that owns one looping sound through audioHandle and can start, stop and fade
 * it. Play and Stop can be repeated in any order, because both check the handle first.
 */
#pragma once

#include "core/messaging/binding.h"
#include "engine/component.h"
#include "engine/disposable.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::ui {

class AAudioProvider;

// The music of the menu. It is silent while a match is being loaded.
class MenuAudioService : public engine::Component, public core::IService, public engine::IDisposable {
public:
    static void Describe(engine::Description<MenuAudioService>& d);

    void Play();
    void Stop();
    virtual void FadeOutSound(float seconds) { FadeTo(0, seconds); }
    virtual void FadeInSound(float seconds) { FadeTo(1, seconds); }
    // Disposal and destruction can both happen to one object. The first Stop empties the handle,
    // so the second does nothing.
    void Dispose() override { Stop(); }

protected:
    void OnStarted() override;
    void OnDestroyed() override { Stop(); }

private:
    void FadeTo(float volume, float seconds);

    const AAudioProvider* audio = nullptr;
    AudioPlayerHandle audioHandle;
};

}
