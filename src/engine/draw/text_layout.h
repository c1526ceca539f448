#pragma once

#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/vertex.h"

namespace quintara::engine {

class Font;
class GlyphSheet;
class Picture;
class TextFlow;

enum class EHorizontalAlignment { Left, Center, Right };
enum class EVerticalAlignment { Top, Middle, Bottom };

struct TextStyle {
    const Font* font = nullptr;  // null: "Text"
    float size = 36;
    float smallestSize = 0;  // when above 0, the text may shrink down to it to fit its area
    Color color;
    bool isBold = false;
    bool isItalic = false;
    EHorizontalAlignment horizontal = EHorizontalAlignment::Left;
    EVerticalAlignment vertical = EVerticalAlignment::Top;
    float lineSpacing = 1;
    bool doesWrap = true;
    // <color=#RRGGBB>, <color=#RRGGBBAA>, <b>, <i>, <size=48> and <size=150%>, each until </color> and so on.
    // Turn this off for texts that players have written.
    bool hasTags = true;

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// The size that a text would take up, wrapped at the width, without shrinking.
Vector2 MeasureText(std::string_view text, const TextStyle& style,
                    float width = std::numeric_limits<float>::infinity());

// A text as it is drawn: four corners for each visible glyph, in the order of reading. They are sharp when the origin
// of their space lies on a whole pixel.
class TextLayout {
public:
    struct Line {
        int firstGlyph, glyphCount;
        float x, width;
        float baseline, ascent, descent;
    };
    struct Glyph {
        int offset;  // of its first byte in the text
        int line;
        int quad;  // index of its quad, -1 for a blank
        float x, width;
    };
    struct Run {  // consecutive quads with the same picture
        const Picture* page;
        int firstQuad, quadCount;
    };

    // Lays out the text again if an argument has changed since the last call. Returns whether one has.
    bool Update(std::string_view text, const TextStyle& style, const Rect& area, float pixelsPerUnit);

    float FontSize() const { return fontSize; }
    const std::vector<Line>& Lines() const { return lines; }
    const std::vector<Glyph>& Glyphs() const { return glyphs; }
    const std::vector<Vertex>& Vertices() const { return vertices; }
    const std::vector<Run>& Runs() const { return runs; }

private:
    void AddGlyphs(const TextFlow& flow, int first, int end);

    std::string text;
    TextStyle style;
    Rect area;
    float pixelsPerUnit = 0;

    float fontSize = 0;
    std::vector<Line> lines;
    std::vector<Glyph> glyphs;
    std::vector<Vertex> vertices;
    std::vector<Run> runs;
    std::vector<std::shared_ptr<GlyphSheet>> sheets;  // they own the pages
};

}
