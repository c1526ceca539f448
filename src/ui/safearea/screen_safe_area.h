#pragma once

#include <string>
#include <vector>

#include "engine/ui/layout/layout_groups.h"

namespace quintara::ui {

enum class EScreenEdge { Top = 1, Bottom = 2, Left = 4, Right = 8 };

constexpr EScreenEdge operator|(EScreenEdge a, EScreenEdge b) {
    return static_cast<EScreenEdge>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Has(EScreenEdge target, EScreenEdge edge) {
    return (static_cast<int>(target) & static_cast<int>(edge)) != 0;
}

// The parts of the screen that cannot be used on a device, in pixels from the lower left corner.
struct SafeAreaOverride {
    SafeAreaOverride() = default;
    SafeAreaOverride(std::string name, const engine::Rect& safeArea, EScreenEdge ignoredEdges,
                     std::vector<engine::Rect> notches);

    bool HasNotch(EScreenEdge edge) const;  // only for the top and the bottom edge
    std::string ToString() const;

    std::string name;
    engine::Rect safeArea;
    // Bands over the whole width; the upper one starts at the top edge and extends beyond the screen.
    std::vector<engine::Rect> notches;
    int notchHeightTop = 0;
    int notchHeightBottom = 0;
    EScreenEdge ignoredEdges{};  // edges at which layouts may use the whole screen anyway
};

// The part of the screen without notches and round corners. Use The<ScreenSafeArea>(). It is measured once, when it is
// first used.
class ScreenSafeArea {
public:
    ScreenSafeArea() { UpdateSafeArea(); }

    const engine::Rect& SafeArea() const { return current.safeArea; }
    EScreenEdge IgnoredEdges() const { return current.ignoredEdges; }
    const std::vector<engine::Rect>& Notches() const { return current.notches; }
    bool HasNotch() const { return !current.notches.empty(); }
    engine::Vector2 ScreenSize() const { return screenSize; }
    bool HasSafeArea() const;  // whether it is smaller than the screen

    void UpdateSafeArea();  // measures again
    // For devices that report a wrong safe area.
    void UseOverride(SafeAreaOverride value) { current = std::move(value); }

    // Returns the safe area with at least this distance from the edges of the screen. Distances are in units of a
    // reference screen. `notchlessPadding` is added on devices without a notch.
    engine::Rect GetSafeAreaMinimum(const engine::Edges& minimumOffset, engine::Vector2 referenceResolution) const {
        return GetSafeAreaMinimum(SafeArea(), minimumOffset, {}, referenceResolution);
    }
    engine::Rect GetSafeAreaMinimum(const engine::Rect& safeArea, const engine::Edges& minimumOffset,
                                    const engine::Edges& notchlessPadding, engine::Vector2 referenceScreenSize) const;

    // The parent of the element must fill the screen.
    void SetAnchorsToSafeArea(engine::Transform& element) const { SetAnchorsToSafeArea(element, SafeArea()); }
    void SetAnchorsToSafeArea(engine::Transform& element, const engine::Rect& safeArea) const;

private:
    SafeAreaOverride current;
    engine::Vector2 screenSize;
};

}
