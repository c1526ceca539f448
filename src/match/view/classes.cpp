/*
 * Registers the classes of the match view with the engine. The one function registers the classes
 * from the headers included here itself, and then calls one function for each further area, such
 * as the grid or the emotes, so a caller needs just this entry point.
 */
#include "match/view/classes.h"

#include "match/view/arena/arena_projector.h"
#include "match/view/arena/emote_anchor.h"
#include "match/view/arena/emote_player.h"
#include "match/view/arena/hero_view.h"
#include "match/view/effects/visual_effect.h"
#include "match/view/loader.h"
#include "match/view/match_context_component.h"
#include "match/view/sound/grid_sounds.h"
#include "match/view/sound/match_music.h"

namespace quintara::match {

void RegisterViewClasses() {
    engine::Classes::Register<MatchContextComponent, MatchCameraConfig, Loader, MatchMusicConfig,
                              GridEntryInputAudioPlayer>();
    engine::Classes::Register<ArenaProjector, ArenaCharacterProjector, MatchArena, VisualEffect, HeroAnchor,
                              EmoteAnchor, EmotePlayer>();
    RegisterArenaClasses();
    RegisterArenaProviders();
    RegisterCharacterClasses();
    RegisterEmoteClasses();
    RegisterGridViewClasses();
    RegisterInterfaceClasses();
    RegisterPresentationModules();
}

}
