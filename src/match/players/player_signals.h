#pragma once

#include "engine/signal.h"

namespace quintara::match {

struct DamageResult;
class QuintaraPlayer;

struct PlayerHealVO {
    QuintaraPlayer* player;
    int actualPower;  // the hit points that were healed
    int castPower;    // and those that were offered
};

struct PlayerXpVO {
    QuintaraPlayer* player;
    int earnedXpAmount;  // below 0 when it was taken away
};

struct PlayerLevelUpVO {
    bool IsGain() const { return newLevel > oldLevel; }  // else the level was taken away

    QuintaraPlayer* player;
    int newLevel;
    int oldLevel;
};

class PlayerHitpointsChangedSignal : public engine::Signal<QuintaraPlayer*, int, int> {};  // before, after; also equal
class PlayerMaxHpChangedSignal : public engine::Signal<QuintaraPlayer*, int> {};           // with the difference
class PlayerReceivedHealSignal : public engine::Signal<PlayerHealVO> {};
class PlayerReceivedDamageSignal : public engine::Signal<const DamageResult&> {};
class RegisterKillCheckSignal : public engine::Signal<QuintaraPlayer*> {};  // the tick ends with a look at all players
class PlayerKilledSignal : public engine::Signal<QuintaraPlayer*> {};
class PlayerReceivedXpSignal : public engine::Signal<PlayerXpVO> {};
class PlayerLeveledUpSignal : public engine::Signal<PlayerLevelUpVO> {};
class SetLevelUpAnimationEnabledSignal : public engine::Signal<bool> {};

}
