#pragma once

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "engine/ui/image.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A value that has increased with the level of a spell. The animator has the bool "IsVisible" and the states "Show" and
// "ShowUpgrade". In the latter the value counts up.
class SpellValueUpgradeWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellValueUpgradeWidget>& d);

    void Setup(const engine::Sprite& icon, const std::string& titleKey, int oldValue, int newValue);
    void Show(engine::Callback<> finishedCallback);
    void ShowInstant();  // without a callback

protected:
    void InitializeWidget() override;

private:
    void CountUp();
    void ShowGrowth(int growth);

    float valueAnimationLength = 0.2f;  // in seconds
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Image> categoryIcon;
    engine::Ref<ui::LocalizedTextComponent> categoryNameTxt, valueTxt, newValueTxt;

    engine::Tween count;
    engine::Callback<> callback;
    int deltaValue = 0;
    bool isSkipped = false;
};

}
