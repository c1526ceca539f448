/*
 * Runs a cycle of load, play and change over a queue of emote prefabs. `current` is on show while
 * `next` is loaded hidden, and each holds an emote together with its outline. Two events drive the
 * cycle: the end of the current emote and the completion of a load. `isPlaying` links them, so
 * that a load that completes during playback does not cut it short.
 */
#include "meta/shop/packs/emote_container.h"

#include "core/logging/log_manager.h"
#include "engine/ui/graphic.h"

namespace quintara::meta {

void ShopEmoteContainerController::Describe(engine::Description<ShopEmoteContainerController>& d) {
    using D = ShopEmoteContainerController;
    d.Base<Component>()
        .Fields<&D::emoteTransform, &D::outlineTransform, &D::outlineMaterial, &D::playbackDuration>()
        .OptionalFields<&D::animator>();
}

void ShopEmoteContainerController::Setup(std::vector<app::AssetReference> emotePrefabs) {
    Clear();
    emoteQueue = std::move(emotePrefabs);
    if (emoteQueue.empty())
        return core::Logger<ShopEmoteContainerController>().LogException("EmotePackException",
                                                                         "Emote controller received no emotes!");
    PlayNextEmote();
    // The call above took index 0 and set `isPlaying`, so this loads index 1, and an asset that is
    // ready at once does not start a change. A single emote leaves `next` empty.
    if (emoteQueue.size() > 1) Load(next, emoteQueue[nextIndex++], true);
}

void ShopEmoteContainerController::Clear() {
    current = {};
    next = {};
    nextIndex = 0;
    isPlaying = false;
}

void ShopEmoteContainerController::OnEnabled() {
    if (current.IsReady()) Play();
}

void ShopEmoteContainerController::Load(LoadedEmote& target, const app::AssetReference& key, bool isHidden) {
    target = {key, MakeCopy(key, *emoteTransform, nullptr, isHidden),
              MakeCopy(key, *outlineTransform, outlineMaterial, isHidden)};
    // Only after `target` is complete: `Execute` calls back at once if the asset is loaded already.
    for (const Copy* copy : {&target.emote, &target.outline}) {
        (*copy)->Execute(engine::Bind(this, [this](match::EmotePlayer&) { OnEmoteLoaded(); }));
    }
}

ShopEmoteContainerController::Copy ShopEmoteContainerController::MakeCopy(const app::AssetReference& key,
                                                                          engine::SceneObject& parent,
                                                                          const engine::Material* material,
                                                                          bool isHidden) {
    auto copy = std::make_unique<app::AsyncWrapper<match::EmotePlayer>>("ShopEmoteContainer", key);
    copy->Instantiate({.parent = &parent}).Execute([=](match::EmotePlayer& emote) {
        emote.Init(true);
        if (material) emote.SetMaterial(material);
        if (isHidden) emote.Hide(true);
    });
    return copy;
}

// Moves `next` to `current` and loads a new `next` behind it. With three different emotes, 0 is on
// show, 1 is waiting and the index is 2: emote 1 becomes current, 2 is loaded, and the following
// call wraps the index to 0.
void ShopEmoteContainerController::ScheduleNextEmote() {
    if (nextIndex >= emoteQueue.size()) nextIndex = 0;
    const app::AssetReference& key = emoteQueue[nextIndex++];
    if (!current.emote) return Load(current, key, false);
    if (key == current.key) return;
    if (next.emote) current = std::move(next);
    Load(next, key, true);
}

void ShopEmoteContainerController::PlayNextEmote() {
    ScheduleNextEmote();
    Play();
    if (animator && emoteQueue.size() > 1) animator->SetTrigger("Change");
}

void ShopEmoteContainerController::Play() {
    isPlaying = true;
    // The end of the outline is not reported, as the callback of the emote alone advances the
    // cycle.
    current.outline->Execute([=, this](match::EmotePlayer& emote) { emote.PlayDuration(playbackDuration); });
    current.emote->Execute(engine::Bind(this, [this](match::EmotePlayer& emote) {
        emote.PlayDuration(playbackDuration, engine::Bind<&ShopEmoteContainerController::OnEmoteFinished>(this));
    }));
}

void ShopEmoteContainerController::OnEmoteFinished() {
    isPlaying = false;
    // An empty `next` means a single emote, which is played again. If `next` is still loading, the
    // cycle pauses until `OnEmoteLoaded` resumes it.
    if (!next.emote || next.IsReady()) return PlayNextEmote();
    core::Logger<ShopEmoteContainerController>().LogDebug("Next emote not ready yet.");
}

void ShopEmoteContainerController::OnEmoteLoaded() {
    if (!isPlaying && current.IsReady() && next.IsReady()) PlayNextEmote();
}

}
