#pragma once

#include "engine/signal.h"

namespace quintara::match {

struct DamageResult;
class QuintaraPlayer;

struct PlayerHealVO {
    QuintaraPlayer* player;
    int actualPower;  // the hit points that were restored
    int castPower;    // the power of the healing, which may be more
};

struct PlayerXpVO {
    QuintaraPlayer* player;
    int earnedXpAmount;  // negative if it was taken away
};

struct PlayerLevelUpVO {
    bool IsGain() const { return newLevel > oldLevel; }  // false if a level was lost

    QuintaraPlayer* player;
    int newLevel;
    int oldLevel;
};

// Old and new value, which may be equal.
class PlayerHitpointsChangedSignal : public engine::Signal<QuintaraPlayer*, int, int> {};
class PlayerMaxHpChangedSignal : public engine::Signal<QuintaraPlayer*, int> {};  // the difference
class PlayerReceivedHealSignal : public engine::Signal<PlayerHealVO> {};
class PlayerReceivedDamageSignal : public engine::Signal<const DamageResult&> {};
// Asks to check for killed players at the end of the tick.
class RegisterKillCheckSignal : public engine::Signal<QuintaraPlayer*> {};
class PlayerKilledSignal : public engine::Signal<QuintaraPlayer*> {};
class PlayerReceivedXpSignal : public engine::Signal<PlayerXpVO> {};
class PlayerLeveledUpSignal : public engine::Signal<PlayerLevelUpVO> {};
class SetLevelUpAnimationEnabledSignal : public engine::Signal<bool> {};

}
