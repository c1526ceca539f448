/*
 * Simulates small objects that are thrown about when their panel moves vertically. One shared
 * timer calls the registered managers, and each turns its change of height since the last call
 * into a force for its widgets. A widget adds gravity and drag to its own velocity and then
 * bounces, moves on or snaps back to its origin. The origin is stored at initialization, so
 * managers skip widgets that are not initialized.
 */
#include "meta/widgets/inert_widget.h"

#include <algorithm>
#include <cmath>

#include "core/logging/log_manager.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/world.h"

namespace quintara::meta {

void MinMax::Describe(engine::Description<MinMax>& d) { d.Field<&MinMax::min>("Min").Field<&MinMax::max>("Max"); }

void InertWidget::Bouncer::Describe(engine::Description<Bouncer>& d) {
    d.Fields<&Bouncer::maxBounces, &Bouncer::bounciness>().Field<&Bouncer::rotationRange>("RotationRange");
}

// Reverses a falling velocity with a loss: at a bounciness of 0.65, -20 comes back as 13. With
// maxBounces at 3, the fourth hit returns 0 and clears the count and the tilt.
float InertWidget::Bouncer::Bounce(float velocity) {
    if (currentBounces >= maxBounces) {
        currentBounces = 0;
        currentRotation = 0;
        return 0;
    }
    ++currentBounces;
    currentRotation = engine::The<engine::Random>().Float(rotationRange.min, rotationRange.max);
    return -bounciness * velocity;
}

void InertWidget::Describe(engine::Description<InertWidget>& d) {
    d.Base<AWidget>().Fields<&InertWidget::drag, &InertWidget::snapDistance, &InertWidget::bouncer>();
}

void InertWidget::InitializeWidget() {
    origin = GetTransform().AnchoredPosition();
    snapLimits = {origin.y - snapDistance, origin.y + snapDistance};
}

void InertWidget::ResetPosition() {
    bouncer.currentBounces = 0;
    internalVelocity = 0;
    GetTransform().SetAnchoredPosition(origin);
    SetRotation(0);
}

void InertWidget::SetRotation(float degrees) {
    GetTransform().SetLocalRotation(engine::Quaternion::FromAngles({0, 0, degrees}));
}

void InertWidget::UpdatePosition(float deltaTime, MinMax distance, float externalForce, float gravityMagnitude) {
    const float y = GetTransform().AnchoredPosition().y;
    const bool isPushed = std::abs(externalForce) >= FloatRound;
    const bool isAtHome = y > snapLimits.min && y < snapLimits.max;
    if (!isPushed && isAtHome && std::abs(internalVelocity) < FloatRound) return;

    // With the manager's default gravity and a step of 0.05 seconds, pull is 200 * 0.05 = 10. A
    // force of 100 on a resting widget then gives (0 - 10) * 0.5 + 100 = 95, as drag does not
    // weaken the force.
    const float pull = deltaTime * gravityMagnitude;
    const float velocity = (internalVelocity - pull) * (1 - drag) + externalForce;
    const float next = y + velocity;
    // Requires a start above the floor, so a widget already lying on it does not use up bounces.
    if (y > distance.min && next <= distance.min) {
        Move(0, bouncer.Bounce(velocity));
        return SetRotation(bouncer.currentRotation);
    }
    if (isPushed || std::abs(velocity) >= pull) {
        // The stored velocity is the distance really covered: from 90 at a velocity of 30, with a
        // limit of 100, it becomes 10.
        const float height = std::clamp(next, distance.min, distance.max);
        return Move(height, height - y);
    }
    // True when a slow step starts in, ends in or crosses the snap band. With limits of -1 and 1,
    // a step from 5 to 0.5 snaps home, while one from 5 to 3 goes on.
    const bool reachesHome =
        (y >= snapLimits.min && next <= snapLimits.max) || (y <= snapLimits.max && next >= snapLimits.min);
    if (reachesHome) return ResetPosition();
    Move(next, velocity);
}

void InertWidget::Move(float height, float velocity) {
    GetTransform().SetAnchoredPosition({GetTransform().AnchoredPosition().x, height});
    internalVelocity = velocity;
}

void InertWidgetManager::UpdateRegister::AddListener(engine::Callback<float> listener) {
    updateList.Add(std::move(listener));
    if (handle) return;
    // Keeps the first step from including the time before the timer ran.
    lastUpdateTime = engine::The<engine::Clock>().GameTime();
    handle =
        app::TimerService::Instance()->AddTimer(engine::Bind<&UpdateRegister::Update>(this), UpdateFrequency, true);
}

void InertWidgetManager::UpdateRegister::RemoveListener(const engine::Callback<float>& listener) {
    updateList.Remove(listener);
    // Emptying the handle lets the next AddListener start a new timer.
    if (updateList.Size() == 0) app::TimerService::Instance()->RemoveTimer(std::exchange(handle, {}));
}

void InertWidgetManager::UpdateRegister::Update() {
    const double now = engine::The<engine::Clock>().GameTime();
    updateList(static_cast<float>(now - std::exchange(lastUpdateTime, now)));
}

void InertWidgetManager::Describe(engine::Description<InertWidgetManager>& d) {
    using D = InertWidgetManager;
    d.Base<AWidget>().Fields<&D::minForce, &D::inputMultiplier, &D::maxDistance, &D::gravity, &D::widgets>();
}

void InertWidgetManager::InitializeWidget() {
    lastHeight = GetTransform().Position().y;
    ValidateWidgets(false);
    engine::The<UpdateRegister>().AddListener(engine::Bind<&InertWidgetManager::Update>(this));
}

void InertWidgetManager::DestroyWidget() {
    engine::The<UpdateRegister>().RemoveListener(engine::Bind<&InertWidgetManager::Update>(this));
}

// Drops null entries, then searches the objects below if any were dropped, the list is empty or
// forceReset is set. The search only adds missing widgets, so authored entries keep their place
// and none is updated twice.
void InertWidgetManager::ValidateWidgets(bool forceReset) {
    const auto removed = static_cast<int>(std::erase(widgets, nullptr));
    if (!forceReset && removed == 0 && !widgets.empty()) return;
    if (!forceReset) {
        core::Logger<InertWidgetManager>().LogWarning(
            "Validation failed. {0} widgets assigned. Removed {1} NULL references.", static_cast<int>(widgets.size()),
            removed);
    }
    for (InertWidget* const widget : Object().GetAllBelow<InertWidget>()) {
        if (std::find(widgets.begin(), widgets.end(), widget) == widgets.end()) widgets.push_back(widget);
    }
}

void InertWidgetManager::SetActive(bool value) {
    isActive = value;
    if (!isActive) ResetPositions();
}

void InertWidgetManager::ResetPositions() {
    for (const auto& widget : widgets) {
        if (widget && widget->State() == EViewState::Initialized) widget->ResetPosition();
    }
}

void InertWidgetManager::Update(float deltaTime) {
    // Also tracks the height while inactive, or the next active update would push the widgets by the whole difference.
    const float height = GetTransform().Position().y;
    const float movement = std::exchange(lastHeight, height) - height;
    if (!isActive) return;
    // Downward movement is positive. The threshold applies to the raw movement: with the defaults,
    // 0.25 gives 0.25 * 20 * 20 = 100, and 0.1 gives 0.
    const float force = std::abs(movement) < minForce ? 0 : movement * inputMultiplier * UpdatesPerSecond;
    for (const auto& widget : widgets) {
        if (!widget || widget->State() != EViewState::Initialized) continue;
        widget->UpdatePosition(deltaTime, maxDistance, force, gravity * UpdatesPerSecond);
    }
}

}
