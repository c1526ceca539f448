#include "match/engine/classes.h"

#include "match/modes/match_result_creator.h"
#include "match/view/hud/match_views.h"
#include "match/view/loader.h"
#include "match/view/match_context_component.h"

namespace quintara::match {

void RegisterMatchEngineClasses() {
    RegisterSpellChainRules();
    engine::Classes::Register<DefaultMatchResultCreator>();
    engine::Classes::Register<MatchContextComponent, MatchCameraConfig, Loader, MatchViewAnimator, MatchQuitButton,
                              FriendMatchUIService>();
}

}
