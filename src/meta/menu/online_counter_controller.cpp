/*
 * Counts the online players of a list and shows the result as a number and as animator parameters.
 * The base class does the counting and display, while the subclasses supply the players, the
 * status that counts as a challenge, and the signals that trigger a recount. Each signal leads to
 * a full recount from the current data, so no count is kept between updates.
 */
#include "meta/menu/online_counter_controller.h"

#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "social/chat/chat_service.h"
#include "social/clans/clan_signals.h"
#include "social/friends/friend_service.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

void BaseOnlineCounterController::Describe(engine::Description<BaseOnlineCounterController>& d) {
    using D = BaseOnlineCounterController;
    d.Base<Component>().Fields<&D::animator, &D::onlineFriendCountTxt>();
}

void BaseOnlineCounterController::OnStarted() {
    RegisterAtSignals();
    // Shows the players already known, since the signals only report later changes.
    UpdateUI();
}

void BaseOnlineCounterController::UpdateUI() {
    int count = 0;
    bool isChallenged = false;
    for (const player::FriendOnlineStatus& player : GetPlayers()) {
        // Offline players count neither as online nor as challengers: of five friends with two
        // offline, the text shows 3.
        if (!player.status->IsOnline()) continue;
        ++count;
        isChallenged = isChallenged || IsChallenge(*player.status);
    }
    onlineFriendCountTxt->Object().SetActive(count > 0);
    onlineFriendCountTxt->SetText(ui::LocalizedNumber(count));
    animator->SetInteger("OnlineFriendCount", count);
    animator->SetBool("ChallengedByFriend", isChallenged);
}

bool BaseOnlineCounterController::IsChallenge(const player::IPlayerStatus& status) const {
    const auto* const search = dynamic_cast<const player::IMatchmakingPlayerStatus*>(&status);
    // The status type must match the subclass, so a clan search does not light up the friend
    // counter, and the search must be aimed at the local player's tag.
    return search && search->Type() == ChallengeStatus() && search->IsChallenged(player::LocalUser().playerTag);
}

void FriendOnlineCounterController::RegisterAtSignals() {
    // The generic parameters let one listener serve signals with different arguments, which are
    // ignored.
    const auto update = engine::Bind(this, [this](const auto&...) { UpdateUI(); });
    GetSignal<player::FriendOnlineStatusChangedSignal>().AddListener(update);
    GetSignal<social::FriendListChangedSignal>().AddListener(update);
}

std::vector<player::FriendOnlineStatus> FriendOnlineCounterController::GetPlayers() const {
    return core::GlobalContext::GetService<social::FriendService>()->GetFriendStates();
}

void ClanOnlineCounterController::RegisterAtSignals() {
    const auto update = engine::Bind(this, [this](const auto&...) { UpdateUI(); });
    GetSignal<social::ClanJoinedSignal>().AddListener(update);
    GetSignal<social::ClanLeftSignal>().AddListener(update);
    GetSignal<player::ClanUpdatedSignal>().AddListener(update);
    GetSignal<player::ClanMemberStatusUpdatedSignal>().AddListener(update);
}

std::vector<player::FriendOnlineStatus> ClanOnlineCounterController::GetPlayers() const {
    std::vector<player::FriendOnlineStatus> players;
    const auto& clan = player::LocalUser().clan;
    // After leaving a clan the list is empty, so the count drops to 0 and the text is hidden.
    if (!clan) return players;
    for (const auto& member : clan->memberStorage.GetMembers()) players.push_back(member->status);
    return players;
}

}
