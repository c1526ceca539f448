/*
 * Reads colours from text, and rotations as three angles.
 */
#include "engine/codec.h"

#include <charconv>

#include "engine/ui/visual_style.h"

namespace quintara::engine {

void Codec<Color>::Read(Color& to, const JsonValue& json) {
    if (!json.IsText()) return NumbersCodec::Read(to, json);
    const auto text = json.Text();
    if (text.starts_with('$')) {
        const Color* const found = VisualStyle::Current().FindColor(text.substr(1));
        if (!found) json.Fail("the visual style has no such colour");
        // Relies on Fail not returning, as `found` is null otherwise.
        to = *found;
        return;
    }
    std::uint32_t bits = 0;
    const auto parsed = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
    const bool hasAlpha = text.size() == 9;
    if ((text.size() != 7 && !hasAlpha) || text[0] != '#' || parsed.ptr != text.data() + text.size()) {
        json.Fail("expected a colour as \"#RRGGBB\" or \"#RRGGBBAA\"");
    }
    // "#FF8000" becomes FF8000FF, so alpha is 1 and both forms share the shifts below.
    if (!hasAlpha) bits = bits << 8 | 0xFF;
    const auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
    to = {part(24), part(16), part(8), part(0)};
}

void Codec<Quaternion>::Read(Quaternion& to, const JsonValue& json) {
    // Starts from a new vector and not from the current rotation, so a shorter list still replaces
    // the whole rotation.
    Vector3 angles;
    Codec<Vector3>::Read(angles, json);
    to = Quaternion::FromAngles(angles);
}

void Codec<Quaternion>::Write(const Quaternion& value, JsonWriter& json) {
    Codec<Vector3>::Write(value.Angles(), json);
}

}
