#pragma once

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "engine/ui/image.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A number that has grown with the level of a spell. Its animator has the bool "IsVisible" and the states "Show" and,
// in which the growth is counted, "ShowUpgrade".
class SpellValueUpgradeWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellValueUpgradeWidget>& d);

    void Setup(const engine::Sprite& icon, const std::string& titleKey, int oldValue, int newValue);
    void Show(engine::Callback<> finishedCallback);
    void ShowInstant();  // without the callback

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
