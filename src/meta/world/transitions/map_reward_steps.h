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
        engine::Ease scrollEase = engine::Ease::Linear;  // of the other steps' scrolling, too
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
    engine::Ref<engine::ParticleSystem> loseParticle;  // of stage points
    StageUnlock stageUnlock;
    Boss bossUnlock, bossDamage;
    AreaUnlock areaUnlock;
    MapSlots mapSlots;
};

// What the steps of one transition work on.
struct MapRewardStepData {
    engine::Ref<MapTabPanel> panel;
    engine::Ref<MapTabVisualsController> visuals;
    MapRewardStepConfig config;
    MapTransition transition;
};

// A step that is one routine, and is finished when that ends, also by an exception. It passes over a stage, slot or
// boss that the world lacks, and stops waiting for a particle or an animation after some seconds: the menu is held
// while a transition plays, so no step may hang.
class AMapRewardStep : public ISequenceStep, public virtual engine::Living {
public:
    explicit AMapRewardStep(std::shared_ptr<const MapRewardStepData> data);

    void StartStep() final;
    EStepStates UpdateStep(float) final { return FinishedIf(!routine.IsRunning()); }
    bool Skip() override;

protected:
    virtual engine::Routine Play() = 0;
    virtual void ShowEnd() {}  // for a skip

    // Hand ExpectCall() to what calls back, then `co_await Called()`.
    engine::Callback<> ExpectCall();
    engine::Until Called() const;

    MapTabPanel& Panel() const;
    const AreaWorldLookUp& LookUp() const;
    AreaWorldScroller& Scroller() const;
    ui::ScrollParams ScrollOver(float duration) const { return {duration, config.scrolling.scrollEase}; }
    engine::Vector2 SourcePosition() const;

    const std::shared_ptr<const MapRewardStepData> data;
    const MapRewardStepConfig& config;
    const PlayerProfileSnapshot &before, &after;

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

// Counts the points of the stage on which the player stood: to its end, or to 0, if he has left it.
class StagePointMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
    void ShowEnd() override;
};

// Moves the hero to another stage of the area, ahead or back.
class StageUnlockedMapRewardStep : public AMapRewardStep {
    using AMapRewardStep::AMapRewardStep;
    engine::Routine Play() override;
    void ShowEnd() override;
    void UpdateTagesInBetween(EMapStageStates state) const;
};

// Defeats the boss, and changes to the next area behind the dialog that announces it. That dialog takes the focus from
// the map, so this step refuses to skip.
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
    bool Spawn(int slotId) const;  // false when there is nothing to see

    std::vector<int> updatedSlots;  // ids of definitions
};

}
