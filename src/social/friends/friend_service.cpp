/*
 * Answers questions about the player's friends, adds and removes them through the backend, and
 * manages the banners for their challenges. Status changes arrive in OnFriendStatusChanged, which
 * withdraws the old banner and announces a new challenge outside of a match; OnGameStateUpdated
 * catches up in the main menu. The map challengers links both steps, as it records whose banner
 * has which id. AddFriendCommand works without the service and reports its result through popups.
 */
#include "social/friends/friend_service.h"

#include <algorithm>

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "backend/requests/social_requests.h"
#include "backend/requests/user_updates.h"
#include "match/modes/game_mode.h"
#include "meta/menu/ingame_notification_widget.h"
#include "meta/menu/menu_action_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "pvp/matchmaking/open_search.h"
#include "social/chat/chat_model.h"
#include "social/friends/friend_signals.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/dialogs/popup.h"

namespace quintara::social {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;
using player::LocalUser;
using ui::LocalizedText;

namespace {

// Waits for an idle menu: the answer may come during a lesson, or while the player reads another notice.
void ShowAddFriendPopup(const std::string& outcome, const char* messageKey) {
    core::GlobalContext::GetService<meta::MenuActionService>()->ScheduleAction(
        meta::CreateNoticeAction("AddFriendCommand-" + outcome, "label_header_friends", messageKey));
}

// Returns the key of a text. If only the answer was lost, the friendship has begun or ended all the same, and an end
// has also replaced the player's token for invitations.
const char* ExplainFailure(const std::exception& failure) {
    const auto* const error = dynamic_cast<const backend::BackendException*>(&failure);
    // Failures other than an HTTP timeout get the general text and no refresh. After a timeout the
    // friend list and the user are requested again, so the game catches up with whatever the
    // backend did.
    if (!error || error->httpErrorCode != backend::EHttpErrorCode::TimeOut) return "label_failed_addFriend";
    backend::GetFriendListBackendRequest::SendRequest(false);
    backend::SendForUser(backend::routes.getUser, {}, {.onFailure = backend::EFailureHandler::Warn});
    return app::ErrorCodes::BackendTimeout.description;
}

void OnAddFriendFailed(const std::exception& failure) {
    using enum backend::EBackendErrorCode;
    switch (backend::BackendException::GetErrorCode(failure)) {
        case FriendListFull:
            return ShowAddFriendPopup("ListFull", "label_friendListFull_addFriend");
        case InvalidToken:
            return ShowAddFriendPopup("InvalidToken", "label_invalidToken_addFriend");
        // Without a backend code the failure is logged below, and ExplainFailure chooses the text.
        case None:
            break;
        default:
            return ShowAddFriendPopup("UnknownBackendError", app::ErrorCodes::Default.description);
    }
    core::Logger<"AddFriendCommand">().LogException("AddFriendCommand::OnAddFriendFailed", failure);
    ShowAddFriendPopup("Failed", ExplainFailure(failure));
}

}

FriendService::FriendService() {
    GetSignal<player::FriendOnlineStatusChangedSignal>().AddListener(
        engine::Bind<&FriendService::OnFriendStatusChanged>(this));
    GetSignal<player::UpdateGameStateSignal>().AddListener(engine::Bind<&FriendService::OnGameStateUpdated>(this));
    // The friend list belongs to the user, so the subscription waits until he is loaded.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(engine::Bind(this, [this](const player::User&) {
        LocalUser().friends.SubscribeOnRemove(engine::Bind<&FriendService::OnFriendRemoved>(this));
    }));
}

player::Friend* FriendService::GetFriend(std::string_view tag) const { return LocalUser().GetFriend(tag); }
bool FriendService::HasFriends() const { return !LocalUser().friends.Value().empty(); }
bool FriendService::IsConnectedToFacebook() const { return !LocalUser().friendObject->facebookId.empty(); }
const std::string& FriendService::GetFriendVersion() const { return LocalUser().friendObject->userVersion; }

std::vector<player::FriendOnlineStatus> FriendService::GetFriendStates() const {
    std::vector<player::FriendOnlineStatus> states;
    for (const auto& other : LocalUser().friends.Value()) {
        states.push_back(GetModel<IChatModel>()->GetOnlineStatus(other->Tag()));
    }
    return states;
}

int FriendService::GetOnlineFriendCount() const {
    // The result is a number, so nothing refers to the temporary list afterwards.
    return static_cast<int>(std::ranges::count_if(
        GetFriendStates(), [](const player::FriendOnlineStatus& state) { return state.status->IsOnline(); }));
}

// The pointers come from the friend list, which owns the friends. Don't keep them, as a friend may
// be removed.
std::vector<const player::Friend*> FriendService::GetFriendsWithStatus(player::EPlayerStatus type) const {
    const auto chat = GetModel<IChatModel>();
    std::vector<const player::Friend*> found;
    for (const auto& other : LocalUser().friends.Value()) {
        // Friends whom the chat client doesn't count as its own are left out. GetFriendStates has
        // no such filter, so the two can disagree.
        const bool isWatched = chat->ChatClient().GetUser(other->Tag()).IsFriend();
        if (isWatched && chat->GetOnlineStatus(other->Tag()).status->Type() == type) found.push_back(other.get());
    }
    return found;
}

