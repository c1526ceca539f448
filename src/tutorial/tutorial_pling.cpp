/*
 * Flashes a shape over a part of the screen. The step finds its target and sends the target's
 * screen rectangle through ShowPlingSignal; an enabled controller receives it, converts it to its
 * own coordinates and shows a scaled copy of the matching template. The signal is the only link
 * between them, so without an enabled controller the step still completes, but nothing appears.
 */
#include "tutorial/tutorial_pling.h"

#include <algorithm>

#include "core/messaging/global_context.h"

namespace quintara::tutorial {

using core::GlobalContext::GetSignal;
using engine::Vector2;

TutorialPlingData TutorialPlingData::Create(EPlingShapes shape, EPlingScalingModes scalingMode,
                                            const engine::Transform& target) {
    // The rectangle is measured once, here, so a flash does not follow a target that moves later.
    return {shape, scalingMode, ScreenRect(target.Object())};
}

void TutorialPlingController::Describe(engine::Description<TutorialPlingController>& d) {
    using D = TutorialPlingController;
    d.Base<Component>().Fields<&D::circlePlingTemplate, &D::rectPlingTemplate>();
}

void TutorialPlingController::OnEnabled() {
    GetSignal<ShowPlingSignal>().AddListener(engine::Bind<&TutorialPlingController::ShowPling>(this));
}

void TutorialPlingController::OnDisabled() {
    GetSignal<ShowPlingSignal>().RemoveListener(engine::Bind<&TutorialPlingController::ShowPling>(this));
}

void TutorialPlingController::ShowPling(const TutorialPlingData& data) {
    const engine::Rect area = ToLocal(GetTransform(), data.area);
    const auto& original = data.shape == EPlingShapes::Circle ? *circlePlingTemplate : *rectPlingTemplate;
    engine::Transform& pling = engine::Instantiate(original, &Object());
    pling.SetLocalPosition(area.Center());
    pling.SetSize(original.Size() * GetScale(original.Size(), area.Size(), data.scalingMode));
    // The copy comes from an inactive template, and is activated only once its position and size
    // are set.
    pling.Object().SetActive(true);
}

// Returns factors for the original size, which must not be zero on either axis. For an original of
// 100 x 100 and a target of 300 x 50 the ratios are 3 and 0.5: Max gives 300 x 300, Min gives 50 x
// 50 and Separated gives 300 x 50.
Vector2 TutorialPlingController::GetScale(Vector2 originalSize, Vector2 targetSize, EPlingScalingModes scalingMode) {
    const float x = targetSize.x / originalSize.x, y = targetSize.y / originalSize.y;
    switch (scalingMode) {
        case EPlingScalingModes::Max:
            return {std::max(x, y), std::max(x, y)};
        case EPlingScalingModes::Min:
            return {std::min(x, y), std::min(x, y)};
        case EPlingScalingModes::Separated:
            return {x, y};
    }
    return {1, 1};
}

engine::Routine PlingTutorialStep::Execute(TutorialController&) {
    co_await engine::EndOfFrame();  // a list that scrolls to the target takes its last step after the routines
    if (const engine::SceneObject* const found = target.Find()) {
        GetSignal<ShowPlingSignal>().Dispatch(TutorialPlingData::Create(shape, scalingMode, found->GetTransform()));
    }
    co_return;
}

}
