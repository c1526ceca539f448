/*
 * Wakes objects from the top down; each stays active until its subtree is done.
 */
#include "toolbox/layout/component_pool.h"

namespace quintara::toolbox {

void WakeHierarchy(engine::SceneObject& object) {
    const bool wasActive = object.IsActive();
    object.SetActive(true);
    // The count is read anew at each step, since woken components may add children.
    for (std::size_t i = 0; i < object.Children().size(); ++i) WakeHierarchy(*object.Children()[i]);
    object.SetActive(wasActive);
}

}
