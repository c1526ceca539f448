#pragma once

#include <vector>

#include "engine/component.h"
#include "engine/ui/input/pointer.h"

namespace quintara::match {

// Explanations of the match interface.
class TooltipComponent : public engine::WithoutFields<TooltipComponent, engine::Component> {};

// Shows all tooltips below it while a finger rests on it. Meanwhile it asks for a pause, which no mode allows yet. A
// short tap shows a hint to hold the finger.
class IngameUITooltipController : public engine::Component, public engine::IPointerPress {
public:
    static void Describe(engine::Description<IngameUITooltipController>& d);
    void UserActionTooltip() { StartRoutine(ShowWhileTouched()); }
    void OnPointerDown(const engine::Pointer&) override { touchActive = true; }
    void OnPointerUp(const engine::Pointer&) override { touchActive = false; }

protected:
    void OnCreated() override;

private:
    engine::Routine ShowWhileTouched();
    void SetVisible(bool isVisible);

    engine::Ref<engine::SceneObject> tooltipClosePanel, holdHint;
    std::vector<engine::Ref<engine::SceneObject>> tooltips;
    bool touchActive = false;
};

}
