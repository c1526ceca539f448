/*
 * Hands out sprite atlases by name and loads each through one shared handle per name. Load answers
 * at once when the handle already has its atlas; otherwise the callback joins that entry's list.
 * OnAtlasLoaded then takes the list and calls it.
 */
#include "app/assets/sprite_atlas_service.h"

#include <utility>

#include "core/collections/dictionary_tools.h"
#include "core/logging/log_manager.h"

namespace quintara::app {

void SpriteAtlas::Describe(engine::Description<SpriteAtlas>& d) { d.Base<Asset>().Fields<&SpriteAtlas::sprites>(); }

engine::Sprite SpriteAtlas::GetSprite(const std::string& name) const { return core::GetOrDefault(sprites, name); }

void SpriteAtlasService::Load(const std::string& atlasName, AtlasCallback callback) {
    core::Logger<SpriteAtlasService>().LogInfo("Atlas requested: {0}", atlasName);
    auto& [handle, onLoaded] = entries[atlasName];
    if (!handle) {
        handle = std::make_unique<AssetFlowHandle<const SpriteAtlas*>>("Atlas-" + atlasName, AssetReference(atlasName));
        handle->SetLoadCallback(
            engine::Bind(this, [=, this](const SpriteAtlas* atlas) { OnAtlasLoaded(atlasName, atlas); }));
    }
    if (handle->Instance()) return callback(*handle->Instance());
    if (callback) onLoaded.Add(std::move(callback));
    core::Logger<SpriteAtlasService>().LogDebug("Loading: {0}", atlasName);
    handle->Load();
}

void SpriteAtlasService::OnAtlasLoaded(const std::string& atlasName, const SpriteAtlas* atlas) {
    core::Logger<SpriteAtlasService>().LogDebug("Atlas loaded: {0}", atlasName);
    // The list is emptied before its callbacks run, so each waits for one result only. With a null
    // atlas they are dropped without a call.
    const auto waiting = std::exchange(entries[atlasName].onLoaded, {});
    if (atlas) waiting(*atlas);
}

}
