#pragma once

#include <utility>

#include "engine/animation/animator.h"

namespace quintara::meta {

// The graphs of the event screens go to a new state at once, or with an animation when "Transit" is set.
inline void Transit(engine::Animator& animator, bool& isPending) {
    if (std::exchange(isPending, false))
        animator.SetTrigger("Transit");
    else
        animator.ResetTrigger("Transit");
}

}
