#pragma once

#include <SDL2/SDL_ttf.h>

#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/draw/picture.h"
#include "engine/math.h"

namespace quintara::engine {

// Where a glyph stands on its page, and where it is drawn, as a share of the font size from the pen's place on the base
// line. A blank has no page.
struct GlyphImage {
    const Picture* page = nullptr;
    Rect uv;
    Rect area;
};

class Typeface;

// The glyphs of a typeface in one size, white, drawn onto pages when they are first asked for.
class GlyphSheet {
public:
    GlyphSheet(Typeface& typeface, int size) : typeface(typeface), size(size) {}

    const GlyphImage& Get(char32_t character);

private:
    GlyphImage Add(char32_t character);
    std::pair<int, int> FindPlace(int width, int height);  // on the last page, from its upper left corner

    Typeface& typeface;
    int size;
    std::unordered_map<char32_t, GlyphImage> glyphs;
    std::vector<std::unique_ptr<Picture>> pages;
    int nextX = 0, nextY = 0, rowHeight = 0;
};

// One font file, perhaps emboldened or slanted. All measures are shares of the font size.
class Typeface {
public:
    Typeface(const std::string& path, int style);  // the style is one of SDL_ttf

    bool Has(char32_t character) const;
    float Ascent() const { return ascent; }
    float Descent() const { return descent; }  // below the base line, above 0
    float LineHeight() const { return lineHeight; }
    float Advance(char32_t character);
    float Kerning(char32_t left, char32_t right);

    // The glyphs at this pixel size. Callers share one sheet, which is cached for a while after the last of them has
    // released it.
    std::shared_ptr<GlyphSheet> Sheet(float pixels);

private:
    friend GlyphSheet;

    using File = std::unique_ptr<TTF_Font, void (*)(TTF_Font*)>;

    float Width(const std::u16string& text);
    float WidthBetweenStems(char16_t character);

    File ruler, pen;  // `ruler` measures in one fixed size, `pen` draws in changing sizes
    int penSize = 0;
    float ascent, descent, lineHeight;
    std::unordered_map<char32_t, float> advances;
    std::unordered_map<std::uint64_t, float> kernings;
    std::unordered_map<char16_t, float> widthsBetweenStems;
    std::unordered_map<int, std::shared_ptr<GlyphSheet>> sheets;
};

// A family of typefaces. What it lacks comes from the families after it.
class Font {
public:
    // Also true if the glyph comes from another family.
    bool HasGlyph(char32_t character) const;

    Typeface& Main(bool isBold, bool isItalic) const { return *faces[isBold + 2 * isItalic].front(); }
    // The first typeface that has the character, or else the main one, which draws a box.
    Typeface& For(char32_t character, bool isBold, bool isItalic) const;

private:
    friend class Fonts;

    std::vector<Typeface*> faces[4];  // plain, bold, italic, both
};

// The fonts of a world. They come from the packages of the system.
class Fonts {
public:
    Fonts();
    ~Fonts();

    // "Heading" or "Text". Any other name gives "Text".
    const Font& Get(std::string_view name) const;

private:
    std::vector<std::unique_ptr<Typeface>> typefaces;
    std::vector<std::pair<std::string_view, Font>> fonts;
};

}
