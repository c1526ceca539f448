#pragma once

#include <string>

#include "engine/draw/text_layout.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout/layout.h"

namespace quintara::engine {

// A text in its rectangle.
class Label : public Graphic, public ILayoutElement {
public:
    static void Describe(Description<Label>& d);

    const std::string& Text() const { return text; }
    void SetText(std::string value);

    // Everything but the colour, which is the graphic's, and the font, which goes by its name: "Text" or "Heading".
    TextStyle Style() const;
    void SetStyle(const TextStyle& value);

    Vector2 PreferredSize(float width = std::numeric_limits<float>::infinity()) const;
    LayoutSize GetLayoutSize(int axis) const override;

    const TextLayout& Layout();  // where its lines and glyphs are

protected:
    void Fill(Mesh& mesh) override;
    bool IsOutdated() override { return HasNewSize(); }
    bool IsText() const override { return true; }

private:
    void Changed();

    std::string text;
    std::string font = "Text";
    float size = 36;
    float smallestSize = 0;
    bool isBold = false;
    bool isItalic = false;
    EHorizontalAlignment horizontal = EHorizontalAlignment::Center;
    EVerticalAlignment vertical = EVerticalAlignment::Middle;
    float lineSpacing = 1;
    bool doesWrap = true;
    bool hasTags = true;

    TextLayout layout;
};

}
