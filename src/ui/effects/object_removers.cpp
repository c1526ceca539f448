#include "ui/effects/object_removers.h"

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/world_graphics.h"

namespace quintara::ui {

void DestroyMe::Describe(engine::Description<DestroyMe>& d) { d.Base<Component>().Fields<&DestroyMe::LifeTime>(); }

void LiveDisabler::Describe(engine::Description<LiveDisabler>& d) {
    d.Base<Component>().Fields<&LiveDisabler::objectToDisable>();
}

}
