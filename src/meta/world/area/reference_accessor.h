#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "engine/life.h"

namespace quintara::meta {

// Reaches the widget of a marker, also while the marker is out of view: the widget is made for the first anchor that
// asks, and may go back to its pool when the last one has let go. An anchor that has ended holds nothing.
//
//     if (MapStageWidget* widget = stage->widgetAccessor.GetAccess(*this)) widget->PlayUnlockAnimation();
//     stage->widgetAccessor.ReleaseAccess(*this);
template<class T> class ReferenceAccessor {
public:
    ReferenceAccessor() = default;  // of a marker that has no widget: GetAccess gives null
    ReferenceAccessor(std::function<T*()> widgetGetter, std::function<void()> releaseDelegate)
        : widgetGetter(std::move(widgetGetter)),
          releaseDelegate(std::move(releaseDelegate)) {}

    // Each anchor counts once.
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
