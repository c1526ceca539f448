/*
 * Registers the classes of the match interface with the engine, grouped by purpose into several
 * `Register` calls.
 */
#include "engine/description.h"
#include "match/players/classes.h"
#include "match/players/view/cast_panels.h"
#include "match/players/view/grid_sounds.h"
#include "match/players/view/hit_point_views.h"
#include "match/players/view/mana_level_views.h"
#include "match/players/view/match_feedback.h"
#include "match/players/view/match_music.h"
#include "match/players/view/match_widgets.h"
#include "match/players/view/spell_chain_info_panel.h"

namespace quintara::match {

// The classes are template arguments, so a renamed or removed one stops the build here instead of
// failing while the game runs. A new interface class needs its header included above and its name
// added to one of the lists; nothing here finds it by itself.
void RegisterInterfaceClasses() {
    engine::Classes::Register<IngameUIController, CharacterIngameUIProjector, CharacterInformationPanel, ManaLevelPanel,
                              CharacterHitpointsPanel, Healthbar>();
    engine::Classes::Register<ManaLevelProgressBar, ManaLevelPreviewBar, LevelUpPopUp, LevelUpPopupProjector>();
    engine::Classes::Register<TextPopUp, HitPointFeedbackController, BlockFeedbackPopUp, BlockFeedbackController,
                              MissFeedbackController, CastEffectVisualizer, CastEffectVisualizerController,
                              TextFeedbackPanel, InvalidCastStartHintWidget, DamageAnimator>();
    engine::Classes::Register<MatchCastPanel, CastBarPanel, ActiveSpellPanel, CastQueueCell, CastQueuePanel>();
    engine::Classes::Register<SpellChainValuePanel, SpellChainInfoPanel, SpellChainInfoPanelController>();
    engine::Classes::Register<TooltipComponent, IngameUITooltipController, WaveSpawnTimerPanel,
                              MatchEndCountdownPanelScript, MatchGridForceIndicatorWidget, OfflineMatchInfoPanel>();
    // `Register` takes any number of classes, so a group can grow without another call.
    engine::Classes::Register<MatchMusicConfig, GridEntryInputAudioPlayer>();
}

}
