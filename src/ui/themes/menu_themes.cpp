/*
 * Checks the authored menu themes and applies the current one to the views. ThemeConfig validates
 * its themes in OnLoaded and passes them to a new ThemeService in Bind. The views listen for theme
 * changes and ask the theme for paths by key, from which they load a sprite or a template.
 */
#include "ui/themes/menu_themes.h"

#include <algorithm>
#include <set>

#include "app/assets/asset_loading_service.h"
#include "core/messaging/global_context.h"
#include "toolbox/scene/template_linking.h"

namespace quintara::ui {

using core::GlobalContext::GetService;

void MenuThemeDefinition::Entry::Describe(engine::Description<Entry>& d) {
    d.Field<&Entry::key>("Key").Field<&Entry::reference>("Reference");
}

void MenuThemeDefinition::Describe(engine::Description<MenuThemeDefinition>& d) {
    d.Base<Asset>().Fields<&MenuThemeDefinition::theme, &MenuThemeDefinition::entries>();
}

std::string MenuThemeDefinition::GetReference(std::string_view key) const {
    // Searching from the back lets the last entry win if a key occurs twice.
    const auto last =
        std::find_if(entries.rbegin(), entries.rend(), [&](const Entry& each) { return each.key == key; });
    return last == entries.rend() ? "" : last->reference;
}

void ThemeConfig::Describe(engine::Description<ThemeConfig>& d) {
    using D = ThemeConfig;
    d.Base<AConfigDefinition>().Fields<&D::defaultTheme, &D::endgameTheme, &D::themes>();
}

std::vector<const IMenuTheme*> ThemeConfig::AllThemes() const {
    // The default theme has to stay first, because ThemeService starts with the front one and
    // returns to it outside endgame areas.
    std::vector<const IMenuTheme*> all{defaultTheme, endgameTheme};
    all.insert(all.end(), themes.begin(), themes.end());
    return all;
}

void ThemeConfig::OnLoaded() {
    std::set<EMenuThemes> types;
    for (const IMenuTheme* theme : AllThemes()) {
        // Also rejects a null among the other themes.
        if (!theme) throw engine::DataError(Path() + ": needs a default and an end-game theme");
        // ThemeService looks themes up by type and takes the first match, so a second one could
        // never be chosen.
        if (!types.insert(theme->Type()).second) throw engine::DataError(Path() + ": has two themes of one type");
    }
}

void ThemeConfig::Bind(core::ContextBinder& binder) { binder.BindService(std::make_shared<ThemeService>(AllThemes())); }

void AMenuThemeView::OnCreated() {
    core::GlobalContext::GetSignal<MenuThemeChangedSignal>().AddListener(
        engine::Bind<&AMenuThemeView::ApplyTheme>(this));
    // The signal only reports changes, so a view that is created later has to fetch the current
    // theme itself.
    if (core::GlobalContext::Services().HasBinding<ThemeService>()) {
        ApplyTheme(GetService<ThemeService>()->GetMenuTheme());
    }
}

void MenuThemeGraphic::Describe(engine::Description<MenuThemeGraphic>& d) {
    d.Base<AMenuThemeView>().Fields<&MenuThemeGraphic::key, &MenuThemeGraphic::graphic>();
}

void MenuThemeGraphic::ApplyTheme(const IMenuTheme& theme) {
    const std::string path = theme.GetReference(key);
    // Without an entry for the key, the picture stays as it is.
    if (!path.empty()) graphic->LoadSprite(path);
}

void MenuThemeVisual::Describe(engine::Description<MenuThemeVisual>& d) {
    d.Base<AMenuThemeView>().Fields<&MenuThemeVisual::anchor>();
}

void MenuThemeVisual::ApplyTheme(const IMenuTheme& theme) {
    // The old footer goes in any case, so a theme without a footer shows none.
    if (visual) engine::Destroy(visual.Get());
    visual = nullptr;
    const std::string path = theme.GetReference("mapTabFooter");
    const auto* const original =
        path.empty() ? nullptr : GetService<app::AssetLoadingService>()->LoadAsset<engine::SceneObject>(path);
    if (original) visual = &toolbox::TemplateInstantiator::Instantiate(*original, anchor.Get());
}

}
