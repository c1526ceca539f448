#pragma once

#include "tutorial/tutorial_step.h"

namespace quintara::match {
class TokenDefinition;
}

// What a tutorial waits for in the running match. All but the first and the last go on, too, when it cannot happen any
// more, because the player has done something else.
namespace quintara::tutorial {

// Ends early when nothing moves in the match any more and the player has no chain to cast.
engine::Routine AwaitWhilePossible(std::function<bool()> hasCome);

class WaitForMatchStartTutorialStep : public ITutorialStep {
public:
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForNextWaveTutorialStep : public ITutorialStep {  // of the local player
public:
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForCastingTutorialStep : public ITutorialStep {  // the local player casts, perhaps since earlier
public:
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForSpellChainLockInTutorialStep : public ITutorialStep {  // of a chain that becomes a spell
public:
    engine::Routine Execute(TutorialController& controller) override;
};

// Something that one of the two players does, or that happens to him.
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

class WaitForBlockTutorialStep : public PlayerTutorialStep {  // his shield holds off damage
public:
    using PlayerTutorialStep::PlayerTutorialStep;
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForSpellCastTutorialStep : public PlayerTutorialStep {  // one that begins after the step
public:
    using PlayerTutorialStep::PlayerTutorialStep;
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForSpellChainStartTutorialStep : public PlayerTutorialStep {  // he has linked the first card
public:
    using PlayerTutorialStep::PlayerTutorialStep;
    engine::Routine Execute(TutorialController& controller) override;
};

class WaitForTokenTutorialStep : public PlayerTutorialStep {  // on his grid
public:
    WaitForTokenTutorialStep(const match::TokenDefinition& tokenType, bool isLocalPlayer)
        : PlayerTutorialStep(isLocalPlayer),
          tokenType(&tokenType) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    const match::TokenDefinition* tokenType;
};

}
