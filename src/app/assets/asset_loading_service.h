#pragma once

#include <concepts>
#include <functional>
#include <string>

#include "core/messaging/binding.h"
#include "engine/assets.h"
#include "engine/scene_object.h"

namespace quintara::app {

// Loads assets and templates by their path below assets/.
class AssetLoadingService : public core::IService {
public:
    // T is an asset class, or a component or interface on a template's root object. Null, with a warning, if there is
    // none.
    template<class T> T* LoadAsset(const std::string& assetPath) const {
        T* found = nullptr;
        Load(assetPath, [&] {
            if constexpr (std::derived_from<T, engine::Asset>)
                found = dynamic_cast<T*>(&engine::The<engine::Assets>().LoadAny(assetPath));
            else if constexpr (std::same_as<T, engine::SceneObject>)
                found = &engine::The<engine::Assets>().LoadTemplate(assetPath);
            else
                found = engine::The<engine::Assets>().LoadTemplate(assetPath).template Get<T>();
            return found != nullptr;
        });
        return found;
    }

    // Returns unused memory to the system.
    void UnloadUnusedAssets(bool isSceneTransition) const;

    bool allowSceneChangeUnload = true;

private:
    static void Load(const std::string& assetPath, const std::function<bool()>& load);
};

}
