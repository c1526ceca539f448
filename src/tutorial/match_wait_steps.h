#pragma once

#include "tutorial/tutorial_step.h"

namespace quintara::match {
class TokenDefinition;
}

// Steps that wait for an event of the match. Except for the first and the last one, they also end when the event can no
// longer happen because the player has done something else.
namespace quintara::tutorial {

// Waits for the condition. Ends early if nothing moves in the match any more and the player has no chain to cast.
engine::Routine AwaitWhilePossible(std::function<bool()> hasCome);

class WaitForMatchStartTutorialStep : public ITutorialStep {
public:
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForNextWaveTutorialStep : public ITutorialStep {  // of the local player
public:
    engine::Routine Execute(TutorialController& controller) override;
};

// The local player is casting; he may have begun before this step.
class WaitForCastingTutorialStep : public ITutorialStep {
public:
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForSpellChainLockInTutorialStep : public ITutorialStep {  // a chain that is a valid spell
public:
    engine::Routine Execute(TutorialController& controller) override;
};

// Waits for an event that concerns the local player or his opponent.
class PlayerTutorialStep : public ITutorialStep {
public:
    explicit PlayerTutorialStep(bool isLocalPlayer) : isLocalPlayer(isLocalPlayer) {}

protected:
    const bool isLocalPlayer;
};

class WaitForPlayerDamagedTutorialStep : public PlayerTutorialStep {
public:
    using PlayerTutorialStep::PlayerTutorialStep;
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForBlockTutorialStep : public PlayerTutorialStep {  // a shield blocks damage
public:
    using PlayerTutorialStep::PlayerTutorialStep;
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForSpellCastTutorialStep : public PlayerTutorialStep {  // ignores a cast that began before this step
public:
    using PlayerTutorialStep::PlayerTutorialStep;
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForSpellChainStartTutorialStep : public PlayerTutorialStep {  // the first card of a chain is linked
public:
    using PlayerTutorialStep::PlayerTutorialStep;
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForTokenTutorialStep : public PlayerTutorialStep {  // a token of this type on the player's grid
public:
    WaitForTokenTutorialStep(const match::TokenDefinition& tokenType, bool isLocalPlayer)
        : PlayerTutorialStep(isLocalPlayer),
          tokenType(&tokenType) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    const match::TokenDefinition* tokenType;
};

}
