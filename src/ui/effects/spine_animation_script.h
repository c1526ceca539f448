#pragma once

#include "engine/animation/animator_graph.h"

namespace quintara::ui {

// Lets the figure beside the animator play one of its clips.
class SpineAnimationScript : public engine::StateBehaviour {
public:
    static void Describe(engine::Description<SpineAnimationScript>& d);
    void OnStateEntered(engine::Animator& animator, const engine::AnimatorState&, int) const override;

private:
    std::string animationName;
    float speed = 1;
    bool isLooping = false;
};

}
