#pragma once

#include <memory>

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::toolbox {
class ProgressBar;
}

namespace quintara::meta {

// A number on a result screen. Its animator has the parameter "IsVisible" and the states "Idle" and "Hidden".
class AMatchResultCounter : public ui::AWidget {
public:
    static void Describe(engine::Description<AMatchResultCounter>& d);

    void SetVisible(bool isVisible, bool instant);

protected:
    engine::Ref<engine::Animator> animator;
};

// Shows an amount of a currency or of stage points.
class MatchResultCurrencyWidget : public AMatchResultCounter {
public:
    static void Describe(engine::Description<MatchResultCurrencyWidget>& d);

    engine::Transform& CurrencyAnchor() const { return *currencyAnchor; }  // the target of flying currency

    void SetAmount(int amount);     // stops a running count
    void UpdateAmount(int amount);  // changes only the text
    void AnimateChange(int startAmount, int endAmount, float duration, engine::Ease ease);
    void StopAnimation();  // shows the final amount

protected:
    void InitializeWidget() override;

private:
    engine::Ref<ui::LocalizedTextComponent> amountTxt;
    float addAnimationLength = 0;  // length of the animation in seconds; it is stretched to the duration of the count
    engine::Ref<engine::Transform> currencyAnchor;

    std::shared_ptr<ui::LocalizedNumber> amountText;
    engine::Tween count;
};

class MatchResultHeroRankWidget : public AMatchResultCounter {
public:
    static void Describe(engine::Description<MatchResultHeroRankWidget>& d);

    void SetRank(int rank);
    void AnimateConsumption(float duration);  // plays while the stage points for the rank are counted
    void StopConsumption();
    void AnimateRankChange(int previousRank, int newRank);
    void ShowRankChangeInstantly(int previousRank, int newRank);
    void StopRankChange();

private:
    engine::Routine Consume(float duration);
    void PrepareRankChange(int previousRank, int nextRank);
    void Event_UpdateRank() { SetRank(newRank); }

    engine::Ref<ui::LocalizedTextComponent> rankTxt;
    int newRank = 0;
    int targetState = 0;  // hash of the state "RankUp" or "RankDown"
};

// Shows the multiplier of stage points: its whole part as a number, and its fraction as a progress bar to the next
// number.
class MatchResultTeamBonusWidget : public AMatchResultCounter {
public:
    static void Describe(engine::Description<MatchResultTeamBonusWidget>& d);

    void SetBonus(float bonus);
    void AnimateChange(float startBonus, float endBonus, float duration, engine::Ease ease);
    void StopChange();  // shows the final bonus

protected:
    void InitializeWidget() override;

private:
    engine::Ref<ui::LocalizedTextComponent> bonusTxt;
    engine::Ref<toolbox::ProgressBar> chargingBar;

    std::shared_ptr<ui::LocalizedText> bonusText;
    engine::Tween change;
    float currentBonus = 0;
};

// Shows how many points the stage still requires.
class MatchResultStageRewardInfoWidget : public AMatchResultCounter {
public:
    static void Describe(engine::Description<MatchResultStageRewardInfoWidget>& d);

    void SetPoints(int requiredPoints);
    void StopAnimation() { SetVisible(true, true); }

private:
    engine::Ref<ui::LocalizedTextComponent> points;
};

}
