/*
 * Registers developer cheats that unlock features, switch the menu theme and log the
 * notifications. The unlock entries share one backend call and differ in the feature they pass,
 * whereas the theme entries are generated from an enum. Each of the three registering functions
 * fills a category of its own.
 */
#include <boost/algorithm/string/join.hpp>

#include "app/features/feature_service.h"
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "core/logging/log_manager.h"
#include "engine/enum_names.h"
#include "meta/notifications/notification_service.h"
#include "toolbox/scene/list_access.h"
#include "ui/themes/theme_service.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;

void RegisterFeatureUnlockCheats(GameCheater& cheater) {
    using enum app::EFeatures;
    cheater.RegisterCheats(CheatCategories::FeatureUnlocks, player::EAccountLevels::DEVELOPER,
                           {
                               SimpleBackendCheat("Clans", "unlockFeature", {CLANS}),
                               SimpleBackendCheat("KTplay", "unlockFeature", {COMMUNITY}),
                               SimpleBackendCheat("Events", "unlockFeature", {EVENTS}),
                               SimpleBackendCheat("Multi Decks", "unlockFeature", {MULTI_DECKS}),
                           });
}

void RegisterThemeCheats(GameCheater& cheater) {
    // The first entry also fixes the element type, as the vector deduces Cheat from it.
    std::vector cheats{DelegatedCheat("Reset Theme", [] { GetService<ui::ThemeService>()->ResetMenuTheme(); })};
    // Each enum member listed gets an entry, so a new theme needs no change here. The value is
    // copied into the lambda because the loop variables are gone when the cheat runs.
    for (const auto& [value, name] : engine::EnumMembers<ui::EMenuThemes>()) {
        cheats.push_back(DelegatedCheat(std::string(name), [theme = static_cast<ui::EMenuThemes>(value)] {
            GetService<ui::ThemeService>()->OverrideMenuTheme(theme);
        }));
    }
    cheater.RegisterCheats(CheatCategories::Themes, player::EAccountLevels::DEVELOPER, std::move(cheats));
}

static void PrintNotifications() {
    // Writes one line per kind, with its ids joined as in "3, 7".
    for (const auto& [kind, ids] : GetService<meta::NotificationService>()->GetAllNotifications()) {
        core::Logger<GameCheater>().LogInfo("Event '{0}': {1}", kind, boost::join(toolbox::ToStringArray(ids), ", "));
    }
}

void RegisterNotificationCheats(GameCheater& cheater) {
    cheater.RegisterCheats(CheatCategories::Notifications, player::EAccountLevels::DEVELOPER,
                           {DelegatedCheat("Print Notifications", &PrintNotifications)});
}

}
