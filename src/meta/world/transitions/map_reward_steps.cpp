/*
 * Turns the difference between two profile snapshots into animations on the map tab, with one step
 * for each kind of change. StartStep hands the step's Play routine to the RoutineRunner, and the
 * step is finished once that routine has ended. Skip stops the routine and calls ShowEnd, which
 * sets the final state without animation. The steps share one MapRewardStepData and pass each
 * other no results: each works out its start and end from the two snapshots. To wait for particles
 * or a widget, a step hands out ExpectCall and then awaits Called, which gives up after a time
 * limit.
 */
#include "meta/world/transitions/map_reward_steps.h"

#include "core/common/fraction.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/progression/win_count_reward_widget.h"
#include "meta/widgets/particle_attractor_animator.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/area/widget_access.h"
#include "meta/world/tab/map_tab_panel.h"
#include "meta/world/tab/map_tab_visuals_controller.h"
#include "meta/world/widgets/map_boss_widget.h"
#include "meta/world/widgets/map_slot_widget.h"
#include "meta/world/widgets/map_stage_widget.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using engine::Routine;
using engine::Seconds;

namespace {

// The first limits each wait in Called, the second the wait for the world to become ready. Both
// count in game time.
constexpr float longestWaitForCall = 5, longestWaitForWorld = 3;

double GameNow() { return engine::The<engine::Clock>().GameTime(); }

// Sounds are optional: the providers in the config are null by default.
void PlayStepAudio(const ui::AAudioProvider* provider) {
    if (provider) ui::PlayAny(provider);
}

const player::AreaDefinition* AreaOf(const player::PlayerProfileSnapshot& snapshot) {
    return GetService<player::MapProgressService>()->GetAreaDefinition(snapshot.worldState.areaId);
}

const player::StageDefinition* StageOf(const player::PlayerProfileSnapshot& snapshot) {
    const player::AreaWorldState& world = snapshot.worldState;
    return GetService<player::MapProgressService>()->GetStageDefinition(world.areaId, world.stageId);
}

EWinCountRewardStates WinCountStateOf(const player::PlayerProfileSnapshot& snapshot) {
    return WinCountRewardHelper::GetState(snapshot.winCountTimePassed, snapshot.winCountPoints);
}

// How the player's stage has changed within an area. All points count from the start of their own stage.
struct StageChange {
    StageChange(const player::PlayerProfileSnapshot& before, const player::PlayerProfileSnapshot& after) {
        const player::StageDefinition *const from = StageOf(before), *const to = StageOf(after);
        // The same stage, or a stage without a definition: the points of the two snapshots are
        // compared directly. From 3 to 5 is a gain that ends at 5, from 5 to 3 a loss that ends at
        // 3.
        if (from == to || !from || !to) {
            isLoss = after.worldState.stagePoints < before.worldState.stagePoints;
            lastPointsOfOldStage = after.worldState.stagePoints;
            return;
        }
        // The player has changed stage, and mapPoints tells the direction. A win fills the old
        // stage and enters the new one at 0; a loss empties the old stage and enters the new one
        // at its maximum. If the old stage has 10 points and the new one 8, a win gives 10 and 0,
        // a loss 0 and 8.
        isLoss = to->mapPoints < from->mapPoints;
        lastPointsOfOldStage = isLoss ? 0 : from->points;
        firstPointsOfNewStage = isLoss ? to->points : 0;
    }

    // The state for a stage that the player has left. The stages he passes on the way get the same
    // one.
    EMapStageStates StateOfOldStage() const { return isLoss ? EMapStageStates::Locked : EMapStageStates::Finished; }

