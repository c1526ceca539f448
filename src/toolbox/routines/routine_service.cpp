/*
 * Creates a scene object that outlives scene changes and runs the routines on its transform. After
 * Dispose the handler is null, so StopRoutine and another Dispose do nothing.
 */
#include "toolbox/routines/routine_service.h"

#include "engine/scenes.h"
#include "engine/world.h"

namespace quintara::toolbox {

RoutineService::RoutineService() {
    auto& object = engine::NewObject("[RoutineService]");
    engine::The<engine::SceneSystem>().KeepAlive(object);
    handler = &object.GetTransform();
}

void RoutineService::StopRoutine(const engine::RoutineHandle& routine) {
    if (handler) handler->StopRoutine(routine);
}

void RoutineService::Dispose() {
    if (handler) engine::Destroy(&handler->Object());
    handler = nullptr;
}

}
