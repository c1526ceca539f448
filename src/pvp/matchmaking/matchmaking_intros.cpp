/*
 * Implements the views shown during a search, with a common base and one variant for each kind of
 * opponent. The base turns button clicks into abort reasons for the cancel callback, and plays the
 * closing animation before it reports that the match may start. The variants fill in their texts
 * in Setup. The friend and clan intros also subscribe to status signals there, so each Setup needs
 * a later Dispose to unsubscribe.
 */
#include "pvp/matchmaking/matchmaking_intros.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "meta/events/event_visual_widget.h"
#include "meta/widgets/buttons.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "pvp/matchmaking/bot_match_widget.h"
#include "social/chat/chat_model.h"
#include "social/clans/clan_icon_widget.h"
#include "social/clans/log/clan_chat_service.h"
#include "social/friends/friend_service.h"
#include "toolbox/animation/animation_events.h"
#include "ui/vibration/vibration_service.h"

namespace quintara::pvp {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using EAbort = EMatchmakingAbortedReason;

void MatchmakingIntro::Describe(engine::Description<MatchmakingIntro>& d) {
    using D = MatchmakingIntro;
    // The bot widget is the one optional field, so each use of it below needs a null check.
    d.Base<AWidget>().Fields<&D::animator, &D::cancelButton>().OptionalFields<&D::botMatchWidget>();
}

void MatchmakingIntro::InitializeWidget() {
    // Leaving the state, not entering it, marks the end of the animation that StartMatch triggers.
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "StartMatch",
                              Bind<&MatchmakingIntro::OnStartMatchPlayed>(this));
    cancelButton->AddListener(Bind(this, [this] { CancelMatchmaking(EAbort::UserCancelRequested); }));
    cancelButton->SetLabel(ui::LocalizedText("button_cancelmatchmaking_label"));
    if (!botMatchWidget) return;
    botMatchWidget->Initialize();
    // A bot request takes the same route as the cancel button and differs only in its reason, so
    // the receiver must look at the reason to tell them apart.
    botMatchWidget->OnBotMatchRequested.Add(Bind(this, [this] { CancelMatchmaking(EAbort::StrongBotMatchRequested); }));
    botMatchWidget->SetInteractable(true);
}

void MatchmakingIntro::SetCancelable(bool isCancelable) { cancelButton->SetVisible(isCancelable); }

void MatchmakingIntro::SetBotMatchAvailable(bool isAvailable) {
    if (botMatchWidget) botMatchWidget->SetVisible(isAvailable);
}

void MatchmakingIntro::CancelMatchmaking(EAbort reason) {
    const auto callback = cancelCallback;  // a copy, because the callback may destroy this intro
    callback(reason);
}

// Stores the callback before the trigger, because OnStartMatchPlayed picks it up when the
// animation is over. The bot button is locked first, so that nobody can ask for a bot once an
// opponent is found.
void MatchmakingIntro::StartMatch(engine::Callback<> onFinished) {
    finishedCallback = std::move(onFinished);
    if (botMatchWidget) botMatchWidget->SetInteractable(false);
    GetService<ui::VibrationService>()->RegisterVibration(ui::VibrationPresets::MatchStart);
    animator->SetTrigger("StartMatch");
}

void MatchmakingIntro::OnStartMatchPlayed() {
    // Emptied before the call, so one StartMatch leads to one call at most.
    std::exchange(finishedCallback, nullptr)();
    animator->SetEnabled(false);
}

// Drops both callbacks, so the intro no longer holds on to what they captured. Overrides must call
// this version as well.
void MatchmakingIntro::Dispose() {
    finishedCallback = nullptr;
    cancelCallback = nullptr;
}

void DefaultMatchmakingIntro::Describe(engine::Description<DefaultMatchmakingIntro>& d) {
    d.Base<MatchmakingIntro>().Fields<&DefaultMatchmakingIntro::headerTxt>();
}

void FriendMatchmakingIntro::Describe(engine::Description<FriendMatchmakingIntro>& d) {
    using D = FriendMatchmakingIntro;
    d.Base<MatchmakingIntro>().Fields<&D::headerTxt, &D::friendStatusTxt>();
}

void FriendMatchmakingIntro::Setup(std::string tag) {
    friendTag = std::move(tag);
    if (friendTag.empty()) {
        headerTxt->SetKey("label_matchmaking_header_friendlyBattle");
    } else {
        // A challenged player who is not in the friend list is shown by tag instead of name.
        const player::Friend* const other = player::LocalUser().GetFriend(friendTag);
        headerTxt->SetKey("label_matchmaking_header_friendMatch",
                          ui::SharedText(ui::PlayerText(other ? other->Name() : friendTag)));
    }
    // Shows the current state at once, since the signal only reports later changes. With an empty
    // tag the status passed here is ignored, and the friend list is examined instead.
    OnFriendStatusChanged(core::GlobalContext::GetModel<social::IChatModel>()->GetOnlineStatus(friendTag));
    GetSignal<player::FriendOnlineStatusChangedSignal>().AddListener(
        Bind<&FriendMatchmakingIntro::OnFriendStatusChanged>(this));
}

