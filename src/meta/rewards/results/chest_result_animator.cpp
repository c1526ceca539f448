/*
 * Turns the end of the chest's "Show" and "Hide" states into the callback lists OnShown and
 * OnHidden, so that listeners needn't know the animator's state names.
 */
#include "meta/rewards/results/chest_result_animator.h"

namespace quintara::meta {

void ChestResultAnimator::Describe(engine::Description<ChestResultAnimator>& d) {
    d.Base<AnimatorEventSender>().Fields<&ChestResultAnimator::animator>();
}

void ChestResultAnimator::OnCreated() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateLeft, "Show", engine::Bind(this, [this] { OnShown(); }));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind(this, [this] { OnHidden(); }));
}

}
