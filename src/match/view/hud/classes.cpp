/*
 * Makes the component classes of the match interface known to the engine's class registry, in one
 * function and grouped by topic. The emote classes are not in these lists; RegisterEmoteClasses in
 * emote_panel.cpp registers them.
 */
#include "match/view/classes.h"

#include "engine/description.h"
#include "match/view/hud/cast_panels.h"
#include "match/view/hud/grid_force_indicator.h"
#include "match/view/hud/hit_point_views.h"
#include "match/view/hud/ingame_tooltips.h"
#include "match/view/hud/interface_parts.h"
#include "match/view/hud/mana_level_views.h"
#include "match/view/hud/match_end_countdown_panel.h"
#include "match/view/hud/match_feedback.h"
#include "match/view/hud/match_views.h"
#include "match/view/hud/offline_match_info_panel.h"
#include "match/view/hud/player_view.h"
#include "match/view/hud/spell_cast_pause_manager.h"
#include "match/view/hud/spell_chain_info_panel.h"
#include "match/view/hud/spell_scroll.h"
#include "match/view/hud/wave_spawn_timer_panel.h"

namespace quintara::match {

void RegisterInterfaceClasses() {
    // These work as a chain: IngameUIController gives each projector its player, the projector
    // passes him to the panels below it, and the panels drive ManaLevelPanel and Healthbar.
    engine::Classes::Register<IngameUIController, CharacterIngameUIProjector, CharacterInformationPanel, ManaLevelPanel,
                              CharacterHitpointsPanel, Healthbar>();
    engine::Classes::Register<ManaLevelProgressBar, ManaLevelPreviewBar, LevelUpPopUp, LevelUpPopupProjector>();
    engine::Classes::Register<TextPopUp, HitPointFeedbackController, BlockFeedbackPopUp, BlockFeedbackController,
                              MissFeedbackController, CastEffectVisualizer, CastEffectVisualizerController,
                              TextFeedbackPanel, InvalidCastStartHintWidget, DamageAnimator>();
    engine::Classes::Register<MatchCastPanel, CastBarPanel, ActiveSpellPanel, CastQueueCell, CastQueuePanel>();
    engine::Classes::Register<SpellChainValuePanel, SpellChainInfoPanel, SpellChainInfoPanelController>();
    // TooltipComponent marks the objects that IngameUITooltipController collects when it is
    // created and then shows or hides together. MatchGridForceIndicatorWidget is independent of
    // them and turns with the force on the grid of the local player.
    engine::Classes::Register<TooltipComponent, IngameUITooltipController, WaveSpawnTimerPanel,
                              MatchEndCountdownPanelScript, MatchGridForceIndicatorWidget, OfflineMatchInfoPanel>();
    engine::Classes::Register<OpponentCharacterInformationPanelSetup, UnlockedCardRenderer,
                              UnlockedCardCollectionRenderer, SpellTooltipIconNamePanel>();
    engine::Classes::Register<UIScrollObjectScript, SpellCastPauseManager>();
    engine::Classes::Register<MatchViewAnimator, MatchQuitButton, FriendMatchUIService, LocalPlayerComponent,
                              OpponentPlayerComponent>();
}

}
