#include "match/engine/classes.h"

#include "match/modes/match_result_creator.h"

namespace quintara::match {

void RegisterMatchEngineClasses() {
    RegisterSpellChainRules();
    engine::Classes::Register<DefaultMatchResultCreator>();
}

}
