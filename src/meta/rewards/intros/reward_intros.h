#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/animation/animator.h"
#include "engine/assets.h"
#include "engine/ui/image.h"
#include "meta/widgets/reward_intro.h"
#include "social/player_score.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

struct Event;
struct EventAppearanceDefinition;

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

// Where the templates of the intros are.
class RewardIntroDatabase : public engine::Asset {
public:
    static void Describe(engine::Description<RewardIntroDatabase>& d);

    // A type without a template of its own has that of Default.
    const std::string& GetPrefabPath(ERewardIntroType type) const;

private:
    std::map<std::string, std::string> pathsByType;
};

// Makes the intro that plays while the rewards dialog waits for its reward.
class IRewardIntroFactory {
public:
    virtual ~IRewardIntroFactory() = default;
    virtual RewardIntro* BuildIntro(const RewardIntroDatabase& database,
                                    engine::SceneObject& parent) const = 0;  // or null
};

// Copies the template of its type, and has the intro set up by a subclass.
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

// Plays the template itself, whatever the database says.
class PrefabRewardIntroFactory : public IRewardIntroFactory {
public:
    explicit PrefabRewardIntroFactory(const RewardIntro& original) : original(&original) {}
    RewardIntro* BuildIntro(const RewardIntroDatabase&, engine::SceneObject& parent) const override;

private:
    const RewardIntro* original;
};

// Played by an animator with the states "Intro" and "Hide" and the trigger "Hide". It has ended when "Hide" has. The
// trigger may come before the intro has begun, and then waits for its end.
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

// A chest from the map, known by what it is called there.
class InstantRewardIntro : public SimpleRewardIntro {
public:
    struct Chest {
        static void Describe(engine::Description<Chest>& d);
        engine::Sprite closed, open;
    };
    static void Describe(engine::Description<InstantRewardIntro>& d);

    void Setup(const std::string& titleKey);  // empty: a chest without a name

private:
    engine::Ref<ui::LocalizedTextComponent> titleTxt;
    engine::Ref<engine::Image> closedChest, openChest;
    std::map<std::string, Chest> chestsByTitle;  // a chest that it lacks looks as in the template
};

class InstantRewardIntroFactory : public RewardIntroFactoryOf<InstantRewardIntro> {
public:
    explicit InstantRewardIntroFactory(std::string titleKey) : titleKey(std::move(titleKey)) {}

protected:
    ERewardIntroType GetIntroType() const override { return ERewardIntroType::InstantMapReward; }
    void SetupIntro(InstantRewardIntro& intro) const override { intro.Setup(titleKey); }

private:
    std::string titleKey;
};

class GameEventRewardIntroFactory : public SimpleRewardIntroFactory {
public:
    explicit GameEventRewardIntroFactory(const EventAppearanceDefinition& appearance)
        : SimpleRewardIntroFactory(ERewardIntroType::GameEvent),
          appearance(&appearance) {}

protected:
    void SetupIntro(RewardIntro& intro) const override;

private:
    const EventAppearanceDefinition* appearance;
};

}
