/*
 * Loads a hero's prefab in the background and can show a fallback while the main one is
 * downloaded. SetPrefab clears the old state and asks for the download size; the answer starts the
 * main asset and, if something must be downloaded, the fallback. Changes to the hero go through a
 * queue that waits until the main handle exists, and then reach both the fallback and the main
 * hero. Scale and anchor are kept as fields instead, and are applied whenever an instance is
 * placed.
 */
#include "meta/widgets/async_hero_anchor.h"

#include "app/assets/asset_downloads.h"
#include "core/logging/log_manager.h"
#include "match/view/arena/match_character.h"
#include "meta/widgets/loading_visuals.h"
#include "meta/widgets/ui_spine_character.h"
#include "player/game_database.h"
#include "player/hero_skins.h"

namespace quintara::meta {

void AsyncHeroAnchor::Describe(engine::Description<AsyncHeroAnchor>& d) {
    using D = AsyncHeroAnchor;
    d.Base<Component>().Fields<&D::baseScale, &D::anchor, &D::showFallback>().OptionalFields<&D::loadingVisuals>();
}

void AsyncHeroAnchor::SetSkinUI(const std::string& name, Skin skin, Skin fallbackSkin) {
    SetSkin(name, skin, fallbackSkin, &player::SkinDefinition::uiPrefab);
}

void AsyncHeroAnchor::SetSkin2D(const std::string& name, Skin skin, Skin fallbackSkin) {
    SetSkin(name, skin, fallbackSkin, &player::SkinDefinition::prefab2D);
}

// `form` selects which prefab of a skin is used, and the same one is taken from the skin and its
// fallback. A null skin empties the anchor.
void AsyncHeroAnchor::SetSkin(const std::string& name, Skin skin, Skin fallbackSkin,
                              app::AssetReference player::SkinDefinition::*form) {
    if (!skin) return Clear();
    if (!fallbackSkin) fallbackSkin = GetFallbackSkin(*skin);
    SetPrefab(name, skin->*form, fallbackSkin ? fallbackSkin->*form : app::AssetReference());
}

// A boss skin leads to the default skin of its character, as does any other skin whose owner the
// database finds. Without an owner the result is null, and SetSkin then passes on an empty
// fallback reference.
AsyncHeroAnchor::Skin AsyncHeroAnchor::GetFallbackSkin(const player::SkinDefinition& skin) {
    const player::CharacterDatabase& database = player::Database().characterDatabase;
    for (const player::CharacterDefinition* const character : database.GetCharacters()) {
        if (character->bossSkin == &skin) return character->defaultSkin;
    }
    if (const auto* const owner = database.GetCharacterForSkin(skin)) return owner->defaultSkin;
    core::Logger<AsyncHeroAnchor>().LogWarning("Character not found for skin {0}!", skin.Id());
    return nullptr;
}

void AsyncHeroAnchor::SetPrefab(const std::string& name, const app::AssetReference& main,
                                const app::AssetReference& fallback, std::optional<float> scale) {
    // Setting the same asset again keeps the hero and its queued modifications. The new fallback
    // and scale are ignored in this case; SetScale changes the scale of a hero that stays.
    if (mainAsset.IsSet() && mainAsset == main) return;
    Clear();
    assetName = name;
    mainAsset = main;
    fallbackAsset = fallback;
    instanceScale = scale.value_or(baseScale);
    ShowLoadingVisuals(loadingVisuals, true);
    // The callback is bound to this object, not to the anchor. Clear drops it, so a late answer
    // about an earlier asset cannot start a load for the current one. It must therefore be created
    // after the call of Clear.
    sizeCheckHandle = std::make_unique<engine::Living>();
    engine::The<app::AssetDownloads>().GetDownloadSize(
        mainAsset, engine::Bind(sizeCheckHandle.get(), [this](std::int64_t size) { OnMainAssetSizeChecked(size); }));
}

void AsyncHeroAnchor::Clear() {
    sizeCheckHandle = nullptr;
    modificationQueue.clear();
    mainHandle = nullptr;
    fallbackHandle = nullptr;
    mainAsset = fallbackAsset = {};
    ShowLoadingVisuals(loadingVisuals, false);
}

// A size of 0 means that nothing has to be downloaded, so no fallback is needed. The main asset is
// loaded in either case.
void AsyncHeroAnchor::OnMainAssetSizeChecked(std::int64_t size) {
    if (size > 0 && showFallback) LoadFallback(size);
    if (size > 0 && !showFallback) {
        core::Logger<AsyncHeroAnchor>().LogInfo("Downloading '{1}' ({2}b)", Object().name, mainAsset.RuntimeKey(),
                                                size);
    }
    mainHandle = std::make_unique<Handle::element_type>(Object().name, mainAsset);
    mainHandle->SetFailCallback(engine::Bind<&AsyncHeroAnchor::OnFailedToLoad>(this));
    mainHandle->Instantiate({.parent = &Object()}).Execute(engine::Bind<&AsyncHeroAnchor::OnLoaded>(this));
    // Modifications added while the size was being checked are still in the queue, because there
    // was no main handle to take them.
    ApplyModifications();
}

void AsyncHeroAnchor::LoadFallback(std::int64_t size) {
    auto& logger = core::Logger<AsyncHeroAnchor>();
    // Without a fallback only the loading visuals bridge the download. The main asset is loaded
    // all the same, because the caller goes on after this return.
    if (!fallbackAsset.IsSet()) {
        return logger.LogError("Asset '{0}' ({1}) requires a {2}b download but no fallback is set!\n{3}", Object().name,
                               mainAsset.RuntimeKey(), size, Object().Path());
    }
    fallbackHandle = std::make_unique<Handle::element_type>(assetName + "_fallback", fallbackAsset);
    fallbackHandle->Instantiate({.parent = &Object()}).Execute(engine::Bind<&AsyncHeroAnchor::OnFallbackLoaded>(this));
    logger.LogInfo("Showing Fallback skin in '{0}' while '{1}' is downloaded ({2}b).", Object().name,
                   mainAsset.RuntimeKey(), size);
}

void AsyncHeroAnchor::OnFallbackLoaded(match::HeroView& instance) {
    // The visuals stay on beside the fallback, as it only stands in for the main hero.
    ShowLoadingVisuals(loadingVisuals, true);
    instance.Place(anchor, instanceScale);
}

void AsyncHeroAnchor::OnLoaded(match::HeroView& instance) {
    // The fallback is given up only now that its replacement exists. After a failed load its
    // handle is kept, so the fallback can stay.
    fallbackHandle = nullptr;
    instance.Place(anchor, instanceScale);
    ShowLoadingVisuals(loadingVisuals, false);
}

void AsyncHeroAnchor::OnFailedToLoad() {
    ShowLoadingVisuals(loadingVisuals, false);
    core::Logger<AsyncHeroAnchor>().LogWarning("Main skin asset failed to load in '{0}': {1}", Object().name,
                                               mainAsset.RuntimeKey());
}

// Gives the main hero only, never the fallback. Callers must expect null while it is loading.
match::HeroView* AsyncHeroAnchor::Instance() const { return mainHandle ? mainHandle->Instance() : nullptr; }

void AsyncHeroAnchor::SetScale(float scale) {
    // Stored as well as applied, so that a hero that is still loading gets it in OnLoaded. The
    // next new asset resets it to the scale passed to SetPrefab or to baseScale, whereas the
    // anchor is kept.
    instanceScale = scale;
    PlaceInstances();
}

void AsyncHeroAnchor::SetAnchor(EAnchors value) {
    anchor = value;
    PlaceInstances();
}

void AsyncHeroAnchor::PlaceInstances() {
    for (const auto* const handle : {mainHandle.get(), fallbackHandle.get()}) {
        if (handle && handle->Instance()) handle->Instance()->Place(anchor, instanceScale);
    }
}

void AsyncHeroAnchor::SetVisible(bool isVisible) {
    AddModification([=](match::HeroView& hero) { hero.SetVisible(isVisible); });
}

void AsyncHeroAnchor::SetAnimated(bool isAnimated) {
    AddModification([=](match::HeroView& hero) { hero.SetAnimated(isAnimated); });
}

void AsyncHeroAnchor::SetMaterial(const engine::Material* material) {
    // Only the pointer is queued, so the material must live for as long as the modification waits
    // or the hero uses it.
    AddModification([=](match::HeroView& hero) { hero.SetMaterial(material); });
}

// Call this after the skin or prefab is set: a change of asset empties the queue, and
// modifications already made to the old hero are not repeated on the new one.
void AsyncHeroAnchor::AddModification(engine::Callback<match::HeroView&> modification) {
    modificationQueue.push_back(std::move(modification));
    ApplyModifications();
}

// Takes each modification out of the queue before the call, which may clear the anchor or add another one.
void AsyncHeroAnchor::ApplyModifications() {
    while (mainHandle && !modificationQueue.empty()) {
        // A copy, since the erase below destroys the element and the callback is still needed for
        // two calls.
        const engine::Callback<match::HeroView&> modification = modificationQueue.front();
        modificationQueue.erase(modificationQueue.begin());
        if (fallbackHandle) fallbackHandle->Execute(modification);
        // Tested again because the call on the fallback may have cleared the anchor.
        if (mainHandle) mainHandle->Execute(modification);
    }
}

void AsyncHeroAnchor2D::SetEffectsEnabled(bool areEnabled) {
    // The cast to a reference throws std::bad_cast if the hero is not a MatchCharacter. This holds
    // for the fallback too, as it gets the same modifications.
    AddModification(
        [=](match::HeroView& hero) { dynamic_cast<match::MatchCharacter&>(hero).SetEffectsEnabled(areEnabled); });
}

void AsyncHeroAnchor2D::SetSortingLayer(std::string layerName, int order) {
    AddModification(
        [=](match::HeroView& hero) { dynamic_cast<match::MatchCharacter&>(hero).SetSortingLayer(layerName, order); });
}

void AsyncHeroAnchorUI::SetDefaultMaterial() { Queue(&UISpineCharacter::SetDefaultMaterial); }
void AsyncHeroAnchorUI::StopAnimations() { Queue(&UISpineCharacter::StopAnimations); }
void AsyncHeroAnchorUI::PlaySelectAnimation() { Queue(&UISpineCharacter::PlaySelectAnimation); }
void AsyncHeroAnchorUI::PlayVictoryAnimation() { Queue(&UISpineCharacter::PlayVictoryAnimation); }
void AsyncHeroAnchorUI::PlayIdleAnimation() { Queue(&UISpineCharacter::PlayIdleAnimation); }
void AsyncHeroAnchorUI::PlayLevelUpAnimation() { Queue(&UISpineCharacter::PlayLevelUpAnimation); }
void AsyncHeroAnchorUI::PlayQuestFinishedAnimation() { Queue(&UISpineCharacter::PlayQuestFinishedAnimation); }

// Turns a method of UISpineCharacter into a queued modification, so animations can be requested
// before the hero has loaded. Fallback and main hero must both be of that type, or the cast
// throws.
void AsyncHeroAnchorUI::Queue(void (UISpineCharacter::*operation)()) {
    AddModification([=](match::HeroView& hero) { (dynamic_cast<UISpineCharacter&>(hero).*operation)(); });
}

}
