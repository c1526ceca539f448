#pragma once

#include "engine/signal.h"
#include "player/currency.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::player {
struct User;
}

namespace quintara::meta {

struct CurrencyAnimationData;

// What features tell the currency bar. How it looks is told by the signals of ui/dialogs/top_hud.h.
class UpdateCurrienciesSignal : public engine::Signal<const player::User&> {};  // all four amounts
class UpdateCurrencySignal : public engine::Signal<player::ERewardType, int> {};
class AnimateCurrencyCollectionSignal : public engine::Signal<const CurrencyAnimationData&> {};

// False adds a hold of the anchor, and true lifts it: on the bar's clicks, and on its following the user.
class SetCurrencyBarInteractableSignal : public engine::Signal<const engine::Living&, bool> {};
class ToggleCurrencyAutoUpdateSignal : public engine::Signal<const engine::Living&, bool> {};

// The bar does not listen to these two: ui::UpdateCurrencyBarSignal shows and hides it.
class ShowCurrencyBarSignal : public engine::Signal<ui::CurrencyBarContext, bool> {};
class HideCurrencyBarSignal : public engine::Signal<bool> {};

}
