#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/description.h"
#include "engine/world.h"

namespace quintara::engine {

class SceneObject;

// An authored object: a definition, a configuration, a condition. Loaded once, shared, and compared by identity.
// Lives as long as its world, so that fields refer to it by plain pointers.
class Asset : public virtual Living {
public:
    static void Describe(Description<Asset>&) {}
    const std::string& Path() const { return path; }  // empty when it was made by code or inside another file

protected:
    virtual void OnLoaded() {}  // its fields are read, those of assets that it refers to may not be

private:
    friend class Assets;
    std::string path;
};

// The files below assets/, by their path without ending: "heroes/maren" is assets/heroes/maren.json.
class Assets {
public:
    Assets();

    const std::string& Folder() const { return folder; }
    void SetFolder(std::string value) { folder = std::move(value); }

    // Throw a DataError that names the file, the place and the reason.
    template<std::derived_from<Asset> T> T& Load(const std::string& path) {
        Asset& asset = LoadAny(path);
        if (auto* typed = dynamic_cast<T*>(&asset)) return *typed;
        throw DataError(path + ": is no " + std::string(SimpleName<T>()));
    }
    Asset& LoadAny(const std::string& path);
    SceneObject& LoadTemplate(const std::string& path);  // to be copied with Instantiate

    template<std::derived_from<Asset> T> T& Create() { return static_cast<T&>(Keep(std::make_unique<T>())); }
    Asset& Keep(std::unique_ptr<Asset> asset);
    Asset& KeepLoaded(std::unique_ptr<Asset> asset);  // one that was written inside another file

    // A file below the folder; its name has an ending. A path that leads out of the folder is refused.
    std::string ReadFile(std::string_view path) const;
    std::string FilePath(std::string_view path) const;
    bool HasFile(std::string_view path) const;
    std::vector<std::string> List(std::string_view ending = ".json") const;  // all files below it, sorted

private:
    std::string folder;
    std::unordered_map<std::string, Asset*> byPath;
    std::unordered_map<std::string, SceneObject*> templates;  // null while one is being built
    std::vector<std::unique_ptr<Asset>> assets;
};

namespace detail {

Asset* ReadAsset(const JsonValue& json, const Class& base);  // by its path, or as it stands there; null for null

}

// A reference to an asset: its path, or the asset itself.
template<std::derived_from<Asset> T> struct Codec<T*> : detail::PlainCodec<T*> {
    static void Read(T*& to, const JsonValue& json) {
        using Mutable = std::remove_const_t<T>;
        Asset* const asset = detail::ReadAsset(json, ClassOf<Mutable>());
        to = dynamic_cast<T*>(asset);
        if (asset && !to) json.Fail(asset->Path() + ": is no " + std::string(SimpleName<Mutable>()));
    }
    static void Write(T* value, JsonWriter& json) {
        if (value && !value->Path().empty())
            json.Text(value->Path());
        else
            json.Null();
    }
};

}
