#include "meta/classes.h"

#include "meta/menu/duel_menu.h"
#include "meta/menu/emote_anchor.h"
#include "meta/menu/hero_view.h"
#include "meta/menu/language_list_widget.h"
#include "meta/menu/language_selection_dialog.h"
#include "meta/menu/main_menu_context.h"
#include "meta/menu/menu_action_service.h"
#include "meta/menu/scene_loading_curtain.h"

namespace quintara::meta {

namespace {

// A part of the core context.
struct MenuServicesConfig : engine::WithoutFields<MenuServicesConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<MenuActionService>()); }
};

}

void RegisterMenuClasses() {
    engine::Classes::Register<MenuServicesConfig>();
    engine::Classes::Register<MainMenuContextComponent, SceneLoadingCurtain, DuelMenu, HeroAnchor, EmoteAnchor>();
    engine::Classes::Register<LanguageSelectionDialog, LanguageListWidget, LanguageCellRenderer>();
}

}
