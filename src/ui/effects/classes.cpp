/*
 * Registers the component and behaviour classes of the effects with the engine in a single
 * function. The classes are passed as template arguments, so the headers that declare them have to
 * be included here.
 */
#include "ui/classes.h"

#include "ui/effects/canvas_observers.h"
#include "ui/effects/effects.h"
#include "ui/effects/flipbook_animator.h"
#include "ui/effects/gradients.h"
#include "ui/effects/lights.h"
#include "ui/effects/line_between_anchors.h"
#include "ui/effects/object_removers.h"
#include "ui/effects/random_looks.h"
#include "ui/effects/shapes_and_masks.h"
#include "ui/effects/spine_animation_script.h"
#include "ui/effects/text_animators.h"

namespace quintara::ui {

// The four calls only group the classes, for example gradients in the first; no call uses a result
// of another.
void RegisterEffectClasses() {
    engine::Classes::Register<RectangularUIGradient, RadialUIGradient, UIGradient, UIRadialGradient>();
    engine::Classes::Register<SkewedUIRect, UIRectBorder, RectTransformMask, ImageUVMask, InteractableAreaMask>();
    engine::Classes::Register<ImplodingEmitter, FlipbookAnimator, light, light_delayed, LineBetweenAnchors, DestroyMe,
                              LiveDisabler, RandomMovement, RandomColor, SpineAnimationScript>();
    engine::Classes::Register<UIParticlesController, SkeletonGraphicController, TextColorLerpAnimator,
                              TextMaterialAnimator>();
}

}
