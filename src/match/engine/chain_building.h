#pragma once

#include "match/engine/match_action.h"

namespace quintara::match {

class QuintaraPlayer;
struct SpellChain;

// What actions do to the chains of their player. These tell whether the action was possible.
bool Visualize(QuintaraPlayer* player, MatchAction& action);  // in the preview, and once only
bool Execute(QuintaraPlayer* player, const MatchAction& action);
void Cancel(QuintaraPlayer* player, const MatchAction& action);  // drops the whole chain

void BuildSpellFromChain(const SpellChain& chain);
void InterruptInvalidChains();  // after changes of the grids

}
