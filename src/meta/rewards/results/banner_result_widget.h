#pragma once

#include "engine/animation/animator.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Announces the result. Its animator has the parameter "IsVisible" and the states "Show" and "Hide".
class BannerResultWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<BannerResultWidget>& d);

    void Show(engine::Callback<> finishedCallback);
    void Hide(engine::Callback<> finishedCallback);

protected:
    void InitializeWidget() override;

private:
    void OnShown() { std::exchange(shownCallback, nullptr)(); }
    void OnHidden() { std::exchange(hiddenCallback, nullptr)(); }
    void Event_HideWinnerHero();

    engine::Ref<engine::Animator> animator;
    engine::Callback<> shownCallback, hiddenCallback;
};

}
