#pragma once

#include <optional>

#include "engine/signal.h"
#include "ui/localization/localized_text.h"

namespace quintara::player {
class AreaDefinition;
}

namespace quintara::ui {

// What a screen wants of the banner above it: a title, the name of an area, or that it fades into the background.
struct BanderoleContext {
    static BanderoleContext Titled(const std::string& key) {
        return {.title = key.empty() ? SharedText() : LocalizedText(key)};
    }
    static BanderoleContext OfArea(const player::AreaDefinition& area) { return {.area = &area}; }
    static BanderoleContext Dimmed() { return {.isDimmed = true}; }

    bool HasValue() const { return title || area; }
    bool HideInSafeArea() const { return !area; }  // on a device whose notch would cover the banner
    friend bool operator==(const BanderoleContext&, const BanderoleContext&) = default;

    SharedText title;
    const player::AreaDefinition* area = nullptr;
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
