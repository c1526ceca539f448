/*
 * Registers the components that fit the interface to safe areas and notches as engine classes.
 */
#include "ui/classes.h"

#include "ui/safearea/safe_area_components.h"

namespace quintara::ui {

void RegisterSafeAreaClasses() {
    engine::Classes::Register<CanvasSafeArea, UnsafeArea, NotchSensitiveScale, NotchSensitiveToggle,
                              NotchCoverController, NotchVisualizer>();
}

}
