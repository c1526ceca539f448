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
    int weight = 0;  // rarer ones weigh more
    engine::Sprite raritySocket, rarityGem;
};

class SkinCreatorDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SkinCreatorDefinition>& d);

    std::string creationCategory;  // a text key
    std::string creatorName;       // shown as it is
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
    int minStagePoints = 0;    // hidden before, unless the player has some of it
    bool isUsedByBots = true;
    int weight = 0;
    std::vector<const toolbox::ConditionDefinition*> unlockConditions;  // one of them shows a skin not owned yet
    app::AssetReference uiPrefab, prefab2D;
};

enum class ESkinStates { NotFound, Locked, Unlocked, Active };

// A skin of a hero, and what the player has of it.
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

    friend bool operator==(const HeroSkin& a, const HeroSkin& b);  // also of two records of one hero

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
    bool IsUsingSkin() const { return activeSkin->Id() != DefaultSkin().Id(); }       // another than the default one
    const std::vector<std::unique_ptr<HeroSkin>>& GetSkins() const { return skins; }  // the default one first
    HeroSkin* GetSkin(int skinId) const;
    std::vector<int> GetUnlockedSkinIds() const;
    std::vector<SkinFragments> GetFragmentList() const;

    // The player's choice, which the backend is told; false when the skin is locked or another hero's.
    bool SetActiveSkin(HeroSkin* skin);
    bool SetActiveSkin(int skinId) { return SetActiveSkin(GetSkin(skinId)); }

    // What the backend says. An unknown active skin stands for the default one.
    void SetData(const std::vector<int>& unlockedSkins, const std::vector<SkinFragments>& fragments, int activeSkinId);

private:
    Hero* owner;
    std::vector<std::unique_ptr<HeroSkin>> skins;
    HeroSkin* activeSkin;
};

}
