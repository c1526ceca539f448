#pragma once

#include <optional>

#include "engine/signal.h"
#include "ui/localization/localized_text.h"

namespace quintara::player {
class AreaDefinition;
}

namespace quintara::ui {

// What a screen shows in the banner at the top: a title, the name of an area, or a dimmed banner.
struct BanderoleContext {
    static BanderoleContext Titled(const std::string& key) {
        return {.title = key.empty() ? SharedText() : LocalizedText(key)};
    }
    static BanderoleContext OfArea(const player::AreaDefinition& area) { return {.area = &area}; }
    static BanderoleContext Dimmed() { return {.isDimmed = true}; }

    bool HasValue() const { return title || area; }
    bool HideInSafeArea() const { return !area; }  // hidden on devices with a notch, which would cover it
    friend bool operator==(const BanderoleContext&, const BanderoleContext&) = default;

    SharedText title;
    const player::AreaDefinition* area = nullptr;
    bool isDimmed = false;
};

// How a screen changes the currency bar.
struct CurrencyBarContext {
    static CurrencyBarContext Dimmed() { return {.isDimmed = true}; }

    std::optional<bool> isVisible;  // null: does not change
    bool isDimmed = false;
    float autoHide = 0;  // in seconds; 0: never
};

class ShowBanderoleSignal : public engine::Signal<BanderoleContext> {};
class HideBanderoleSignal : public engine::Signal<> {};
class UpdateCurrencyBarSignal : public engine::Signal<std::optional<CurrencyBarContext>, bool> {};  // true: at once

// Switches the activity indicator and the lock of the whole screen. Null: does not change.
class ToggleOverlaySignal : public engine::Signal<std::optional<bool>, std::optional<bool>> {};

}
