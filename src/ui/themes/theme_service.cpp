/*
 * Chooses the active menu theme by the player's area and signals when it changes. Loading a user
 * or entering another area leads to UpdateMenuTheme, which does nothing while an override is set.
 * Both the automatic choice and the override go through ActivateTheme.
 */
#include "ui/themes/theme_service.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/enum_names.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::ui {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;
using engine::Bind;

namespace {

bool IsInEndgame() {
    const int areaId = GetModel<player::IGameState>()->User()->areaDefinitionId.Value();
    const auto* const area = GetModel<player::GameDatabaseModel>()->Database().GetAreaDefinition(areaId);
    // An area without a definition counts as not endgame.
    return area && area->isEndgame;
}

}

// The list must not be empty. `this->themes` is needed because the parameter of the same name has
// already been moved from.
ThemeService::ThemeService(std::vector<const IMenuTheme*> themes)
    : themes(std::move(themes)),
      activeTheme(this->themes.front()) {
    GetSignal<player::UserLoadedSignal>().AddListener(Bind<&ThemeService::OnUserLoaded>(this));
}

void ThemeService::OnUserLoaded(const player::User& user) {
    user.areaDefinitionId.Subscribe(Bind<&ThemeService::OnAreaChanged>(this));
    UpdateMenuTheme();
}

void ThemeService::OnAreaChanged(int before, int now) {
    if (before != now) UpdateMenuTheme();
}

void ThemeService::UpdateMenuTheme() {
    if (!hasMenuThemeOverride) ActivateTheme(IsInEndgame() ? EMenuThemes::Endgame : themes.front()->Type());
}

bool ThemeService::OverrideMenuTheme(EMenuThemes theme) {
    if (!ActivateTheme(theme)) return false;
    // Set only on success, so a missing theme leaves the previous choice in force.
    hasMenuThemeOverride = true;
    return true;
}

void ThemeService::ResetMenuTheme() {
    hasMenuThemeOverride = false;
    UpdateMenuTheme();
}

bool ThemeService::ActivateTheme(EMenuThemes type) {
    const auto found = std::ranges::find(themes, type, &IMenuTheme::Type);
    if (found == themes.end()) return false;
    // Counts as success, but sends no signal, which spares the views a reload.
    if (activeTheme == *found) return true;
    // Changed before the signal, so that listeners who call GetMenuTheme get the new theme.
    activeTheme = *found;
    core::Logger<ThemeService>().LogDebug("Active theme is now: {0}", engine::EnumName(type));
    GetSignal<MenuThemeChangedSignal>().Dispatch(*activeTheme);
    return true;
}

}
