/*
 * Formats red, green and blue as hexadecimal text, scaled by 255 and truncated: 0.5 becomes 7F.
 */
#include "toolbox/views/color_text.h"

#include "engine/text.h"

namespace quintara::toolbox {

std::string ToHexString(engine::Color color) {
    const auto part = [](float value) { return static_cast<int>(value * 255); };
    return engine::Format("#{0:X2}{1:X2}{2:X2}", part(color.r), part(color.g), part(color.b));
}

}
