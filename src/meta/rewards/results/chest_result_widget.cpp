/*
 * Presents the chest as a sequence: first the animation of the locked or opening chest, then one
 * step for each currency that it pays. Such a step asks the widget to play the drop, and goes on
 * when the clip's event calls back. Particles then fly to the counter, and their arrival starts
 * the count. Only one drop can be pending at a time, because all steps share dropCallback.
 */
#include "meta/rewards/results/chest_result_widget.h"

#include "meta/progression/chest_keys_widget.h"
#include "meta/widgets/particle_attractor_animator.h"
#include "ui/sound/audio_components.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

void ChestResultWidget::ChestData::Describe(engine::Description<ChestData>& d) {
    using D = ChestData;
    d.Fields<&D::previousKeys, &D::newKeys, &D::softCurrency, &D::hardCurrency>();
}

void ChestResultWidget::CurrencyDrop::Describe(engine::Description<CurrencyDrop>& d) {
    using D = CurrencyDrop;
    d.Fields<&D::particleCount, &D::countUpDuration, &D::endDelay, &D::addingEase, &D::particleAnimator>()
        .Fields<&D::currencyWidget, &D::dropAnchor, &D::spawnAudio, &D::arriveAudio>();
}

// Drops a currency from the chest, waits until its first particle has reached the counter, and then counts up.
class ChestResultWidget::ShowChestCurrencyRewardStep : public ISequenceStep, public engine::Living {
public:
    ShowChestCurrencyRewardStep(ChestResultWidget& chest, const CurrencyDrop& drop, int amount, bool isSkippable)
        : chest(chest),
          drop(drop),
          amount(amount),
          isSkippable(isSkippable) {}

    void StartStep() override {
        drop.currencyWidget->SetVisible(true, false);
        chest.DropReward(engine::Bind<&ShowChestCurrencyRewardStep::OnDropped>(this));
    }
    EStepStates UpdateStep(float deltaTime) override {
        // While remainingTime is empty the subtraction is not evaluated, so the step can't end
        // before the arrival. With the default values it ends 0.5 + 0.5 = 1 second after it.
        return FinishedIf(remainingTime && (*remainingTime -= deltaTime) <= 0);
    }
    bool Skip() override {
        // The step refuses to be skipped, and the drop plays on to its end.
        if (!isSkippable) return false;
        // Withdraws the pending callback, so that an event arriving late can't start the drop
        // after the final amount has been set.
        chest.dropCallback = nullptr;
        drop.particleAnimator->Stop();
        drop.currencyWidget->SetVisible(true, true);
        drop.currencyWidget->SetAmount(amount);
        return true;
    }

private:
    void OnDropped() {
        ui::PlayAny(drop.spawnAudio);
        drop.particleAnimator->AnimateParticles(
            {.spawnPosition = drop.dropAnchor->Position(),
             .targetPosition = drop.currencyWidget->CurrencyAnchor().Position(),
             .particleCount = drop.particleCount,
             .reachedTargetCallback = engine::Bind<&ShowChestCurrencyRewardStep::OnArrived>(this)});
    }
    void OnArrived() {
        ui::PlayAny(drop.arriveAudio);
        drop.currencyWidget->AnimateChange(0, amount, drop.countUpDuration, drop.addingEase);
        remainingTime = drop.countUpDuration + drop.endDelay;
    }

    ChestResultWidget& chest;
    // Refers to a member of the chest widget, so the step must not outlive it.
    const CurrencyDrop& drop;
    int amount;
    bool isSkippable;
    std::optional<float> remainingTime;  // not set until the currency has arrived
};

void ChestResultWidget::Describe(engine::Description<ChestResultWidget>& d) {
    using D = ChestResultWidget;
    d.Base<SequencedResultWidget>()
        .Fields<&D::softCurrency, &D::hardCurrency, &D::keyWidget>()
        .Call<&D::Event_ConsumeKey>("Event_ConsumeKey")
        .Call<&D::Event_DropReward>("Event_DropReward");
}

void ChestResultWidget::SetData(const ChestData& data) {
    chestData = data;
    // The keys from before the match decide. With previousKeys 0 and newKeys 1 the chest stays
    // locked, although the counter will end at 1.
    const bool isLocked = data.previousKeys < 1;
    keyWidget->SetAmount(data.previousKeys);
    animator->SetBool("IsEmpty", false);
    animator->SetBool("IsLocked", isLocked);

    const auto show =
        std::make_shared<AnimationStateStep>(*animator, 0, engine::StateHash(isLocked ? "Show Locked" : "Show"), true);
    show->StopAudio = true;
    Sequencer::Steps steps = {show};
    const struct {
        const CurrencyDrop& drop;
        int amount;
        bool isSkippable;
    } drops[] = {{softCurrency, data.softCurrency, true}, {hardCurrency, data.hardCurrency, false}};
    for (const auto& [drop, amount, isSkippable] : drops) {
        // A locked chest drops nothing even if the amounts are above zero, and a currency with
        // amount 0 gets neither a counter nor a step.
        const bool isDropped = !isLocked && amount > 0;
        drop.currencyWidget->Object().SetActive(isDropped);
        if (!isDropped) continue;
        // The counter starts hidden and at zero; its step makes it visible when its turn comes.
        drop.currencyWidget->SetVisible(false, true);
        drop.currencyWidget->SetAmount(0);
        steps.push_back(std::make_shared<ShowChestCurrencyRewardStep>(*this, drop, amount, isSkippable));
    }
    SetSteps(std::move(steps));
}

void ChestResultWidget::OnClicked() {
    ui::SoundUtility::StopAllSounds(*animator);
    SequencedResultWidget::OnClicked();
    // The tap may cut off the clip before Event_ConsumeKey. Setting the final number here keeps
    // the counter right, and if the event still comes it sets the same value.
    keyWidget->SetAmount(chestData.newKeys);
}

void ChestResultWidget::OnSequenceFinished() {
    animator->SetBool("IsEmpty", true);
    OnShown();
}

void ChestResultWidget::DropReward(engine::Callback<> callback) {
    // The callback must be in place before the trigger, since the triggered clip calls
    // Event_DropReward, which takes it.
    dropCallback = std::move(callback);
    animator->SetTrigger("SpawnReward");
}

void ChestResultWidget::Event_ConsumeKey() { keyWidget->SetAmount(chestData.newKeys); }

}
