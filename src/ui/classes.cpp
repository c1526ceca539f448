#include "ui/classes.h"

#include "cheats/developer_components.h"
#include "cheats/performance_visualizer_dialog.h"
#include "engine/description.h"
#include "meta/menu/language_selection_dialog.h"
#include "ui/dialogs/canvas_sorting.h"
#include "ui/dialogs/dialog_controller_config.h"
#include "ui/dialogs/dialog_provider_definition.h"
#include "ui/dialogs/dialog_renderers.h"
#include "ui/dialogs/dialog_with_events.h"
#include "ui/dialogs/keystroke_listener.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/dialogs/overlay_controller.h"
#include "ui/dialogs/popup_dialog.h"
#include "ui/dialogs/toast_controller.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/effects/effect_scripts.h"
#include "ui/effects/gradients.h"
#include "ui/effects/shapes_and_masks.h"
#include "ui/lists/dynamic_list_preload.h"
#include "ui/localization/developer_tools.h"
#include "ui/localization/fonts.h"
#include "ui/localization/languages.h"
#include "ui/localization/localized_text_component.h"
#include "ui/safearea/safe_area_components.h"
#include "ui/sound/audio_components.h"
#include "ui/sound/audio_config.h"
#include "ui/sound/audio_definitions.h"
#include "ui/sound/audio_triggers.h"
#include "ui/sound/menu_audio_service.h"
#include "ui/tabs/tab_bar.h"
#include "ui/themes/menu_themes.h"
#include "ui/vibration/vibration_config.h"
#include "ui/vibration/vibration_test_dialog.h"
#include "ui/widgets/base_button.h"
#include "ui/widgets/long_press_button.h"
#include "ui/widgets/panels.h"
#include "ui/widgets/scroll_helpers.h"
#include "ui/widgets/small_widgets.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::ui {

void RegisterClasses() {
    engine::Classes::Register<DialogController, DialogControllerConfig, DialogProviderDefinition, ADialogWithEvents>();
    engine::Classes::Register<DialogRenderer, TweenDialogRenderer, AnimatorDialogRenderer,
                              AnimationEventDialogRenderer>();
    engine::Classes::Register<WidgetVisualizer, AnimatedWidgetVisualizer, PopupWidgetVisualizer>();
    engine::Classes::Register<CanvasSorter, CanvasSortable, SortableParentObserver>();
    engine::Classes::Register<PopupDialog, PopUpButton, PopUpDialogContext, ToastController, ToastWidget>();
    engine::Classes::Register<NotificationBadge, NotificationBadgeController, OverlayController, KeystrokeListener>();
    engine::Classes::Register<ThemeConfig, MenuThemeDefinition, MenuThemeGraphic, MenuThemeVisual>();
    engine::Classes::Register<LocalizationConfig, LocalizationDefinition, LanguageDefinition, CustomTagDefinition>();
    engine::Classes::Register<LocalizedTextComponent, LocalizationDebugger, LocaTester>();
    engine::Classes::Register<LanguageSelectionDialog>();
    engine::Classes::Register<FontDefinition, FontIdLookUpDefinition, DevTranslationDefinition>();
    engine::Classes::Register<AudioConfig, MenuAudioService, AudioDefinition, AudioRangedVolumePitchDefinition,
                              RandomizedAudioProvider>();
    engine::Classes::Register<AudioControllerComponent_OnAwake, ACC_OnEnable, ACC_OnDialogOpen, ACC_ParticleAttractor,
                              ACC_AnimationStateListener>();
    engine::Classes::Register<AudioControllerComponent_Button, AudioControllerComponent_LongPressButton,
                              AudioControllerComponent_PlayOnStart, ToggleAudioController>();
    engine::Classes::Register<AnimationKeyAudioPlayer, StopAllAudioSMB, StopAudioSMB>();
    engine::Classes::Register<AudioToggleButton, ButtonSound, ToggleSound>();
    engine::Classes::Register<VibrationConfig, VibrationTestDialog>();
    engine::Classes::Register<DynamicListScroller, DynamicListPreload, TabPanel, TabView, TabViewInput, TabBar>();
    engine::Classes::Register<TabBarButton, AnimatedTabBarButton, BadgeTabBarButton, StaticTabBarButton>();
    engine::Classes::Register<ScrollRectScroller, ScrollRectScrollLimiter, ScrollRectAutoScroller,
                              ScrollRectEventDispatcher, ScrollSnapCulling, DragThresholdAdjust>();
    engine::Classes::Register<ClickablePanel, UIKeyValuePair, QuickTouchOutside, MultiComponentToggleWidget,
                              ChangeSortingLayer, AbstractTemplate, RectTransformLink>();
    engine::Classes::Register<BaseButton, LongPressButton, ToggleWidget>();
    engine::Classes::Register<CanvasSafeArea, UnsafeArea, NotchSensitiveScale, NotchSensitiveToggle,
                              NotchCoverController, NotchVisualizer>();
    engine::Classes::Register<RectangularUIGradient, RadialUIGradient, UIGradient, UIRadialGradient>();
    engine::Classes::Register<SkewedUIRect, UIRectBorder, RectTransformMask, ImageUVMask, InteractableAreaMask>();
    engine::Classes::Register<ImplodingEmitter, FlipbookAnimator, light, light_delayed, LineBetweenAnchors, DestroyMe,
                              LiveDisabler, RandomMovement, RandomColor, SpineAnimationScript>();
    engine::Classes::Register<UIParticlesController, SkeletonGraphicController, TextColorLerpAnimator,
                              TextMaterialAnimator>();
    engine::Classes::Register<PerformanceVisualizerDialog, SceneLoadingDebugger, QuitOnEscapeOrBack>();
}

}
