#pragma once

#include <set>

#include "engine/life.h"

namespace quintara::core {

// A flag that differs from its default while at least one anchor is added. An anchor that is destroyed without being
// removed counts for ever. An owner that needs several anchors keeps an engine::Living for each.
class AnchoredBool {
public:
    explicit AnchoredBool(bool defaultValue) : defaultValue(defaultValue) {}

    // Return whether the anchor was added, or removed.
    bool AddAnchor(const engine::Living& anchor) { return anchors.insert(anchor.GetLife()).second; }
    bool RemoveAnchor(const engine::Living& anchor) { return anchors.erase(anchor.GetLife()) > 0; }
    bool SetValue(const engine::Living& anchor, bool isTrue) {
        return isTrue == defaultValue ? RemoveAnchor(anchor) : AddAnchor(anchor);
    }
    void Reset() { anchors.clear(); }

    bool IsTrue() const { return defaultValue == anchors.empty(); }
    operator bool() const { return IsTrue(); }
    bool DefaultValue() const { return defaultValue; }
    int AnchorCount() const { return static_cast<int>(anchors.size()); }

private:
    bool defaultValue;
    std::set<engine::LifeToken> anchors;
};

}
