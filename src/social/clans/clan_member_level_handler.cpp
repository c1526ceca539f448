/*
 * Changes the level of a member of the local player's clan and treats a level below 0 as removal
 * from it. The public methods differ in the level function and the kick flag that they pass to
 * CanChange or Change. Change checks the connection, the member and the rules, asks the player
 * where needed and then sends the request. A success goes to OnMemberUpdated, which changes the
 * local clan and informs the others by chat; a failure goes to OnChangeFailed. changingMember is
 * set while a request runs and blocks a second one for the same member.
 */
#include "social/clans/clan_member_level_handler.h"

#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "backend/requests/clan_requests.h"
#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "player/shared/clan_exceptions.h"
#include "social/chat/chat_service.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "social/clans/clan_update_service.h"
#include "social/clans/log/clan_chat_service.h"
#include "ui/dialogs/popup.h"

namespace quintara::social {

using backend::rules::clanLeaderLevel;
using backend::rules::kickedClanLevel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Promise;

// These turn a member's present level into the wanted one, so that a button's check and the
// operation behind it work out the same target. SameLevel is for the general question of whether
// the player may act on this member.
static int SameLevel(int level) { return level; }
static int NextLevel(int level) { return level + 1; }
static int PreviousLevel(int level) { return level - 1; }
static int NoLevel(int) { return kickedClanLevel; }

// Resolves at once for an ordinary level and otherwise waits for the player's answer. If
// clanLeaderLevel were 3, levels 0 to 2 would pass without a question, while 3 and anything
// negative would open the popup.
static Promise<> ConfirmMemberLevel(int level) {
    if (level >= 0 && level < clanLeaderLevel) return Promise<>::Resolved();
    // The button callbacks hold copies of this promise. They settle the one that the caller
    // receives.
    const Promise<> confirmed;
    const auto popup = std::make_shared<ui::PopUpDialogContext>("ClanMemberLevelHandler-Permission");
    const bool isKick = level < 0;
    core::Logger<ClanMemberLevelHandler>().LogDebug(isKick ? "Ask for permission to kick"
                                                           : "Ask for permission to promote to leader");
    popup->headerText =
        ui::LocalizedText(isKick ? "label_kickClanMember_popUpHeader" : "label_promoteToLeader_popUpHeader");
    popup->messageText =
        ui::LocalizedText(isKick ? "label_kickClanMember_popUpMessage" : "label_promoteToLeader_popUpMessage");
    // Only the two buttons settle the promise. Leaving by the back button would keep the caller
    // waiting.
    popup->allowBackButton = false;
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, [confirmed] { confirmed.Resolve(); });
    // The rejection keeps Change from sending the request. It still runs the failure handler
    // there.
    popup->AddButton(ui::DefaultPopUpButtonLabels::Cancel,
                     [confirmed] { confirmed.Reject(player::UserCanceledException()); });
    ui::OpenDialog(popup);
    return confirmed;
}

// Sorts failures by whose membership has ended: the local player's, or that of the member to be
// changed. Anything else is logged, and a message follows only for backend exceptions.
static void OnChangeFailed(const std::exception& exception) {
    using enum backend::EBackendErrorCode;
    const auto code = backend::BackendException::GetErrorCode(exception);
    if (code == NotExisting) return LeaveClanHandler::OnRemoved();
    if (code == NoClanMember) {
        ui::ShowNotice("ClanMemberLevelHandler-Failed", ui::LocalizedText("label_targetPlayerNoClanMember_popUpHeader"),
                       ui::LocalizedText("label_targetPlayerNoClanMember_popUpMessage"));
        // The local clan still lists a player who has left it, so it has to be updated.
        return GetService<ClanUpdateService>()->UpdatePlayerClan(true);
    }
    core::Logger<ClanMemberLevelHandler>().LogException("ClanMemberLevelHandler", exception);
    if (dynamic_cast<const backend::BackendException*>(&exception)) ShowOfficerRequestFailure(exception);
}

bool ClanMemberLevelHandler::CanChangeMemberLevel(const std::string& memberTag) const {
    return CanChange(memberTag, SameLevel, true);
}
bool ClanMemberLevelHandler::CanPromoteMember(const std::string& memberTag) const {
    return CanChange(memberTag, NextLevel, false);
}
bool ClanMemberLevelHandler::CanDemoteMember(const std::string& memberTag) const {
    return CanChange(memberTag, PreviousLevel, false);
}
bool ClanMemberLevelHandler::CanKickMember(const std::string& memberTag) const {
    return CanChange(memberTag, NoLevel, true);
}

Promise<> ClanMemberLevelHandler::Promote(const std::string& memberTag, bool withIndicator) {
    return Change(memberTag, NextLevel, false, withIndicator);
}
Promise<> ClanMemberLevelHandler::Demote(const std::string& memberTag, bool includeKick, bool withIndicator) {
    return Change(memberTag, PreviousLevel, includeKick, withIndicator);
}
Promise<> ClanMemberLevelHandler::Kick(const std::string& memberTag, bool withIndicator) {
    return Change(memberTag, NoLevel, true, withIndicator);
}

// False if either player is not found in the clan, or if both are the same. Stepping down from
// level 0 gives -1, which is a kick: CanDemoteMember refuses it, while Demote with includeKick
// lets it through if the rules allow it. NoLevel therefore needs includeKick to be true.
bool ClanMemberLevelHandler::CanChange(const std::string& memberTag, const LevelFunction& newLevel,
                                       bool includeKick) const {
    const auto self = clanService.GetPlayerClanMember();
    const auto member = clanService.GetMemberOfPlayerClan(memberTag);
    if (!self || !member || member == self) return false;
    const int level = newLevel(member->level);
    return backend::rules::IsClanLevelChangeAllowed(self->level, member->level, level) && (includeKick || level >= 0);
}

