#pragma once

#include "engine/animation/animator.h"

namespace quintara::engine {

// Plays single clips without a graph: its own `clip`, which can start whenever the component is enabled, and the ones
// listed in "clips", by name: Play("countUp").
class ClipPlayer : public Animator {
public:
    static void Describe(Description<ClipPlayer>& d);

    using Animator::Play;
    void Play() { Play(ownClip); }  // restarts its own clip
    void Stop() { Play(nothing); }  // also restores the values that the clip has changed

protected:
    void OnFieldsSet() override;

private:
    static constexpr std::string_view ownClip = "Clip", nothing = "Stopped";

    const AnimationClip* clip = nullptr;
    bool playsByItself = true;
    std::unique_ptr<AnimatorGraph> ownGraph;
};

}
