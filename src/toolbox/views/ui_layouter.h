#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/layout_groups.h"

namespace quintara::toolbox {

// Keeps a layout group switched off until a new layout is wanted, so that its children can move freely.
class UILayouter : public engine::Component {
public:
    static void Describe(engine::Description<UILayouter>& d);

    void EnableAutoLayouting() { SetAutoLayouting(true); }
    void DisableAutoLayouting() { SetAutoLayouting(false); }
    void RebuildLayout();  // at once, also while it is off
    void Relayout() { RebuildLayout(); }

protected:
    void OnCreated() override { SetAutoLayouting(autoLayouting); }

private:
    void SetAutoLayouting(bool value);

    bool autoLayouting = false;
    engine::Ref<engine::LayoutGroup> layoutGroup;
    engine::Ref<engine::ContentSizeFitter> contentSizeFitter;  // may be missing
};

// Hidden groups take no touches. Null is fine.
void SetVisible(engine::CanvasGroup* canvasGroup, bool isVisible);

}
