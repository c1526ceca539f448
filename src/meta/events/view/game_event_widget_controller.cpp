/*
 * Decides what the event view shows and what its clicks do. SetEvent shows an event and, for team
 * events, starts a routine that requests it regularly; updates come in through UpdateGameEvent. An
 * update that arrives during a transition is parked in waitingEvent until the transition ends or a
 * reward is collected. ShowEvent writes the shown progress to the user storage, and the next
 * showing animates from there. Reward clicks lead to the pass shop, to collection or to the level
 * dialog.
 */
#include "meta/events/view/game_event_widget_controller.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/events/event_pass_service.h"
#include "meta/events/event_requests.h"
#include "meta/events/game_event.h"
#include "meta/events/game_event_model.h"
#include "meta/events/game_event_purchases.h"
#include "meta/events/game_event_service.h"
#include "meta/events/score_resolvers.h"
#include "meta/events/view/event_level_dialog.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/profile/show_player_profile.h"
#include "meta/progression/spellbook_definition.h"
#include "meta/rewards/intros/reward_intros.h"
#include "meta/rewards/intros/spellbook_reward_intro.h"
#include "meta/rewards/reward_helper.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/event_pass_shop_dialog.h"
#include "player/user_storage_service.h"

namespace quintara::meta {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

static core::IBrendixLogger& ViewLog() { return core::Logger<GameEventWidgetController>(); }

void GameEventWidgetController::Describe(engine::Description<GameEventWidgetController>& d) {
    d.Base<AWidgetController<GameEventWidget>>();
}

void GameEventWidgetController::SetEvent(const SharedEvent& event, bool disableTransition) {
    // A parked update belongs to the previously shown event; without this reset it would replace
    // the new event at the end of a transition.
    waitingEvent = nullptr;
    ShowEvent(event, disableTransition);
    // The old routine is stopped before its handle is overwritten, otherwise it would go on
    // requesting the previous event.
    StopRoutine(followingTeam);
    if (GameEventOf(*event)->definition.teamType != ETeamType::PLAYER) followingTeam = StartRoutine(FollowTeam(event));
    const auto events = GetService<GameEventService>();
    events->MarkEventAsSeen(event);
    events->lastViewedEvent = event;
}

void GameEventWidgetController::ShowEvent(const SharedEvent& event, bool disableTransition) {
    const auto storage = GetService<player::UserStorageService>();
    const std::string key = GameEventService::SeenStateKey(event->uid);
    const GameEvent& gameEvent = *GameEventOf(*event);
    // Stays null, which means no animation, if transitions are disabled or nothing is stored for
    // this event. It must be read before the new progress is stored below under the same key, or
    // there would be no change to animate.
    std::shared_ptr<const GameEventState> lastSeen;
    if (!disableTransition && storage->HasValue(key))
        lastSeen = gameEvent.MakeState(storage->ParseValue<SerializedGameEventState>(key));
    ViewLog().LogInfo("Setting GameEventWidget state with DisableTransition={0}", disableTransition);
    Widget().SetEvent(event, std::move(lastSeen));
    ViewLog().LogInfo("Setting event serialization: {0} --> {1}", event->uid,
                      engine::ToJson(gameEvent.State().Progress()));
    storage->SetJsonValue(key, gameEvent.State().Progress());
}

void GameEventWidgetController::UpdateGameEvent(const SharedEvent& event) {
    const SharedEvent& shown = Widget().ActiveEvent();
    // Compares the events themselves, not the pointers, so another object for the same event still
    // counts as an update.
    if (!shown || *shown != *event) return;
    if (event->state.Status() == EEventStatus::Dead) return Hide(false);
    if (!Widget().IsInTransition()) return ShowEvent(event, false);
    // A later update overwrites an earlier one, so the newest is shown after the transition. Its
    // progress is not stored as seen until then, but the play button is refreshed at once.
    waitingEvent = event;
    Widget().UpdatePlayButton();
}

void GameEventWidgetController::ShowWaitingEvent(bool disableTransition) {
    ViewLog().LogDebug("Event transition finished! HasTransitionTarget={0}", waitingEvent != nullptr);
    // The field is emptied before ShowEvent runs, so an update that is parked during the next
    // transition is not erased here.
    if (const SharedEvent event = std::exchange(waitingEvent, nullptr)) ShowEvent(event, disableTransition);
}

void GameEventWidgetController::Clear() {
    waitingEvent = nullptr;
    StopRoutine(followingTeam);
    Widget().Clear();
}

void GameEventWidgetController::Hide(bool instant) {
    Widget().Hide(instant);
    Clear();
}

// Other members of a team score, too, so this requests the event regularly. The answer arrives as an update of the
// event.
engine::Routine GameEventWidgetController::FollowTeam(SharedEvent event) {
    // The event is a by-value parameter, so the suspended coroutine shares ownership of it; a
    // reference could dangle during the wait. An event that is neither running nor dead sends no
    // request, but the loop goes on and starts requesting once it runs.
    while (event->state.Status() != EEventStatus::Dead) {
        if (event->state.Status() == EEventStatus::Running) {
            GetEventInfoRequest::SendRequest(event->uid, event->type, false).Catch([](const std::exception&) {
            });  // already logged
        }
        co_await engine::Seconds(static_cast<float>(GetModel<GameEventModel>()->focusedEventUpdateInterval));
    }
}

void GameEventWidgetController::OnRewardClicked(const SharedEvent& event, const EventReward& reward,
                                                engine::Vector2 position) {
    // The order of the checks matters. Without a pass, a reward that needs one leads to the shop
    // even if it is collectable. Once collected, it falls through to the level dialog, as does a
    // free reward that is not collectable.
    const EEventRewardState state = GameEventOf(*event)->State().GetRewardState(reward.id);
    const bool lacksPass = reward.requiresPass && !GetService<EventPassService>()->HasPass();
    if (state != EEventRewardState::Collected && lacksPass) return ui::OpenDialog<EventPassShopDialog>();
    if (state == EEventRewardState::Collectable) return CollectReward(event, reward, position);
    OnLevelClicked(event, reward.id.levelIndex);
}

void GameEventWidgetController::OnLevelClicked(const SharedEvent& event, int level) {
    ui::OpenDialog(std::make_shared<EventLevelDialogContext>(event, level));
}

void GameEventWidgetController::OnPlayClicked(const SharedEvent& event) {
    const GameEvent& gameEvent = *GameEventOf(*event);
    if (!gameEvent.limitationHandler.IsFulfilled()) return gameEvent.definition.limitation->DisplayNotFulfilled();
    if (gameEvent.definition.scoreResolver) gameEvent.definition.scoreResolver->Resolve(*event);
}

void GameEventWidgetController::OnPlayerClicked(const std::string& tag) { ShowPlayerProfile(tag); }

static std::shared_ptr<IRewardIntroFactory> MakeIntro(const GameEvent& gameEvent, const EventReward& reward) {
    // The cast gives null for missing data or another type. Spellbooks are tested first, so they
    // get their own intro whatever the reward type says.
    if (const auto* const book = dynamic_cast<const SpellbookDefinition*>(reward.visuals.data)) {
        return std::make_shared<SpellbookRewardIntroFactory>(ui::LocalizedText("label_headline_spellbookRewardIntro"),
                                                             *book);
    }
    if (reward.visuals.rewardType == player::ERewardType::SPELL_POINTS)
        return std::make_shared<SimpleRewardIntroFactory>(ERewardIntroType::SpellPoints);
    return std::make_shared<GameEventRewardIntroFactory>(*gameEvent.definition.appearance);
}

void GameEventWidgetController::CollectReward(const SharedEvent& event, const EventReward& reward,
                                              engine::Vector2 position) {
    if (GetService<RewardService>()->IsRewardOverdue()) return;
    // Shows a parked update now and without animation, so that collecting starts from the newest
    // state.
    if (waitingEvent) ShowWaitingEvent(true);
    if (RewardHelper::DoesTypeRequireRewardDialog(reward.visuals.rewardType)) {
        const auto context = std::make_shared<RewardsDialogContext>();
        context->introFactory = MakeIntro(*GameEventOf(*event), reward);
        context->rewardPromise = CollectGameEventReward(*event, reward.id, false);
        return ui::OpenDialog(context);
    }
    // The currency bar stops updating itself before the request goes out, so the new balance does
    // not appear ahead of the animation. Success and failure both have to release it, or it would
    // stay held.
    HoldCurrencyBar(true);
    const auto show = [this, position](const std::shared_ptr<player::Reward>& collected) {
        ShowCurrencyFlow(*collected, position);
        HoldCurrencyBar(false);
    };
    const auto giveUp = [this](const std::exception&) { HoldCurrencyBar(false); };
    CollectGameEventReward(*event, reward.id, true).Done(Bind(this, show), Bind(this, giveUp));
}

void GameEventWidgetController::ShowCurrencyFlow(const player::Reward& reward, engine::Vector2 position) {
    GetSignal<ui::UpdateCurrencyBarSignal>().Dispatch(ui::CurrencyBarContext{.isVisible = true, .autoHide = 3}, false);
    GetSignal<AnimateCurrencyCollectionSignal>().Dispatch(RewardHelper::CreateRewardFlowAnimation(reward, position));
}

void GameEventWidgetController::HoldCurrencyBar(bool isHeld) {
    // The signal says whether automatic updates are on, hence the negation: holding the bar sends
    // false.
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, !isHeld);
}

}
