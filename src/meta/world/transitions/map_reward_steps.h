#pragma once

#include <memory>
#include <vector>

#include "engine/easing.h"
#include "engine/routine.h"
#include "meta/progression/area_unlock_dialog.h"
#include "meta/rewards/sequence_steps.h"
#include "meta/world/map_transition.h"
#include "ui/widgets/scrolling.h"

namespace quintara::engine {
class ParticleSystem;
}
namespace quintara::ui {
class AAudioProvider;
}

// The steps of a map transition. MapSnapshotTransitionController chooses them and their order.
namespace quintara::meta {

class AreaWorldLookUp;
class AreaWorldScroller;
class MapTabPanel;
class MapTabVisualsController;
class ParticleAttractorAnimator;
enum class EMapStageStates;

// The authored values of the steps. Times are in seconds.
struct MapRewardStepConfig {
    struct Scrolling {
        static void Describe(engine::Description<Scrolling>& d);
        float duration = 1;
        engine::Ease scrollEase = engine::Ease::Linear;  // also for the scrolling of the other steps
    };
    struct Countdown {
        static void Describe(engine::Description<Countdown>& d);
        float duration = 1;
    };
    struct Particles {
        static void Describe(engine::Description<Particles>& d);
        engine::Ref<ParticleAttractorAnimator> particleAnimator;
        int particleCount = 10;
        const ui::AAudioProvider* spawnAudio = nullptr;
        const ui::AAudioProvider* reachedTargetAudio = nullptr;
    };
    struct StageUnlock {
        static void Describe(engine::Description<StageUnlock>& d);
        float transitionDelay = 1, transitionDuration = 1, unlockDuration = 1;
        const ui::AAudioProvider* unlockAudio = nullptr;
    };
    struct Boss {
        static void Describe(engine::Description<Boss>& d);
        float scrollDuration = 1, animationDuration = 1;
        const ui::AAudioProvider* audio = nullptr;
    };
    struct AreaUnlock {
        static void Describe(engine::Description<AreaUnlock>& d);
        float damageLerpDuration = 2, bossFinishDuration = 2, finishDelay = 2;
        const ui::AAudioProvider* bossFinishAudio = nullptr;
    };
    struct MapSlots {
        static void Describe(engine::Description<MapSlots>& d);
        float delayBetweenSlots = 0.2f, postDelay = 1;
        const ui::AAudioProvider* spawnAudio = nullptr;
    };

    static void Describe(engine::Description<MapRewardStepConfig>& d);

    Scrolling scrolling;
    Countdown currency, winCountCollect;
    Particles winCount, stagePoints;
    engine::Ref<engine::ParticleSystem> loseParticle;  // for lost stage points
    StageUnlock stageUnlock;
    Boss bossUnlock, bossDamage;
    AreaUnlock areaUnlock;
    MapSlots mapSlots;
};

// The data that the steps of one transition share.
struct MapRewardStepData {
    engine::Ref<MapTabPanel> panel;
    engine::Ref<MapTabVisualsController> visuals;
    MapRewardStepConfig config;
    MapTransition transition;
};

// A step that runs one routine, and is finished when the routine ends, even by an exception. The menu is blocked while
// a transition plays, so no step may hang: a missing stage, slot or boss is skipped, and waits for particles and
// animations have a timeout.
class AMapRewardStep : public ISequenceStep, public virtual engine::Living {
public:
    explicit AMapRewardStep(std::shared_ptr<const MapRewardStepData> data);

    void StartStep() final;
    EStepStates UpdateStep(float) final { return FinishedIf(!routine.IsRunning()); }
    bool Skip() override;

protected:
    virtual engine::Routine Play() = 0;
    virtual void ShowEnd() {}  // shows the final state after a skip

    // To wait for a callback, pass ExpectCall() as the callback, then `co_await Called()`.
    engine::Callback<> ExpectCall();
    engine::Until Called() const;

    MapTabPanel& Panel() const;
    const AreaWorldLookUp& LookUp() const;
    AreaWorldScroller& Scroller() const;
    ui::ScrollParams ScrollOver(float duration) const { return {duration, config.scrolling.scrollEase}; }
    engine::Vector2 SourcePosition() const;

    const std::shared_ptr<const MapRewardStepData> data;
    const MapRewardStepConfig& config;
    const player::PlayerProfileSnapshot &before, &after;

private:
    engine::RoutineHandle routine;
    bool wasCalled = false;
};

class ScrollToSourceMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
    void ShowEnd() override { Scroll({}); }
    void Scroll(const ui::ScrollParams& params) const;
};

class WaitForReadyWorldMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
};

class WinCountRewardCollectMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
    void ShowEnd() override;
};

class WinCountIncreaseMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
    void ShowEnd() override;
};

class CurrencyMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
};

// Animates the points of the player's old stage. If he has left that stage, they go to its maximum or to 0.
class StagePointMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
    void ShowEnd() override;
};

// Moves the hero to a later or earlier stage of the area.
class StageUnlockedMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
    void ShowEnd() override;
    void UpdateTagesInBetween(EMapStageStates state) const;
};

// Defeats the boss, and switches to the next area behind the AreaUnlockDialog. That dialog takes the focus from the
// map, which would skip this step, so Skip refuses.
class AreaUnlockedMapRewardStep : public AMapRewardStep, public AreaUnlockDialog::IListener {
public:
    explicit AreaUnlockedMapRewardStep(std::shared_ptr<const MapRewardStepData> data);
    bool Skip() override { return false; }

private:
    engine::Routine Play() override;
    void OnFullyShown() override { isDialogShown = true; }
    void OnClosed() override { isDialogClosed = true; }
    void OnUpdateAreaName() override;

    const player::AreaDefinition* newAreaDefinition;
    bool isDialogShown = false, isDialogClosed = false;
};

class BossFightUnlockMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
    void ShowEnd() override;
};

class BossDamageMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
    void ShowEnd() override;
};

class MapSlotsMapRewardStep : public AMapRewardStep {
public:
    MapSlotsMapRewardStep(std::shared_ptr<const MapRewardStepData> data, std::vector<int> updatedSlots)
        : AMapRewardStep(std::move(data)),
          updatedSlots(std::move(updatedSlots)) {}

private:
    engine::Routine Play() override;
    void ShowEnd() override;
    bool Spawn(int slotId) const;  // false if the slot has no data or no widget

    std::vector<int> updatedSlots;  // ids of slot definitions
};

}
