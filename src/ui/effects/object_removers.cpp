/*
 * Registers the settings of both removers: a lifetime and a reference to an object.
 */
#include "ui/effects/object_removers.h"

namespace quintara::ui {

void DestroyMe::Describe(engine::Description<DestroyMe>& d) { d.Base<Component>().Fields<&DestroyMe::LifeTime>(); }

void LiveDisabler::Describe(engine::Description<LiveDisabler>& d) {
    d.Base<Component>().Fields<&LiveDisabler::objectToDisable>();
}

}
