/*
 * Checks how text is broken into lines, sized, coloured and turned into quads. Most tests pass a
 * text, a style and an area to one layout and then read its lines, glyphs or vertices, which
 * describe the latest update. Widths are mostly derived from measured text or the font size, so
 * that the expectations don't depend on exact glyph widths. The last test also draws the vertices
 * and examines the pixels.
 */
#include "engine/draw/text_layout.h"

#include <gmock/gmock.h>

#include "engine/draw/font.h"
#include "engine/draw/painter.h"
#include "engine/world.h"

namespace quintara::engine {
namespace {

using testing::ElementsAre;

class TextLayoutTest : public testing::Test {
protected:
    // Rebuilds each line from its glyphs, whose offsets point into the source text. One byte is
    // taken per glyph, so this works for ASCII texts only.
    std::vector<std::string> Lines(const std::string& text, float width, TextStyle style = {}) {
        layout.Update(text, style, {0, 0, width, 500}, 1);
        std::vector<std::string> lines;
        for (const auto& line : layout.Lines()) {
            std::string& shown = lines.emplace_back();
            for (int i = 0; i < line.glyphCount; ++i) shown += text[layout.Glyphs()[line.firstGlyph + i].offset];
        }
        return lines;
    }

    World world;
    // This refers to the world, so it must be declared after it: it is then built later and
    // destroyed earlier.
    World::Use use{world};
    TextLayout layout;
};

TEST_F(TextLayoutTest, WrapsAtBlanksAndHyphensAndCutsOnlyWhatIsTooLong) {
    const float word = MeasureText("wwww", {}).x;
    EXPECT_THAT(Lines("wwww wwww wwww", word * 2.2f), ElementsAre("wwww wwww ", "wwww"));
    // The area is exactly one word wide, yet the three blanks stay on the first line: blanks at
    // the end of a line may reach beyond the width.
    EXPECT_THAT(Lines("wwww   wwww", word), ElementsAre("wwww   ", "wwww"));
    EXPECT_THAT(Lines("wwww-wwww", word * 1.5f), ElementsAre("wwww-", "wwww"));
    // Eight letters don't fit into 1.1 times the width of four, so the word is cut, but only after
    // it has moved to a line of its own.
    EXPECT_THAT(Lines("ww wwwwwwww", word * 1.1f), ElementsAre("ww ", "wwww", "wwww"));
    EXPECT_THAT(Lines("ww\n\nww\n", word), ElementsAre("ww", "", "ww", ""));
    EXPECT_THAT(Lines("wwww wwww", word, {.doesWrap = false}), ElementsAre("wwww wwww"));
    EXPECT_THAT(Lines("", word), ElementsAre(""));
    // Even with no width each line takes one glyph, so the layout still comes to an end.
    EXPECT_THAT(Lines("ww", 0), ElementsAre("w", "w"));
}

TEST_F(TextLayoutTest, FitsIntoItsPreferredSize) {
    const std::string text = "Fire & Ice: <b>VICTORY</b> To-night, <size=50%>players</size>\nAVATAR";
    for (const float size : {9.0f, 17.3f, 36.0f, 111.0f}) {
        const TextStyle style{.size = size, .smallestSize = 1};
        for (const float width : {size * 6, size * 11, 10000.0f}) {
            const Vector2 wanted = MeasureText(text, style, width);
            // The measured size must be enough to keep the font size. As the style permits
            // shrinking down to 1, an area that is slightly too small would show up as a smaller
            // size.
            layout.Update(text, style, {0, 0, std::max(width, wanted.x), wanted.y}, 1);
            EXPECT_EQ(layout.FontSize(), size);
            const std::size_t lines = layout.Lines().size();
            // Now the area is exactly as wide as the text was measured. A rounding error here
            // would push a word onto another line or shrink the font.
            layout.Update(text, style, {0, 0, wanted.x, wanted.y}, 1);
            EXPECT_EQ(layout.Lines().size(), lines) << size << " in " << width;
            EXPECT_EQ(layout.FontSize(), size) << "in " << width;
        }
    }
}

TEST_F(TextLayoutTest, ShrinksUntilAllWordsFitWhole) {
    // The area doesn't start at zero, so the checks below also notice a layout that forgets its
    // origin. Its right edge is 10 + 150 = 160.
    const Rect area{10, 20, 150, 40};
    const TextStyle style{.size = 60, .smallestSize = 8};
    layout.Update("Two lightningbolts", style, area, 1);
    EXPECT_GT(layout.FontSize(), 8);
    EXPECT_LT(layout.FontSize(), 60);
    for (const auto& line : layout.Lines()) {
        EXPECT_LE(line.x + line.width, area.x + area.width + 0.1f);
        EXPECT_GE(line.baseline - line.descent, area.y - 0.1f);
    }
    // So many letters don't fit at size 8 either, so the size stops at the smallest one allowed.
    layout.Update(std::string(5000, 'w'), style, area, 1);
    EXPECT_EQ(layout.FontSize(), 8);
}

TEST_F(TextLayoutTest, ObeysTagsInAuthoredTextsOnly) {
    const Color red{1, 0, 0, 1}, faintBlue{0, 0, 1, 128 / 255.0f};
    const auto colors = [&](const std::string& text, TextStyle style = {}) {
        layout.Update(text, style, {0, 0, 1000, 100}, 1);
        std::vector<Color> found;
        // Each visible glyph has four vertices, so every fourth one gives one colour per glyph.
        for (std::size_t i = 0; i < layout.Vertices().size(); i += 4) found.push_back(layout.Vertices()[i].color);
        return found;
    };
    const Color white;
    // A closing tag returns to the colour outside it: d is red again after the blue c, and e is
    // white. The last two hex digits are the alpha, 0x80 = 128 of 255.
    EXPECT_THAT(colors("a<color=#ff0000>b<color=#0000FF80>c</color>d</color>e"),
                ElementsAre(white, red, faintBlue, red, white));
    EXPECT_THAT(colors("<color=#ff0000>a", {.color = {1, 1, 1, 0.5f}}), ElementsAre(red.WithAlpha(0.5f)));
    // Closing tags with no partner vanish as well, which leaves only the quad of the letter.
    EXPECT_EQ(colors("<b><i>a</i></b></b></color></size>").size(), 1u);
    EXPECT_EQ(colors("<b>a</b>", {.hasTags = false}).size(), 8u);
    // None of these is a valid tag, so they appear literally. They contain no blanks, so the
    // number of quads equals the number of characters.
    for (const std::string text : {"<color=#12345>", "<color=#gg0000>", "<color=#-10000>", "<size=0>", "<size=x>",
                                   "<size=>", "<sprite>", "a<b", "<<", "1<2>3"}) {
        EXPECT_EQ(colors(text).size(), text.size()) << text;
    }
    layout.Update("a<size=72>a</size><size=200%>a</size>", {}, {0, 0, 1000, 100}, 1);
    const auto& glyphs = layout.Glyphs();
    // Tags have no glyphs, so index 1 is the second letter. That 72 and 200% both double the width
    // means that the default size is 36.
    EXPECT_FLOAT_EQ(glyphs[1].width, glyphs[0].width * 2);
    EXPECT_FLOAT_EQ(glyphs[2].width, glyphs[0].width * 2);
}

TEST_F(TextLayoutTest, TakesMissingGlyphsFromOtherFonts) {
    for (const char* name : {"Heading", "Text", "Unheard of"}) {
        const Font& font = The<Fonts>().Get(name);
        for (const char32_t c : std::u32string_view(U"Aż€Жλ\n"))
            EXPECT_TRUE(font.HasGlyph(c)) << name << " " << static_cast<int>(c);
        EXPECT_FALSE(font.HasGlyph(0xe123)) << name;
    }
    EXPECT_NE(&The<Fonts>().Get("Heading"), &The<Fonts>().Get("Text"));
    layout.Update("\xff\xc3 \xf0\x9f a\xe2", {.hasTags = false}, {0, 0, 1000, 100}, 1);  // invalid UTF-8
    EXPECT_FALSE(layout.Vertices().empty());
    layout.Update("a\t\r\u200b\ufe0f \u00a0", {}, {0, 0, 1000, 100},
                  1);  // blanks and marks are not shown as missing glyphs
    EXPECT_EQ(layout.Vertices().size(), 4u);
}

TEST_F(TextLayoutTest, DrawsSharpGlyphsWhereTheirLineIs) {
    const TextStyle style{.size = 40,
                          .color = {1, 0.5f, 0, 1},
                          .horizontal = EHorizontalAlignment::Right,
                          .vertical = EVerticalAlignment::Bottom};
    EXPECT_TRUE(layout.Update("HI", style, {0, 0, 100, 90}, 1));
    EXPECT_FALSE(layout.Update("HI", style, {0, 0, 100, 90}, 1));
    Painter painter;
    painter.Begin(100, 90, {0, 0, 0, 1});
    // A run is a stretch of quads that use the same page. Its numbers count quads, hence the
    // factor 4 for vertices.
    for (const auto& run : layout.Runs()) {
        painter.DrawQuads(run.page, std::span(layout.Vertices()).subspan(run.firstQuad * 4, run.quadCount * 4));
    }
    painter.End();
    const auto& line = layout.Lines().front();
    int full = 0;
    for (int y = 0; y < 90; ++y) {
        for (int x = 0; x < 100; ++x) {
            const Pixel pixel = painter.Pixels().At(x, y);
            // The background is black and the text has full red, so a pixel without red was not
            // touched by a glyph.
            if (pixel.r == 0) continue;
            EXPECT_NEAR(pixel.g, pixel.r / 2, 2);
            EXPECT_GE(x, static_cast<int>(line.x));
            EXPECT_GE(y, static_cast<int>(line.baseline) - 1);
            EXPECT_LE(y, static_cast<int>(line.baseline + line.ascent));
            // Full red means a completely covered pixel. Blurred glyphs would have few of them,
            // which the count after the loops would reveal.
            full += pixel.r == 255;
        }
    }
    EXPECT_GT(full, 200);
}

}
}
