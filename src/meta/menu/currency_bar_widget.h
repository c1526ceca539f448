#pragma once

#include <array>

#include "engine/animation/animator.h"
#include "meta/widgets/currency_widget.h"
#include "ui/dialogs/top_hud.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

class CurrencyCollectAnimator;

// The four counters at the top of the menu. Its animator has the bools "Visible" and "CoversTitle",
// and the states "Shown" and "Hidden".
class CurrencyBarWidget : public ui::AWidget {
public:
    struct Widgets {
        static void Describe(engine::Description<Widgets>& d);
        std::array<CurrencyWidget*, 4> All() const;

        engine::Ref<CurrencyWidget> soft, hard, credits, unlockTokens;
    };

    static void Describe(engine::Description<CurrencyBarWidget>& d);

    // Null for a type that the bar does not show. The operations below ignore such a type.
    CurrencyWidget* GetCurrencyWidget(player::ERewardType type) const;
    void SetAmount(player::ERewardType type, int amount);
    void SetCurrencyEnabled(player::ERewardType type, bool isEnabled);
    bool IsInTransition(player::ERewardType type) const;
    CurrencyCollectAnimator& CollectAnimator() const;

    void UpdateVisuals(const std::optional<ui::CurrencyBarContext>& context, bool instant);  // null hides it
    bool IsVisible() const { return visible; }
    bool IsInteractable() const { return isInteractable; }

    // For soft and hard; the others show a tooltip.
    engine::Callback<const player::CurrencyDefinition*> OnCurrencyClicked;

protected:
    void InitializeWidget() override;

private:
    void SetVisible(bool isVisible, bool instant);
    engine::Routine AutoHide(float delay);
    void ShowTooltip(ui::PopupWidgetVisualizer& tooltip);

    Widgets widgets;
    engine::Ref<ui::PopupWidgetVisualizer> unlockTokenTooltip, creditsTooltip;
    engine::Ref<engine::Animator> animator;
    engine::Ref<CurrencyCollectAnimator> collectAnimator;

    bool visible = false, isInteractable = false;
    engine::RoutineHandle autoHide;
};

}
