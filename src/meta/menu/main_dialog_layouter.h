#pragma once

#include "engine/component.h"
#include "engine/transform.h"
#include "engine/ui/layout/layout_groups.h"

namespace quintara::meta {

// Fits the main dialog to the device. The content fills the safe area below the top container.
class MainDialogLayouter : public engine::Component {
public:
    static void Describe(engine::Description<MainDialogLayouter>& d);
    void RebuildLayout();

protected:
    void OnCreated() override { RebuildLayout(); }

private:
    engine::Ref<engine::Transform> safeAreaContainer;
    engine::Vector2 referenceScreenSize{1080, 1920};
    engine::Edges safeAreaMinimum;
    engine::Ref<engine::Transform> topContainer, contentContainer;
    engine::Ref<engine::Transform> unsafeBottomContainer;  // covers the strip below the safe area
};

}
