#pragma once

#include <string>

#include "core/messaging/binding.h"
#include "engine/assets.h"

namespace quintara::toolbox {

// The authored objects of the application as a service.
class ResourcesAssetLoader : public core::IService {
public:
    // Null when there is no T under this path below assets/.
    template<std::derived_from<engine::Asset> T> T* LoadAsset(const std::string& path) const {
        auto& assets = engine::The<engine::Assets>();
        return assets.HasFile(path + ".json") ? dynamic_cast<T*>(&assets.LoadAny(path)) : nullptr;
    }
};

}
