/*
 * Describes the intro prefab path as an authored field.
 */
#include "match/modes/entry_modules.h"

namespace quintara::match {

void MatchLoaderModule::Describe(engine::Description<MatchLoaderModule>& d) {
    d.Base<AMatchRuleModule>().Fields<&MatchLoaderModule::matchIntroPrefab>();
}

}
