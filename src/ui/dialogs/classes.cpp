/*
 * Registers the components, widgets and data classes of the dialog system with the engine's class
 * table in one call.
 */
#include "ui/classes.h"

#include "ui/dialogs/animated_dialog_renderers.h"
#include "ui/dialogs/canvas_sorting.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/dialog_controller_config.h"
#include "ui/dialogs/dialog_frame.h"
#include "ui/dialogs/dialog_provider_definition.h"
#include "ui/dialogs/dialog_renderer.h"
#include "ui/dialogs/dialog_with_events.h"
#include "ui/dialogs/keystroke_listener.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/dialogs/overlay_controller.h"
#include "ui/dialogs/popup.h"
#include "ui/dialogs/popup_dialog.h"
#include "ui/dialogs/toast_controller.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::ui {

// Classes::Find is how DialogController and CheckDialogs get from a dialog's name to its class,
// and both reject a name that it does not know. So this has to run before dialogs are looked up,
// and a new class of this kind has to be added to one of the groups below.
void RegisterDialogClasses() {
    engine::Classes::Register<DialogController, DialogControllerConfig, DialogProviderDefinition, ADialogWithEvents,
                              DialogFrame>();
    engine::Classes::Register<DialogRenderer, TweenDialogRenderer, AnimatorDialogRenderer,
                              AnimationEventDialogRenderer>();
    engine::Classes::Register<WidgetVisualizer, AnimatedWidgetVisualizer, PopupWidgetVisualizer>();
    engine::Classes::Register<CanvasSorter, CanvasSortable, SortableParentObserver>();
    engine::Classes::Register<PopupDialog, PopUpButton, PopUpDialogContext, ToastController, ToastWidget>();
    engine::Classes::Register<NotificationBadge, NotificationBadgeController, OverlayController, KeystrokeListener>();
}

}
