#pragma once

#include <memory>

#include "app/assets/async_wrapper.h"
#include "match/view/arena/emote_player.h"

namespace quintara::meta {

// Shows an emote at its place.
class EmoteAnchor : public engine::WithoutFields<EmoteAnchor, engine::Component> {
public:
    void SetEmote(const std::string& name, const app::AssetReference& reference, bool isStill);  // unless it has it
    void ShowStill();
    void SetMaterial(const engine::Material* material);  // null: the default one

protected:
    void OnDestroyed() override { handle.reset(); }

private:
    std::unique_ptr<app::AsyncWrapper<match::EmotePlayer>> handle;
};

}
