/*
 * Registers the classes of the match by calling the register function of each folder in turn; a
 * new folder needs its include and call here.
 */
#include "match/classes.h"

#include "match/bots/classes.h"
#include "match/effects/classes.h"
#include "match/engine/classes.h"
#include "match/grid/classes.h"
#include "match/modes/classes.h"
#include "match/players/classes.h"
#include "match/spells/classes.h"
#include "match/view/classes.h"

namespace quintara::match {

void RegisterClasses() {
    RegisterMatchEngineClasses();
    RegisterPlayerClasses();
    RegisterGridClasses();
    RegisterSpellClasses();
    RegisterEffectClasses();
    RegisterModeClasses();
    RegisterBotClasses();
    RegisterViewClasses();
}

}