    bool isLoss = false;
    int lastPointsOfOldStage = 0, firstPointsOfNewStage = 0;
};

// Does nothing when WidgetAccess finds no widget, so callers need not test the marker themselves.
void ShowActiveStage(MapStageComponent* marker, int points) {
    const WidgetAccess stage(marker);
    if (!stage) return;
    stage->SetState(EMapStageStates::Active);
    stage->SetCurrentStagePoints(points);
}

void ShowActiveBoss(MapBossComponent* marker, float damage) {
    const WidgetAccess boss(marker);
    if (!boss) return;
    boss->SetState(EMapBossStates::Active, true);
    boss->SetBossDamage(damage);
}

// Shows the interpolated damage for the current time. Returns false at the end of the animation.
bool LerpBossDamage(const WidgetAccess<MapBossComponent>& boss, float from, float to, double start, float duration) {
    // The limit of 1 keeps a late frame from overshooting the target. At a share of 0.25, damage
    // that goes from 0.2 to 0.6 is shown as 0.3.
    const float share = std::min(1.0f, core::Fraction(static_cast<float>(GameNow() - start), duration));
    // Also set on the last call, before the end is reported, so the loop leaves the exact target
    // on display: std::lerp returns it unchanged for a share of 1.
    boss->SetBossDamage(std::lerp(from, to, share));
    return share < 1;
}

void RevealProgressAchievements() {
    GetService<GlobalAchievementService>()->ForceAchievementUpdate(player::EPlayerStatTypes::EndgameProgress);
}

// Without a controller the dialog counts as closed, which ends the waiting loops in
// AreaUnlockedMapRewardStep::Play.
bool IsAreaUnlockDialogOpen() {
    const ui::DialogController* const dialogs = GetService<ui::DialogControllerService>()->Controller();
    return dialogs && dialogs->IsDialogOpen<AreaUnlockDialog>();
}

}

void MapRewardStepConfig::Scrolling::Describe(engine::Description<Scrolling>& d) {
    d.Fields<&Scrolling::duration, &Scrolling::scrollEase>();
}

void MapRewardStepConfig::Countdown::Describe(engine::Description<Countdown>& d) { d.Fields<&Countdown::duration>(); }

void MapRewardStepConfig::Particles::Describe(engine::Description<Particles>& d) {
    using D = Particles;
    d.Fields<&D::particleAnimator, &D::particleCount, &D::spawnAudio, &D::reachedTargetAudio>();
}

void MapRewardStepConfig::StageUnlock::Describe(engine::Description<StageUnlock>& d) {
    using D = StageUnlock;
    d.Fields<&D::transitionDelay, &D::transitionDuration, &D::unlockDuration, &D::unlockAudio>();
}

void MapRewardStepConfig::Boss::Describe(engine::Description<Boss>& d) {
    d.Fields<&Boss::scrollDuration, &Boss::animationDuration, &Boss::audio>();
}

void MapRewardStepConfig::AreaUnlock::Describe(engine::Description<AreaUnlock>& d) {
    using D = AreaUnlock;
    d.Fields<&D::damageLerpDuration, &D::bossFinishDuration, &D::finishDelay, &D::bossFinishAudio>();
}

void MapRewardStepConfig::MapSlots::Describe(engine::Description<MapSlots>& d) {
    d.Fields<&MapSlots::delayBetweenSlots, &MapSlots::postDelay, &MapSlots::spawnAudio>();
}

void MapRewardStepConfig::Describe(engine::Description<MapRewardStepConfig>& d) {
    using D = MapRewardStepConfig;
    d.Fields<&D::scrolling, &D::currency, &D::winCount, &D::winCountCollect, &D::stagePoints, &D::loseParticle,
             &D::stageUnlock, &D::bossUnlock, &D::bossDamage, &D::areaUnlock, &D::mapSlots>();
}

// The references point into data, so they stay valid as long as the step holds it. They must be
// bound through data and not through shared, which has been moved from by then, and data must stay
// declared before them in the class.
AMapRewardStep::AMapRewardStep(std::shared_ptr<const MapRewardStepData> shared)
    : data(std::move(shared)),
      config(data->config),
      before(data->transition.previousState),
      after(data->transition.newState) {}

// The handle is kept because UpdateStep asks it whether the routine still runs, and Skip needs it
// to stop the routine.
void AMapRewardStep::StartStep() { routine = engine::The<engine::RoutineRunner>().Start(*this, Play()); }

bool AMapRewardStep::Skip() {
    // The routine has to stop before ShowEnd, or it could go on animating and overwrite the final
    // state.
    engine::The<engine::RoutineRunner>().Stop(routine);
    ShowEnd();
    return true;
}

// Clears the flag before handing out the callback, so that the call of an earlier wait does not
// end the next one. The step has a single flag, so its waits must follow one another and not
// overlap.
engine::Callback<> AMapRewardStep::ExpectCall() {
    wasCalled = false;
    return engine::Bind(this, [this] { wasCalled = true; });
}

engine::Until AMapRewardStep::Called() const {
    // The limit is fixed when Called is called, not when ExpectCall is. A wait that begins at 12
    // seconds gives up at 17.
    return engine::Until([this, limit = GameNow() + longestWaitForCall] {
        // Gives true once the callback has come and false while there is time left. An expired
        // wait gets past this line, logs the error and then reports true, so the routine goes on
        // as if it had been called.
        if (wasCalled || GameNow() < limit) return wasCalled;
        core::Logger<AMapRewardStep>().LogError("{0} has waited in vain.", engine::SimpleName(typeid(*this)));
        return true;
    });
}

