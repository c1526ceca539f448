#pragma once

#include <string_view>
#include <vector>

#include "engine/draw/font.h"
#include "engine/draw/text_layout.h"

namespace quintara::engine {

// Splits a text into characters with their style, and these into lines. All measures are shares of the font size.
class TextFlow {
public:
    struct Character {
        char32_t code;
        int offset;
        Typeface* face;
        float scale;  // relative to the font size
        Color color;
        float kerning, advance;
    };
    struct Line {
        int first, end;
        float width;  // without blanks at the end
        float scale;  // of the largest character
    };

    TextFlow(std::string_view text, const TextStyle& style);

    void Break(float width);
    const std::vector<Character>& Characters() const { return characters; }
    const std::vector<Line>& Lines() const { return lines; }
    const Typeface& Face() const { return main; }  // gives the lines their height
    Vector2 Size() const;
    bool HasCutWords() const { return hasCutWords; }

private:
    void Add(char32_t code, int offset);
    bool TakeTag(std::string_view tag);
    void EndLine(int first, int end, float width);

    const TextStyle& style;
    const Font& font;
    Typeface& main;
    std::vector<Character> characters;
    std::vector<Line> lines;
    bool hasCutWords = false;

    // the tags that are open
    int bold = 0, italic = 0;
    std::vector<Color> colors;
    std::vector<float> scales;
};

}