Promise<> ClanMemberLevelHandler::Change(const std::string& memberTag, const LevelFunction& newLevel, bool includeKick,
                                         bool withIndicator) {
    if (!GetService<backend::NetworkService>()->InternetReachable(true, false)) {
        return Promise<>::Rejected(backend::NoInternetException());
    }
    const auto member = clanService.GetMemberOfPlayerClan(memberTag);
    if (!member) return Promise<>::Rejected(player::NoClanMemberException());
    constexpr char refusal[] = "Not allowed to change member level!";
    // A repeated tap is rejected without a message, since the first request is still on its way. A
    // breach of the rules goes through RefuseOfficerRequest instead, which explains it to the
    // player.
    if (changingMember == memberTag) return Promise<>::Rejected(engine::Error(refusal));
    if (!CanChange(memberTag, newLevel, includeKick)) return RefuseOfficerRequest(refusal);
    // Fixed before the question is asked, so that the request carries the level that the player
    // confirmed, even if the member's level changes while the popup is open.
    const int level = newLevel(member->level);
    core::Logger<ClanMemberLevelHandler>().LogDebug("Changing level of player {0} from {1} to {2}", memberTag,
                                                    member->level, level);
    // Not before the confirmation: a question that a reload closes never gets an answer.
    const auto changed = ConfirmMemberLevel(level).Then(engine::Bind(this, [=, this] {
        changingMember = memberTag;
        return backend::SetClanMemberLevelRequest::SendRequest(memberTag, level, withIndicator);
    }));
    // The handlers hang on the same promise that the caller gets, so he learns of the outcome as
    // well. A canceled question ends in the second one.
    changed.Done(engine::Bind(this,
                              [=, this] {
                                  changingMember.clear();
                                  OnMemberUpdated(memberTag, level);
                              }),
                 engine::Bind(this, [=, this](const std::exception& exception) {
                     // Released before anything else, so that the player can try again.
                     changingMember.clear();
                     const auto* const failure = dynamic_cast<const backend::BackendException*>(&exception);
                     // A kick that was sent but brought no error code may have been carried out,
                     // for example if the answer was lost. The kicked message is sent in that case
                     // too. An error code, or a request that never left, rules this out.
                     const bool mayBeRemoved =
                         level < 0 && failure && !failure->HasBackendErrorCode() && !failure->WasNeverSent();
                     if (mayBeRemoved) GetService<ClanChatService>()->SendPlayerKickedMessage(memberTag);
                     OnChangeFailed(exception);
                 }));
    return changed;
}

// Sets the level locally and sends two messages: an entry for the clan's log and an update with
// the new level. The direction must be worked out before the level is overwritten.
static void TellOfLevel(player::ClanMember& member, int level) {
    const bool isPromotion = level > member.level;
    member.level = level;
    const auto chat = GetService<ClanChatService>();
    chat->SendMessage(EventClanLogMessage{isPromotion ? EClanLogEvents::Promotion : EClanLogEvents::Demotion,
                                          member.tag, member.Name()});
    chat->SendClanUpdateMessage(false, MemberLevelClanUpdate{member.tag, level});
}

// Brings the local clan in line with a change that the backend has accepted. The member is looked
// up again by tag, because the clan may have changed while the request was running.
void ClanMemberLevelHandler::OnMemberUpdated(const std::string& memberTag, int level) const {
    const auto clan = clanService.GetPlayerClan();
    const auto member = clanService.GetMemberOfPlayerClan(memberTag);
    if (!member || member->level == level) return;  // an update of the clan was faster
    core::Logger<ClanMemberLevelHandler>().LogDebug("Level updated.");
    if (level < 0) {
        // The member found above is still needed after his removal, for the log entry and the
        // signal.
        clan->memberStorage.RemoveMember(memberTag);
        GetService<ChatService>()->UpdateFriends();
        member->score.clanTag.clear();
        const auto chat = GetService<ClanChatService>();
        chat->SendPlayerKickedMessage(memberTag);
        chat->SendMessage(EventClanLogMessage{EClanLogEvents::Kick, memberTag, member->Name()});
        chat->SendClanUpdateMessage(false, MemberLeftClanUpdate{memberTag});
        return GetSignal<ClanMemberRemovedSignal>().Dispatch(clan, member);
    }
    const auto self = clanService.GetPlayerClanMember();
    // The old leader steps down first, so that the local clan does not show two leaders in
    // between. If the leader's level were 3, the local player would drop to 2 before the other
    // rises to 3.
    if (level == clanLeaderLevel && self) {  // a clan has only one leader
        core::Logger<ClanMemberLevelHandler>().LogDebug("Promoted other player to leader, so demoting this player.");
        TellOfLevel(*self, clanLeaderLevel - 1);
    }
    // Must come before TellOfLevel, which overwrites the old level. Afterwards both would be
    // equal, and a promotion would be signaled as a demotion.
    const bool isPromotion = level > member->level;
    TellOfLevel(*member, level);
    GetSignal<ClanMemberLevelChangedSignal>().Dispatch(
        clan, member, isPromotion ? EClanLogEvents::Promotion : EClanLogEvents::Demotion);
}

}
