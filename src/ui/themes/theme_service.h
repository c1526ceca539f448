#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"

namespace quintara::player {
struct User;
}

namespace quintara::ui {

enum class EMenuThemes { Default, Endgame, Debug };

// The pictures and templates for one look of the menu.
class IMenuTheme {
public:
    virtual ~IMenuTheme() = default;
    virtual EMenuThemes Type() const = 0;
    // Returns a path; empty if there is no such entry.
    virtual std::string GetReference(std::string_view key) const = 0;
};

class MenuThemeChangedSignal : public engine::Signal<const IMenuTheme&> {};

// Uses the default theme until the player reaches an endgame area.
class ThemeService : public core::IService {
public:
    explicit ThemeService(std::vector<const IMenuTheme*> themes);  // one theme per type, the default one first

    const IMenuTheme& GetMenuTheme() const { return *activeTheme; }

    // Uses this theme independent of the player's area. Returns false if it does not exist.
    bool OverrideMenuTheme(EMenuThemes theme);
    void ResetMenuTheme();
    void UpdateMenuTheme();

private:
    bool ActivateTheme(EMenuThemes type);
    void OnUserLoaded(const player::User& user);
    void OnAreaChanged(int before, int now);

    std::vector<const IMenuTheme*> themes;
    const IMenuTheme* activeTheme;
    bool hasMenuThemeOverride = false;
};

}
