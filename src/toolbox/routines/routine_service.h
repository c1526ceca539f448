#pragma once

#include "core/messaging/binding.h"
#include "engine/component.h"
#include "engine/disposable.h"

namespace quintara::toolbox {

// Runs routines for objects that are not components. They continue when scenes change.
class RoutineService : public core::IService, public engine::IDisposable {
public:
    RoutineService();

    engine::RoutineHandle StartRoutine(engine::Routine routine) { return handler->StartRoutine(std::move(routine)); }
    void StopRoutine(const engine::RoutineHandle& routine);
    void StopAllRoutines() { handler->StopAllRoutines(); }
    void Dispose() override;

private:
    engine::Ref<engine::Component> handler;
};

}