void FriendService::RemoveFriend(const player::Friend& removed) const {
    if (!removed.facebookName.empty()) {
        return core::Logger<FriendService>().LogDebug("Friend {0} is a facebook friend and can not be removed!",
                                                      removed.Tag());
    }
    const auto popup = std::make_shared<ui::PopUpDialogContext>("RemoveFriendValidation");
    popup->headerText = LocalizedText("label_header_removeFriend");
    popup->messageText = LocalizedText("label_desc_removeFriend", ui::PlayerText(removed.Name()));
    // Copies the tag, since the friend object may be gone by the time the player confirms.
    popup->AddButton(LocalizedText("button_remove"),
                     engine::Bind(this, [this, tag = removed.Tag()] { SendRemoveRequest(tag); }));
    popup->AddButton(ui::DefaultPopUpButtonLabels::Cancel);
    ui::OpenDialog(popup);
}

// The removal is announced only after the backend confirms it. On failure no FriendRemovedSignal
// goes out; ExplainFailure then picks the text and, after a timeout, asks for the current list.
void FriendService::SendRemoveRequest(const std::string& tag) const {
    const auto onFailed = [](const std::exception& failure) {
        core::Logger<FriendService>().LogError("Failed to remove friend: {0}", failure.what());
        ui::ShowNotice("FriendService-RemoveFailed", LocalizedText("label_header_friends"),
                       LocalizedText(ExplainFailure(failure)));
    };
    backend::RemoveFriendRequest::SendRequest(tag, true).Done([tag] { GetSignal<FriendRemovedSignal>().Dispatch(tag); },
                                                              onFailed);
}

// After a match, announces the challenges that still wait for an answer.
void FriendService::OnGameStateUpdated(player::EGameStates state) {
    if (state != player::EGameStates::MainMenu) return;
    // Goes by the current statuses, so a challenge that ended during the match is no longer found.
    for (const player::Friend* each : GetFriendsWithStatus(player::EPlayerStatus::FRIEND_MATCHMAKING))
        AnnounceChallenge(*each);
}

void FriendService::AnnounceChallenge(const player::Friend& challenger) {
    // Held as a shared status, so that the search below stays valid even if the chat replaces it.
    const player::SharedStatus status = GetModel<IChatModel>()->GetOnlineStatus(challenger.Tag()).status;
    const auto* const search = dynamic_cast<const player::FriendMatchmakingPlayerStatus*>(status.get());
    if (!search || !search->IsChallenged(LocalUser().playerTag)) return;
    // An empty target tag names nobody in particular, so the text speaks of a friendly fight;
    // otherwise it speaks of a challenge.
    const auto message = LocalizedText(search->targetPlayerTag.empty() ? "label_notification_friendlyFight_message"
                                                                       : "label_notification_challenge_message",
                                       ui::PlayerText(challenger.Name()));
    // Recorded so that WithdrawChallenge can cancel the banner by its id, which comes from the
    // text. If two friends called Max challenge in the same way, the second tag replaces the
    // first, and the shared banner then goes away with the second friend's challenge.
    challengers[ui::NotificationId(message)] = challenger.Tag();
    GetSignal<ui::ShowIngameNotificationSignal>().Dispatch(
        {.messageText = message,
         .titleText = LocalizedText("label_notification_challenge"),
         .buttonText = LocalizedText("label_normal_fight"),
         .notificationType = ui::ENotificationType::Challenge,
         .callback = [tag = challenger.Tag()](meta::IngameNotification&) { pvp::SearchFriend(tag); },
         .vibrationPreset = ui::VibrationPresets::ChallengePopup});
}

void FriendService::WithdrawChallenge(const player::Friend& challenger) {
    // The map is keyed by banner, so a friend's entry has to be searched by value. The signal goes
    // out during this walk, so its listeners must not change the map.
    std::erase_if(challengers, [&](const auto& banner) {
        if (banner.second != challenger.Tag()) return false;
        GetSignal<ui::CancelIngameNotificationSignal>().Dispatch(banner.first);
        return true;
    });
}

void FriendService::OnFriendStatusChanged(const player::FriendOnlineStatus& changed) {
    const player::Friend* const challenger = GetFriend(changed.friendTag);
    // Statuses of strangers and of the player himself are dropped before they are stored.
    if (!challenger || challenger->Tag() == LocalUser().playerTag) return;
    // The chat reports all statuses again whenever somebody joins or leaves. The player may have closed the banner.
    if (std::exchange(statuses[changed.friendTag], changed.status) == changed.status) return;
    WithdrawChallenge(*challenger);  // a broken link may have hidden the end of an earlier one
    // During a match the status is still stored and an old banner withdrawn; only the new banner
    // waits for OnGameStateUpdated.
    const bool isInMatch = GetModel<player::IGameState>()->State() == player::EGameStates::Match;
    if (changed.status->Type() == player::EPlayerStatus::FRIEND_MATCHMAKING && !isInMatch)
        AnnounceChallenge(*challenger);
}

// The status of a former friend is ignored, so the end of his challenge would go unnoticed.
void FriendService::OnFriendRemoved(const std::shared_ptr<player::Friend>& removed) { WithdrawChallenge(*removed); }

// Settles the two cases it can decide locally before it sends a request. The callbacks capture
// nothing, so they don't depend on the caller's strings when the answer comes.
void AddFriendCommand(const std::string& tag, const std::string& friendToken) {
    if (tag == LocalUser().playerTag) return ShowAddFriendPopup("Yourself", "label_cantAddYourself_addFriend");
    if (LocalUser().GetFriend(tag)) return ShowAddFriendPopup("AlreadyFriend", "label_cantAddTwice_addFriend");
    backend::AddFriendBackendRequest::SendRequest(tag, friendToken, true)
        .Done(
            [](const std::shared_ptr<player::Friend>& added) {
                GetSignal<FriendAddedSignal>().Dispatch(added);
                ShowAddFriendPopup("Success", "label_success_addFriend");
            },
            &OnAddFriendFailed);
}

}
