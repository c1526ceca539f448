#pragma once

#include "engine/animation/animator.h"
#include "engine/scene_object.h"

namespace quintara::engine {
class Material;
}

namespace quintara::match {

// The root component of an emote. It pops up, repeats its idle animation and hides, or shows a still picture.
class EmotePlayer : public engine::Component {
public:
    static void Describe(engine::Description<EmotePlayer>& d);

    void Init(bool isStill) { ShowStill(isStill); }
    void ShowStill(bool isStill);  // a still emote can be played, too, and then returns to the still picture
    void Pause() { animator->SetEnabled(false); }
    void Unpause() { animator->SetEnabled(true); }

    // If another playback begins before the end, the callback is not called.
    void Play(engine::Callback<> onFinished = {}) { PlayLoops(loopCount, std::move(onFinished)); }
    void PlayLoops(int count, engine::Callback<> onFinished = {});
    void PlayDuration(float seconds, engine::Callback<> onFinished = {});
    void ClearCallbacks() { playbackFinishedCallback = nullptr; }
    void Hide(bool instant);

    float IdleLength() const;                            // in seconds, above 0
    void SetMaterial(const engine::Material* material);  // sets it for all pictures; null: the default material

protected:
    void OnCreated() override;

private:
    void Enter(std::string_view state, float normalizedTime = 0);  // takes effect at once
    void OnLoop();
    void OnFinish();
    void TellFinished();

    engine::Ref<engine::Animator> animator;
    float previewFrame = 0.5f;  // the frame of the still picture, from 0 to 1 of the idle animation
    int loopCount = 1;
    bool showStill = false;
    engine::Callback<> playbackFinishedCallback;
};

}