void FriendMatchmakingIntro::OnFriendStatusChanged(const player::FriendOnlineStatus& status) {
    // In an open search, a change of any friend can alter the text, so the whole list is checked
    // again each time.
    if (friendTag.empty()) {
        const auto friends = GetService<social::FriendService>();
        const auto isChallenger = [](const player::FriendOnlineStatus& other) {
            // The cast gives null for a friend whose status is anything but a friend search, and
            // such a friend does not count as a challenger.
            const auto* search = dynamic_cast<const player::FriendMatchmakingPlayerStatus*>(other.status.get());
            return search && search->IsChallenged(player::LocalUser().playerTag);
        };
        const bool isChallenged = std::ranges::any_of(friends->GetFriendStates(), isChallenger);
        // Having no friends takes precedence over the other texts. With three friends of whom one
        // challenges the player, the second text appears; if none does, the third.
        friendStatusTxt->SetKey(!friends->HasFriends() ? "label_matchmaking_noFriends_friendMatch"
                                : isChallenged         ? "label_matchmaking_challengesAvailable_friendMatch"
                                                       : "label_matchmaking_noChallenge_friendMatch");
    } else if (status.friendTag == friendTag) {
        // Signals about other friends end up in neither branch and leave the text alone.
        friendStatusTxt->SetKey("label_matchmaking_friendStatus", status.status->GetText(friendTag));
    }
}

void FriendMatchmakingIntro::Dispose() {
    MatchmakingIntro::Dispose();
    // Needs the same binding as in Setup to find the listener.
    GetSignal<player::FriendOnlineStatusChangedSignal>().RemoveListener(
        Bind<&FriendMatchmakingIntro::OnFriendStatusChanged>(this));
}

void ClanTrainingMatchmakingIntro::Describe(engine::Description<ClanTrainingMatchmakingIntro>& d) {
    using D = ClanTrainingMatchmakingIntro;
    d.Base<MatchmakingIntro>().Fields<&D::clanNameTxt, &D::onlineCountTxt, &D::statusTxt, &D::iconWidget>();
}

// The name and icon come from the argument and are set once. ShowMembers reads the local player's
// own clan instead, and runs again on each member update.
void ClanTrainingMatchmakingIntro::Setup(const player::Clan& clan) {
    clanNameTxt->SetText(ui::PlayerText(clan.name));
    iconWidget->SetIcon(clan.icon);
    ShowMembers();
    GetSignal<player::ClanMemberStatusUpdatedSignal>().AddListener(
        Bind<&ClanTrainingMatchmakingIntro::OnMemberStatusUpdated>(this));
}

void ClanTrainingMatchmakingIntro::ShowMembers() {
    const player::User& user = player::LocalUser();
    const auto isChallenger = [&](const std::shared_ptr<player::ClanMember>& member) {
        const auto* search = dynamic_cast<const player::ClanMatchmakingPlayerStatus*>(member->status.status.get());
        // The player is a member of the clan too, so his own search must not count as a challenge.
        return member->tag != user.playerTag && search && search->IsChallenged(user.playerTag);
    };
    // A player without a clan gets the text for no challenge.
    const bool isChallenged = user.clan && std::ranges::any_of(user.clan->memberStorage.GetMembers(), isChallenger);
    // The count comes from the chat service, not from the member list searched above.
    onlineCountTxt->SetKey("label_matchmaking_clanMemberOnlineCount",
                           GetService<social::ClanChatService>()->GetOnlineMemberCount());
    statusTxt->SetKey(isChallenged ? "label_matchmaking_challengesAvailable_clanTrainingMatch"
                                   : "label_matchmaking_noChallenge_clanTrainingMatch");
}

void ClanTrainingMatchmakingIntro::Dispose() {
    MatchmakingIntro::Dispose();
    GetSignal<player::ClanMemberStatusUpdatedSignal>().RemoveListener(
        Bind<&ClanTrainingMatchmakingIntro::OnMemberStatusUpdated>(this));
}

void GameEventMatchmakingIntro::Describe(engine::Description<GameEventMatchmakingIntro>& d) {
    using D = GameEventMatchmakingIntro;
    d.Base<MatchmakingIntro>().Fields<&D::eventTitleTxt, &D::eventSubtitleTxt, &D::iconWidget>();
}

// The subtitle set here is temporary if the search takes long: AskForOpponent replaces it.
void GameEventMatchmakingIntro::Setup(const player::EventAppearanceDefinition& appearance) {
    eventTitleTxt->SetText(appearance.title.Create());
    eventSubtitleTxt->SetText(appearance.subtitle.Create());
    iconWidget->SetVisual(appearance, appearance.iconFactory);
}

// Starts when the intro is enabled and waits without blocking. After 10 seconds it changes only
// the subtitle; the search itself goes on.
engine::Routine GameEventMatchmakingIntro::AskForOpponent() {
    constexpr float firstRoundSeconds = 10;
    co_await engine::Seconds(firstRoundSeconds);
    eventSubtitleTxt->SetKey("label_matchmaking_noOpponent_eventMatch");
}

void MatchmakingIntroDatabase::Describe(engine::Description<MatchmakingIntroDatabase>& d) {
    using D = MatchmakingIntroDatabase;
    d.Fields<&D::defaultIntro, &D::friendIntro, &D::clanIntro, &D::eventIntro>();
}

}
