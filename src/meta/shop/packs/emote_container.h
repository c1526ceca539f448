#pragma once

#include <memory>
#include <vector>

#include "app/assets/async_wrapper.h"
#include "match/view/arena/emote_player.h"

namespace quintara::meta {

// Plays several emotes in turn, and loads the next one in the meantime. A second copy behind each emote is its outline.
// The animator has the trigger "Change", which is set at each change of the emote if there are several.
class ShopEmoteContainerController : public engine::Component {
public:
    static void Describe(engine::Description<ShopEmoteContainerController>& d);

    void Setup(std::vector<app::AssetReference> emotePrefabs);
    void Clear();

protected:
    void OnEnabled() override;
    void OnDisabled() override { isPlaying = false; }
    void OnDestroyed() override { Clear(); }

private:
    using Copy = std::unique_ptr<app::AsyncWrapper<match::EmotePlayer>>;
    struct LoadedEmote {
        bool IsReady() const { return emote && emote->HasInstance() && outline->HasInstance(); }

        app::AssetReference key;
        Copy emote, outline;
    };

    void Load(LoadedEmote& target, const app::AssetReference& key, bool isHidden);
    Copy MakeCopy(const app::AssetReference& key, engine::SceneObject& parent, const engine::Material* material,
                  bool isHidden);
    void ScheduleNextEmote();
    void PlayNextEmote();
    void Play();
    void OnEmoteFinished();
    void OnEmoteLoaded();

    engine::Ref<engine::SceneObject> emoteTransform, outlineTransform;
    const engine::Material* outlineMaterial = nullptr;
    engine::Ref<engine::Animator> animator;
    float playbackDuration = 2;  // in seconds, of each emote

    std::vector<app::AssetReference> emoteQueue;
    std::size_t nextIndex = 0;
    LoadedEmote current, next;
    bool isPlaying = false;
};

}
