#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/curve.h"
#include "engine/signal.h"
#include "engine/ui/shapes.h"
#include "match/engine/match_action.h"
#include "match/grid/grid_coordinates.h"
#include "tutorial/tutorial_step.h"

namespace quintara::match {
struct SpellChain;
}

namespace quintara::tutorial {

// The chain that the player shall draw.
struct GridPathAnimationVO {
    std::vector<match::GridCoordinates> coordinates;
    float duration = 1.5f;  // seconds to move along the whole path
    float delay = 0;        // before the first pass
};

// Shows a hand that moves along the path again and again, until the player starts a chain.
class ShowGridPathSignal : public engine::Signal<const GridPathAnimationVO&> {};
class HideGridPathSignal : public engine::Signal<> {};

// The hand that shows a path. It hides when the player starts a chain, and returns if that chain was not a valid spell.
class TutorialGridPathAnimator : public engine::Component {
public:
    static void Describe(engine::Description<TutorialGridPathAnimator>& d);

protected:
    void OnCreated() override;

private:
    void ShowPath(const GridPathAnimationVO& path);
    void HidePath(bool completely);
    void OnHideGridPath() { HidePath(true); }
    void OnSpellChainUpdated(const match::SpellChain& spellChain, match::EActionTypes actionType, int actionChainId);

    engine::Routine LoopPath();
    engine::Routine MoveAlongPath();
    void MoveTo(engine::Vector2 cell);  // a fraction is a position between two cells

    engine::Ref<engine::Transform> visualsContainer;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Trail> trail;
    engine::Curve moveCurve;  // from one cell to the next

    GridPathAnimationVO pathData;
    bool isWatching = false;  // whether it reacts to the player's chain
};

class HideGridPathTutorialStep : public ITutorialStep {
public:
    engine::Routine Execute(TutorialController& controller) override;
};

// Shows the path until the player has drawn a chain that is a spell.
class GridArrowTutorialStep : public ITutorialStep {
public:
    explicit GridArrowTutorialStep(GridPathAnimationVO pathData) : pathData(std::move(pathData)) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    void OnSpellChainUpdated(const match::SpellChain& spellChain, match::EActionTypes actionType, int actionChainId);
    void OnActionRegistered(const match::MatchAction& action);

    GridPathAnimationVO pathData;
    bool lockedIn = false;
};

// The same, but it ends only when the chain has become a spell.
class ShowGridArrowTutorialStep : public ITutorialStep {
public:
    explicit ShowGridArrowTutorialStep(GridPathAnimationVO pathData) : pathData(std::move(pathData)) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    void OnSpellChainUpdated(const match::SpellChain& spellChain, match::EActionTypes actionType, int actionChainId);
    void OnSpellChainLockIn(const match::SpellChain& spellChain);
    void OnSpellChainLockInFailed(const match::SpellChain& spellChain, int actionChainId);

    GridPathAnimationVO pathData;
    bool running = false;
};

class HideGridArrowTutorialStep : public ITutorialStep {
public:
    engine::Routine Execute(TutorialController& controller) override;
};

}
