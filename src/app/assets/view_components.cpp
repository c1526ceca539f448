/*
 * Holds small components that set up or animate the view of their own object. Scaling and pivot
 * registration happen on creation, while the button is looked up on start. A panel move runs as a
 * routine over game time, either directly between two given points or, from a transform, after a
 * wait of one frame.
 */
#include "app/assets/view_components.h"

#include <cmath>

#include "core/common/pivot_database.h"
#include "engine/time.h"
#include "engine/ui/input/button.h"
#include "engine/ui/screen.h"

namespace quintara::app {

using engine::The;
using engine::Vector3;

void AspectRatioScaler::Entry::Describe(engine::Description<Entry>& d) {
    d.Fields<&Entry::Width, &Entry::Height, &Entry::ScaleFactor>();
}

void AspectRatioScaler::Describe(engine::Description<AspectRatioScaler>& d) {
    d.Base<Component>().Fields<&AspectRatioScaler::entries>();
}

void AspectRatioScaler::Resize() {
    const engine::Vector2 screen = The<engine::Screen>().Size();
    // The start value of best is also a limit: if no entry differs by less than 1, the scale stays
    // 1. On a 2:1 screen, a 16:9 entry differs by about 0.22 and qualifies.
    float best = 1, scale = 1;
    for (const Entry& entry : entries) {
        const float difference = std::abs(entry.Width / entry.Height - screen.x / screen.y);
        // Written as a negation so that an entry of 0 by 0, whose ratio is not a number, is
        // skipped too. On a tie the earlier entry stays.
        if (!(difference < best)) continue;
        best = difference;
        scale = entry.ScaleFactor;
    }
    GetTransform().SetLocalScale({scale, scale, scale});
}

void PivotComponent::Describe(engine::Description<PivotComponent>& d) {
    d.Base<Component>().Fields<&PivotComponent::pivotName>();
}

void PivotComponent::OnCreated() { core::PivotDatabase::UseAsPivot(GetTransform(), pivotName); }

void QuintaraButton::OnStarted() {
    if (auto* const button = Object().Get<engine::Button>())
        button->OnClick.Add(engine::Bind<&QuintaraButton::OnClick>(this));
}

void MoveUiPanelComponent::Describe(engine::Description<MoveUiPanelComponent>& d) {
    using D = MoveUiPanelComponent;
    d.Base<Component>().Fields<&D::DistanceCurve, &D::MoveUpCurve, &D::MoveUpDistance, &D::Duration>();
}

void MoveUiPanelComponent::Init(engine::Vector2 startPosition, engine::Vector2 targetPosition) {
    StartRoutine(Move(startPosition, targetPosition));
}

void MoveUiPanelComponent::Init(const engine::Transform& startPosition) { StartRoutine(MoveHereFrom(&startPosition)); }

engine::Routine MoveUiPanelComponent::MoveHereFrom(engine::Ref<const engine::Transform> start) {
    co_await engine::NextFrame();  // by then the layouts have placed both objects
    if (start) StartRoutine(Move(start->Position(), GetTransform().Position()));
}

engine::Routine MoveUiPanelComponent::Move(Vector3 start, Vector3 target) {
    const auto& clock = The<engine::Clock>();
    const double startTime = clock.GameTime();
    while (clock.GameTime() - startTime <= Duration) {
        const float t = Duration > 0 ? static_cast<float>((clock.GameTime() - startTime) / Duration) : 1;
        GetTransform().SetPosition(engine::Lerp(start, target, DistanceCurve.Evaluate(t)) +
                                   Vector3{0, MoveUpDistance * MoveUpCurve.Evaluate(t)});
        co_await engine::NextFrame();
    }
    // The last step in the loop can fall short of the end: with a Duration of 0.5 and frames at
    // 0.48 and 0.51, it had t = 0.96.
    GetTransform().SetPosition(target);
}

}