MapTabPanel& AMapRewardStep::Panel() const { return *data->panel; }
const AreaWorldLookUp& AMapRewardStep::LookUp() const { return Panel().WorldWidget().WorldLookUp(); }
AreaWorldScroller& AMapRewardStep::Scroller() const { return Panel().WorldWidget().Scroller(); }

// The transition only describes its source. The world widget and the anchor of the win count icon
// are added here to turn that description into a position, anew on each call.
engine::Vector2 AMapRewardStep::SourcePosition() const {
    return MapRewardStepPositionGetter{data->transition.positionGetter, &Panel().WorldWidget(),
                                       &Panel().WinCountWidget().IconAnchor()}
        .GetPosition();
}

// Waits for the duration and not for the scroller's callback, which is not called if the player scrolls himself.
Routine ScrollToSourceMapRewardStep::Play() {
    Scroll(ScrollOver(config.scrolling.duration));
    co_await Seconds(config.scrolling.duration);
}

void ScrollToSourceMapRewardStep::Scroll(const ui::ScrollParams& params) const {
    // A stage or boss is passed to the scroller by its id, and any other source as a world
    // position. Play and ShowEnd share this choice and differ only in the params, which are empty
    // after a skip.
    const PositionGetter& source = data->transition.positionGetter;
    if (const auto* stage = std::get_if<MapStagePositionGetter>(&source))
        return Scroller().ScrollToStage(stage->stageId, params);
    if (const auto* boss = std::get_if<BossPositionGetter>(&source))
        return Scroller().ScrollToBoss(boss->areaId, params);
    Scroller().ScrollToWorldPosition(SourcePosition(), params);
}

Routine WaitForReadyWorldMapRewardStep::Play() {
    // Running out of time is no error here: the sequence goes on, and later steps skip the widgets
    // they can't find.
    const double limit = GameNow() + longestWaitForWorld;
    while (!Panel().IsReady() && GameNow() < limit) co_await engine::NextFrame();
}

Routine WinCountRewardCollectMapRewardStep::Play() {
    // The final points and cooldown go in before the collection starts, so a skip in the middle
    // only sets the same values again.
    ShowEnd();
    Panel().WinCountWidget().CollectReward();
    co_await Seconds(config.winCountCollect.duration);
}

void WinCountRewardCollectMapRewardStep::ShowEnd() {
    Panel().WinCountWidget().SetCurrentPoints(after.winCountPoints);
    // The widget wants the time that is left, while the snapshot holds the time that has passed:
    // with a cooldown of 100 and 30 passed, it gets 70.
    Panel().WinCountWidget().SetCooldown(WinCountRewardHelper::CooldownDuration - after.winCountTimePassed);
}

// The particles fly to the middle of the screen, where the widget's trophy then appears.
Routine WinCountIncreaseMapRewardStep::Play() {
    const engine::Ref<WinCountRewardWidget> widget = &Panel().WinCountWidget();
    // Starts from the old points, whatever the widget shows now. The new ones come with Victory,
    // after the particles have arrived.
    widget->SetCurrentPoints(before.winCountPoints);
    widget->SetState(EWinCountRewardStates::Charging, true);
    PlayStepAudio(config.winCount.spawnAudio);
    config.winCount.particleAnimator->AnimateParticles(
        {.spawnPosition = SourcePosition(),
         .targetPosition = {0, widget->GetTransform().Position().y, widget->GetTransform().Position().z},
         .particleCount = config.winCount.particleCount,
         .reachedTargetCallback = ExpectCall()});
    co_await Called();
    // The second wait needs its own ExpectCall, which clears the flag set by the particles. The
    // callback is added before Victory, so that a quick finish is not missed, and kept in a
    // variable because Remove needs the same one as Add.
    const engine::Callback<> onPointGained = ExpectCall();
    widget->FinishedPointGain.Add(onPointGained);
    widget->Victory(after.winCountPoints);
    co_await Called();
    widget->FinishedPointGain.Remove(onPointGained);
    PlayStepAudio(config.winCount.reachedTargetAudio);
    widget->SetState(WinCountStateOf(after), false);
}

