/*
 * Registers the two list components with the engine's Classes.
 */
#include "ui/classes.h"

#include "ui/lists/dynamic_list.h"
#include "ui/lists/dynamic_list_preload.h"

namespace quintara::ui {

void RegisterListClasses() { engine::Classes::Register<DynamicListScroller, DynamicListPreload>(); }

}
