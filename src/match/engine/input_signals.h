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

// Actions on their way into the match.
class RegisterPlayerActionSignal : public engine::Signal<MatchAction> {};         // of the local player
class LocalPlayerActionRegisteredSignal : public engine::Signal<MatchAction> {};  // it was accepted
class ScheduleActionSignal : public engine::Signal<MatchAction> {};               // of a peer, a bot or a replay
class CancelActionSignal : public engine::Signal<MatchAction> {};

// What happens to chains. A chain lives as long as the match, so that who needs it later keeps its address.
class SpellChainUpdatedSignal : public engine::Signal<const SpellChain&, EActionTypes, int> {};  // chain id; a preview
class SpellChainLockedInSignal : public engine::Signal<const SpellChain&> {};                    // it becomes a spell
class SpellChainLockInFailedSignal : public engine::Signal<const SpellChain&, int> {};           // preview, chain id
class SpellChainInterruptedSignal : public engine::Signal<QuintaraPlayer*> {};

class SetSpellChainInputRulesSignal : public engine::Signal<std::shared_ptr<const SpellChainRuleSet>> {};
class OverrideSpellChainRuleSetSignal : public engine::Signal<std::shared_ptr<const SpellChainRuleSet>> {};

// The finger of the local player.
class SetInputAllowedSignal : public engine::Signal<bool> {};
class PlayerGridInputStartedSignal : public engine::Signal<> {};
class PlayerGridInputFinishedSignal : public engine::Signal<> {};
class UpdateGridCandidatesSignal : public engine::Signal<> {};
class InvalidCastStartSignal : public engine::Signal<GridCoordinates> {};
class SetGridSpellDetailsDialogEnabledSignal : public engine::Signal<bool> {};
class SetMatchInputUIVisibilitySignal : public engine::Signal<bool> {};

}
