#pragma once

#include "engine/signal.h"
#include "tutorial/target_context_panel.h"
#include "tutorial/tutorial_step.h"

namespace quintara::tutorial {

enum class EPlingShapes { Circle, Rectangle };
enum class EPlingScalingModes { Max, Min, Separated };  // covers the target; fits inside of it; stretches to its size

// A short flash that draws the eye to a part of the screen.
struct TutorialPlingData {
    static TutorialPlingData Create(EPlingShapes shape, EPlingScalingModes scalingMode,
                                    const engine::Transform& target);

    EPlingShapes shape;
    EPlingScalingModes scalingMode;
    engine::Rect area;  // on the screen, in pixels
};

class ShowPlingSignal : public engine::Signal<const TutorialPlingData&> {};

// Shows the flashes and removes them when they have finished.
class TutorialPlingController : public engine::Component {
public:
    static void Describe(engine::Description<TutorialPlingController>& d);
    static engine::Vector2 GetScale(engine::Vector2 originalSize, engine::Vector2 targetSize,
                                    EPlingScalingModes scalingMode);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ShowPling(const TutorialPlingData& data);

    engine::Ref<engine::Transform> circlePlingTemplate,
        rectPlingTemplate;  // inactive; the copies become their siblings
};

// Looks up the target when the step runs. If there is none, there is no flash.
class PlingTutorialStep : public ITutorialStep {
public:
    PlingTutorialStep(EPlingShapes shape, EPlingScalingModes scalingMode, TutorialTarget target)
        : shape(shape),
          scalingMode(scalingMode),
          target(std::move(target)) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    EPlingShapes shape;
    EPlingScalingModes scalingMode;
    TutorialTarget target;
};

}
