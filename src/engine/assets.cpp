/*
 * Finds the asset folder and turns JSON files into shared objects owned by `Assets`. `LoadAny`
 * chooses the class by the file's "type", registers the new object, reads its fields and then
 * calls `OnLoaded`. Fields that refer to assets come back through `detail::ReadAsset`, so a load
 * can recurse into other files or add inline assets. Templates have a cache of their own and are
 * built by `ObjectBuilder`.
 */
#include "engine/assets.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/object_builder.h"
#include "engine/text.h"

namespace quintara::engine {

// If the environment variable is set, only that folder is tried. Otherwise the folder next to the program comes first,
// then the one in the source tree.
static std::string FindAssetFolder() {
    namespace fs = std::filesystem;
    // With an error code, a missing folder or an unreadable link does not throw, and the next
    // place is tried.
    std::error_code ignored;
    std::vector<fs::path> places{fs::read_symlink("/proc/self/exe", ignored).parent_path() / "assets", QUINTARA_ASSETS};
    if (const char* const chosen = std::getenv("QUINTARA_ASSETS")) places = {chosen};
    std::string tried;
    for (const fs::path& place : places) {
        if (fs::is_directory(place, ignored)) return place;
        tried += "\n  " + place.string();
    }
    throw Error("Cannot find the game's assets. QUINTARA_ASSETS can name their folder. Looked for:" + tried);
}

Assets::Assets() : folder(FindAssetFolder()) {}

std::string Assets::FilePath(std::string_view path) const {
    // Normalizing first resolves inner dots: "heroes/../a.json" becomes "a.json" and passes, while
    // "heroes/../../a.json" becomes "../a.json" and is refused.
    const auto relative = std::filesystem::path(path).lexically_normal();
    if (relative.is_absolute() || relative.empty() || *relative.begin() == "..") {
        throw DataError(Format("'{0}' is no file below the assets", path));
    }
    return std::filesystem::path(folder) / relative;
}

bool Assets::HasFile(std::string_view path) const { return std::filesystem::exists(FilePath(path)); }

std::string Assets::ReadFile(std::string_view path) const {
    std::ifstream file(FilePath(path), std::ios::binary);
    if (!file) throw DataError(Format("{0}: there is no such file", path));
    return {std::istreambuf_iterator<char>(file), {}};
}

std::vector<std::string> Assets::List(std::string_view ending) const {
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file() && entry.path().extension() == ending) {
            files.push_back(entry.path().lexically_relative(folder).generic_string());
        }
    }
    // The order of a directory iterator is unspecified.
    std::sort(files.begin(), files.end());
    return files;
}

static std::unique_ptr<Asset> AsAsset(std::unique_ptr<Living> made) {
    // `Living` is a virtual base, from which only a dynamic cast can lead down.
    return std::unique_ptr<Asset>(&dynamic_cast<Asset&>(*made.release()));
}

Asset& Assets::Keep(std::unique_ptr<Asset> asset) {
    assets.push_back(std::move(asset));
    return *assets.back();
}

Asset& Assets::KeepLoaded(std::unique_ptr<Asset> asset) {
    Asset& kept = Keep(std::move(asset));
    kept.OnLoaded();
    return kept;
}

Asset& Assets::LoadAny(const std::string& path) {
    if (const auto known = byPath.find(path); known != byPath.end()) return *known->second;
    JsonDocument document(path + ".json", ReadFile(path + ".json"));
    document.isStrict = true;
    const auto typeName = document.Root().Find("type");
    if (!typeName) document.Root().Fail("needs the \"type\" of asset that it is");
    const Class* const type = Classes::Find(typeName->Text());
    if (!type || !type->make || !type->IsA(TypeKey::Of<Asset>())) {
        typeName->Fail(Format("'{0}' is no class of assets", typeName->Text()));
    }
    Asset& asset = Keep(AsAsset(type->make()));
    asset.path = path;
    asset.hasOwnFile = true;
    byPath[path] = &asset;  // registered before its fields are read, because other assets may refer back to it
    // The asset itself is already in the list, so the range from `first` holds just what reading
    // its fields adds.
    const std::size_t first = assets.size();
    try {
        // Casting to `void*` gives the address of the most derived object, whichever class `make`
        // created.
        type->Read(dynamic_cast<void*>(&asset), document.Root());
        // The assets of other files already have their path, so the rest is written inside this one.
        for (std::size_t i = first; i < assets.size(); ++i) {
            if (assets[i]->path.empty()) assets[i]->path = path;
        }
        asset.OnLoaded();
    } catch (...) {
        // A later load tries the file again. The failed object stays in `assets`, so pointers
        // taken to it meanwhile remain valid.
        byPath.erase(path);
        throw;
    }
    return asset;
}

SceneObject& Assets::LoadTemplate(const std::string& path) {
    const auto [entry, isNew] = templates.emplace(path, nullptr);
    if (!isNew) {
        // The null entry was left by an outer call that is still building this template.
        if (!entry->second) throw DataError(path + ": contains itself");
        return *entry->second;
    }
    try {
        SceneObject& built = ObjectBuilder::BuildTemplate(path);
        // Looked up anew, because building may load other templates, and a rehash would invalidate
        // `entry`.
        templates[path] = &built;
        return built;
    } catch (...) {
        templates.erase(path);
        throw;
    }
}

Asset* detail::ReadAsset(const JsonValue& json, const Class& base) {
    if (json.IsNull()) return nullptr;
    std::unique_ptr<Asset> inner;
    // Made outside the `try`, so that an error in the inline asset's own fields is not reported a
    // second time at the reference.
    if (!json.IsText()) inner = AsAsset(ReadAnyClass(json, base));
    try {
        if (inner) return &The<Assets>().KeepLoaded(std::move(inner));
        return &The<Assets>().LoadAny(std::string(json.Text()));
    } catch (const DataError& error) {
        json.Fail(error.what());
    }
}

}
