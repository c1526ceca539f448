/*
 * Moves a widget through its states and runs its hooks, each at most once. Destroying a widget
 * that was never initialized does nothing, so DestroyWidget runs only after Initialize.
 */
#include "toolbox/scene/awidget.h"

#include "engine/log.h"
#include "engine/scene_object.h"

namespace quintara::toolbox {

void AWidget::Describe(engine::Description<AWidget>& d) { d.Base<engine::Component>(); }

void AWidget::Initialize() {
    if (state != EViewState::NotInitialized) return;
    // Set before any hook runs, so that a nested call returns at once.
    state = EViewState::Initialized;
    for (AWidget* widget : Object().GetAllBelow<AWidget>(false)) widget->Initialize();
    CallHook(*this, [this] { InitializeWidget(); });
}

void AWidget::Destroy() {
    if (state != EViewState::Initialized) return;
    state = EViewState::Destroyed;
    CallHook(*this, [this] { DestroyWidget(); });
}

engine::Transform* AWidget::RectTransform() const { return state == EViewState::Destroyed ? nullptr : &GetTransform(); }

void CallHook(const engine::Component& view, const std::function<void()>& hook) {
    // Only exceptions derived from std::exception are caught; others reach the caller.
    try {
        hook();
    } catch (const std::exception& exception) {
        engine::Log::Exception(exception, engine::SimpleName(typeid(view)) + " " + view.Object().name);
    }
}

}
