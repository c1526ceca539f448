/*
 * Decides what a tap on the area map does. A tap on a slot leads to a toast, a quest dialog or a
 * collection, depending on whether the slot is reached and on the condition of its reward. Ad
 * chests, season chests and plain rewards take different ways but meet in RequestMapReward, which
 * pauses the automatic profile updates and hands the reward to MapRewardService. If a step fails,
 * ReleaseUpdates ends the pause; after a success it is left to the map transition.
 */
#include "meta/world/tab/area_world_interaction_controller.h"

#include "backend/request.h"
#include "meta/events/event_requests.h"
#include "meta/menu/player_profile_update_notifier.h"
#include "meta/profile/show_player_profile.h"
#include "meta/progression/details_dialogs.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/seasons/season_event_service.h"
#include "meta/seasons/season_reward_intro.h"
#include "meta/shop/ads/ad_reward_presenter.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/area/widget_access.h"
#include "meta/world/map_reward_service.h"
#include "meta/world/tab/area_boss_widget.h"
#include "meta/world/tab/map_tab_panel.h"
#include "meta/world/widgets/map_slot_widget.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "player/reward_definitions.h"
#include "player/shared/reward_description_definition.h"
#include "ui/dialogs/toast.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static auto& ClickLog() { return core::Logger<AreaWorldInteractionController>(); }

static void ShowMapToast(const char* key) {
    GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText(key)));
}

// A reward without a description gets an empty title.
static std::string TitleKeyOf(const player::MapReward& reward) {
    const player::RewardDescriptionDefinition* const description = reward.rewardDefinition->GetDescription(reward);
    return description ? description->title : "";
}

static std::shared_ptr<IRewardIntroFactory> IntroOf(const player::MapReward& chest) {
    return std::make_shared<InstantRewardIntroFactory>(TitleKeyOf(chest));
}

// A missing result does not stop the collection: the season intro is then built with nullopt.
static std::optional<player::SeasonResult> FindSeasonResult(const std::string& seasonId) {
    for (const player::SeasonResult& result : player::LocalUser().Score()->seasonResults) {
        if (result.seasonId == seasonId) return result;
    }
    ClickLog().LogWarning(
        "No SeasonResult found! ID={0}! This happens if a user did not collect his reward within 12 seasons.",
        seasonId);
    return std::nullopt;
}

AreaWorldInteractionController::AreaWorldInteractionController(PlayerProfileUpdateNotifier& updateNotifier,
                                                               const engine::Living& updateAnchor, MapTabPanel& widget,
                                                               const ui::AAudioProvider* clickAudioProvider)
    : updateNotifier(updateNotifier),
      updateAnchor(updateAnchor),
      widget(&widget),
      clickAudioProvider(clickAudioProvider) {}

void AreaWorldInteractionController::OnRankedHeroClicked(const MapRankedHeroComponent& hero) {
    // A place that no player holds yet gives neither sound nor profile.
    if (!hero.score) return;
    ui::PlayAny(clickAudioProvider);
    ShowPlayerProfile(hero.score->tag);
}

void AreaWorldInteractionController::OnBossClicked(const player::AreaDefinition& area) {
    ui::PlayAny(clickAudioProvider);
    const player::AreaDefinition* const current = GetService<player::MapProgressService>()->GetCurrentArea();
    // Areas are compared by address, so the caller must pass the definition object that the
    // progress service also hands out.
    if (&area == current && player::LocalUser().IsReadyForAreaBossFight()) return widget->GetAreaBossWidget().Open();
    // The current area gets here only if its boss fight is not ready. With current index 3, bosses
    // 3 and 4 show the toast, while boss 2, already passed, gives only the click sound.
    if (current && area.areaIndex >= current->areaIndex) ShowMapToast("label_areaBoss_locked_2");
}

void AreaWorldInteractionController::OnSlotClicked(const player::MapSlotDefinition& definition) {
    ui::PlayAny(clickAudioProvider);
    const auto slot = player::LocalUser().GetMapSlot(definition.Id());
    // The user has no entry for a slot that is not reached yet. A reached slot without a reward
    // ends at the next check, with just the sound.
    if (!slot) return OnUnreachedSlotClicked(definition);
    if (!slot->activeMapReward) return;
    ClickLog().LogDebug("User clicked on Reward: {0} from MapSlot: {1}", slot->activeMapReward->rewardDefinition->Id(),
                        slot->id);
    OnFilledSlotClicked(*slot);
}

void AreaWorldInteractionController::OnUnreachedSlotClicked(const player::MapSlotDefinition& definition) {
    const auto progress = GetService<player::MapProgressService>();
    // The toast is only for slots with an unlock reward that still lie ahead of the current area
    // and stage. Other missing slots stay silent.
    if (definition.unlockReward &&
        progress->IsFutureSlot(progress->GetCurrentAreaId(), progress->GetCurrentStageId(), definition.Id())) {
        ShowMapToast("label_stageUnlockReward_locked");
    }
}

