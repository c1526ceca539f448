#include "meta/classes.h"

#include "engine/description.h"
#include "meta/menu/duel_menu.h"
#include "meta/menu/emote_anchor.h"
#include "meta/menu/hero_view.h"
#include "meta/menu/language_selection.h"
#include "meta/menu/main_menu_context.h"
#include "meta/menu/scene_loading_curtain.h"
#include "meta/progression/hero_rank_widget.h"
#include "meta/rewards/spell_card_visualizer.h"

namespace quintara::meta {

void RegisterClasses() {
    engine::Classes::Register<MainMenuContextComponent, SceneLoadingCurtain, DuelMenu, HeroAnchor, EmoteAnchor>();
    engine::Classes::Register<LanguageSelectionDialogContext, LanguageListWidget, LanguageCellRenderer>();
    engine::Classes::Register<SpellCardVisualizer, HeroRankWidget>();
}

}
