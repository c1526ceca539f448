#pragma once

#include "match/grid/card_signal.h"

namespace quintara::match {

struct SpellChain;
struct SpellCastVO;

enum class ECandidateStates { None = -1, IsNoCandidate = 0, IsCandidate = 1 };

// What the match does with one card, for whoever watches that card. Whoever does it dispatches the signal.
struct GridEntryInteractionEventDispatcher {
    CardSignal<ECandidateStates> CandidateStateUpdatedSignal;  // whether it can extend the chain being built
    CardSignal<const SpellChain&> AddedToSpellChainSignal;     // the chain being built
    CardSignal<> RemovedFromSpellChainSignal;                  // or the chain was cancelled or locked in
    CardSignal<SpellCastVO&> OnConsumedSignal;                 // by the spell that was made from its chain
    CardSignal<> UsedByEffectSignal;
    CardSignal<const SpellChain&, int> CastSignal;  // its chain is locked in, and will execute at that tick
    CardSignal<> InvalidInteractionSignal;          // touched where it cannot be used
    CardSignal<> EntryReachedPositionSignal;        // its view has arrived in its cell
    CardSignal<int, int> LevelChangedSignal;        // the old level, the new one

    void ClearListeners();
};

}
