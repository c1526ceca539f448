/*
 * Turns a text into characters that carry their face, colour, scale and advance, and then into
 * lines. The constructor decodes the UTF-8 and applies the tags, with the open ones kept in
 * counters and stacks. `Break` only reads the characters, so it can be called again with other
 * widths while a fitting size is sought. It must run before `Size`, which needs at least one line.
 * The style is held by reference and has to outlive the flow.
 */
#include "engine/draw/text_flow.h"

#include <algorithm>
#include <boost/locale/utf.hpp>
#include <charconv>
#include <optional>

#include "engine/text.h"
#include "engine/world.h"

namespace quintara::engine {

namespace {

constexpr char32_t replacement = 0xfffd;  // stands for invalid UTF-8
constexpr char32_t mayBreak = 0x200b;     // a space without width, at which a line may break

// Control characters, and formatting marks that this layout does not support.
bool IsIgnored(char32_t c) {
    constexpr std::pair<char32_t, char32_t> ranges[] = {{0, 31},          {127, 159},       {0xad, 0xad},
                                                        {0x200c, 0x200f}, {0x2028, 0x202e}, {0x2060, 0x206f},
                                                        {0xfe00, 0xfe0f}, {0xfeff, 0xfeff}};
    return std::ranges::any_of(ranges, [c](const auto& range) { return c >= range.first && c <= range.second; });
}

std::optional<Color> ParseColor(std::string_view text) {
    // The length decides whether there is an alpha channel; without one it stays 1. "#ff0000"
    // gives 1, 0, 0, 1.
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    float channels[] = {1, 1, 1, 1};
    for (std::size_t i = 1; i < text.size(); i += 2) {
        int value = 0;
        const char* const end = text.data() + i + 2;
        // Both characters must be used up, so "#f_0000" is refused. `from_chars` accepts a minus
        // sign, hence the check for negative values.
        if (std::from_chars(text.data() + i, end, value, 16).ptr != end || value < 0) return std::nullopt;
        channels[i / 2] = static_cast<float>(value) / 255;
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

// Reads "48" or "150%". The result is a share of the font size.
std::optional<float> ParseSize(std::string_view text, float fontSize) {
    const bool isShare = text.ends_with('%');
    if (isShare) text.remove_suffix(1);
    const auto value = ParseNumber<float>(text);
    // Written this way, the condition also refuses NaN.
    if (!value || !(*value > 0)) return std::nullopt;
    // At a font size of 32, "48" and "150%" both give 1.5. An absolute size therefore shrinks
    // along with the rest of the text.
    return *value / (isShare ? 100 : fontSize);
}

template<class T> void Pop(std::vector<T>& open) {
    if (!open.empty()) open.pop_back();
}

}

TextFlow::TextFlow(std::string_view text, const TextStyle& style)
    : style(style),
      font(style.font ? *style.font : The<Fonts>().Get("Text")),
      main(font.Main(style.isBold, style.isItalic)) {
    using Utf8 = boost::locale::utf::utf_traits<char>;
    // Each character takes at least one byte, so this is always enough.
    characters.reserve(text.size());
    for (const char* at = text.data(); at != text.data() + text.size();) {
        const int offset = static_cast<int>(at - text.data());
        if (style.hasTags && *at == '<') {
            const std::size_t end = text.find('>', offset);
            // A "<" without a ">" or with an unknown tag falls through and is shown as text.
            if (end != std::string_view::npos && TakeTag(text.substr(offset + 1, end - offset - 1))) {
                at = text.data() + end + 1;
                continue;
            }
        }
        const auto code = Utf8::decode(at, text.data() + text.size());
        Add(boost::locale::utf::is_valid_codepoint(code) ? code : replacement, offset);
    }
}

void TextFlow::Add(char32_t code, int offset) {
    // Tabs and break marks are stored as spaces, so that `Break` has to know only one kind of
    // blank. They differ in their advance: four spaces for a tab, none for a break mark.
    const bool isTab = code == '\t', isBlank = isTab || code == ' ' || code == mayBreak;
    // Tab and newline lie in the ignored range from 0 to 31, so they have to be excepted first.
    if (!isBlank && code != '\n' && IsIgnored(code)) return;
    const char32_t shown = isBlank ? U' ' : code;
    Typeface& face = font.For(shown, style.isBold || bold > 0, style.isItalic || italic > 0);
    Character added{shown, offset, &face, scales.empty() ? 1 : scales.back(), style.color, 0, 0};
    // The alpha values are multiplied, so that coloured parts fade together with the rest of the
    // text: 0.5 in both gives 0.25.
    if (!colors.empty()) added.color = colors.back().WithAlpha(colors.back().a * style.color.a);
    if (code != '\n' && code != mayBreak) added.advance = face.Advance(shown) * added.scale * (isTab ? 4 : 1);
    if (shown > ' ' && !characters.empty()) {
        const Character& before = characters.back();
        // Kerning applies only between two visible characters of the same face. It is stored with
        // the second one, so that a line starting there can leave it out.
        if (before.face == &face && before.code > ' ') added.kerning = face.Kerning(before.code, shown) * added.scale;
    }
    characters.push_back(added);
}

bool TextFlow::TakeTag(std::string_view tag) {
    if (tag == "b") {
        ++bold;
    } else if (tag == "/b") {
        // Stops at zero, so that a stray closing tag does not cancel a later opening one.
        bold = std::max(0, bold - 1);
    } else if (tag == "i") {
        ++italic;
    } else if (tag == "/i") {
        italic = std::max(0, italic - 1);
    } else if (tag == "/color") {
        Pop(colors);
    } else if (tag == "/size") {
        Pop(scales);
    } else if (tag.starts_with("color=")) {
        const auto color = ParseColor(tag.substr(6));
        if (!color) return false;
        colors.push_back(*color);
    } else if (tag.starts_with("size=")) {
        const auto scale = ParseSize(tag.substr(5), style.size);
        if (!scale) return false;
        scales.push_back(*scale);
    } else {
        return false;
    }
    return true;
}

void TextFlow::Break(float limit) {
    if (!style.doesWrap) limit = std::numeric_limits<float>::infinity();
    limit += 0.001f;  // tolerance, so that a text fits into the width that was measured for it
    lines.clear();
    hasCutWords = false;
    // `wordStart` is the last place where the line may break, or `start` if there is none yet. `x`
    // includes blanks, whereas `width` ends at the last visible character.
    int start = 0, wordStart = 0;
    float x = 0, width = 0, widthBeforeWord = 0;
    const auto begin = [&](int next) {
        start = wordStart = next;
        x = width = 0;
    };
    const int count = static_cast<int>(characters.size());
    for (int i = 0; i < count; ++i) {
        const Character& c = characters[i];
        if (c.code == '\n') {
            EndLine(start, i, width);
            begin(i + 1);
            continue;
        }
        const float next = x + (i > start ? c.kerning : 0) + c.advance;
        // A blank never starts a new line itself, so blanks at the end may reach beyond the limit.
        if (c.code == ' ') {
            x = next;
            wordStart = i + 1;
            widthBeforeWord = width;
            continue;
        }
        // The first character of a line is accepted even if it is too wide; otherwise the loop
        // would never get past it.
        if (next > limit && i > start) {
            const bool isCut = wordStart == start;
            hasCutWords |= isCut;
            const int end = isCut ? i : wordStart;
            EndLine(start, end, isCut ? width : widthBeforeWord);
            begin(end);
            // Goes back to measure the carried word again from the new line's start. With a limit
            // of 5 and advances of 1, "aaa bbb" overflows at index 5, the first line takes indices
            // 0 to 3 with width 3, and the loop resumes at 4.
            i = end - 1;
            continue;
        }
        x = width = next;
        // A hyphen stays on its line and allows a break after it, but not when it begins a word,
        // as in "-5".
        if (c.code == '-' && i > wordStart) {
            wordStart = i + 1;
            widthBeforeWord = width;
        }
    }
    // Adds a line even for an empty text or after a final newline, so `lines` is never empty here.
    EndLine(start, count, width);
}

void TextFlow::EndLine(int first, int end, float width) {
    // An empty line gets the normal height. Others start from 0, so that a line of only small
    // characters becomes lower.
    float scale = first == end ? 1 : 0;
    for (int i = first; i < end; ++i) scale = std::max(scale, characters[i].scale);
    lines.push_back({first, end, width, scale});
}

Vector2 TextFlow::Size() const {
    Vector2 size{0, main.Ascent() * lines.front().scale + main.Descent() * lines.back().scale};
    for (const Line& line : lines) {
        size.x = std::max(size.x, line.width);
        // Each line after the first adds the distance between baselines, by its own scale.
        // `TextLayout::Update` moves its baseline by the same steps, so the two have to change
        // together.
        if (&line != &lines.front()) size.y += main.LineHeight() * line.scale * style.lineSpacing;
    }
    return size;
}

}
