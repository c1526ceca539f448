#pragma once

#include "engine/component.h"

namespace quintara::ui {

// Scales the target down if this object's rectangle is too low for it.
class ShrinkToHeight : public engine::Component, public engine::IRectListener {
public:
    static void Describe(engine::Description<ShrinkToHeight>& d);
    void OnRectChanged() override;

private:
    engine::Ref<engine::Transform> target;
    float fullHeight = 0;  // the height from which on the target has its full size
};

}
