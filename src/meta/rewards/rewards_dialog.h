#pragma once

#include <memory>

#include "engine/promise.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::meta {

struct EventAppearanceDefinition;
struct Reward;
class RewardsDialog;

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

// Names the intro that plays while the dialog waits for its reward.
class IRewardIntroFactory {
public:
    virtual ~IRewardIntroFactory() = default;
};

struct SimpleRewardIntroFactory : IRewardIntroFactory {
    explicit SimpleRewardIntroFactory(ERewardIntroType type) : type(type) {}

    ERewardIntroType type;
};

struct GameEventRewardIntroFactory : IRewardIntroFactory {
    explicit GameEventRewardIntroFactory(const EventAppearanceDefinition& appearance) : appearance(&appearance) {}

    const EventAppearanceDefinition* appearance;
};

// The dialog opens at once, shows the reward when the promise resolves, and closes when it is rejected.
struct RewardsDialogContext : ui::DialogContext<RewardsDialog> {
    std::shared_ptr<IRewardIntroFactory> introFactory;  // null: no intro
    engine::Promise<std::shared_ptr<Reward>> rewardPromise;
};

}
