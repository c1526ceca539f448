#pragma once

#include <memory>
#include <vector>

#include "player/shared/reward.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

enum class ERewardPresentationStates {
    Intro,
    Currency,
    HeroKeys,
    HeroRunes,
    HeroUnlock,
    SkinDiscover,
    SkinUnlock,
    SkinProgress,
    Spells,
    SpellSummary,
    SpellConversionSelection,
    SpellConversion,
    Finished,
};

class IRewardPresentationListener : public virtual engine::Living {
public:
    virtual void SetState(ERewardPresentationStates state) = 0;
};

// One page of the rewards dialog. It gets the whole reward, shows the items that it is responsible for, and calls
// `Finish`.
class RewardWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<RewardWidget>& d);

    void SetPresentationListener(IRewardPresentationListener* listener) { presentationListener = listener; }
    virtual void SetReward(const std::shared_ptr<player::Reward>& reward) = 0;
    void ShowRewards(engine::Callback<> onFinished);  // ignored while it is showing
    bool IsShowing() const { return isShowing; }
    virtual void Step() = 0;  // called for a tap outside of the buttons, or the back key

protected:
    virtual void ShowRewards() = 0;
    virtual void CleanUp() {}  // called when the next widget has started
    void Finish();             // ignored unless it is showing
    void SetPresentationState(ERewardPresentationStates state);

private:
    engine::Callback<> finishedCallback;
    engine::Ref<IRewardPresentationListener> presentationListener;
    bool isShowing = false;
};

// The base of pages that show the items of one class.
template<class T> class RewardWidgetOf : public RewardWidget {
public:
    void SetReward(const std::shared_ptr<player::Reward>& value) override {
        reward = value;
        SetRewards(reward->GetRewards<T>());
    }

protected:
    using Items = std::vector<std::shared_ptr<T>>;

    virtual void SetRewards(Items items) = 0;  // in the same order as in the reward
    std::shared_ptr<player::Reward> reward;
};

}
