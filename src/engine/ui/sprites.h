#pragma once

#include <memory>
#include <string>

#include "engine/callback.h"
#include "engine/codec.h"
#include "engine/draw/picture.h"

namespace quintara::engine {

// Pictures and sprites are named by their path below the assets: "art/panel.svg". A sprite in data may also be
//
//     { "picture": "art/panel.svg", "area": [x, y, width, height], "borders": [left, bottom, right, top],
//       "outset": [left, bottom, right, top],              drawn outside of the rectangle: shadows, glows
//       "pivot": [0.5, 0.5], "mask": "art/round.svg" }     cut to the shape of the mask
//
// or the path of a file that holds this, without its ending: "art/panel". Areas and borders are counted in the
// drawing's units from its lower left corner. With "enlarged": 3, an SVG is sharp at three times the size that it
// states.
std::shared_ptr<const Picture> LoadPicture(const std::string& path);
Sprite LoadSprite(const std::string& path);

// Reads the picture on another thread. The answer comes in a later frame, unless its owner is gone by then; a file that
// cannot be read is logged and answered with an empty sprite.
void LoadSpriteLater(const std::string& path, Callback<const Sprite&> answer);

template<> struct Codec<std::shared_ptr<const Picture>> : detail::PlainCodec<std::shared_ptr<const Picture>> {
    static void Read(std::shared_ptr<const Picture>& to, const JsonValue& json);
    static void Write(const std::shared_ptr<const Picture>&, JsonWriter& json) { json.Null(); }
};
template<> struct Codec<Borders> : NumbersCodec<Borders, 4> {};
template<> struct Codec<Sprite> : detail::PlainCodec<Sprite> {
    static void Read(Sprite& to, const JsonValue& json);
    static void Write(const Sprite&, JsonWriter& json) { json.Null(); }
};

}
