/*
 * Owns the handle of at most one emote and hands requests to it as changes, which the handle
 * applies to the emote once there is one. An emote has to be set first, because requests without a
 * handle are dropped. The loading visuals appear when an emote is set and go away when it has been
 * initialised, cleared or released.
 */
#include "match/view/arena/emote_anchor.h"

#include "meta/widgets/loading_visuals.h"

namespace quintara::match {

void EmoteAnchor::Describe(engine::Description<EmoteAnchor>& d) {
    d.Base<Component>().OptionalFields<&EmoteAnchor::loadingVisuals>();
}

void EmoteAnchor::SetEmote(const std::string& name, const app::AssetReference& reference, bool isStill) {
    SetEmote(std::make_unique<Handle>(name, reference), isStill);
}

void EmoteAnchor::SetEmote(std::unique_ptr<Handle> newHandle, bool isStill) {
    // A released handle keeps its key, so without the flag the same emote could not be loaded
    // again. When the emote is already set, the new handle is discarded and isStill has no effect.
    if (handle && !isReleased && handle->Key() == newHandle->Key()) return;
    meta::ShowLoadingVisuals(loadingVisuals, true);
    handle = std::move(newHandle);
    isReleased = false;
    // The callback copies isStill because it may run after this method has returned.
    handle->Instantiate({.parent = &Object()}).Execute([=, this](EmotePlayer& emote) {
        emote.Init(isStill);
        meta::ShowLoadingVisuals(loadingVisuals, false);
    });
}

void EmoteAnchor::Clear() {
    handle = nullptr;
    // The visuals are hidden here too, as the emote may still have been loading.
    meta::ShowLoadingVisuals(loadingVisuals, false);
}

void EmoteAnchor::Release() {
    if (handle) handle->Release();
    isReleased = true;
    meta::ShowLoadingVisuals(loadingVisuals, false);
}

void EmoteAnchor::Execute(Handle::Change change) {
    if (handle) handle->Execute(std::move(change));
}

void EmoteAnchor::Play(engine::Callback<> onFinished) {
    Execute([=](EmotePlayer& emote) { emote.Play(onFinished); });
}

void EmoteAnchor::PlayDuration(float seconds, engine::Callback<> onFinished) {
    Execute([=](EmotePlayer& emote) { emote.PlayDuration(seconds, onFinished); });
}

void EmoteAnchor::ShowStill() {
    Execute([](EmotePlayer& emote) { emote.ShowStill(true); });
}

void EmoteAnchor::SetMaterial(const engine::Material* material) {
    Execute([=](EmotePlayer& emote) { emote.SetMaterial(material); });
}

void EmoteAnchor::Hide(bool instant) {
    Execute([=](EmotePlayer& emote) { emote.Hide(instant); });
}

void EmoteAnchor::ClearCallbacks() {
    Execute([](EmotePlayer& emote) { emote.ClearCallbacks(); });
}

}
