#pragma once

#include "engine/ui/layout/layout.h"

namespace quintara::engine {

// Specifies the size of its object for layouts, instead of the texts and images on it. Negative values leave it to
// them.
class LayoutElement : public LayoutPart, public ILayoutElement {
public:
    static void Describe(Description<LayoutElement>& d);

    bool isIgnored = false;  // the parent's layout skips its object
    Vector2 minimum{-1, -1};
    Vector2 preferred{-1, -1};
    Vector2 flexible{-1, -1};
    int priority = 1;

    LayoutSize GetLayoutSize(int axis) const override;
    int LayoutPriority() const override { return priority; }

protected:
    std::size_t Stamp() const override;
};

enum class EFitMode { Unconstrained, Minimum, Preferred };

// Makes its object as large as its contents.
class ContentSizeFitter : public LayoutPart {
public:
    static void Describe(Description<ContentSizeFitter>& d);

    EFitMode horizontalFit = EFitMode::Unconstrained;
    EFitMode verticalFit = EFitMode::Unconstrained;

protected:
    std::size_t Stamp() const override;
    void Fit(int axis) override;
};

}
