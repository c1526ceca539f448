#pragma once

#include <array>

#include "ui/lists/dynamic_list.h"

namespace quintara::ui {

// Makes the cells that are about to come into view a little earlier, the more so the faster the list scrolls.
class DynamicListPreload : public AWidget {
public:
    static void Describe(engine::Description<DynamicListPreload>& d);

protected:
    void InitializeWidget() override;
    void DestroyWidget() override;

private:
    void OnScrolled(engine::Vector2);
    int Extra(int axis) const;

    std::array<int, 2> maxPreloadSize{600, 600};  // in units of the layout
    float preloadVelocityFactor = 0.1f;           // units for each unit per second
    engine::Ref<toolbox::DynamicLayout> layout;
    engine::Ref<DynamicListScroller> scroller;
    engine::Edges cull;  // how far the layout looks beyond its viewport at rest
};

}
