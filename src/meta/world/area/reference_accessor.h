#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "engine/life.h"

namespace quintara::meta {

// Gives access to the widget of a marker, even while the marker is out of view. The first GetAccess creates the widget,
// and it can return to its pool when the last anchor has released it. A destroyed anchor counts as released.
//
//     if (MapStageWidget* widget = stage->widgetAccessor.GetAccess(*this)) widget->PlayUnlockAnimation();
//     stage->widgetAccessor.ReleaseAccess(*this);
template<class T> class ReferenceAccessor {
public:
    ReferenceAccessor() = default;  // for a marker without a widget: GetAccess returns null
    ReferenceAccessor(std::function<T*()> widgetGetter, std::function<void()> releaseDelegate)
        : widgetGetter(std::move(widgetGetter)),
          releaseDelegate(std::move(releaseDelegate)) {}

    // Repeated calls with the same anchor need only one ReleaseAccess.
    T* GetAccess(const engine::Living& anchor) {
        if (!widgetGetter) return nullptr;
        if (std::ranges::find(anchors, anchor.GetLife()) == anchors.end()) anchors.push_back(anchor.GetLife());
        return widgetGetter();
    }
    void ReleaseAccess(const engine::Living& anchor) {
        if (std::erase(anchors, anchor.GetLife()) > 0 && !IsReferenced()) releaseDelegate();
    }
    bool IsReferenced() const {
        return std::ranges::any_of(anchors, [](const engine::LifeToken& anchor) { return anchor->IsAlive(); });
    }

private:
    std::function<T*()> widgetGetter;
    std::function<void()> releaseDelegate;
    std::vector<engine::LifeToken> anchors;
};

}
