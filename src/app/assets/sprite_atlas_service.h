#pragma once

#include <map>
#include <string>

#include "app/assets/flow_handle.h"
#include "core/messaging/binding.h"
#include "engine/callback_list.h"
#include "engine/ui/sprites.h"

namespace quintara::app {

// Several sprites in one asset, which are loaded together.
class SpriteAtlas : public engine::Asset {
public:
    static void Describe(engine::Description<SpriteAtlas>& d);
    engine::Sprite GetSprite(const std::string& name) const;  // empty if there is no such sprite

private:
    std::map<std::string, engine::Sprite> sprites;
};

// Loads each atlas once and shares it between all callers.
class SpriteAtlasService : public core::IService, public engine::IDisposable {
public:
    using AtlasCallback = engine::Callback<const SpriteAtlas&>;

    void Load(const std::string& atlasName, AtlasCallback callback = nullptr);  // `atlasName` is its path below assets/
    void Clear() { entries.clear(); }
    void Dispose() override { Clear(); }

private:
    struct AtlasEntry {
        std::unique_ptr<AssetFlowHandle<const SpriteAtlas*>> handle;
        engine::CallbackList<const SpriteAtlas&> onLoaded;
    };

    void OnAtlasLoaded(const std::string& atlasName, const SpriteAtlas* atlas);

    std::map<std::string, AtlasEntry> entries;
};

}
