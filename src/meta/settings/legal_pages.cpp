/*
 * Opens an HTML page that ships with the game, in the current language or else in English.
 */
#include "meta/settings/legal_pages.h"

#include <filesystem>

#include "app/services/url_constants.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "ui/localization/localization_service.h"

namespace quintara::meta {

static void ShowPage(std::string_view page) {
    const auto& language = *core::GlobalContext::GetService<ui::LocalizationService>()->GetCurrentLanguage();
    const auto& assets = engine::The<engine::Assets>();
    // A page "terms" with the language code "de" gives "terms.de.html". If there is no such asset,
    // "terms.en.html" is opened, so an English version must ship for both pages.
    std::string file = engine::Format("{0}.{1}.html", page, language.smartLocaCode);
    if (!assets.HasFile(file)) file = engine::Format("{0}.en.html", page);
    engine::The<engine::Application>().OpenUrl(std::filesystem::absolute(assets.FilePath(file)).string());
}

void ShowPrivacyPolicy() { ShowPage(app::UrlConstants::PrivacyPolicy); }
void ShowTermsOfService() { ShowPage(app::UrlConstants::TermsOfService); }

}
