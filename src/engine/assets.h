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

// An authored object, such as a definition, a configuration or a condition. It is loaded once, shared, and compared by
// address. It lives as long as its world, so plain pointers to it are safe.
class Asset : public virtual Living {
public:
    static void Describe(Description<Asset>&) {}
    // An asset that is written inside another file has that file's path. One made by code has none.
    const std::string& Path() const { return path; }
    bool HasOwnFile() const { return hasOwnFile; }

protected:
    virtual void OnLoaded() {}  // its own fields are set, but the assets that it refers to may still be loading

private:
    friend class Assets;
    std::string path;
    bool hasOwnFile = false;
};

// Loads the files below assets/. A path has no extension: "heroes/maren" is assets/heroes/maren.json.
class Assets {
public:
    Assets();

    const std::string& Folder() const { return folder; }
    void SetFolder(std::string value) { folder = std::move(value); }

    // These throw a DataError that names the file, the place and the reason.
    template<std::derived_from<Asset> T> T& Load(const std::string& path) {
        Asset& asset = LoadAny(path);
        if (auto* typed = dynamic_cast<T*>(&asset)) return *typed;
        throw DataError(path + ": is no " + std::string(SimpleName<T>()));
    }
    Asset& LoadAny(const std::string& path);
    SceneObject& LoadTemplate(const std::string& path);  // a prototype for `Instantiate`

    template<std::derived_from<Asset> T> T& Create() { return static_cast<T&>(Keep(std::make_unique<T>())); }
    Asset& Keep(std::unique_ptr<Asset> asset);
    Asset& KeepLoaded(std::unique_ptr<Asset> asset);  // for an asset that is written inside another file

    // Paths of these functions include the extension. They throw for a path that leads out of the folder.
    std::string ReadFile(std::string_view path) const;
    std::string FilePath(std::string_view path) const;
    bool HasFile(std::string_view path) const;
    std::vector<std::string> List(std::string_view ending = ".json") const;  // paths of all files, sorted

private:
    std::string folder;
    std::unordered_map<std::string, Asset*> byPath;
    std::unordered_map<std::string, SceneObject*> templates;  // null while a template is being built
    std::vector<std::unique_ptr<Asset>> assets;
};

namespace detail {

Asset* ReadAsset(const JsonValue& json, const Class& base);  // accepts a path or an inline asset; null for null

}

// In data, a reference to an asset is its path or the asset itself.
template<std::derived_from<Asset> T> struct Codec<T*> : detail::PlainCodec<T*> {
    static void Read(T*& to, const JsonValue& json) {
        using Mutable = std::remove_const_t<T>;
        Asset* const asset = detail::ReadAsset(json, ClassOf<Mutable>());
        to = dynamic_cast<T*>(asset);
        if (asset && !to) json.Fail(asset->Path() + ": is no " + std::string(SimpleName<Mutable>()));
    }
    static void Write(T* value, JsonWriter& json) {
        if (value && value->HasOwnFile())
            json.Text(value->Path());
        else
            json.Null();
    }
};

}
