#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/callback.h"
#include "engine/draw/picture.h"
#include "engine/scene_object.h"

// The providers count the users of each asset, and release it after the last of them. T is an engine::Sprite, a const
// engine::SceneObject* for a template, or a const pointer to an authored object.
namespace quintara::meta {

// The asset at a path; empty if it could not be loaded.
struct ProvidedAsset {
    static ProvidedAsset Load(const std::string& path);

    template<class T> T As() const {  // null or empty if it has another type
        if constexpr (std::same_as<T, engine::Sprite>)
            return sprite;
        else
            return dynamic_cast<T>(object);
    }
    template<class T> bool Is() const {
        if constexpr (std::same_as<T, engine::Sprite>)
            return sprite.picture != nullptr;
        else
            return As<T>() != nullptr;
    }
    template<class T> static constexpr std::string_view NameOf() {
        return engine::SimpleName<std::remove_cv_t<std::remove_pointer_t<T>>>();
    }
    void LogWrongType(const std::string& path, std::string_view expected) const;  // no log for an empty asset

    engine::Sprite sprite;
    const engine::Living* object = nullptr;
};

class AssetProvider {
public:
    template<class T> T ProvideAsset(const std::string& path) {  // throws if there is no such asset of type T
        const auto known = loadedAssets.find(path);
        const ProvidedAsset asset = known == loadedAssets.end() ? ProvidedAsset::Load(path) : known->second.asset;
        if (!asset.Is<T>()) FailToLoad(ProvidedAsset::NameOf<T>(), path);
        ++loadedAssets.try_emplace(path, asset).first->second.referenceCount;
        return asset.As<T>();
    }
    void ReleaseAsset(const std::string& path);

private:
    struct AssetEntry {
        explicit AssetEntry(ProvidedAsset asset) : asset(std::move(asset)) {}

        ProvidedAsset asset;
        int referenceCount = 0;
    };

    [[noreturn]] static void FailToLoad(std::string_view type, const std::string& path);

    std::map<std::string, AssetEntry> loadedAssets;
};

// Calls back at once if the asset is loaded, otherwise in a later frame. After a failure it passes null or an empty
// sprite. Destroying the provider drops all requests.
class AsyncAssetProvider : public virtual engine::Living {
public:
    template<class T> void ProvideAsset(const std::string& path, engine::Callback<T> callback) {
        Provide(path, {callback, [path, callback](const ProvidedAsset& asset) {
                           if (!asset.Is<T>()) asset.LogWrongType(path, ProvidedAsset::NameOf<T>());
                           callback(asset.As<T>());
                       }});
    }
    // Also drops waiting requests whose callback equals `callbackToRemove`.
    void ReleaseAsset(const std::string& path, const engine::AnyCallback& callbackToRemove = {});
    bool IsEmpty() const { return loadedAssets.empty(); }

protected:
    using Answer = engine::Callback<const ProvidedAsset&>;

    virtual void Load(const std::string& path, Answer answer);
    virtual void OnEmpty() {}

private:
    struct Request {
        engine::AnyCallback callback;
        std::function<void(const ProvidedAsset&)> deliver;
    };
    // `OnAssetLoaded` is bound to the entry that started the load. If that entry is released meanwhile, the result is
    // dropped, even if the path has a new entry.
    struct AssetEntry : engine::Living {
        void OnAssetLoaded(const ProvidedAsset& loaded);

        bool isLoaded = false;
        ProvidedAsset asset;
        int referenceCount = 0;
        std::vector<Request> requests;
    };

    void Provide(const std::string& path, Request request);

    std::map<std::string, AssetEntry> loadedAssets;
};

// Gives assets names: {"type": "AssetBundle", "assets": {"Sky": "art/arena/harbour_sky.svg"}}.
struct AssetBundle : engine::Asset {
    static void Describe(engine::Description<AssetBundle>& d);

    std::map<std::string, std::string> assets;
};

// Provides assets by their names in a bundle. The bundle stays loaded while any of them is in use.
class AssetBundleAssetProvider : public AsyncAssetProvider {
public:
    explicit AssetBundleAssetProvider(std::string bundleName) : bundleName(std::move(bundleName)) {}
    bool IsBundleLoaded() const { return bundle != nullptr; }

private:
    void Load(const std::string& name, Answer answer) override;
    void LoadFromBundle(const std::string& name, const Answer& answer);
    void OnEmpty() override { bundle = nullptr; }

    std::string bundleName;
    const AssetBundle* bundle = nullptr;
};

}
