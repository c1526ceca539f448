#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "cheats/debug/dummy_reward_creator.h"
#include "cheats/debug/match_setup_dialog.h"
#include "engine/promise.h"

namespace quintara::meta {
class IRewardIntroFactory;
}

namespace quintara::cheats {

// A developer tool that opens the rewards dialog with any intro and any kind of reward, which is simulated or comes
// from the backend.
//
//     ./run --developer --open RewardDialogTester
class RewardDialogTester : public ui::ADialog {
public:
    static void Describe(engine::Description<RewardDialogTester>& d);

    void ShowDialog();      // the reward isn't available yet
    void ReceiveRewards();  // for the last opened dialog
    void ShowAndReceive();  // the reward arrives after `answerDelay`
    void ShowWithPredefined();
    void GetRewardFromServer();
    void FailReceive();  // for the last opened dialog; without one, opens a dialog whose reward has failed already
    void ShowAndFail();

protected:
    void InitializeView() override;

private:
    using RewardPromise = engine::Promise<std::shared_ptr<player::Reward>>;

    struct Choice {
        static void Describe(engine::Description<Choice>& d);
        std::string name;
        DummyRewardCreator::RewardConfig reward;
    };

    void OpenWith(const RewardPromise& promise, std::shared_ptr<meta::IRewardIntroFactory> intro) const;
    std::shared_ptr<meta::IRewardIntroFactory> CreateIntroFactory() const;  // null: no intro
    const DummyRewardCreator::RewardConfig& Config() const { return rewards.at(rewardList->SelectedIndex()).reward; }
    std::shared_ptr<player::Reward> MakeUpReward() const;
    engine::Routine Later(void (RewardDialogTester::*operation)());

    std::vector<Choice> rewards;  // at least one
    engine::Ref<MatchSetupList> introList, rewardList;
    float answerDelay = 2;  // in seconds

    std::optional<RewardPromise> rewardPromise;
};

}
