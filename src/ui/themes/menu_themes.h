/*
 * Declares the theme data and the views that follow it. A MenuThemeDefinition maps keys to asset
 * paths, ThemeConfig gathers the definitions for the ThemeService, and AMenuThemeView passes the
 * active theme to its subclasses through ApplyTheme, at creation if the service is bound and again
 * after a change.
 */
#pragma once

#include "core/messaging/scene_context.h"
#include "engine/scene_object.h"
#include "engine/ui/image.h"
#include "ui/themes/theme_service.h"

namespace quintara::ui {

class MenuThemeDefinition : public engine::Asset, public IMenuTheme {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        // If a key is repeated, the last entry counts.
        std::string key, reference;
    };
    static void Describe(engine::Description<MenuThemeDefinition>& d);

    EMenuThemes Type() const override { return theme; }
    std::string GetReference(std::string_view key) const override;

private:
    EMenuThemes theme = EMenuThemes::Default;
    std::vector<Entry> entries;
};

class ThemeConfig : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<ThemeConfig>& d);
    void Bind(core::ContextBinder& binder) override;

protected:
    void OnLoaded() override;

private:
    std::vector<const IMenuTheme*> AllThemes() const;

    // Loading fails unless both this and the end-game theme are set.
    const MenuThemeDefinition* defaultTheme = nullptr;
    const MenuThemeDefinition* endgameTheme = nullptr;
    // Each needs a type that no other theme of this config has.
    std::vector<const MenuThemeDefinition*> themes;  // all other themes
};

// The base of views that depend on the current theme.
class AMenuThemeView : public engine::Component {
public:
    static void Describe(engine::Description<AMenuThemeView>& d) { d.Base<Component>(); }

protected:
    // An override has to call this one, or the view gets neither the current theme nor later
    // changes.
    void OnCreated() override;
    // Can be called repeatedly during the life of the view.
    virtual void ApplyTheme(const IMenuTheme& theme) = 0;
};

// Shows a picture of the theme.
class MenuThemeGraphic : public AMenuThemeView {
public:
    static void Describe(engine::Description<MenuThemeGraphic>& d);

protected:
    void ApplyTheme(const IMenuTheme& theme) override;

private:
    std::string key;
    engine::Ref<engine::Image> graphic;
};

// Shows the theme's footer of the map tab.
class MenuThemeVisual : public AMenuThemeView {
public:
    static void Describe(engine::Description<MenuThemeVisual>& d);

protected:
    void ApplyTheme(const IMenuTheme& theme) override;

private:
    // `visual` is the footer made for the current theme, or null; the next ApplyTheme destroys it.
    engine::Ref<engine::SceneObject> anchor, visual;
};

}
