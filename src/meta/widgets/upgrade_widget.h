#pragma once

#include "engine/animation/clip_player.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A badge with the number of available upgrades.
class UpgradeWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<UpgradeWidget>& d);

    void SetVisible(bool value);
    void SetAnimated(bool value);
    void SetUpgradeAmount(int amount, bool updateVisibility);  // `updateVisibility`: 0 hides the badge

protected:
    void OnEnabled() override;

private:
    engine::Ref<ui::LocalizedTextComponent> amountTxt;
    engine::Ref<engine::Animator> animator;
    bool isVisible = false, isAnimated = false;
};

// An arrow that marks something upgradable, and bobs when the player can pay for it.
class UpgradeArrow : public engine::Component {
public:
    static void Describe(engine::Description<UpgradeArrow>& d);

    void SetVisible(bool isVisible) { Object().SetActive(isVisible); }
    void SetAnimated(bool value);

protected:
    void OnEnabled() override { SetAnimated(isAnimated); }

private:
    engine::Ref<engine::ClipPlayer> animator;
    bool isAnimated = false;
};

}
