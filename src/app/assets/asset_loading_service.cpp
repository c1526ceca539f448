/*
 * Runs the loads that the header's template passes in as functions, and turns a failure into a
 * warning, so the caller gets null instead of an exception. It also returns free memory on
 * request.
 */
#include "app/assets/asset_loading_service.h"

#include "core/logging/log_manager.h"
#include "engine/application.h"

namespace quintara::app {

void AssetLoadingService::Load(const std::string& assetPath, const std::function<bool()>& load) {
    if (assetPath.empty()) return core::Logger<AssetLoadingService>().LogWarning("Asset path is null or empty!");
    std::string reason;
    try {
        if (load()) return;
    } catch (const engine::DataError& error) {
        reason = std::string(" ") + error.what();
    }
    // Reached after an exception and also when the load found nothing, for example no fitting
    // component; the reason is then empty.
    core::Logger<AssetLoadingService>().LogWarning("Could not load asset at path '{0}'!{1}", assetPath, reason);
}

// Pictures and sounds are freed with their last user, so only unused heap memory is left to be returned.
void AssetLoadingService::UnloadUnusedAssets(bool isSceneTransition) const {
    // The flag holds back scene transitions only; other requests pass.
    if (isSceneTransition && !allowSceneChangeUnload) return;
    core::Logger<AssetLoadingService>().LogDebug("UnloadUnusedAssets ({0})",
                                                 isSceneTransition ? "SceneTransition" : "Default");
    engine::ReturnFreeMemory();
}

}
