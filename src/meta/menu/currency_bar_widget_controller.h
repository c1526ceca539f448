#pragma once

#include "core/common/anchored_bool.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_bar_widget.h"
#include "meta/menu/player_profile_update_notifier.h"
#include "ui/widgets/awidget_controller.h"

namespace quintara::meta {

// Shows the user's currencies on the bar, and opens the shop when one is tapped. A feature that animates the amounts
// itself stops their automatic updates meanwhile, with ToggleCurrencyAutoUpdateSignal.
class CurrencyBarWidgetController : public ui::AWidgetController<CurrencyBarWidget> {
public:
    static void Describe(engine::Description<CurrencyBarWidgetController>& d);

    static CurrencyBarWidgetController* Instance();  // null outside of the menu
    PlayerProfileUpdateNotifier& UpdateNotifier() { return updateNotifier; }

protected:
    void OnCreated() override;
    void RegisterAtWidget(CurrencyBarWidget& bar) override;

private:
    void SetupContent();
    void OnPlayerProfileUpdated(const player::User& user);
    void UpdateCurrency(player::ERewardType type, int amount);
    void ToggleAutoUpdate(const engine::Living& anchor, bool state);
    void OnSetInteractable(const engine::Living& anchor, bool interactable);
    void OnCurrencyClicked(const player::CurrencyDefinition* currency);

    PlayerProfileUpdateNotifier updateNotifier;
    core::AnchoredBool interactionAnchor{true};
};

}
