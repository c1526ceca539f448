/*
 * Makes the toolbox's classes known to engine::Classes. RegisterClasses runs straight through,
 * keeps no state of its own and takes nothing from its caller. A class joins by being added to one
 * of the lists, along with the include of its header. A class template such as
 * ConditionalCellFactory cannot be listed as such; a concrete class made from it needs its own
 * registration before data can name it.
 */
#include "toolbox/classes.h"

#include "engine/description.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/animation/animator_helpers.h"
#include "toolbox/animation/particle_attractor.h"
#include "toolbox/layout/list_layouts.h"
#include "toolbox/routines/condition_definitions.h"
#include "toolbox/routines/routine_sequencer.h"
#include "toolbox/scene/aspect_ratio_selector.h"
#include "toolbox/scene/named_transform.h"
#include "toolbox/scene/scene_loader.h"
#include "toolbox/scene/scene_object_observer.h"
#include "toolbox/views/progress_bar.h"
#include "toolbox/views/shader_warmup.h"
#include "toolbox/views/sprite_renderers.h"
#include "toolbox/views/text_components.h"
#include "toolbox/views/toggles.h"
#include "toolbox/views/transform_movers.h"
#include "toolbox/views/ui_layouter.h"

namespace quintara::toolbox {

void RegisterClasses() {
    engine::Classes::Register<AdvancedAnimator, AnimatorParameterController, AnimatorDisableReset>();
    engine::Classes::Register<StateEventDispatcher, AnimatorEventDispatcher, AnimationStateEventListener>();
    engine::Classes::Register<ParticleAttractorModule>();
    // DynamicLayout, the base for lists and grids, is abstract and so is not listed: no object can
    // be made of it directly. The same holds for the general DynamicCellFactory.
    engine::Classes::Register<DynamicGridLayout, DynamicListLayout, LayoutGroupList, SimpleDynamicCellFactory>();
    engine::Classes::Register<MeshCircle, RectangularMeshGradient, SpriteGroup, ToggleImage, ToggleableSceneObject>();
    engine::Classes::Register<EngineTextComponent, ScalingAnimationTextComponent, UILayouter, ProgressBarAnimator>();
    engine::Classes::Register<ImageProgressBar, AnimatedProgressBarComponent, MeshCircleProgressBar,
                              UICircleProgressBar, RectTransformProgressBar, SpriteRendererProgressBar>();
    engine::Classes::Register<LinearTransformMove, QuadraticBezierTransformMove, RandomCurveTransformMover,
                              TransformRotator, TransformTranslator>();
    engine::Classes::Register<NamedTransform, SceneLoader, SceneObjectObserver, RoutineSequencer>();
    engine::Classes::Register<TemplateLink, TemplateLinker, TemplateInstanteComponent, AspectRatioSelector>();
    engine::Classes::Register<CompositeConditionDefinition>();
    engine::Classes::Register<ShaderVariantCollection, ShaderVariantCollectionsAsset, ShaderWarmupProfiler>();
}

}
