#pragma once

#include <array>

#include "ui/lists/dynamic_list.h"

namespace quintara::ui {

// Creates cells shortly before they become visible. The faster the list scrolls, the earlier it does so.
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
    float preloadVelocityFactor = 0.1f;           // extra distance per speed of the list, in seconds
    engine::Ref<toolbox::DynamicLayout> layout;
    engine::Ref<DynamicListScroller> scroller;
    engine::Edges cull;  // the layout's own cull tolerance
};

}
