/*
 * Registers the server's three definition types with the engine's class registry.
 */
#include "server/classes.h"

#include "server/settings.h"

void quintara::server::RegisterClasses() {
    engine::Classes::Register<EconomyDefinition, RemoteConfigDefinition, ScheduleDefinition>();
}
