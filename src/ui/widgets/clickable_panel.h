/*
 * Receives pointer events from the engine and hands them on as plain callbacks without the
 * pointer's data.
 */
#pragma once

#include "engine/component.h"
#include "engine/ui/input/pointer.h"

namespace quintara::ui {

// An invisible part of the screen that can be clicked.
class ClickablePanel : public engine::Component, public engine::IPointerPress, public engine::IPointerClick {
public:
    static void Describe(engine::Description<ClickablePanel>& d);

    // Each is a single callback and not a list, so assigning a new one replaces the one before.
    engine::Callback<> OnClickedEvent, OnPointerDownEvent, OnPointerUpEvent;
    bool IsPointerDown() const { return isPointerDown; }

    void OnPointerClick(const engine::Pointer&) override { OnClickedEvent(); }
    void OnPointerDown(const engine::Pointer&) override;
    void OnPointerUp(const engine::Pointer&) override;

private:
    bool isPointerDown = false;
};

}
