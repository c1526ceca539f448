/*
 * Plays an emote by steering the states of its animator. A playback sets the number of loops and
 * triggers the appearance; each entry into Loop uses up one loop and returns to Idle, and Finish
 * leads on to Hide. Leaving Hide reports the end to the single stored callback. A still emote
 * skips the appearance and the hiding, and goes back to its frozen picture instead.
 */
#include "match/view/arena/emote_player.h"

#include <cmath>

#include "core/logging/log_manager.h"
#include "engine/ui/graphic.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::match {

void EmotePlayer::Describe(engine::Description<EmotePlayer>& d) {
    using D = EmotePlayer;
    d.Base<Component>().Fields<&D::animator, &D::previewFrame, &D::loopCount>();
}

void EmotePlayer::OnCreated() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateEntered, "Loop", Bind<&EmotePlayer::OnLoop>(this));
    toolbox::AddEventListener(*animator, StateEntered, "Finish", Bind<&EmotePlayer::OnFinish>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", Bind<&EmotePlayer::TellFinished>(this));
}

void EmotePlayer::Enter(std::string_view state, float normalizedTime) {
    animator->Play(state, 0, normalizedTime);
    // Advancing by zero seconds applies the new state without waiting for the next frame.
    // ShowStill depends on this, since it disables the animator right afterwards.
    animator->Advance(0);
}

void EmotePlayer::ShowStill(bool isStill) {
    showStill = isStill;
    if (!isStill) return;
    Unpause();
    Enter("Idle", previewFrame);
    Pause();
}

void EmotePlayer::PlayLoops(int count, engine::Callback<> onFinished) {
    Unpause();
    // The old callback is dropped before the state changes, because leaving Hide would otherwise
    // still call it.
    ClearCallbacks();
    animator->SetInteger("Loops", count);
    Enter("Idle");  // may finish an earlier playback, so the new callback is set afterwards
    playbackFinishedCallback = std::move(onFinished);
    if (showStill) return;
    animator->Play("Hidden");
    animator->SetTrigger("Show");
}

void EmotePlayer::PlayDuration(float seconds, engine::Callback<> onFinished) {
    if (seconds <= 0) return PlayLoops(0);
    // Rounds to whole loops: 3 seconds with an idle clip of 0.8 seconds give 3.75, and so 4 loops.
    // Durations far below the clip's length can round to 0.
    PlayLoops(static_cast<int>(std::nearbyint(seconds / IdleLength())), std::move(onFinished));
}

void EmotePlayer::Hide(bool instant) {
    Unpause();
    Enter("Idle");
    // A trigger that was not consumed yet could make the emote pop up again after hiding.
    animator->ResetTrigger("Show");
    animator->SetInteger("Loops", 0);
    if (instant) Enter("Hidden");
}

void EmotePlayer::OnLoop() {
    animator->SetInteger("Loops", animator->GetInteger("Loops") - 1);
    Enter("Idle");
}

void EmotePlayer::OnFinish() {
    if (showStill) {
        ShowStill(true);
        // A still emote never enters Hide from here, so the end has to be reported directly.
        return TellFinished();
    }
    Enter("Hide");
}

// The callback is taken out before it is called, so that it can start another playback with a
// callback of its own.
void EmotePlayer::TellFinished() { std::exchange(playbackFinishedCallback, nullptr)(); }

float EmotePlayer::IdleLength() const {
    const auto* const clip = animator->FindClip("Emote_Idle");
    if (clip && clip->Length() > 0) return clip->Length();
    core::Logger<EmotePlayer>().LogError(
        "Emote idle length of '{0}' is zero! This would cause INF loop calculation. Set to 1 to avoid explosions.",
        Object().name);
    return 1;
}

void EmotePlayer::SetMaterial(const engine::Material* material) {
    for (auto* graphic : Object().GetAllBelow<engine::Graphic>()) graphic->SetMaterial(material);
}

}
