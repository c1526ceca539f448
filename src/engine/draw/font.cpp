#include "engine/draw/font.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <filesystem>
#include <ranges>

#include "engine/log.h"

namespace quintara::engine {

namespace {

constexpr const char* fontFolder = "/usr/share/fonts/truetype/";

// Characters that a family lacks are taken from the families below it. A style without a file is derived from the plain
// one.
struct {
    std::string_view name;
    std::array<const char*, 4> files;  // plain, bold, italic, both
} constexpr families[] = {
    {"Heading",
     {"klaudia-berenika/Berenika-Bold.ttf", "klaudia-berenika/Berenika-Bold.ttf",
      "klaudia-berenika/Berenika-BoldOblique.ttf", "klaudia-berenika/Berenika-BoldOblique.ttf"}},
    {"Text", {"manrope/Manrope-SemiBold.ttf", "manrope/Manrope-ExtraBold.ttf"}},
    {"Plain", {"dejavu/DejaVuSans.ttf", "dejavu/DejaVuSans-Bold.ttf"}},
};

constexpr int rulerSize = 1000;  // pixels

constexpr int sizesPerPixel = 8;
constexpr int largestSize = 256 * sizesPerPixel;  // larger texts are scaled up

// Small glyphs are drawn this much wider than they are shown, so that they can stand between two pixels and stay sharp.
int StretchOf(int size) { return size <= 64 * sizesPerPixel ? 3 : 1; }

// Draws the glyph in white, with a transparent border to fade out. Each pixel is the mean of the strip that it covers
// when it is shown.
Bitmap DrawGlyph(TTF_Font* pen, char32_t character, int left, int right, int bottom, int top, int stretch) {
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> drawn(
        TTF_RenderGlyph32_Blended(pen, character, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!drawn) return {};
    // SDL_ttf moves the parts that reach beyond the usual area into it.
    const int firstX = std::max(0, left), firstY = std::max(0, TTF_FontAscent(pen) - top);
    const int width = std::min(right - left, drawn->w - firstX), height = std::min(top - bottom, drawn->h - firstY);
    if (width <= 0 || height <= 0) return {};
    Bitmap image(width + stretch + 1, height + 2);
    for (int y = 0; y < height; ++y) {
        const auto* row =
            reinterpret_cast<const Uint32*>(static_cast<char*>(drawn->pixels) + (firstY + y) * drawn->pitch);
        for (int x = 0; x < width + stretch - 1; ++x) {
            Uint32 sum = 0;
            for (int from = std::max(0, x - stretch + 1); from <= std::min(x, width - 1); ++from) {
                sum += row[firstX + from] >> 24;
            }
            const std::uint8_t mean = sum / stretch;
            image.Row(y + 1)[x + 1] = {mean, mean, mean, mean};
        }
    }
    return image;
}

}

Typeface::Typeface(const std::string& path, int style)
    : ruler(TTF_OpenFont(path.c_str(), rulerSize), TTF_CloseFont),
      pen(TTF_OpenFont(path.c_str(), 1), TTF_CloseFont) {
    if (!ruler || !pen) throw PictureError("Cannot load the font '" + path + "': " + TTF_GetError());
    for (TTF_Font* font : {ruler.get(), pen.get()}) {
        TTF_SetFontStyle(font, style);
        TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    }
    ascent = static_cast<float>(TTF_FontAscent(ruler.get())) / rulerSize;
    descent = static_cast<float>(-TTF_FontDescent(ruler.get())) / rulerSize;
    lineHeight = static_cast<float>(TTF_FontLineSkip(ruler.get())) / rulerSize;
}

bool Typeface::Has(char32_t character) const { return TTF_GlyphIsProvided32(ruler.get(), character) != 0; }

float Typeface::Advance(char32_t character) {
    const auto [entry, isNew] = advances.try_emplace(character);
    int advance = 0;
    if (isNew && TTF_GlyphMetrics32(ruler.get(), character, nullptr, nullptr, nullptr, nullptr, &advance) == 0) {
        entry->second = static_cast<float>(advance) / rulerSize;
    }
    return entry->second;
}

// SDL_ttf only reports the kerning of old fonts, but it applies that of all fonts when it measures a text.
float Typeface::Kerning(char32_t left, char32_t right) {
    if (left > 0xffff || right > 0xffff) return 0;
    const auto [entry, isNew] = kernings.try_emplace(std::uint64_t{left} << 32 | right);
    if (isNew) {
        const char16_t a = left, b = right;
        entry->second = Width({'H', a, b, 'H'}) - WidthBetweenStems(a) - WidthBetweenStems(b) + WidthBetweenStems(0);
    }
    return entry->second;
}

// Cached, because measuring is slow and many pairs share a character. Character 0 means none.
float Typeface::WidthBetweenStems(char16_t character) {
    const auto [entry, isNew] = widthsBetweenStems.try_emplace(character);
    if (isNew) entry->second = Width(character ? std::u16string{'H', character, 'H'} : std::u16string{'H', 'H'});
    return entry->second;
}

float Typeface::Width(const std::u16string& text) {
    int width = 0;
    TTF_SizeUNICODE(ruler.get(), reinterpret_cast<const Uint16*>(text.c_str()), &width, nullptr);
    return static_cast<float>(width) / rulerSize;
}

std::shared_ptr<GlyphSheet> Typeface::Sheet(float pixels) {
    const int size = std::clamp(static_cast<int>(std::lround(pixels * sizesPerPixel)), sizesPerPixel, largestSize);
    std::shared_ptr<GlyphSheet>& sheet = sheets[size];
    if (sheet) return sheet;
    const auto made = sheet = std::make_shared<GlyphSheet>(*this, size);
    constexpr std::size_t most = 12;
    if (sheets.size() > most) std::erase_if(sheets, [](const auto& entry) { return entry.second.use_count() == 1; });
    return made;
}

const GlyphImage& GlyphSheet::Get(char32_t character) {
    const auto found = glyphs.find(character);
    return found != glyphs.end() ? found->second : glyphs.emplace(character, Add(character)).first->second;
}

GlyphImage GlyphSheet::Add(char32_t character) {
    TTF_Font* const pen = typeface.pen.get();
    const int stretch = StretchOf(size);
    if (std::exchange(typeface.penSize, size) != size) {
        constexpr int dots = 72 / sizesPerPixel;  // with 72 dots per inch a point is a pixel
        TTF_SetFontSizeDPI(pen, size, dots * stretch, dots);
    }
    int left, right, bottom, top;
    if (TTF_GlyphMetrics32(pen, character, &left, &right, &bottom, &top, nullptr) != 0) return {};
    const Bitmap image = DrawGlyph(pen, character, left, right, bottom, top, stretch);
    if (image.Width() == 0) return {};

    const auto [x, y] = FindPlace(image.Width(), image.Height());
    Picture& page = *pages.back();
    page.Write(x, y, image);
    const float pageWidth = page.Width(), pageHeight = page.Height();
    const float pixel = static_cast<float>(sizesPerPixel) / size, strip = pixel / stretch;
    const Rect uv{x / pageWidth, 1 - (y + image.Height()) / pageHeight, image.Width() / pageWidth,
                  image.Height() / pageHeight};
    const Rect area{(left - 1 - (stretch - 1) / 2.0f) * strip, (bottom - 1) * pixel, image.Width() * strip,
                    image.Height() * pixel};
    return {&page, uv, area};
}

// Fills pages in rows from the top.
std::pair<int, int> GlyphSheet::FindPlace(int width, int height) {
    if (!pages.empty() && nextX + width > pages.back()->Width()) {
        nextX = 0;
        nextY += std::exchange(rowHeight, 0);
    }
    if (pages.empty() || nextY + height > pages.back()->Height()) {
        // Many sizes show only a few characters, and a page is uploaded as a whole, so the first one is small.
        const int halvings = (StretchOf(size) == 1) + pages.empty();
        const int side = std::clamp<int>(std::bit_ceil(static_cast<unsigned>(size)) >> halvings, 128, 1024);
        pages.push_back(std::make_unique<Picture>(Bitmap(std::max(side, width), std::max(side, height))));
        nextX = nextY = rowHeight = 0;
    }
    rowHeight = std::max(rowHeight, height);
    return {std::exchange(nextX, nextX + width), nextY};
}

bool Font::HasGlyph(char32_t character) const {
    return character == '\n' || character == '\t' ||
           std::ranges::any_of(faces[0], [&](const Typeface* face) { return face->Has(character); });
}

Typeface& Font::For(char32_t character, bool isBold, bool isItalic) const {
    const auto& list = faces[isBold + 2 * isItalic];
    const auto found = std::ranges::find_if(list, [&](const Typeface* face) { return face->Has(character); });
    return found == list.end() ? *list.front() : **found;
}

Fonts::Fonts() {
    if (TTF_Init() != 0) throw PictureError(std::string("Cannot load fonts: ") + TTF_GetError());
    Font font;  // collects the typefaces of all families, from the last to the first
    for (const auto& [name, files] : families | std::views::reverse) {
        for (const int style :
             {TTF_STYLE_NORMAL, TTF_STYLE_BOLD, TTF_STYLE_ITALIC, TTF_STYLE_BOLD | TTF_STYLE_ITALIC}) {
            int drawn = style;  // the style that the font file has; the rest is derived
            if (!files[drawn]) drawn &= TTF_STYLE_BOLD;
            if (!files[drawn]) drawn = TTF_STYLE_NORMAL;
            const std::string path = std::string(fontFolder) + files[drawn];
            if (!std::filesystem::exists(path)) {
                if (style == TTF_STYLE_NORMAL) Log::Warning("The font '{0}' is missing", path);
                continue;
            }
            typefaces.push_back(std::make_unique<Typeface>(path, style & ~drawn));
            auto& list = font.faces[style];
            list.insert(list.begin(), typefaces.back().get());
        }
        fonts.emplace_back(name, font);
    }
    if (std::ranges::any_of(font.faces, [](const auto& list) { return list.empty(); })) {
        throw PictureError(std::string("There is no font in ") + fontFolder);
    }
}

Fonts::~Fonts() {
    typefaces.clear();
    TTF_Quit();
}

const Font& Fonts::Get(std::string_view name) const {
    const auto find = [&](std::string_view wanted) {
        return std::ranges::find(fonts, wanted, [](const auto& entry) { return entry.first; });
    };
    const auto found = find(name);
    if (found != fonts.end()) return found->second;
    Log::Warning("There is no font '{0}'", name);
    return find("Text")->second;
}

}
