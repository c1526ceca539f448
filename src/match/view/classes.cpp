#include "match/view/classes.h"

#include "match/view/arena/arena_projector.h"
#include "match/view/arena/emote_anchor.h"
#include "match/view/arena/hero_view.h"
#include "match/view/effects/visual_effect.h"
#include "match/view/hud/match_views.h"
#include "match/view/hud/player_view.h"
#include "match/view/loader.h"
#include "match/view/match_context_component.h"

namespace quintara::match {

void RegisterViewClasses() {
    engine::Classes::Register<MatchContextComponent, MatchCameraConfig, Loader, MatchViewAnimator, MatchQuitButton,
                              FriendMatchUIService>();
    engine::Classes::Register<LocalPlayerComponent, OpponentPlayerComponent>();
    engine::Classes::Register<ArenaProjector, ArenaCharacterProjector, MatchArena, VisualEffect, HeroAnchor,
                              EmoteAnchor>();
    RegisterArenaClasses();
    RegisterArenaProviders();
    RegisterCharacterClasses();
    RegisterEmoteClasses();
    RegisterGridViewClasses();
    RegisterInterfaceClasses();
    RegisterPresentationModules();
}

}
