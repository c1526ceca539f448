#pragma once

#include <map>
#include <string>

#include "app/assets/flow_handle.h"
#include "core/messaging/binding.h"
#include "engine/callback_list.h"
#include "engine/ui/sprites.h"

namespace quintara::app {

// Sprites that are loaded together.
class SpriteAtlas : public engine::Asset {
public:
    static void Describe(engine::Description<SpriteAtlas>& d);
    engine::Sprite GetSprite(const std::string& name) const;  // empty when there is none

private:
    std::map<std::string, engine::Sprite> sprites;
};

// Loads an atlas for everybody who asks for it, once.
class SpriteAtlasService : public core::IService, public engine::IDisposable {
public:
    using AtlasCallback = engine::Callback<const SpriteAtlas&>;

    void Load(const std::string& atlasName, AtlasCallback callback = nullptr);  // its path below assets/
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
