#pragma once

#include <utility>

#include "engine/animation/animator.h"

namespace quintara::meta {

// Sets the trigger "Transit", with which the animators of the event screens animate a change of state. Without it they
// switch at once.
inline void Transit(engine::Animator& animator, bool& isPending) {
    if (std::exchange(isPending, false))
        animator.SetTrigger("Transit");
    else
        animator.ResetTrigger("Transit");
}

}
