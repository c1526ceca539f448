/*
 * Declares a loop that keeps itself going: Play passes OnPlayed to the anchor, and OnPlayed leads
 * back to Play through PlayAfter.
 */
#pragma once

#include "engine/component.h"
#include "engine/ref.h"
#include "engine/routine.h"

namespace quintara::match {
class EmoteAnchor;
}

namespace quintara::meta {

// Plays an anchor's emote again and again while its object is active.
class EmoteAnimationRepeater : public engine::Component {
public:
    static void Describe(engine::Description<EmoteAnimationRepeater>& d);

    void StartPlaying();
    void StopPlaying();
    bool IsPlaying() const { return isPlaying; }

protected:
    void OnEnabled() override;
    void OnDisabled() override { StopPlaying(); }

private:
    void PlayAfter(float seconds);
    engine::Routine Wait(float seconds);
    void Play();
    void OnPlayed() { PlayAfter(playInterval); }

    engine::Ref<match::EmoteAnchor> anchor;
    bool autoStart = true;
    float startDelay = 0, playInterval = 0;  // in seconds

    // Stays true during the waits too, so it tells whether the loop runs, not whether the emote is
    // moving.
    bool isPlaying = false;
};

}
