/*
 * Follows the player's friend bonus and signals when it can be collected. Score and time left come
 * from the player's own `Friend` object; the time feeds `friendBonusCooldown`, while the tiers
 * depend on the current map area. A score change or the end of the cooldown can each announce the
 * bonus.
 */
#include "social/friends/friend_bonus_service.h"

#include "backend/requests/user_updates.h"
#include "core/logging/log_manager.h"
#include "player/area_definitions.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"

namespace quintara::social {

namespace rules = backend::rules;
using core::GlobalContext::GetSignal;
using engine::Bind;

static const player::Friend& Self() { return *player::LocalUser().friendObject; }

static void AnnounceCollectable() {
    core::Logger<FriendBonusService>().LogDebug("Friend bonus is now collectable.");
    GetSignal<FriendBonusCollectableSignal>().Dispatch();
}

void FriendBonusSnapshot::Describe(engine::Description<FriendBonusSnapshot>& d) {
    d.Field<&FriendBonusSnapshot::state>("State").Field<&FriendBonusSnapshot::score>("Score");
}

FriendBonusService::FriendBonusService() {
    friendBonusCooldown.OnFinished.AddListener(Bind<&FriendBonusService::OnCooldownFinished>(this));
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&FriendBonusService::OnUserLoaded>(this));
}

void FriendBonusService::OnUserLoaded(const player::User&) {
    const auto setTimeLeft = [this](int seconds) { friendBonusCooldown.SetSecondsLeft(static_cast<float>(seconds)); };
    Self().friendBonusTimeLeft.Subscribe(Bind(this, [setTimeLeft](int, int seconds) { setTimeLeft(seconds); }));
    Self().friendBonusScore.Subscribe(Bind<&FriendBonusService::OnScoreChanged>(this));
    // The subscription above reports changes, so the value that is already there is applied by
    // hand.
    setTimeLeft(Self().friendBonusTimeLeft.Value());
}

const FriendBonusTiers& FriendBonusService::Tiers() const {
    const auto* const area = core::GlobalContext::GetService<player::MapProgressService>()->GetCurrentArea();
    // The tiers are computed again only when the area changes. Without a current area the last
    // ones are returned, which may be empty.
    if (!area || area->Id() == tierAreaId) return tiers;
    tierAreaId = area->Id();
    tiers = rules::FriendBonusTiersOf(*area);
    core::Logger<FriendBonusService>().LogDebug("Updated tiers to area {0}: {1} tiers.", area->areaName, tiers.size());
    return tiers;
}

FriendBonusSnapshot FriendBonusService::GetCurrent() const {
    const int score = Self().friendBonusScore.Value();
    // The cast cuts off fractions, so 0.9 seconds left count as 0.
    const int secondsLeft = static_cast<int>(friendBonusCooldown.SecondsLeft());
    return {rules::FriendBonusState(Tiers(), Self().friendBonusCollected.Value(), score, secondsLeft), score};
}

void FriendBonusService::OnScoreChanged(int oldScore, int newScore) {
    GetSignal<FriendBonusScoreChangedSignal>().Dispatch();
    if (GetCurrent().state != EFriendBonusStates::Collectable) return;
    const FriendBonusTier* const reached = rules::ReachedFriendBonusTier(Tiers(), newScore);
    // Announces only when this change crosses the tier's threshold. With 100 required, a step from
    // 80 to 120 announces, but a later one from 120 to 130 does not.
    if (reached && oldScore < reached->totalRequiredScore) AnnounceCollectable();
}

// An earned bonus stays until it is collected. Otherwise the backend has started a new day, so the user is fetched
// again.
void FriendBonusService::OnCooldownFinished() {
    const bool isEarned = rules::ReachedFriendBonusTier(Tiers(), Self().friendBonusScore.Value());
    if (isEarned && !Self().friendBonusCollected.Value()) return AnnounceCollectable();
    Refresh();
}

void FriendBonusService::Refresh() {
    // A failure only leads to a warning; the user's data then stays as it was.
    backend::SendForUser(backend::routes.getUser, {}, {.onFailure = backend::EFailureHandler::Warn});
}

}
