#pragma once

#include <memory>
#include <string>

#include "engine/codec.h"

namespace quintara::app {

// Names an asset that is loaded only when it is needed, by its path below assets/: a template or an authored object
// without its ending, a picture with it. "art/runes[fire]" is one sprite of a SpriteAtlas.
//
// Only copies of a reference are equal. So a view can tell that it is asked for what it shows already.
class AssetReference {
public:
    AssetReference() = default;  // leads nowhere, like one with an empty key
    explicit AssetReference(std::string runtimeKey);

    bool IsSet() const { return key != nullptr; }
    bool IsValidKey() const;  // there is such a file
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
    static void Read(app::AssetReference& to, const JsonValue& json);  // one that leads nowhere is an error
    static void Write(const app::AssetReference& value, JsonWriter& json) { json.Text(value.RuntimeKey()); }
};

}
