/*
 * Loads an emote asynchronously as a child of this object, and passes later calls on to it through
 * the handle, which does nothing before the first SetEmote.
 */
#include "meta/menu/emote_anchor.h"

namespace quintara::meta {

using match::EmotePlayer;

void EmoteAnchor::SetEmote(const std::string& name, const app::AssetReference& reference, bool isStill) {
    if (handle && handle->Key() == reference) return;
    handle = std::make_unique<app::AsyncWrapper<EmotePlayer>>(name, reference);
    // The lambda copies isStill, as it may run after SetEmote has returned.
    handle->Instantiate({.parent = &Object()}).Execute([=](EmotePlayer& emote) { emote.Init(isStill); });
}

void EmoteAnchor::ShowStill() {
    if (handle) handle->Execute([](EmotePlayer& emote) { emote.ShowStill(true); });
}

void EmoteAnchor::SetMaterial(const engine::Material* material) {
    if (handle) handle->Execute([=](EmotePlayer& emote) { emote.SetMaterial(material); });
}

}
