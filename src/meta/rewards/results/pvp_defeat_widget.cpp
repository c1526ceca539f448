/*
 * Turns the difference between two profile snapshots into a sequence of animation steps.
 * ShowReward picks the two snapshots, and PresentLoss compares them and lists steps only for what
 * has really gone down. For each loss the sequence waits for the animator to rest, pulls a
 * trigger, runs a LossStep and waits for rest again. The lambdas in a LossStep hold `this`, so the
 * widget must outlive the sequence.
 */
#include "meta/rewards/results/pvp_defeat_widget.h"

#include "meta/rewards/results/match_result_counters.h"
#include "meta/rewards/sequence_steps.h"
#include "player/game_state.h"

namespace quintara::meta {

namespace {

// Shows a counter, changes it after `delay`, and waits for `duration`.
class LossStep : public ISequenceStep {
public:
    using Timing = PvPDefeatWidget::LossTiming;

    LossStep(const Timing& timing, engine::Callback<> show, engine::Callback<> change, engine::Callback<> showResult)
        : timing(timing),
          show(std::move(show)),
          change(std::move(change)),
          showResult(std::move(showResult)) {}

    void StartStep() override {
        remaining = timing;
        hasChanged = false;
        show();
    }
    EStepStates UpdateStep(float deltaTime) override {
        // Both countdowns run on the frame time, and the second one already starts in the frame
        // that ends the first. With a delay of 0.4, a duration of 1 and frames of 0.5 seconds, the
        // first update leaves -0.1 and 0.5 and calls `change`; the second reaches 0 and finishes.
        if ((remaining.delay -= deltaTime) > 0) return EStepStates::Running;
        if (!std::exchange(hasChanged, true)) change();
        return FinishedIf((remaining.duration -= deltaTime) <= 0);
    }
    // Shows the result whether or not `change` has already run, so `showResult` has to set the
    // final state completely.
    bool Skip() override { return showResult(), true; }

private:
    const Timing timing;
    const engine::Callback<> show, change, showResult;
    Timing remaining{};
    bool hasChanged = false;
};

// Without a hero the rank is 0, so two such snapshots never count as a lost rank.
int RankOf(const player::PlayerProfileSnapshot& profile) { return profile.hero ? profile.hero->rank : 0; }

}

void PvPDefeatWidget::LossTiming::Describe(engine::Description<LossTiming>& d) {
    d.Fields<&LossTiming::delay, &LossTiming::duration>();
}

void PvPDefeatWidget::Describe(engine::Description<PvPDefeatWidget>& d) {
    using D = PvPDefeatWidget;
    d.Base<AHeroResultWidget>()
        .Fields<&D::lossVisuals, &D::stagePointsWidget, &D::heroRankWidget, &D::loseStagePoints, &D::rankDown>();
}

void PvPDefeatWidget::ShowIntro(const player::Hero* hero) {
    AHeroResultWidget::ShowIntro(hero);
    // Serves as the old state if the reward has no snapshots of its own.
    profileAtIntro = player::PlayerProfileSnapshot(player::LocalUser());
}

// The backend's answer updates the user, perhaps even before the intro. The reward therefore contains the user's state
// before the match.
void PvPDefeatWidget::ShowReward(const std::shared_ptr<player::MatchReward>& reward) {
    if (reward && reward->reward) {
        return PresentLoss(reward->reward->previousProfileState, reward->reward->newProfileState);
    }
    PresentLoss(profileAtIntro, player::PlayerProfileSnapshot(player::LocalUser()));
}

void PvPDefeatWidget::PresentLoss(const player::PlayerProfileSnapshot& before,
                                  const player::PlayerProfileSnapshot& after) {
    // Falling from 120 to 100 points gives 20; a gain gives a negative number and no step.
    const int lostPoints = before.worldState.stagePoints - after.worldState.stagePoints;
    const int oldRank = RankOf(before), newRank = RankOf(after);
    const bool wasFree = lostPoints <= 0 && newRank >= oldRank;
    lossVisuals->SetActive(!wasFree);
    stagePointsWidget->Object().SetActive(lostPoints > 0);
    heroRankWidget->Object().SetActive(newRank < oldRank);

    // One step object can stand at several places in the list, so it must be able to start again.
    const auto waitForRest = std::make_shared<WaitForAnimationStateStep>(*animator, 0, engine::StateHash("Idle"));
    const StepStateWaitData untilLastState{0, engine::StateHash("Show Continue")};
    const auto trigger = [this](const char* name, std::optional<StepStateWaitData> wait = {}) {
        return std::make_shared<AnimationTriggerStep>(*animator, name, wait);
    };
    Sequencer::Steps steps{waitForRest};
    if (lostPoints > 0) {
        steps.insert(steps.end(), {trigger("LoseStagePoints"), ShowLoseStagePointsStep(lostPoints), waitForRest});
    }
    if (newRank < oldRank) {
        steps.insert(steps.end(), {trigger("RankDown"), ShowRankDownStep(oldRank, newRank), waitForRest});
    }
    steps.push_back(trigger("ShowContinue", untilLastState));
    Present(std::move(steps));
    // Lets the player continue right away if nothing was lost.
    if (wasFree) AllowToContinue();
}

std::shared_ptr<ISequenceStep> PvPDefeatWidget::ShowLoseStagePointsStep(int points) {
    const auto show = [this] {
        stagePointsWidget->SetAmount(0);
        stagePointsWidget->SetVisible(true, false);
    };
    const auto count = [=, this] {
        stagePointsWidget->AnimateChange(0, -points, loseStagePoints.duration, engine::Ease::Linear);
    };
    const auto showResult = [=, this] {
        stagePointsWidget->SetVisible(true, true);
        stagePointsWidget->SetAmount(-points);
        // The late start at 0.95 leaves only the end of the state before the wait for rest that
        // follows.
        animator->Play("Lose Stage Points", 0, 0.95f);
    };
    return std::make_shared<LossStep>(loseStagePoints, show, count, showResult);
}

std::shared_ptr<ISequenceStep> PvPDefeatWidget::ShowRankDownStep(int oldRank, int newRank) {
    const auto show = [=, this] {
        heroRankWidget->SetRank(oldRank);
        heroRankWidget->SetVisible(true, false);
    };
    const auto fall = [=, this] { heroRankWidget->AnimateRankChange(oldRank, newRank); };
    const auto showResult = [=, this] {
        heroRankWidget->ShowRankChangeInstantly(oldRank, newRank);
        animator->Play("Rank Down", 0, 0.95f);
    };
    return std::make_shared<LossStep>(rankDown, show, fall, showResult);
}

}
