/*
 * Registers the components of the grid view with the engine, as one of the steps of
 * `RegisterViewClasses`. The calls are grouped by role: the grid and its pool, the cards and their
 * animation, the entries in both sizes, the modifiers, the visuals of spawning and destruction,
 * the input, and finally trails, mana drops and selectors.
 */
#include "match/view/classes.h"

#include "match/view/grid/entry_actions.h"
#include "match/view/grid/entry_modifier_views.h"
#include "match/view/grid/entry_views.h"
#include "match/view/grid/grid_feedback.h"
#include "match/view/grid/grid_input.h"
#include "match/view/grid/match_grid_projector.h"
#include "match/view/grid/selector_marker.h"
#include "match/view/grid/spell_card_visualizer.h"

namespace quintara::match {

void RegisterGridViewClasses() {
    engine::Classes::Register<MatchGridProjector, GridVisualizer, GridEntryVisualizerPool>();
    engine::Classes::Register<GridEntryAnimator, GridEntryBlastTrigger, GridEntryActionHandler, TokenCardVisualizer,
                              SpellCardVisualizer, SpellCategoryVisualizer>();
    engine::Classes::Register<SpellEntryVisualizer, ManaEntryVisualizer, TokenEntryVisualizer>();
    // These mirror the three classes registered above, so a new kind of entry that is shown in
    // both sizes needs a class in each call.
    engine::Classes::Register<MiniSpellEntryVisualizer, MiniManaEntryVisualizer, MiniTokenEntryVisualizer>();
    engine::Classes::Register<EntryModifierVisualsController, DisabledEntryModifierVisualizer,
                              PowerBonusModVisualizer>();
    engine::Classes::Register<EntrySpawnVisualizer, EntrySpawnVisualsProvider, EntryDestructionVisualizer,
                              EntryDestructionVisualsProvider>();
    engine::Classes::Register<GridInputManager, GridSelectionManager, MatchInputUIController,
                              MatchHapticFeedbackController>();
    engine::Classes::Register<CastTrailProjector, InvalidCastStartVisualizer, ManaDropController, ManaDropProjector,
                              SelectorBase, SelectorHelper>();
}

}
