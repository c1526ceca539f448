#include "meta/classes.h"

#include "engine/description.h"
#include "meta/menu/contracts/base_button.h"
#include "meta/menu/contracts/emote_anchor.h"
#include "meta/menu/contracts/hero_view.h"
#include "meta/menu/contracts/language_selection.h"
#include "meta/menu/contracts/long_press_button.h"
#include "meta/menu/contracts/main_menu_context.h"
#include "meta/menu/contracts/scene_loading_curtain.h"
#include "meta/menu/contracts/toggle_widget.h"
#include "meta/menu/duel_menu.h"
#include "meta/progression/contracts/hero_rank_widget.h"
#include "meta/rewards/contracts/spell_card_visualizer.h"

namespace quintara::meta {

void RegisterClasses() {
    engine::Classes::Register<MainMenuContextComponent, SceneLoadingCurtain, DuelMenu, HeroAnchor, EmoteAnchor>();
    engine::Classes::Register<BaseButton, LongPressButton, ToggleWidget>();
    engine::Classes::Register<LanguageSelectionDialogContext, LanguageListWidget, LanguageCellRenderer>();
    engine::Classes::Register<SpellCardVisualizer, HeroRankWidget>();
}

}
