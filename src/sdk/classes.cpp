/*
 * Registers Sheet and CommunityNews with the engine in one call.
 */
#include "sdk/classes.h"

#include "sdk/community.h"
#include "sdk/sheet.h"

namespace quintara::sdk {

void RegisterClasses() { engine::Classes::Register<Sheet, CommunityNews>(); }

}
