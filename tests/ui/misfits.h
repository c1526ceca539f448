#pragma once

#include <algorithm>
#include <cctype>
#include <cmath>
#include <string>
#include <vector>

#include "engine/text.h"
#include "engine/ui/input/button.h"
#include "engine/ui/input/scroll_view.h"
#include "engine/ui/label.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"

namespace quintara::ui {

namespace fit {

using engine::Label;
using engine::PlacedGraphic;
using engine::Rect;
using engine::Vector2;

struct Extent {
    Vector2 low, high;
};

// Lines are higher than their letters, so a quarter of the font size does not count above and below.
inline Extent ExtentOf(const engine::TextLayout& layout) {
    const auto& first = layout.Lines().front();
    const auto& last = layout.Lines().back();
    const float air = layout.FontSize() / 4;
    Extent extent{{first.x, last.baseline - std::abs(last.descent) + air},
                  {first.x, first.baseline + first.ascent - air}};
    for (const auto& line : layout.Lines()) {
        extent.low.x = std::min(extent.low.x, line.x);
        extent.high.x = std::max(extent.high.x, line.x + line.width);
    }
    return extent;
}

inline bool Holds(const Rect& area, Vector2 point) {
    constexpr float rounding = 1.5f;
    return point.x >= area.x - rounding && point.x <= area.x + area.width + rounding && point.y >= area.y - rounding &&
           point.y <= area.y + area.height + rounding;
}

inline bool BreaksAWord(Label& label) {
    const auto isLetterAt = [&](int offset) {
        const auto byte = static_cast<unsigned char>(label.Text()[static_cast<std::size_t>(offset)]);
        return std::isalnum(byte) || byte == 0xC3;  // which begins the accented Latin letters
    };
    const auto& glyphs = label.Layout().Glyphs();
    return glyphs.end() != std::ranges::adjacent_find(glyphs, [&](const auto& before, const auto& after) {
               const bool areNeighbours = after.offset - before.offset == (label.Text()[before.offset] & 0x80 ? 2 : 1);
               return before.line != after.line && areNeighbours && isLetterAt(before.offset) &&
                      isLetterAt(after.offset);
           });
}

inline bool IsReachable(const PlacedGraphic& placed, Vector2 local) {
    if (placed.isMasked && placed.graphic->Object().GetAbove<engine::ScrollView>()) return true;
    return Holds(engine::The<engine::Screen>().SafeArea(), placed.ToScreen(local));
}

// Null when it fits.
inline const char* MisfitOfText(const PlacedGraphic& placed, Label& label) {
    if (label.Text().empty() || label.Layout().Lines().empty()) return nullptr;
    const auto [low, high] = ExtentOf(label.Layout());
    const Rect place = label.GetTransform().LocalRect();
    if (!Holds(place, low) || !Holds(place, high)) return "is larger than its rectangle";
    if (BreaksAWord(label)) return "is broken inside a word";
    return IsReachable(placed, low) && IsReachable(placed, high) ? nullptr : "leaves the safe area";
}

// A scroll view gets a drag only where the finger meets a touch target, so it needs one that fills its viewport.
inline bool TakesDragsEverywhere(const engine::ScrollView& scrollView) {
    const auto* const background = scrollView.Viewport().Object().Get<engine::Graphic>();
    return background && background->IsTouchTarget();
}

}

// What can be seen below the object and does not fit, a line for each: a text that leaves its rectangle or is broken
// inside a word, a text or a control outside the safe area that no scroll view can bring into it, and a scroll view
// that ignores a finger between its controls.
inline std::vector<std::string> FindMisfits(const engine::SceneObject& view) {
    using namespace fit;
    std::vector<std::string> misfits;
    for (const PlacedGraphic& placed : engine::The<engine::Stage>().Survey()) {
        const engine::SceneObject& object = placed.graphic->Object();
        if (placed.alpha <= 0 || !object.IsBelow(view)) continue;
        if (auto* const label = dynamic_cast<Label*>(placed.graphic)) {
            const char* const misfit = MisfitOfText(placed, *label);
            if (misfit) misfits.push_back(engine::Format("{0}: '{1}' {2}", object.Path(), label->Text(), misfit));
        } else if (object.Get<engine::Selectable>()) {
            const Rect area = object.GetTransform().LocalRect();
            const Vector2 middle{area.x + area.width / 2, area.y + area.height / 2};
            if (!IsReachable(placed, middle)) misfits.push_back(object.Path() + ": lies outside the safe area");
        }
    }
    for (const auto* scrollView : view.GetAllBelow<engine::ScrollView>(false)) {
        if (!TakesDragsEverywhere(*scrollView)) misfits.push_back(scrollView->Object().Path() + ": cannot be dragged");
    }
    return misfits;
}

}
