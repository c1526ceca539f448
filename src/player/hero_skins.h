#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "app/context/definition.h"
#include "engine/draw/picture.h"

namespace quintara::toolbox {
class ConditionDefinition;
}

namespace quintara::player {

class CharacterDefinition;
class Hero;

class RarityDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<RarityDefinition>& d);

    std::string rarityName;  // a text key
    engine::Color color;
    std::string fontMaterial;
    int weight = 0;  // higher for rarer skins
    engine::Sprite raritySocket, rarityGem;
};

class SkinCreatorDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SkinCreatorDefinition>& d);

    std::string creationCategory;  // a text key
    std::string creatorName;       // a name, not a text key
};

class SkinDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<SkinDefinition>& d);

    std::string skinName, skinDescription;  // text keys
    const SkinCreatorDefinition* creator = nullptr;
    const RarityDefinition* rarity = nullptr;
    bool isPurchaseable = false;
    int requiredFragments = 0;
    int pricePerFragment = 0;  // in credits
    int minStagePoints = 0;    // hidden below this, unless the player already owns a part of it
    bool isUsedByBots = true;
    int weight = 0;
    // For skins that are not owned yet; one fulfilled condition makes them visible.
    std::vector<const toolbox::ConditionDefinition*> unlockConditions;
    app::AssetReference uiPrefab, prefab2D;
};

enum class ESkinStates { NotFound, Locked, Unlocked, Active };

// A skin of a hero, and how much of it the player owns.
class HeroSkin {
public:
    HeroSkin(const SkinDefinition* definition, player::Hero* hero) : definition(definition), hero(hero) {}

    const SkinDefinition* Definition() const { return definition; }
    player::Hero* Hero() const { return hero; }
    int Id() const { return definition->Id(); }
    bool IsActive() const;
    bool IsDefaultSkin() const;
    ESkinStates GetState() const;
    bool IsVisibleForPlayer() const;
    int RemainingFragments() const;
    bool CanFragmentsBePurchased(int amount = 1) const;
    bool ActivateSkin();

    bool isUnlocked = false;
    int fragments = 0;

    // Compares ids, so it also works for copies of a hero.
    friend bool operator==(const HeroSkin& a, const HeroSkin& b);

private:
    const SkinDefinition* definition;
    player::Hero* hero;
};

struct SkinFragments {
    int skinId, fragments;
};

class HeroSkinStorage {
public:
    HeroSkinStorage(Hero* owner, const CharacterDefinition& character);

    HeroSkin& DefaultSkin() const { return *skins.front(); }
    HeroSkin& ActiveSkin() const { return *activeSkin; }
    // Whether another skin than the default is active.
    bool IsUsingSkin() const { return activeSkin->Id() != DefaultSkin().Id(); }
    const std::vector<std::unique_ptr<HeroSkin>>& GetSkins() const { return skins; }  // the default skin comes first
    HeroSkin* GetSkin(int skinId) const;
    std::vector<int> GetUnlockedSkinIds() const;
    std::vector<SkinFragments> GetFragmentList() const;

    // The player's choice, which is sent to the backend. False if the skin is locked or belongs to another hero.
    bool SetActiveSkin(HeroSkin* skin);
    bool SetActiveSkin(int skinId) { return SetActiveSkin(GetSkin(skinId)); }

    // Values from the backend. If the active skin is unknown, the default one is used.
    void SetData(const std::vector<int>& unlockedSkins, const std::vector<SkinFragments>& fragments, int activeSkinId);

private:
    Hero* owner;
    std::vector<std::unique_ptr<HeroSkin>> skins;
    HeroSkin* activeSkin;
};

}
