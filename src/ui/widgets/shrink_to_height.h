#pragma once

#include "engine/component.h"

namespace quintara::ui {

// Scales an object down when the rectangle in which it stands is too low for it.
class ShrinkToHeight : public engine::Component, public engine::IRectListener {
public:
    static void Describe(engine::Description<ShrinkToHeight>& d);
    void OnRectChanged() override;

private:
    engine::Ref<engine::Transform> target;
    float fullHeight = 0;  // from which on the target has its full size
};

}
