/*
 * Passes the registration of the engine's classes on to the spell chain rules.
 */
#include "match/engine/classes.h"

namespace quintara::match {

void RegisterMatchEngineClasses() { RegisterSpellChainRules(); }

}
