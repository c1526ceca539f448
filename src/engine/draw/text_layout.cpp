/*
 * Places a text inside an area and makes the quads for its glyphs. `Update` picks a font size, has
 * a `TextFlow` break the lines at it, aligns each line and passes it to `AddGlyphs`, which moves a
 * pen along it. The flow measures in shares of the font size, so its values are multiplied by the
 * size here. The sheets are kept as long as the layout, because its runs point to their pages.
 */
#include "engine/draw/text_layout.h"

#include <cmath>
#include <utility>

#include "engine/draw/text_flow.h"

namespace quintara::engine {

namespace {

// The largest font size at which the text fits into the area without splitting a word.
float FittingSize(TextFlow& flow, const TextStyle& style, Vector2 area) {
    constexpr float step = 0.5f;  // coarse, so that texts share the glyphs of a few sizes
    const auto fits = [&](float size) {
        flow.Break(area.x / size);
        const Vector2 taken = flow.Size() * size;
        return !flow.HasCutWords() && taken.x <= area.x + 0.01f && taken.y <= area.y + 0.01f;
    };
    // Returns early if shrinking is turned off or not needed. The flow may not have been broken at
    // all by then.
    if (style.smallestSize <= 0 || style.smallestSize >= style.size || fits(style.size)) return style.size;
    // `high` stands for a size that is too large and `low` for the best so far. From 20 to 36
    // there are 32 steps, and the first try is 28. The smallest size is never tried: it is the
    // result when nothing larger fits, even if the text overflows.
    int low = 0, high = static_cast<int>(std::ceil((style.size - style.smallestSize) / step));
    while (high - low > 1) {
        const int middle = (low + high) / 2;
        (fits(style.smallestSize + middle * step) ? low : high) = middle;
    }
    return style.smallestSize + low * step;
}

}

Vector2 MeasureText(std::string_view text, const TextStyle& style, float width) {
    TextFlow flow(text, style);
    // An infinite width stays infinite after the division, so only newlines break the text then.
    flow.Break(width / style.size);
    return flow.Size() * style.size;
}

bool TextLayout::Update(std::string_view newText, const TextStyle& newStyle, const Rect& newArea,
                        float newPixelsPerUnit) {
    if (text == newText && style == newStyle && area == newArea && pixelsPerUnit == newPixelsPerUnit) return false;
    text = newText;
    style = newStyle;
    area = newArea;
    pixelsPerUnit = newPixelsPerUnit;

    TextFlow flow(text, style);
    fontSize = FittingSize(flow, style, area.Size());
    // The search leaves the lines of the last size that it tried, which need not be the chosen
    // one.
    flow.Break(area.width / fontSize);

    lines.clear();
    glyphs.clear();
    vertices.clear();
    runs.clear();
    const auto before = std::exchange(sheets, {});  // kept until the end, because most of the sheets are used again

    const Typeface& face = flow.Face();
    // Negative if the text is too high. It then sticks out at the bottom, on both sides or at the
    // top, depending on the alignment.
    const float spare = area.height - flow.Size().y * fontSize;
    float baseline = area.y + area.height;
    if (style.vertical == EVerticalAlignment::Middle) baseline -= spare / 2;
    if (style.vertical == EVerticalAlignment::Bottom) baseline -= spare;
    for (const TextFlow::Line& line : flow.Lines()) {
        const float size = line.scale * fontSize, width = line.width * fontSize;
        baseline -= lines.empty() ? face.Ascent() * size : face.LineHeight() * size * style.lineSpacing;
        float x = area.x;
        if (style.horizontal == EHorizontalAlignment::Center) x += (area.width - width) / 2;
        if (style.horizontal == EHorizontalAlignment::Right) x += area.width - width;
        // The line must be added before its glyphs, because `AddGlyphs` reads the last one. Blanks
        // get glyphs too, so the count equals the number of characters.
        lines.push_back({static_cast<int>(glyphs.size()), line.end - line.first, x, width, baseline,
                         face.Ascent() * size, face.Descent() * size});
        AddGlyphs(flow, line.first, line.end);
    }
    return true;
}

// Adds the glyphs of these characters to the last line.
void TextLayout::AddGlyphs(const TextFlow& flow, int first, int end) {
    const int line = static_cast<int>(lines.size()) - 1;
    // Only the pen is rounded to whole pixels: at 2 pixels per unit, a baseline of 10.3 puts it at
    // 10.5. The line keeps the exact value, so rounding does not add up over the lines.
    Vector2 pen{lines.back().x, std::round(lines.back().baseline * pixelsPerUnit) / pixelsPerUnit};
    const TextFlow::Character* last = nullptr;
    for (int i = first; i < end; ++i) {
        const TextFlow::Character& c = flow.Characters()[i];
        // `last` is null at the start of each line, so a sheet is there before `sheets.back()` is
        // used.
        if (!last || last->face != c.face || last->scale != c.scale) {
            sheets.push_back(c.face->Sheet(fontSize * c.scale * pixelsPerUnit));
        }
        // Skipped for the first character, as in `TextFlow::Break`, so that the line gets the
        // width measured there. Kerning and advance already contain the character's scale, unlike
        // the area of the image below.
        if (last) pen.x += c.kerning * fontSize;
        last = &c;
        glyphs.push_back({c.offset, line, -1, pen.x, c.advance * fontSize});
        const GlyphImage& image = sheets.back()->Get(c.code);
        if (image.page) {
            const int quad = glyphs.back().quad = static_cast<int>(vertices.size()) / 4;
            // Blanks do not end a run, but returning to an earlier page starts a new one, which
            // keeps the quads in reading order.
            if (runs.empty() || runs.back().page != image.page) runs.push_back({image.page, quad, 0});
            ++runs.back().quadCount;
            const Vector2 low = pen + image.area.Min() * (fontSize * c.scale), uvLow = image.uv.Min();
            const Vector2 high = pen + image.area.Max() * (fontSize * c.scale), uvHigh = image.uv.Max();
            // The corners go around the quad from the lower left one: up, right and down.
            vertices.push_back({low, c.color, uvLow});
            vertices.push_back({{low.x, high.y}, c.color, {uvLow.x, uvHigh.y}});
            vertices.push_back({high, c.color, uvHigh});
            vertices.push_back({{high.x, low.y}, c.color, {uvHigh.x, uvLow.y}});
        }
        pen.x += c.advance * fontSize;
    }
}

}
