#pragma once

#include <memory>
#include <string>

#include "engine/codec.h"

namespace quintara::app {

// Refers to an asset by its path below assets/, so that it is loaded only when needed. Templates and authored objects
// are named without their extension, pictures with it. "art/runes[fire]" is one sprite of a SpriteAtlas.
//
// Only copies of a reference are equal. With that, a view notices that it already shows the requested asset.
class AssetReference {
public:
    AssetReference() = default;  // refers to nothing, like one with an empty key
    explicit AssetReference(std::string runtimeKey);

    bool IsSet() const { return key != nullptr; }
    bool IsValidKey() const;  // true if the file exists
    const std::string& RuntimeKey() const;
    std::string MainAsset() const;  // the key without the part in brackets
    std::string SubAsset() const;   // the part in brackets, which may be empty

    friend bool operator==(const AssetReference&, const AssetReference&) = default;

private:
    std::shared_ptr<const std::string> key;
};

}

namespace quintara::engine {

template<> struct Codec<app::AssetReference> : detail::PlainCodec<app::AssetReference> {
    static void Read(app::AssetReference& to, const JsonValue& json);  // a file that does not exist is an error
    static void Write(const app::AssetReference& value, JsonWriter& json) { json.Text(value.RuntimeKey()); }
};

}
