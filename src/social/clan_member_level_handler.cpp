/*
 * Moves a clan member one level up or down through the backend. Promote and Demote share Change,
 * which checks the connection, the member and the permission, then waits for ConfirmMemberLevel,
 * sends the request and finally lets ApplyMemberLevel alter the local clan. A refusal on the way
 * rejects the returned promise, and the local clan stays as it was.
 */
#include "social/clan_member_level_handler.h"

#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "backend/requests/clan_requests.h"
#include "player/game_state.h"
#include "social/clan.h"
#include "social/clan_service.h"
#include "social/exceptions.h"
#include "ui/dialogs/popup.h"

namespace quintara::social {

using engine::Promise;

static Promise<> ConfirmMemberLevel(int level) {
    // Levels 0 to 2 pass at once; only a kick (-1) and a new leader (3) open the popup.
    if (level >= 0 && level < ClanMemberLevelHandler::LeaderLevel) return Promise<>::Resolved();
    const Promise<> confirmed;
    const auto popup = std::make_shared<ui::PopUpDialogContext>("ClanMemberLevelHandler-Permission");
    const bool isKick = level < 0;
    popup->headerText =
        ui::LocalizedText(isKick ? "label_kickClanMember_popUpHeader" : "label_promoteToLeader_popUpHeader");
    popup->messageText =
        ui::LocalizedText(isKick ? "label_kickClanMember_popUpMessage" : "label_promoteToLeader_popUpMessage");
    // Only the two buttons settle the promise, so leaving the popup another way would keep the
    // caller waiting.
    popup->allowBackButton = false;
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, [confirmed] { confirmed.Resolve(); });
    popup->AddButton(ui::DefaultPopUpButtonLabels::Cancel, [confirmed] { confirmed.Reject(UserCanceledException()); });
    ui::OpenDialog(popup);
    return confirmed;
}

static void ApplyMemberLevel(ClanMember& member, int level) {
    const player::User& user = player::LocalUser();
    // The player may have lost the clan while the request was under way.
    if (!user.clan) return;
    member.level = level;
    if (level < 0) {
        member.score.clanTag.clear();
        user.clan->memberStorage.RemoveMember(member.tag);
    }
    const auto self = user.clan->memberStorage.GetClanMember(user.playerTag);
    // Handing over the leadership costs the local player one level: the member becomes 3 and the
    // player 2.
    if (self && level == ClanMemberLevelHandler::LeaderLevel) self->level = level - 1;
    core::GlobalContext::GetSignal<ClanUpdatedSignal>().Dispatch();
}

Promise<> ClanMemberLevelHandler::Promote(const std::string& memberTag, bool withIndicator) const {
    return Change(memberTag, 1, false, withIndicator);
}

Promise<> ClanMemberLevelHandler::Demote(const std::string& memberTag, bool includeKick, bool withIndicator) const {
    return Change(memberTag, -1, includeKick, withIndicator);
}

bool ClanMemberLevelHandler::CanChange(const std::string& memberTag, int step, bool includeKick) const {
    const auto self = clanService.GetMemberOfPlayerClan(player::LocalUser().playerTag);
    const auto member = clanService.GetMemberOfPlayerClan(memberTag);
    // Comparing with >= also rules out the player's own entry. As the member is lower, one step up
    // reaches the player's own level at most.
    if (!self || !member || self->level < MinMemberModifyMemberLevel || member->level >= self->level) return false;
    // For a member of level 0, a step of -1 gives -1, which passes only with includeKick.
    return member->level + step >= (includeKick ? KickedLevel : 0);
}

Promise<> ClanMemberLevelHandler::Change(const std::string& memberTag, int step, bool includeKick,
                                         bool withIndicator) const {
    if (!core::GlobalContext::GetService<backend::NetworkService>()->InternetReachable(true, false)) {
        return Promise<>::Rejected(backend::NoInternetException());
    }
    const auto member = clanService.GetMemberOfPlayerClan(memberTag);
    if (!member) return Promise<>::Rejected(NoClanMemberException());
    if (!CanChange(memberTag, step, includeKick)) {
        return Promise<>::Rejected(engine::Error("Not allowed to change member level!"));
    }
    const int level = member->level + step;
    // The level is fixed before the popup opens, so the request and the local change use the same
    // value. The last step holds its own pointer to the member, which stays valid when the storage
    // drops it.
    return ConfirmMemberLevel(level)
        .Then([=] { return backend::SetClanMemberLevelRequest::SendRequest(memberTag, level, withIndicator); })
        .Then([=] { ApplyMemberLevel(*member, level); });
}

}
