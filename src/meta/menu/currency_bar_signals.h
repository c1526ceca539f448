#pragma once

#include "engine/signal.h"
#include "player/currency.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::player {
struct User;
}

namespace quintara::meta {

struct CurrencyAnimationData;

// Features send these signals to the currency bar. Its look and visibility have signals in ui/dialogs/top_hud.h.
class UpdateCurrienciesSignal : public engine::Signal<const player::User&> {};  // all four amounts
class UpdateCurrencySignal : public engine::Signal<player::ERewardType, int> {};
class AnimateCurrencyCollectionSignal : public engine::Signal<const CurrencyAnimationData&> {};

// The first signal blocks clicks on the bar, the second its automatic updates: false adds the anchor as a blocker, and
// true removes it.
class SetCurrencyBarInteractableSignal : public engine::Signal<const engine::Living&, bool> {};
class ToggleCurrencyAutoUpdateSignal : public engine::Signal<const engine::Living&, bool> {};

// The bar does not listen to these two: ui::UpdateCurrencyBarSignal shows and hides it.
class ShowCurrencyBarSignal : public engine::Signal<ui::CurrencyBarContext, bool> {};
class HideCurrencyBarSignal : public engine::Signal<bool> {};

}
