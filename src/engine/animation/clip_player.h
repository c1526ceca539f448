#pragma once

#include "engine/animation/animator.h"

namespace quintara::engine {

// Plays single clips without a graph: the one that is its own while it is enabled, if it does so by itself, and those
// in "clips" by name, with Play("countUp").
class ClipPlayer : public Animator {
public:
    static void Describe(Description<ClipPlayer>& d);

    using Animator::Play;
    void Play() { Play(ownClip); }  // from its start
    void Stop() { Play(nothing); }  // what the clip has moved becomes again as it was before

protected:
    void OnFieldsSet() override;

private:
    static constexpr std::string_view ownClip = "Clip", nothing = "Stopped";

    const AnimationClip* clip = nullptr;
    bool playsByItself = true;
    std::unique_ptr<AnimatorGraph> ownGraph;
};

}