void WinCountIncreaseMapRewardStep::ShowEnd() {
    // The particles don't belong to the routine, so stopping the routine does not end them.
    config.winCount.particleAnimator->Stop();
    Panel().WinCountWidget().SetState(WinCountStateOf(after), true);
    Panel().WinCountWidget().SetCurrentPoints(after.winCountPoints);
}

Routine CurrencyMapRewardStep::Play() {
    CurrencyAnimationData gains = CurrencyAnimationData::CreateFlow(SourcePosition());
    for (const player::ERewardType type : player::PlayerProfileSnapshot::currencyTypes) {
        const int amount = after.GetCurrencyAmount(type), gain = amount - before.GetCurrencyAmount(type);
        // Passes the new total and the signed difference: 100 to 150 adds 150 and 50, while 100 to
        // 80 adds 80 and -20. Unchanged currencies are left out.
        if (gain != 0) gains.Add(type, amount, gain);
    }
    // The step gets no callback for this animation, so it just waits for the configured time.
    core::GlobalContext::GetSignal<AnimateCurrencyCollectionSignal>().Dispatch(gains);
    co_await Seconds(config.currency.duration);
}

Routine StagePointMapRewardStep::Play() {
    const StageChange change(before, after);
    MapStageComponent* const marker = LookUp().GetStage(before.worldState.stageId);
    const WidgetAccess stage(marker);
    if (!stage) co_return;
    ShowActiveStage(marker, before.worldState.stagePoints);
    // A loss plays one effect at the source and waits for its length. A gain sends particles to
    // the stage and waits until they report their arrival. Both then go on to change the points on
    // the widget.
    if (change.isLoss) {
        config.loseParticle->GetTransform().SetPosition(SourcePosition());
        config.loseParticle->Play();
        co_await Seconds(config.loseParticle->Duration());
    } else {
        config.stagePoints.particleAnimator->AnimateParticles({.spawnPosition = SourcePosition(),
                                                               .targetPosition = stage->GetTransform().Position(),
                                                               .particleCount = config.stagePoints.particleCount,
                                                               .reachedTargetCallback = ExpectCall(),
                                                               .movingTarget = &stage->GetTransform()});
        PlayStepAudio(config.stagePoints.spawnAudio);
        co_await Called();
        PlayStepAudio(config.stagePoints.reachedTargetAudio);
    }
    // Shows only the part of the change that belongs to the old stage. From 7 points of 10 to 2
    // points in the next stage, this goes from 7 to 10, and StageUnlockedMapRewardStep then goes
    // from 0 to 2.
    stage->AnimateStagePoints(change.isLoss, before.worldState.stagePoints, change.lastPointsOfOldStage, ExpectCall());
    co_await Called();
    // Sets the end value once more, because the wait may have ended by its time limit before the
    // widget got there.
    stage->SetCurrentStagePoints(change.lastPointsOfOldStage);
}

// Leaves the old stage active even if the player has moved on. StageUnlockedMapRewardStep follows
// in that case and gives it its last state.
void StagePointMapRewardStep::ShowEnd() {
    config.stagePoints.particleAnimator->Stop();
    ShowActiveStage(LookUp().GetStage(before.worldState.stageId), StageChange(before, after).lastPointsOfOldStage);
}

Routine StageUnlockedMapRewardStep::Play() {
    const StageChange change(before, after);
    const int oldStageId = before.worldState.stageId, newStageId = after.worldState.stageId;
    // Empty params here, a duration below: the move begins at the old stage, wherever the map was
    // before.
    Scroller().ScrollToStage(oldStageId, {});
    const WidgetAccess oldStage(LookUp().GetStage(oldStageId));
    if (oldStage) {
        ShowActiveStage(LookUp().GetStage(oldStageId), change.lastPointsOfOldStage);
        change.isLoss ? oldStage->PlayLockAnimation() : oldStage->PlayFinishAnimation();
    }
    UpdateTagesInBetween(change.StateOfOldStage());
    co_await Seconds(config.stageUnlock.transitionDelay);

    Scroller().ScrollToStage(newStageId, ScrollOver(config.stageUnlock.transitionDuration));
    co_await Seconds(config.stageUnlock.transitionDuration);

    // Comes only when the map has arrived at the new stage, but before the test for its widget, so
    // that a missing widget does not prevent it.
    RevealProgressAchievements();
    const WidgetAccess newStage(LookUp().GetStage(newStageId));
    if (!newStage) co_return;
    newStage->SetCurrentStagePoints(change.firstPointsOfNewStage);
    newStage->PlayUnlockAnimation();
    if (!change.isLoss) PlayStepAudio(config.stageUnlock.unlockAudio);
    co_await Seconds(config.stageUnlock.unlockDuration);

    // When the player stands exactly at the points with which he entered, there is nothing to
    // count. Otherwise a win may go from 0 up to 2, or a loss from a maximum of 8 down to 6.
    if (change.firstPointsOfNewStage == after.worldState.stagePoints) co_return;
    newStage->AnimateStagePoints(change.isLoss, change.firstPointsOfNewStage, after.worldState.stagePoints,
                                 ExpectCall());
    co_await Called();
}

