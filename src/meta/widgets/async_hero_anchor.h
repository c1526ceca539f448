#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/assets/async_wrapper.h"
#include "match/view/arena/hero_view.h"

namespace quintara::player {
class SkinDefinition;
}

namespace quintara::meta {

// Loads the figure of a hero and holds it at its pivot. While a skin has to be downloaded, the hero's default skin
// stands in for it.
//
// Changes made while the hero is loading are queued, and applied once he is loaded. A new skin clears this queue, so
// set the skin first:
//
//     heroAnchor->SetSkinUI("Profile", skin);
//     heroAnchor->SetAnimated(false);
class AsyncHeroAnchor : public engine::Component {
public:
    using EAnchors = match::EHeroAnchors;
    using Skin = const player::SkinDefinition*;

    static void Describe(engine::Description<AsyncHeroAnchor>& d);

    // Does nothing if this skin is already set. A null skin clears the anchor.
    void SetSkinUI(const std::string& name, Skin skin, Skin fallbackSkin = nullptr);
    void SetSkin2D(const std::string& name, Skin skin, Skin fallbackSkin = nullptr);
    void SetPrefab(const std::string& name, const app::AssetReference& main, const app::AssetReference& fallback = {},
                   std::optional<float> scale = {});
    void Clear();
    static Skin GetFallbackSkin(const player::SkinDefinition& skin);  // null when no character owns the skin

    bool HasHero() const { return mainHandle != nullptr; }  // he may still be loading
    match::HeroView* Instance() const;                      // null until he is loaded
    float BaseScale() const { return baseScale; }
    float HeroScale() const { return instanceScale; }

    void SetScale(float scale);
    void SetAnchor(EAnchors value);
    void SetVisible(bool isVisible);
    void SetAnimated(bool isAnimated);
    void SetMaterial(const engine::Material* material);
    void AddModification(engine::Callback<match::HeroView&> modification);

protected:
    void OnDestroyed() override { Clear(); }

private:
    using Handle = std::unique_ptr<app::AsyncWrapper<match::HeroView>>;

    void SetSkin(const std::string& name, Skin skin, Skin fallbackSkin,
                 app::AssetReference player::SkinDefinition::*form);
    void OnMainAssetSizeChecked(std::int64_t size);
    void LoadFallback(std::int64_t size);
    void OnFallbackLoaded(match::HeroView& instance);
    void OnLoaded(match::HeroView& instance);
    void OnFailedToLoad();
    void PlaceInstances();
    void ApplyModifications();

    float baseScale = 1;
    EAnchors anchor = EAnchors::Foot;
    engine::Ref<engine::SceneObject> loadingVisuals;
    bool showFallback = true;

    float instanceScale = 1;
    std::string assetName;
    app::AssetReference mainAsset, fallbackAsset;
    std::unique_ptr<engine::Living> sizeCheckHandle;  // destroying it cancels the size request
    Handle mainHandle, fallbackHandle;
    std::vector<engine::Callback<match::HeroView&>> modificationQueue;
};

// For a hero in the world: a MatchCharacter, which has its own sorting layer and order.
class AsyncHeroAnchor2D : public engine::WithoutFields<AsyncHeroAnchor2D, AsyncHeroAnchor> {
public:
    void SetEffectsEnabled(bool areEnabled);
    void SetSortingLayer(std::string layerName, int order);
};

class UISpineCharacter;

// For a hero on a screen: a UISpineCharacter, which is drawn, masked and faded like an image.
class AsyncHeroAnchorUI : public engine::WithoutFields<AsyncHeroAnchorUI, AsyncHeroAnchor> {
public:
    void SetDefaultMaterial();
    void StopAnimations();
    void PlaySelectAnimation();
    void PlayVictoryAnimation();
    void PlayIdleAnimation();
    void PlayLevelUpAnimation();
    void PlayQuestFinishedAnimation();

private:
    void Queue(void (UISpineCharacter::*operation)());
};

}
