#pragma once

#include "engine/animation/animator.h"
#include "engine/scene_object.h"

namespace quintara::engine {
class Material;
}

namespace quintara::match {

// The root of each emote: a picture that pops up, plays its idle animation some times and hides, or stands still.
class EmotePlayer : public engine::Component {
public:
    static void Describe(engine::Description<EmotePlayer>& d);

    void Init(bool isStill) { ShowStill(isStill); }
    void ShowStill(bool isStill);  // it then plays in place, and ends as the still picture again
    void Pause() { animator->SetEnabled(false); }
    void Unpause() { animator->SetEnabled(true); }

    // The callback of a playback that another one cuts short is forgotten.
    void Play(engine::Callback<> onFinished = {}) { PlayLoops(loopCount, std::move(onFinished)); }
    void PlayLoops(int count, engine::Callback<> onFinished = {});
    void PlayDuration(float seconds, engine::Callback<> onFinished = {});
    void ClearCallbacks() { playbackFinishedCallback = nullptr; }
    void Hide(bool instant);

    float IdleLength() const;                            // in seconds, above 0
    void SetMaterial(const engine::Material* material);  // of all its pictures; null: the default one

protected:
    void OnCreated() override;

private:
    void Enter(std::string_view state, float normalizedTime = 0);  // at once
    void OnLoop();
    void OnFinish();
    void TellFinished();

    engine::Ref<engine::Animator> animator;
    float previewFrame = 0.5f;  // of the idle animation, 0 to 1
    int loopCount = 1;
    bool showStill = false;
    engine::Callback<> playbackFinishedCallback;
};

}
