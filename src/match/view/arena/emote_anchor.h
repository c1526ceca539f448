#pragma once

#include <memory>

#include "app/assets/async_wrapper.h"
#include "match/view/arena/emote_player.h"

namespace quintara::match {

// Loads an emote and shows it on this object. Calls such as Play wait until the emote is loaded. Without an emote they
// do nothing.
class EmoteAnchor : public engine::Component {
public:
    using Handle = app::AsyncWrapper<EmotePlayer>;

    static void Describe(engine::Description<EmoteAnchor>& d);

    // Does nothing if this emote is already set.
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
