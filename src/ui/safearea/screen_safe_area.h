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

// What a device takes away from the screen, in pixels from the lower left corner.
struct SafeAreaOverride {
    SafeAreaOverride() = default;
    SafeAreaOverride(std::string name, const engine::Rect& safeArea, EScreenEdge ignoredEdges,
                     std::vector<engine::Rect> notches);

    bool HasNotch(EScreenEdge edge) const;  // at the top or the bottom
    std::string ToString() const;

    std::string name;
    engine::Rect safeArea;
    std::vector<engine::Rect> notches;  // bands over the whole width; the upper one begins at the top and leads out
    int notchHeightTop = 0;
    int notchHeightBottom = 0;
    EScreenEdge ignoredEdges{};  // where layouts may use the whole screen all the same
};

// The part of the screen that no notch and no round corner covers: The<ScreenSafeArea>(). Measured when it is first
// asked for, and the same for everybody from then on.
class ScreenSafeArea {
public:
    ScreenSafeArea() { UpdateSafeArea(); }

    const engine::Rect& SafeArea() const { return current.safeArea; }
    EScreenEdge IgnoredEdges() const { return current.ignoredEdges; }
    const std::vector<engine::Rect>& Notches() const { return current.notches; }
    bool HasNotch() const { return !current.notches.empty(); }
    engine::Vector2 ScreenSize() const { return screenSize; }
    bool HasSafeArea() const;  // whether anything is missing

    void UpdateSafeArea();                                                    // measures again
    void UseOverride(SafeAreaOverride value) { current = std::move(value); }  // for a device that reports nonsense

    // The safe area, made smaller where it comes closer to the edges of the screen than this. Distances are counted in
    // units of a reference screen; the padding is added on devices without a notch.
    engine::Rect GetSafeAreaMinimum(const engine::Edges& minimumOffset, engine::Vector2 referenceResolution) const {
        return GetSafeAreaMinimum(SafeArea(), minimumOffset, {}, referenceResolution);
    }
    engine::Rect GetSafeAreaMinimum(const engine::Rect& safeArea, const engine::Edges& minimumOffset,
                                    const engine::Edges& notchlessPadding, engine::Vector2 referenceScreenSize) const;

    // For an element whose parent fills the screen.
    void SetAnchorsToSafeArea(engine::Transform& element) const { SetAnchorsToSafeArea(element, SafeArea()); }
    void SetAnchorsToSafeArea(engine::Transform& element, const engine::Rect& safeArea) const;

private:
    SafeAreaOverride current;
    engine::Vector2 screenSize;
};

}
