#pragma once

#include <optional>

#include "engine/signal.h"
#include "ui/localization/localized_text.h"

namespace quintara::ui {

// What a screen wants of the banner above it: a title, or that it fades into the background.
struct BanderoleContext {
    static BanderoleContext Dimmed() { return {.isDimmed = true}; }
    bool HasValue() const { return static_cast<bool>(title); }

    SharedText title;
    bool isDimmed = false;
};

// What a screen wants of the currency bar.
struct CurrencyBarContext {
    static CurrencyBarContext Dimmed() { return {.isDimmed = true}; }

    std::optional<bool> isVisible;  // else it stays as it is
    bool isDimmed = false;
    float autoHide = 0;  // in seconds; 0: never
};

class ShowBanderoleSignal : public engine::Signal<BanderoleContext> {};
class HideBanderoleSignal : public engine::Signal<> {};
class UpdateCurrencyBarSignal : public engine::Signal<std::optional<CurrencyBarContext>, bool> {};  // true: at once

// Whether the activity indicator and the lock over the whole screen are on. What has no value stays as it is.
class ToggleOverlaySignal : public engine::Signal<std::optional<bool>, std::optional<bool>> {};

}
