#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Marks something that the shop sells right now. Its animator has the bool "IsVisible", the trigger "Show" and the
// state "Idle".
class ShopOfferNotificationWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ShopOfferNotificationWidget>& d);

    void SetVisible(bool visible, bool randomizeIdle);  // randomized, many badges do not move in step
    void PlayShow();
    void SetInteractable(bool isInteractable);  // otherwise touches reach what lies behind it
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
