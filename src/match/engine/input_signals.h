#pragma once

#include <memory>

#include "engine/signal.h"
#include "match/engine/match_action.h"
#include "match/grid/grid_coordinates.h"

namespace quintara::match {

class GridEntry;
class QuintaraPlayer;
struct SpellChain;
class SpellChainRuleSet;

// Actions before they are executed.
class RegisterPlayerActionSignal : public engine::Signal<MatchAction> {};         // the local player has made an input
class LocalPlayerActionRegisteredSignal : public engine::Signal<MatchAction> {};  // the input was accepted
class ScheduleActionSignal : public engine::Signal<MatchAction> {};  // an action of a peer, a bot or a replay
class CancelActionSignal : public engine::Signal<MatchAction> {};

// Chains live as long as the match, so listeners may keep their address.
// With the preview chain, what changed it, and the chain's id.
class SpellChainUpdatedSignal : public engine::Signal<const SpellChain&, EActionTypes, int> {};
class SpellChainLockedInSignal : public engine::Signal<const SpellChain&> {};           // it becomes a spell
class SpellChainLockInFailedSignal : public engine::Signal<const SpellChain&, int> {};  // preview chain, chain id
class SpellChainInterruptedSignal : public engine::Signal<QuintaraPlayer*> {};

class SetSpellChainInputRulesSignal : public engine::Signal<std::shared_ptr<const SpellChainRuleSet>> {};
class OverrideSpellChainRuleSetSignal : public engine::Signal<std::shared_ptr<const SpellChainRuleSet>> {};

// The local player's input.
class SetInputAllowedSignal : public engine::Signal<bool> {};
class PlayerGridInputStartedSignal : public engine::Signal<> {};
class PlayerGridInputFinishedSignal : public engine::Signal<> {};
class UpdateGridCandidatesSignal : public engine::Signal<> {};
class InvalidCastStartSignal : public engine::Signal<GridCoordinates> {};
class SetGridSpellDetailsDialogEnabledSignal : public engine::Signal<bool> {};
class SetMatchInputUIVisibilitySignal : public engine::Signal<bool> {};

}
