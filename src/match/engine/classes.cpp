#include "match/engine/classes.h"

#include "match/engine/match_result.h"
#include "match/engine/view/loader.h"
#include "match/engine/view/match_context_component.h"
#include "match/engine/view/match_views.h"

namespace quintara::match {

void RegisterMatchEngineClasses() {
    RegisterSpellChainRules();
    engine::Classes::Register<DefaultMatchResultCreator>();
    engine::Classes::Register<MatchContextComponent, MatchCameraConfig, Loader, MatchViewAnimator, MatchQuitButton,
                              FriendMatchUIService>();
}

}
