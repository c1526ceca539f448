/*
 * Makes the widget components known to the engine's class registry, in one call for the program's
 * setup.
 */
#include "ui/classes.h"

#include "ui/widgets/base_button.h"
#include "ui/widgets/change_sorting_layer.h"
#include "ui/widgets/clickable_panel.h"
#include "ui/widgets/long_press_button.h"
#include "ui/widgets/multi_component_toggle_widget.h"
#include "ui/widgets/quick_touch_outside.h"
#include "ui/widgets/rect_transform_link.h"
#include "ui/widgets/scroll_helpers.h"
#include "ui/widgets/scrolling.h"
#include "ui/widgets/shrink_to_height.h"
#include "ui/widgets/toggle_widget.h"
#include "ui/widgets/ui_key_value_pair.h"

namespace quintara::ui {

// A new component needs its header above and its name in one of these lists. `AbstractTemplate`,
// `AView` and the template `AWidgetController` are not registered here.
void RegisterWidgetClasses() {
    engine::Classes::Register<ScrollRectScroller, ScrollRectScrollLimiter, ScrollRectAutoScroller,
                              ScrollRectEventDispatcher, ScrollSnapCulling, DragThresholdAdjust>();
    engine::Classes::Register<ClickablePanel, UIKeyValuePair, QuickTouchOutside, MultiComponentToggleWidget,
                              ChangeSortingLayer, RectTransformLink, ShrinkToHeight>();
    engine::Classes::Register<BaseButton, LongPressButton, ToggleWidget>();
}

}