// A skip can come before Play has done anything, so this sets everything Play would have changed:
// the old stage, those in between, the new stage with its points, the scroll position and the
// achievements.
void StageUnlockedMapRewardStep::ShowEnd() {
    const EMapStageStates passed = StageChange(before, after).StateOfOldStage();
    if (const WidgetAccess oldStage(LookUp().GetStage(before.worldState.stageId)); oldStage) oldStage->SetState(passed);
    ShowActiveStage(LookUp().GetStage(after.worldState.stageId), after.worldState.stagePoints);
    UpdateTagesInBetween(passed);
    Scroller().ScrollToStage(after.worldState.stageId, {});
    RevealProgressAchievements();
}

void StageUnlockedMapRewardStep::UpdateTagesInBetween(EMapStageStates state) const {
    const player::AreaDefinition* const area = AreaOf(before);
    if (!area) return;
    // Sorting the two indices lets one loop serve both directions. Going back from index 5 to 2
    // gives low 2 and high 5, so the stages 3 and 4 are set.
    const auto [low, high] = std::minmax(
        {LookUp().GetStageIndex(before.worldState.stageId), LookUp().GetStageIndex(after.worldState.stageId)});
    for (const player::StageDefinition* const definition : area->stages) {
        const int index = LookUp().GetStageIndex(definition->Id());
        // The two ends are left out, since the step treats them separately. If either index is
        // negative, so is low, and no stage is touched.
        if (low < 0 || index <= low || index >= high) continue;
        if (const WidgetAccess stage(LookUp().GetStage(definition->Id())); stage) stage->SetState(state);
    }
}

// The tab is already set up for the new area. Hides its endgame HUD again until the area is unlocked.
AreaUnlockedMapRewardStep::AreaUnlockedMapRewardStep(std::shared_ptr<const MapRewardStepData> shared)
    : AMapRewardStep(std::move(shared)),
      newAreaDefinition(AreaOf(after)) {
    if (newAreaDefinition && newAreaDefinition->isEndgame) Panel().SetupHud(false);
}

Routine AreaUnlockedMapRewardStep::Play() {
    const player::AreaWorldState &from = before.worldState, &to = after.worldState;
    // OnUpdateAreaName dereferences newAreaDefinition without a test. It relies on this return,
    // because the dialog that can call it is opened further down.
    if (!newAreaDefinition) co_return;
    // The tab already shows the new area, so its name and quest button go back to the old one
    // until the dialog covers them.
    if (AreaOf(before)) Panel().UpdateAreaNameBanderole(*AreaOf(before));
    data->visuals->UpdateQuestButton(from.areaId, from.stageId);
    if (const WidgetAccess boss(LookUp().GetBoss(from.areaId)); boss) {
        const double start = GameNow();
        // The damage rises to 1 and not to the value in the new state, which already describes the
        // new area.
        while (LerpBossDamage(boss, from.bossDamage, 1, start, config.areaUnlock.damageLerpDuration)) {
            co_await engine::NextFrame();
        }
        // Gives the boss one frame in the active state, so that the change to Finished starts from
        // there.
        boss->SetState(EMapBossStates::Active, true);
        co_await engine::NextFrame();
        boss->SetState(EMapBossStates::Finished, false);
        PlayStepAudio(config.areaUnlock.bossFinishAudio);
        co_await Seconds(config.areaUnlock.bossFinishDuration);
    }

    // The dialog gets this step as its listener. Its calls set the two flags on which the loops
    // below wait.
    ui::OpenDialog(std::make_shared<AreaUnlockDialogContext>(to.areaId, this));
    RevealProgressAchievements();
    while (!isDialogShown && !isDialogClosed && IsAreaUnlockDialogOpen()) co_await engine::NextFrame();
    // The switch to the new area waits until the dialog is fully shown and hides it. Both loops
    // also end when the dialog is no longer open, so they don't depend on the listener calls
    // alone.
    data->visuals->UpdateQuestButton(to.areaId, to.stageId);
    Panel().SetupHud(newAreaDefinition->isEndgame);
    Scroller().UpdateScrollArea(to.areaId);
    Scroller().ScrollToStage(to.stageId, {});
    while (!isDialogClosed && IsAreaUnlockDialogOpen()) co_await engine::NextFrame();

    // The dialog may have asked for this already through the listener. Repeating it makes sure
    // that the new name is shown even if it did not.
    OnUpdateAreaName();
    const WidgetAccess stage(LookUp().GetStage(to.stageId));
    if (!stage) co_return;
    stage->SetCurrentStagePoints(to.stagePoints);
    stage->PlayUnlockAnimation();
    PlayStepAudio(config.stageUnlock.unlockAudio);
    co_await Seconds(config.areaUnlock.finishDelay);
}

