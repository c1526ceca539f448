/*
 * Tracks how much of a hero's skins the player owns and which one is worn. A skin's state is not
 * stored but derived on demand from the hero's lock, the active skin, the unlock flag and the
 * fragments. The active skin changes in two ways: `SetActiveSkin` checks the player's choice,
 * reports a change to the backend and raises a signal, while `SetData` takes over given values
 * silently. The rest describes the fields of the authored skin data.
 */
#include "player/hero_skins.h"

#include <algorithm>

#include "backend/requests/progression_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/ui/sprites.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "toolbox/routines/condition_definitions.h"

namespace quintara::player {

bool HeroSkin::IsActive() const { return hero->ActiveSkin().Id() == Id(); }
bool HeroSkin::IsDefaultSkin() const { return hero->skinStorage.DefaultSkin().Id() == Id(); }

// The order of the checks decides. A locked hero hides even his default skin, and the active skin
// is reported as such although it is usually unlocked too. For an unlocked hero, a skin that is
// not unlocked is `Locked` with 3 fragments and `NotFound` with 0.
ESkinStates HeroSkin::GetState() const {
    if (hero->IsLocked()) return ESkinStates::NotFound;
    if (IsActive()) return ESkinStates::Active;
    if (isUnlocked) return ESkinStates::Unlocked;
    return fragments > 0 ? ESkinStates::Locked : ESkinStates::NotFound;
}

bool HeroSkin::IsVisibleForPlayer() const {
    const auto& conditions = definition->unlockConditions;
    // `any_of` is false for an empty list, so skins without conditions need their own check to be
    // visible.
    return GetState() != ESkinStates::NotFound || conditions.empty() ||
           std::ranges::any_of(conditions, &toolbox::ConditionDefinition::IsFullfilled);
}

// An unlocked skin needs nothing more, even if its fragments were never collected. Otherwise, 20
// of 50 fragments leave 30.
int HeroSkin::RemainingFragments() const { return isUnlocked ? 0 : definition->requiredFragments - fragments; }

bool HeroSkin::CanFragmentsBePurchased(int amount) const {
    // The product is computed in 64 bits, because 50000 fragments at 50000 credits would already
    // overflow an `int`.
    const std::int64_t price = std::int64_t{amount} * definition->pricePerFragment;
    // The state `Locked` implies an unlocked hero and at least one fragment in possession.
    return GetState() == ESkinStates::Locked && LocalUser().credits.Amount() >= price;
}

bool HeroSkin::ActivateSkin() { return hero->skinStorage.SetActiveSkin(this); }

bool operator==(const HeroSkin& a, const HeroSkin& b) { return a.Id() == b.Id() && a.hero->id == b.hero->id; }

HeroSkinStorage::HeroSkinStorage(Hero* owner, const CharacterDefinition& character) : owner(owner) {
    // The default skin has to be added first, because `DefaultSkin` returns the front. The skins
    // are held by pointer, so `activeSkin` stays valid when the vector grows.
    skins.push_back(std::make_unique<HeroSkin>(character.defaultSkin, owner));
    for (const SkinDefinition* skin : character.skins) skins.push_back(std::make_unique<HeroSkin>(skin, owner));
    activeSkin = skins.front().get();
    activeSkin->isUnlocked = true;
}

HeroSkin* HeroSkinStorage::GetSkin(int skinId) const {
    const auto found = std::ranges::find(skins, skinId, &HeroSkin::Id);
    return found == skins.end() ? nullptr : found->get();
}

std::vector<int> HeroSkinStorage::GetUnlockedSkinIds() const {
    std::vector<int> ids;
    for (const auto& skin : skins) {
        if (skin->isUnlocked) ids.push_back(skin->Id());
    }
    return ids;
}

std::vector<SkinFragments> HeroSkinStorage::GetFragmentList() const {
    std::vector<SkinFragments> list;
    for (const auto& skin : skins) list.push_back({skin->Id(), skin->fragments});
    return list;
}

static void TellBackend(const HeroSkin& skin) {
    const int characterId = skin.Hero()->Definition().Id();
    // The callback captures ids and not the skin, so it doesn't depend on the hero still existing
    // when the reply arrives.
    backend::SetHeroSkinRequest::SendRequest(skin, false).Done([characterId, skinId = skin.Id()] {
        core::Logger<HeroSkinStorage>().LogDebug("Skin of {0} updated to {1}", characterId, skinId);
    });
}

bool HeroSkinStorage::SetActiveSkin(HeroSkin* skin) {
    if (!skin || !skin->isUnlocked || skin->Hero() != owner) return false;
    // The exchange sets the new skin and yields the previous one. Choosing the active skin again
    // sends no request, but still raises the signal and returns true.
    const bool isChange = skin != std::exchange(activeSkin, skin);
    if (isChange) TellBackend(*skin);
    core::GlobalContext::GetSignal<HeroUpdatedSignal>().Dispatch(*owner);
    return true;
}

void HeroSkinStorage::SetData(const std::vector<int>& unlockedSkins, const std::vector<SkinFragments>& fragments,
                              int activeSkinId) {
    // Skins missing from the data are reset, and unknown ids in it are ignored. With skin 7
    // unlocked and 12 fragments for skin 9, skin 7 gets 0 fragments and skin 9 stays locked with
    // 12.
    for (const auto& skin : skins) {
        skin->isUnlocked = std::ranges::find(unlockedSkins, skin->Id()) != unlockedSkins.end();
        const auto found = std::ranges::find(fragments, skin->Id(), &SkinFragments::skinId);
        skin->fragments = found == fragments.end() ? 0 : found->fragments;
    }
    HeroSkin* const skin = GetSkin(activeSkinId);
    activeSkin = skin ? skin : &DefaultSkin();
}

void RarityDefinition::Describe(engine::Description<RarityDefinition>& d) {
    using D = RarityDefinition;
    d.Base<ADefinition>()
        .Fields<&D::rarityName, &D::color, &D::fontMaterial, &D::weight, &D::raritySocket, &D::rarityGem>();
}

void SkinCreatorDefinition::Describe(engine::Description<SkinCreatorDefinition>& d) {
    d.Base<Asset>().Fields<&SkinCreatorDefinition::creationCategory, &SkinCreatorDefinition::creatorName>();
}

// A new field of `SkinDefinition` has to be listed here as well to be part of its description.
void SkinDefinition::Describe(engine::Description<SkinDefinition>& d) {
    using D = SkinDefinition;
    d.Base<ADefinition>()
        .Fields<&D::skinName, &D::skinDescription, &D::creator, &D::rarity, &D::isPurchaseable, &D::requiredFragments,
                &D::pricePerFragment, &D::minStagePoints, &D::isUsedByBots, &D::weight, &D::unlockConditions,
                &D::uiPrefab, &D::prefab2D>();
}

}
