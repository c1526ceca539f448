/*
 * Runs a loop in which the end of one play schedules the next, after a wait or at once.
 */
#include "meta/widgets/emote_animation_repeater.h"

#include "match/view/arena/emote_anchor.h"

namespace quintara::meta {

void EmoteAnimationRepeater::Describe(engine::Description<EmoteAnimationRepeater>& d) {
    using D = EmoteAnimationRepeater;
    d.Base<Component>().Fields<&D::anchor, &D::autoStart, &D::startDelay, &D::playInterval>();
}

void EmoteAnimationRepeater::OnEnabled() {
    if (autoStart && anchor) StartPlaying();
}

void EmoteAnimationRepeater::StartPlaying() {
    if (!std::exchange(isPlaying, true)) PlayAfter(startDelay);
}

void EmoteAnimationRepeater::StopPlaying() {
    if (!std::exchange(isPlaying, false)) return;
    StopAllRoutines();
    // A callback left with the anchor could still call OnPlayed, which does not check isPlaying
    // and would carry on the loop.
    anchor->ClearCallbacks();
    anchor->ShowStill();
}

// Without a delay, Play runs within this call and no routine is started.
void EmoteAnimationRepeater::PlayAfter(float seconds) { seconds > 0 ? (void)StartRoutine(Wait(seconds)) : Play(); }

engine::Routine EmoteAnimationRepeater::Wait(float seconds) {
    co_await engine::Seconds(seconds);
    Play();
}

void EmoteAnimationRepeater::Play() { anchor->Play(engine::Bind<&EmoteAnimationRepeater::OnPlayed>(this)); }

}