void AreaWorldInteractionController::OnFilledSlotClicked(const player::MapSlot& slot) {
    using enum player::EConditionType;
    // Holds a share in the reward, which stays valid when the collection empties the slot.
    const auto reward = slot.activeMapReward;
    const player::EConditionType condition = reward->rewardDefinition->conditionType;
    // Has to come before the check for Finished, since the details of a running quest can be
    // opened too.
    if (condition == QUEST) return ui::OpenDialog(std::make_shared<QuestDetailsDialogContext>(reward));
    if (reward->State() != player::MapReward::ERewardStates::Finished) return;
    if (condition == AD_REWARD_CHEST) return CollectAdChest(slot);
    if (condition == SEASON_END_REWARD) return CollectSeasonEndReward(slot);
    // Rewards with other conditions can't be collected by a tap on the slot.
    if (condition != NONE) return;
    CollectMapReward(slot.mapSlotDefinition->Id(), IntroOf(*reward));
}

// Requests the reward only after the player has watched the whole ad.
void AreaWorldInteractionController::CollectAdChest(const player::MapSlot& slot) {
    // The ad may outlast this controller, so the lambda carries the life token and tests it before
    // it touches this. It keeps the slot's id, as the slot may be replaced while the ad runs.
    const auto collect = [this, life = GetLife(), slotId = slot.mapSlotDefinition->Id()] {
        if (!life->IsAlive())
            return engine::Promise<std::shared_ptr<player::Reward>>::Rejected(engine::Error("The map is gone"));
        return RequestMapReward(slotId);
    };
    const auto ad = std::make_shared<AdRewardPresenter>(AdPlacementId::main_menu, collect);
    // Built now, while the slot surely still holds the chest whose title it needs.
    ad->introFactory = IntroOf(*slot.activeMapReward);
    ad->Start();
}

// Works in two requests: the season's event is fetched first, because the intro needs it, and only
// then is the chest collected. The updates are paused during both.
void AreaWorldInteractionController::CollectSeasonEndReward(const player::MapSlot& slot) {
    const player::MapReward& chest = *slot.activeMapReward;
    // Everything needed from the chest is captured now. The references to slot and chest may no
    // longer be valid when the event arrives.
    const auto collect = [this, slotId = slot.mapSlotDefinition->Id(), definition = chest.rewardDefinition,
                          result = FindSeasonResult(chest.seasonId)](const std::shared_ptr<Event>& season) {
        ClickLog().LogInfo("Successfully requested season info for season reward collection.");
        // Passes the season along with the reward, and runs only if the collection succeeds.
        const auto announce = [season](const std::shared_ptr<player::Reward>& reward) {
            GetSignal<ReceivedSeasonEndRewardSignal>().Dispatch(season, reward);
        };
        CollectMapReward(slotId, std::make_shared<SeasonRewardIntroFactory>(season, result, *definition))
            .Done(announce);
    };
    const auto giveUp = [this](const std::exception& failure) {
        ClickLog().LogError("Failed to get Event Info from backend:\n{0}", failure.what());
        // RequestMapReward has not run in this case, so its own failure handler can't end the
        // pause that began below.
        ReleaseUpdates();
        GetSignal<backend::BackendRequestFailedSignal>().Dispatch(std::string(backend::routes.getEvent.path), failure);
    };
    // The pause starts before the first request, so that an automatic update does not replace the
    // slots during the wait. RequestMapReward later repeats the call with the same anchor.
    updateNotifier.DisableAutomaticUpdate(updateAnchor);
    GetEventInfoRequest::SendRequest(chest.seasonId, EEventTypes::SeasonEvent, true)
        .Done(engine::Bind(this, collect), engine::Bind(this, giveUp));
}

// Looks up slot and widget by id, because both may have been replaced since the tap.
engine::Promise<std::shared_ptr<player::Reward>> AreaWorldInteractionController::RequestMapReward(int slotId) {
    ClickLog().LogDebug("Quest reward requested");
    updateNotifier.DisableAutomaticUpdate(updateAnchor);
    // Gives access to the widget even if the slot is out of view, and releases it when this method
    // returns. If the marker is unknown or has no widget, the animation is skipped and the reward
    // is still requested.
    const WidgetAccess slotWidget(widget->WorldWidget().WorldLookUp().GetSlot(slotId));
    if (slotWidget) slotWidget->Collect();
    const auto slot = player::LocalUser().GetMapSlot(slotId);
    // If the slot is gone or already empty, null goes to the service, which rejects it. The
    // handler below then ends the pause as after a failed request.
    return GetService<MapRewardService>()
        ->CollectMapReward(slot ? slot->activeMapReward : nullptr, false)
        .Catch(engine::Bind(this, [this](const std::exception&) { ReleaseUpdates(); }));
}

engine::Promise<std::shared_ptr<player::Reward>> AreaWorldInteractionController::CollectMapReward(
    int slotId, std::shared_ptr<IRewardIntroFactory> introFactory) {
    const auto context = std::make_shared<RewardsDialogContext>();
    context->introFactory = std::move(introFactory);
    // The promise must be in the context before the dialog opens, as the dialog receives nothing
    // but the context. The caller gets the same promise, so both learn of a failure.
    context->rewardPromise = RequestMapReward(slotId);
    ui::OpenDialog(context);
    return context->rewardPromise;
}

// A running transition uses the same anchor, and enables the updates itself when it ends.
void AreaWorldInteractionController::ReleaseUpdates() {
    // Leaves the pause in place, because enabling the shared anchor here would let updates into
    // the middle of the transition.
    if (widget->isInTransition) return;
    updateNotifier.EnableAutomaticUpdate(updateAnchor);
    updateNotifier.ForceUpdate();
}

}
