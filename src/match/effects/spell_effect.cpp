/*
 * Stores the callback before the work starts, as an effect may finish within `OnExecute`.
 */
#include "match/effects/spell_effect.h"

namespace quintara::match {

void ASpellEffect::Execute(SpellCastVO& cast, Finished newWhenFinished) {
    whenFinished = std::move(newWhenFinished);
    OnExecute(cast);
}

void ASpellEffect::FinishExecution(bool wasSuccessful) {
    if (!std::exchange(isFinished, true)) whenFinished(wasSuccessful);
}

}
