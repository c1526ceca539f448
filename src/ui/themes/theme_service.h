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

// The pictures and templates that make up a look of the menu.
class IMenuTheme {
public:
    virtual ~IMenuTheme() = default;
    virtual EMenuThemes Type() const = 0;
    virtual std::string GetReference(std::string_view key) const = 0;  // a path; empty when it has none of that name
};

class MenuThemeChangedSignal : public engine::Signal<const IMenuTheme&> {};

// The menu has its default theme until the player's area belongs to the end of the game.
class ThemeService : public core::IService {
public:
    explicit ThemeService(std::vector<const IMenuTheme*> themes);  // one of each type, the default one first

    const IMenuTheme& GetMenuTheme() const { return *activeTheme; }

    // Keeps this theme wherever the player is; false when there is none of the type.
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
