/*
 * Makes the developer components known to the engine's class registry.
 */
#include "app/classes.h"

#include "app/services/developer_tools.h"

namespace quintara::app {

void RegisterServiceClasses() { engine::Classes::Register<GameOptionsDebugger, FeatureDebugger, ErrorTester>(); }

}
