/*
 * Stores a text with its style, measures it for layouts and turns it into quads for drawing. The
 * setters end in Changed, which marks both the mesh and the layout, since a new text or style can
 * alter the size as well as the glyphs. The glyph positions in layout are updated in Fill alone,
 * so Layout asks for the mesh before it returns them.
 */
#include "engine/ui/label.h"

#include "engine/draw/font.h"
#include "engine/scene_object.h"

namespace quintara::engine {

void Label::Describe(Description<Label>& d) {
    d.Base<Graphic>()
        .Fields<&Label::text, &Label::font, &Label::size, &Label::smallestSize>()
        .Field<&Label::isBold>("bold")
        .Field<&Label::isItalic>("italic")
        .Fields<&Label::horizontal, &Label::vertical, &Label::lineSpacing>()
        .Field<&Label::doesWrap>("wraps")
        .Fields<&Label::hasTags>();
}

void Label::Changed() {
    SetDirty();
    MarkForRebuild(Object());
}

void Label::SetText(std::string value) {
    if (value == text) return;
    text = std::move(value);
    Changed();
}

TextStyle Label::Style() const {
    return {&The<Fonts>().Get(font),
            size,
            smallestSize,
            GetColor(),
            isBold,
            isItalic,
            horizontal,
            vertical,
            lineSpacing,
            doesWrap,
            hasTags};
}

void Label::SetStyle(const TextStyle& value) {
    size = value.size;
    smallestSize = value.smallestSize;
    isBold = value.isBold;
    isItalic = value.isItalic;
    horizontal = value.horizontal;
    vertical = value.vertical;
    lineSpacing = value.lineSpacing;
    doesWrap = value.doesWrap;
    hasTags = value.hasTags;
    Changed();
}

Vector2 Label::PreferredSize(float width) const { return MeasureText(text, Style(), width); }

LayoutSize Label::GetLayoutSize(int axis) const {
    // An empty text asks for 0, which counts as a specified size, unlike a negative value.
    if (text.empty()) return {0, 0};
    if (axis == 0) return {0, PreferredSize().x};
    // The height is measured at the current width because wrapping decides the number of lines.
    return {0, PreferredSize(GetTransform().Size().x).y};
}

const TextLayout& Label::Layout() {
    GetMesh();
    return layout;
}

void Label::Fill(Mesh& mesh) {
    layout.Update(text, Style(), GetTransform().LocalRect(), PixelsPerUnit());
    for (const TextLayout::Run& run : layout.Runs()) {
        // The index count is read before the quads are added, so it marks where this run begins.
        mesh.runs.push_back({static_cast<int>(mesh.indices.size()), run.page});
        for (int quad = run.firstQuad; quad < run.firstQuad + run.quadCount; ++quad) {
            // Each quad owns four consecutive vertices: quad 3 starts at vertex 12.
            const Vertex* const corners = &layout.Vertices()[static_cast<std::size_t>(quad) * 4];
            mesh.AddQuad({corners[0], corners[1], corners[2], corners[3]});
        }
    }
}

}
