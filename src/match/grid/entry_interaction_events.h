#pragma once

#include "match/grid/card_signal.h"

namespace quintara::match {

struct SpellChain;
struct SpellCastVO;

enum class ECandidateStates { None = -1, IsNoCandidate = 0, IsCandidate = 1 };

// Events of one card. The code that causes an event dispatches its signal.
struct GridEntryInteractionEventDispatcher {
    CardSignal<ECandidateStates> CandidateStateUpdatedSignal;  // whether it can extend the chain being built
    CardSignal<const SpellChain&> AddedToSpellChainSignal;     // the chain being built
    CardSignal<> RemovedFromSpellChainSignal;                  // also sent when the chain is cancelled or locked in
    CardSignal<SpellCastVO&> OnConsumedSignal;                 // consumed by this cast
    CardSignal<> UsedByEffectSignal;
    CardSignal<const SpellChain&, int> CastSignal;  // its chain is locked in and will be executed at this tick
    CardSignal<> InvalidInteractionSignal;          // an input on the card was refused
    CardSignal<> EntryReachedPositionSignal;        // its view has arrived in its cell
    CardSignal<int, int> LevelChangedSignal;        // the old level, the new one

    void ClearListeners();
};

}
