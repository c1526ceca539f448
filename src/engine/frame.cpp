#include "engine/frame.h"

#include "engine/animation/clip_player.h"
#include "engine/animation/figure.h"
#include "engine/audio/sounds.h"
#include "engine/description.h"
#include "engine/leftovers.h"
#include "engine/main_thread.h"
#include "engine/particles/particle_system.h"
#include "engine/routine.h"
#include "engine/scenes.h"
#include "engine/time.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "engine/ui/figure_image.h"
#include "engine/ui/image.h"
#include "engine/ui/input/dropdown.h"
#include "engine/ui/input/event_trigger.h"
#include "engine/ui/input/input.h"
#include "engine/ui/input/keyboard.h"
#include "engine/ui/input/page_scroller.h"
#include "engine/ui/input/slider.h"
#include "engine/ui/label.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/layout_groups.h"
#include "engine/ui/light.h"
#include "engine/ui/shapes.h"
#include "engine/ui/stage.h"
#include "engine/ui/visual_style.h"
#include "engine/ui/world_graphics.h"
#include "engine/world.h"

namespace quintara::engine {

void RunFrame(double seconds) {
    The<Clock>().Advance(seconds);
    auto& scenes = The<SceneSystem>();
    auto& routines = The<RoutineRunner>();
    The<MainThread>().Deliver();
    The<Input>().Deliver();
    scenes.StartComponents();
    scenes.CallPerFrame();
    routines.StepFrame();
    The<Tweens>().Update(The<Clock>().DeltaTime(), The<Clock>().UnscaledDeltaTime());
    The<Animators>().Update(The<Clock>().DeltaTime());
    scenes.CallLatePerFrame();
    The<Stage>().FillScreens();
    scenes.TellRectChanges();
    The<LayoutSystem>().Update();
    The<Sounds>().Update(The<Clock>().UnscaledDeltaTime());
    The<Stage>().Draw();
    routines.StepEndOfFrame();
    scenes.EndFrame();
    The<Leftovers>().Free();
}

void RegisterEngineClasses() {
    Classes::Register<Transform>();
    Classes::Register<Animator, ClipPlayer, AnimatorGraph, AnimationClip, ParticleSystem>();
    Classes::Register<Skeleton, Figure, FigureRenderer, FigureImage, BoneFollower>();
    Classes::Register<LinearLayoutGroup, HorizontalLayoutGroup, VerticalLayoutGroup, GridLayoutGroup>();
    Classes::Register<LayoutElement, ContentSizeFitter>();
    Classes::Register<Material, Canvas, CanvasGroup, Mask, Camera, Image, RawImage, Label, CircleGraphic>();
    Classes::Register<VisualStyle, Styled>();
    Classes::Register<Selectable, Button, EventTrigger, ScrollView, PageScroller, Slider, Dropdown>();
    Classes::Register<InputField, TextMarks, KeyboardPanel>();
    Classes::Register<SpriteRenderer, ParticleRenderer, MeshFilter, MeshRenderer, LineGraphic, Trail>();
    Classes::Register<Sheen, Shadow, Halo>();
}

}
