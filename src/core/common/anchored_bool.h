#pragma once

#include <set>

#include "engine/life.h"

namespace quintara::core {

// A flag that any number of owners hold away from its default. An owner that is destroyed without a release holds it
// for good. An owner that needs several holds keeps an engine::Living for each.
class AnchoredBool {
public:
    explicit AnchoredBool(bool defaultValue) : defaultValue(defaultValue) {}

    // These tell whether the anchor was not there, or was there, before.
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
