#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/layout_groups.h"

namespace quintara::toolbox {

// Keeps a layout group disabled until a new layout is requested, so that its children can move freely.
class UILayouter : public engine::Component {
public:
    static void Describe(engine::Description<UILayouter>& d);

    void EnableAutoLayouting() { SetAutoLayouting(true); }
    void DisableAutoLayouting() { SetAutoLayouting(false); }
    void RebuildLayout();  // updates the layout at once, even while the group is disabled
    void Relayout() { RebuildLayout(); }

protected:
    void OnCreated() override { SetAutoLayouting(autoLayouting); }

private:
    void SetAutoLayouting(bool value);

    bool autoLayouting = false;
    engine::Ref<engine::LayoutGroup> layoutGroup;
    engine::Ref<engine::ContentSizeFitter> contentSizeFitter;  // optional
};

// Hidden groups take no touches. Null is ignored.
void SetVisible(engine::CanvasGroup* canvasGroup, bool isVisible);

}
