#pragma once

#include "engine/scene_object.h"

namespace quintara::meta {

// Shows or hides the loading spinner of an anchor, which may be null, in front of what was loaded beside it.
inline void ShowLoadingVisuals(const engine::Ref<engine::SceneObject>& visuals, bool isShown) {
    if (!visuals || visuals->IsLeaving()) return;
    visuals->SetActive(isShown);
    if (const engine::SceneObject* const parent = visuals->Parent()) {
        visuals->SetSiblingIndex(static_cast<int>(parent->Children().size()) - 1);
    }
}

}
