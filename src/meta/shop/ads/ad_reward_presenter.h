#pragma once

#include <functional>
#include <memory>

#include "engine/promise.h"
#include "meta/shop/ads/ad_presenter.h"

namespace quintara::player {
struct Reward;
}

namespace quintara::meta {

class IRewardIntroFactory;

// Lets the player watch a video for a reward: after a video that ran to its end it requests the reward and shows it.
// Nobody needs to keep the presenter:
//
//     const auto ad = std::make_shared<AdRewardPresenter>(AdPlacementId::shop, [=] { return RequestReward(package); });
//     ad->OnDone.Add(...);
//     ad->Start();
class AdRewardPresenter : public virtual engine::Living, public std::enable_shared_from_this<AdRewardPresenter> {
public:
    using RewardRequestCallback = std::function<engine::Promise<std::shared_ptr<player::Reward>>()>;

    AdRewardPresenter(AdPlacementId placement, RewardRequestCallback requestReward);

    void Start();

    std::shared_ptr<IRewardIntroFactory> introFactory;  // of RewardsDialog; may be null

    // Called once; the reward is null if there is none.
    engine::CallbackList<EAdResults, std::shared_ptr<player::Reward>> OnDone;

private:
    void OnPlaybackFinished(EAdResults result);
    void OnRewardReceived(const std::shared_ptr<player::Reward>& received);
    void OnRequestFailed(const std::exception& failure);
    void ShowReward();
    void FinishAfterAd(EAdResults result);
    void Finish(EAdResults result);

    const AdPlacementId placement;
    const RewardRequestCallback requestReward;
    std::weak_ptr<AdPresenter> presenter;  // weak, because its callbacks keep this object alive
    std::shared_ptr<player::Reward> reward;
};

}
