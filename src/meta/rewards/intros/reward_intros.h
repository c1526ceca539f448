#pragma once

#include <map>
#include <string>

#include "engine/animation/animator.h"
#include "engine/assets.h"
#include "engine/ui/image.h"
#include "meta/widgets/reward_intro.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::player {
struct EventAppearanceDefinition;
}

namespace quintara::meta {

struct Event;

enum class ERewardIntroType {
    Default,
    Quest,
    SpellBook,
    ComplexShopPack,
    Emote,
    EventPass,
    FriendBonus,
    InstantMapReward,
    KeyPack,
    Opponent,
    Season,
    Shop,
    SpellPoints,
    WinCount,
    Spellbook_Event,
    Spellbook_Astronomical,
    GameEvent,
};

// The paths of the intros' templates.
class RewardIntroDatabase : public engine::Asset {
public:
    static void Describe(engine::Description<RewardIntroDatabase>& d);

    // Returns the template of `Default` for a type without its own.
    const std::string& GetPrefabPath(ERewardIntroType type) const;

private:
    std::map<std::string, std::string> pathsByType;
};

// Creates the intro that plays while the rewards dialog waits for its reward.
class IRewardIntroFactory {
public:
    virtual ~IRewardIntroFactory() = default;
    virtual RewardIntro* BuildIntro(const RewardIntroDatabase& database,
                                    engine::SceneObject& parent) const = 0;  // or null
};

// Instantiates the template for its type. Subclasses set up the intro.
class BaseRewardIntroFactory : public IRewardIntroFactory {
public:
    RewardIntro* BuildIntro(const RewardIntroDatabase& database, engine::SceneObject& parent) const override;

protected:
    virtual ERewardIntroType GetIntroType() const = 0;
    virtual void SetupIntro(RewardIntro&) const {}
};

// T is the intro class of the template.
template<class T> class RewardIntroFactoryOf : public BaseRewardIntroFactory {
protected:
    virtual void SetupIntro(T& intro) const = 0;

private:
    void SetupIntro(RewardIntro& intro) const final { SetupIntro(dynamic_cast<T&>(intro)); }
};

class SimpleRewardIntroFactory : public BaseRewardIntroFactory {
public:
    explicit SimpleRewardIntroFactory(ERewardIntroType type) : type(type) {}

protected:
    ERewardIntroType GetIntroType() const override { return type; }

private:
    ERewardIntroType type;
};

// Uses the given template instead of one from the database.
class PrefabRewardIntroFactory : public IRewardIntroFactory {
public:
    explicit PrefabRewardIntroFactory(const RewardIntro& original) : original(&original) {}
    RewardIntro* BuildIntro(const RewardIntroDatabase&, engine::SceneObject& parent) const override;

private:
    const RewardIntro* original;
};

// An intro that is played by an animator with the states "Intro" and "Hide" and the trigger "Hide". It ends with the
// state "Hide". If `Hide` is called early, "Intro" is played to its end first.
class SimpleRewardIntro : public RewardIntro {
public:
    static void Describe(engine::Description<SimpleRewardIntro>& d);
    void Hide() override;

protected:
    void InitializeWidget() override;
    void Play() override;

private:
    void OnHidden();

    engine::Ref<engine::Animator> animator;
};

// A chest from the map. Its title determines its pictures.
class InstantRewardIntro : public SimpleRewardIntro {
public:
    struct Chest {
        static void Describe(engine::Description<Chest>& d);
        engine::Sprite closed, open;
    };
    static void Describe(engine::Description<InstantRewardIntro>& d);

    void Setup(const std::string& titleKey);  // if empty, no title is shown

private:
    engine::Ref<ui::LocalizedTextComponent> titleTxt;
    engine::Ref<engine::Image> closedChest, openChest;
    std::map<std::string, Chest> chestsByTitle;  // other chests keep the pictures of the template
};

class InstantRewardIntroFactory : public RewardIntroFactoryOf<InstantRewardIntro> {
public:
    explicit InstantRewardIntroFactory(std::string titleKey, ERewardIntroType type = ERewardIntroType::InstantMapReward)
        : titleKey(std::move(titleKey)),
          type(type) {}

protected:
    ERewardIntroType GetIntroType() const override { return type; }
    void SetupIntro(InstantRewardIntro& intro) const override { intro.Setup(titleKey); }

private:
    std::string titleKey;
    ERewardIntroType type;
};

class GameEventRewardIntroFactory : public SimpleRewardIntroFactory {
public:
    explicit GameEventRewardIntroFactory(const player::EventAppearanceDefinition& appearance)
        : SimpleRewardIntroFactory(ERewardIntroType::GameEvent),
          appearance(&appearance) {}

protected:
    void SetupIntro(RewardIntro& intro) const override;

private:
    const player::EventAppearanceDefinition* appearance;
};

}
