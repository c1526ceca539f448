#pragma once

#include "engine/animation/animator_graph.h"

namespace quintara::ui {

// When its state is entered, the figure on the animator's object plays a clip.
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
