#pragma once

#include "app/assets/asset_reference.h"
#include "match/engine/loading.h"

namespace quintara::match {

class QuintaraPlayer;

// The arena with both heroes in it. What is missing of it is logged, and the match goes on without.
LoadingStep ArenaLoadingStep(app::AssetReference arenaAssetPath, QuintaraPlayer* player, QuintaraPlayer* opponent);
// Copies of templates, below the object of that path or at the top of the scene.
LoadingStep PrefabLoadingStep(std::vector<std::string> prefabPaths, std::string parentPath = "");
LoadingStep UIPrefabLoadingStep(std::string prefabPath);
LoadingStep AdditiveSceneLoadingStep(std::string sceneName);

}
