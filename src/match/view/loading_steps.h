#pragma once

#include "app/assets/asset_reference.h"
#include "match/engine/loading.h"

namespace quintara::match {

class QuintaraPlayer;

// Loads the arena with both heroes. If a part is missing, the error is logged and the match continues without it.
LoadingStep ArenaLoadingStep(app::AssetReference arenaAssetPath, QuintaraPlayer* player, QuintaraPlayer* opponent);
// Creates instances of templates, below the object with that path or at the top level of the scene.
LoadingStep PrefabLoadingStep(std::vector<std::string> prefabPaths, std::string parentPath = "");
LoadingStep UIPrefabLoadingStep(std::string prefabPath);
LoadingStep AdditiveSceneLoadingStep(std::string sceneName);

}
