#pragma once

#include <string>

#include "core/messaging/binding.h"
#include "engine/assets.h"

namespace quintara::toolbox {

// A service that loads assets.
class ResourcesAssetLoader : public core::IService {
public:
    // Null if there is no T with this path below assets/.
    template<std::derived_from<engine::Asset> T> T* LoadAsset(const std::string& path) const {
        auto& assets = engine::The<engine::Assets>();
        return assets.HasFile(path + ".json") ? dynamic_cast<T*>(&assets.LoadAny(path)) : nullptr;
    }
};

}