void AreaUnlockedMapRewardStep::OnUpdateAreaName() { Panel().UpdateAreaNameBanderole(*newAreaDefinition); }

Routine BossFightUnlockMapRewardStep::Play() {
    const WidgetAccess boss(LookUp().GetBoss(after.worldState.areaId));
    if (!boss) co_return;
    Scroller().ScrollToBoss(after.worldState.areaId, ScrollOver(config.bossUnlock.scrollDuration));
    co_await Seconds(config.bossUnlock.scrollDuration);
    // One frame as locked, so that the unlocking is visible even if the tab already shows the boss
    // as active.
    boss->SetState(EMapBossStates::Locked, true);
    co_await engine::NextFrame();
    boss->SetState(EMapBossStates::Active, false);
    PlayStepAudio(config.bossUnlock.audio);
    co_await Seconds(config.bossUnlock.animationDuration);
}

void BossFightUnlockMapRewardStep::ShowEnd() {
    ShowActiveBoss(LookUp().GetBoss(after.worldState.areaId), after.worldState.bossDamage);
    Scroller().ScrollToBoss(after.worldState.areaId, {});
}

Routine BossDamageMapRewardStep::Play() {
    // The controller adds this step only when the area has stayed the same, so the new area id
    // also finds the boss of the old state.
    const WidgetAccess boss(LookUp().GetBoss(after.worldState.areaId));
    if (!boss) co_return;
    Scroller().ScrollToBoss(after.worldState.areaId, ScrollOver(config.bossDamage.scrollDuration));
    co_await Seconds(config.bossDamage.scrollDuration);
    PlayStepAudio(config.bossDamage.audio);
    // The time is taken after the scrolling, so that the whole change of damage plays with the
    // boss in view.
    const double start = GameNow();
    const float from = before.worldState.bossDamage, to = after.worldState.bossDamage;
    while (LerpBossDamage(boss, from, to, start, config.bossDamage.animationDuration)) co_await engine::NextFrame();
}

void BossDamageMapRewardStep::ShowEnd() {
    ShowActiveBoss(LookUp().GetBoss(after.worldState.areaId), after.worldState.bossDamage);
    Scroller().ScrollToBoss(after.worldState.areaId, {});
}

Routine MapSlotsMapRewardStep::Play() {
    bool hasSpawned = false;
    for (const int slotId : updatedSlots) {
        // A slot that can't be spawned costs neither sound nor delay. With delays of 0.2 and 1
        // second, three slots of which one is missing take 1.4 seconds; if all are missing, the
        // step ends at once.
        if (!Spawn(slotId)) continue;
        hasSpawned = true;
        PlayStepAudio(config.mapSlots.spawnAudio);
        co_await Seconds(config.mapSlots.delayBetweenSlots);
    }
    if (hasSpawned) co_await Seconds(config.mapSlots.postDelay);
}

void MapSlotsMapRewardStep::ShowEnd() {
    // Goes through all slots without delays, including those that Play has already spawned before
    // the skip.
    for (const int slotId : updatedSlots) Spawn(slotId);
}

bool MapSlotsMapRewardStep::Spawn(int slotId) const {
    // The snapshots only decide which slot ids are in the list. The content comes from the local
    // user at the moment of spawning.
    const auto slot = player::LocalUser().GetMapSlot(slotId);
    if (!slot) {
        core::Logger<MapSlotsMapRewardStep>().LogDebug("Slot {0} skipped because MapSlot does not exist.", slotId);
        return false;
    }
    const WidgetAccess widget(LookUp().GetSlot(slotId));
    if (!widget) return false;
    widget->SetSlotData(slot);
    widget->Spawn();
    return true;
}

}
