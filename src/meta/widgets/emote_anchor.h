#pragma once

#include <memory>

#include "app/assets/async_wrapper.h"
#include "match/view/arena/emote_player.h"

namespace quintara::meta {

// Loads an emote and shows it at its place. Requests wait for an emote that is loading, and are dropped when the anchor
// has none.
class EmoteAnchor : public engine::Component {
public:
    using Handle = app::AsyncWrapper<match::EmotePlayer>;

    static void Describe(engine::Description<EmoteAnchor>& d);

    // Setting the emote that it has already changes nothing.
    void SetEmote(const std::string& name, const app::AssetReference& reference, bool isStill);
    void SetEmote(std::unique_ptr<Handle> newHandle, bool isStill);
    bool HasHandle() const { return handle != nullptr; }
    void Clear();
    void Release();  // unloads the emote but keeps the handle

    void Play(engine::Callback<> onFinished = {});
    void PlayDuration(float seconds, engine::Callback<> onFinished = {});
    void ShowStill();
    void SetMaterial(const engine::Material* material);  // null: the default one
    void Hide(bool instant);
    void ClearCallbacks();

protected:
    void OnDestroyed() override { Clear(); }

private:
    void Execute(Handle::Change change);

    engine::Ref<engine::SceneObject> loadingVisuals;
    std::unique_ptr<Handle> handle;
    bool isReleased = false;
};

}
