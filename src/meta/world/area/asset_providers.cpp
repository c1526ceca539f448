/*
 * Loads pictures, templates and authored objects from paths, and counts users so that the entry of
 * an asset goes with its last user. The asynchronous provider keeps one entry for a path, queues
 * requests in it while a single load runs, and then delivers to them together. The bundle variant
 * changes only the load step: it first turns a name into a path, and loads the bundle itself when
 * it is needed.
 */
#include "meta/world/area/asset_providers.h"

#include "app/assets/flow_handle.h"
#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "engine/ui/sprites.h"

namespace quintara::meta {

// Paths of pictures have a file extension, those of all other assets have none.
static bool IsPicturePath(const std::string& path) { return path.find('.') != path.npos; }

ProvidedAsset ProvidedAsset::Load(const std::string& path) {
    auto& assets = engine::The<engine::Assets>();
    try {
        if (IsPicturePath(path)) return {.sprite = engine::LoadSprite(path)};
        const engine::JsonDocument file(path, assets.ReadFile(path + ".json"));
        // The content of the file decides its kind: a root key "picture" is looked for first, then
        // "type", and a file with neither is taken as a template.
        if (file.Root().Find("picture")) return {.sprite = engine::LoadSprite(path)};
        if (file.Root().Find("type")) return {.object = &assets.LoadAny(path)};
        return {.object = &assets.LoadTemplate(path)};
    } catch (const std::runtime_error& error) {
        engine::Log::Exception(error, path);
        return {};
    }
}

void ProvidedAsset::LogWrongType(const std::string& path, std::string_view expected) const {
    if (!object && !sprite.picture) return;
    engine::Log::Error("Asset '{0}' is of type '{1}' where '{2}' was expected.", path,
                       object ? engine::SimpleName(typeid(*object)) : "Sprite", expected);
}

void AssetProvider::FailToLoad(std::string_view type, const std::string& path) {
    throw engine::DataError(engine::Format("Asset of type '{0}' could not be loaded at: {1}", type, path));
}

void AssetProvider::ReleaseAsset(const std::string& path) {
    const auto entry = loadedAssets.find(path);
    if (entry != loadedAssets.end() && --entry->second.referenceCount == 0) loadedAssets.erase(entry);
}

void AsyncAssetProvider::Provide(const std::string& path, Request request) {
    AssetEntry& entry = loadedAssets[path];
    ++entry.referenceCount;
    if (entry.isLoaded) return request.deliver(ProvidedAsset(entry.asset));  // a copy: the call may release the entry
    entry.requests.push_back(std::move(request));
    // The count can be 1 here only for a new entry, since a release down to 0 erases it. Three
    // requests during one load thus count 1, 2, 3 and start it once. The bound address stays valid
    // because a std::map does not move its elements.
    if (entry.referenceCount == 1) Load(path, engine::Bind<&AssetEntry::OnAssetLoaded>(&entry));
}

void AsyncAssetProvider::Load(const std::string& path, Answer answer) {
    if (IsPicturePath(path)) {
        engine::LoadSpriteLater(path, [answer](const engine::Sprite& sprite) { answer({.sprite = sprite}); });
        return;
    }
    app::CallLater([path, answer] {
        if (answer.IsAlive()) answer(ProvidedAsset::Load(path));
    });
}

void AsyncAssetProvider::AssetEntry::OnAssetLoaded(const ProvidedAsset& loaded) {
    // Set before the requests are delivered, so that a callback asking for the same path is
    // answered at once. A failed load counts as loaded too: its empty asset is handed out until
    // the last user releases it.
    isLoaded = true;
    asset = loaded;
    for (const Request& request : std::exchange(requests, {})) request.deliver(loaded);  // a call may release the entry
}

void AsyncAssetProvider::ReleaseAsset(const std::string& path, const engine::AnyCallback& callbackToRemove) {
    const auto entry = loadedAssets.find(path);
    if (entry == loadedAssets.end()) return;
    std::erase_if(entry->second.requests, [&](const Request& each) { return each.callback == callbackToRemove; });
    // The user is counted off even if no waiting request matched, as is the case after delivery.
    if (--entry->second.referenceCount > 0) return;
    loadedAssets.erase(entry);
    if (IsEmpty()) OnEmpty();
}

void AssetBundle::Describe(engine::Description<AssetBundle>& d) { d.Base<Asset>().Fields<&AssetBundle::assets>(); }

void AssetBundleAssetProvider::Load(const std::string& name, Answer answer) {
    app::CallLater(engine::Bind(this, [=, this] {
        if (answer.IsAlive()) LoadFromBundle(name, answer);
    }));
}

void AssetBundleAssetProvider::LoadFromBundle(const std::string& name, const Answer& answer) {
    auto& log = core::Logger<AssetBundleAssetProvider>();
    // A bundle that failed to load stays null, so the next name tries again.
    if (!bundle) bundle = ProvidedAsset::Load(bundleName).As<const AssetBundle*>();
    if (!bundle) {
        log.LogError("Asset bundle could not be loaded: {0}", bundleName);
        return answer({});
    }
    const auto found = bundle->assets.find(name);
    if (found == bundle->assets.end()) {
        log.LogException("AssetBundle Exception", "Bundle {0} does not contain Asset {1}!", bundleName, name);
        return answer({});
    }
    AsyncAssetProvider::Load(found->second, answer);
}

}
