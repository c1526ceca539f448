#pragma once

#include "match/engine/match_action.h"

namespace quintara::match {

class QuintaraPlayer;
struct SpellChain;

// Apply an action to its player's chain. Both return whether the action was possible.
bool Visualize(QuintaraPlayer* player, MatchAction& action);  // in the preview chain, once per action
bool Execute(QuintaraPlayer* player, const MatchAction& action);
void Cancel(QuintaraPlayer* player, const MatchAction& action);  // drops the whole chain

void BuildSpellFromChain(const SpellChain& chain);
void InterruptInvalidChains();  // after changes of the grids

}
