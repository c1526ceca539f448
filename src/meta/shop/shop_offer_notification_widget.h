#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A badge that marks something as available in the shop right now. Its animator has the bool "IsVisible", the trigger
// "Show" and the state "Idle".
class ShopOfferNotificationWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ShopOfferNotificationWidget>& d);

    void SetVisible(bool visible, bool randomizeIdle);  // random start times keep several badges out of step
    void PlayShow();
    void SetInteractable(bool isInteractable);  // false: touches pass through to what is behind it
    void SetClickCallback(engine::Callback<> callback) { clickCallback = std::move(callback); }

protected:
    void InitializeWidget() override;
    void OnEnabled() override { SetVisible(isVisible, true); }  // a deactivated animator forgets its parameters

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Graphic> raycastTarget;
    engine::Callback<> clickCallback;
    bool isVisible = false;
};

}
