/*
 * Applies updates from clan members to the local clan according to the sender's place in it, and
 * announces what changed with ClanUpdatedSignal. Fetches start in UpdatePlayerClan, which goes on
 * at once or sets a timer, and continue in PerformUpdate, which sends the request or leaves it to
 * a menu action. These steps share lastUpdate, timer and isWaitingForMenu, which keep repeated
 * calls from piling up requests. A reply ends in ClanUpdatedSignal or, if the player is no longer
 * a member, in OnRemoved.
 */
#include "social/clans/clan_update_service.h"

#include <algorithm>
#include <utility>

#include "app/context/application_signals.h"
#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/world.h"
#include "meta/menu/menu_action_service.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "player/shared/player_name_helper.h"
#include "social/chat/chat_service.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

constexpr auto minimalUpdateInterval = engine::TimeSpan::FromMinutes(1);
// Coming back from the background forces a fetch only if the last one is at least this old.
constexpr auto backgroundUpdateDuration = engine::TimeSpan::FromSeconds(10);

// Applies an update to the local copy of the clan, and returns whether anything has changed. Members can report their
// own changes; only officers and the leader can report changes of others.
struct UpdateApplier {
    bool operator()(const MemberJoinedClanUpdate& update) const {
        auto record = update.memberData.value;
        record.level = 0;  // a new member has level 0, whatever the sender claims
        // The sender can add only himself, and a repeated message finds him in the list and
        // changes nothing.
        if (record.tag != sender || clan.memberStorage.GetClanMember(sender)) return false;
        clan.memberStorage.AddMember(record);
        GetService<ChatService>()->UpdateFriends();
        return true;
    }
    bool operator()(const MemberLeftClanUpdate& update) const {
        // Members may remove themselves, officers also others. An unknown tag returns false, so a
        // repeated message sends no signal.
        if (!(update.memberTag == sender || MayChangeOthers()) || !Find(update.memberTag)) return false;
        clan.memberStorage.RemoveMember(update.memberTag);
        GetService<ChatService>()->UpdateFriends();
        return true;
    }
    // A leader who hands over the lead reports his own demotion first, so an officer must be able to name a leader.
    bool operator()(const MemberLevelClanUpdate& update) const {
        const auto member = MayChangeOthers() ? Find(update.memberTag) : nullptr;
        // The level comes from another device, so it is forced into the valid range: -3 becomes 0,
        // and anything above clanLeaderLevel becomes clanLeaderLevel.
        if (member) member->level = std::clamp(update.memberLevel, 0, backend::rules::clanLeaderLevel);
        return member != nullptr;
    }
    bool operator()(const RequestStartedClanUpdate& update) const {
        const auto member = update.memberTag == sender ? Find(sender) : nullptr;
        if (member) member->UpdateRequest(update.request.value);
        return member != nullptr;
    }
    bool operator()(const SpellSharedClanUpdate& update) const {
        // The sender must be a member, but the request belongs to somebody else, who must be a
        // member with an open request.
        const auto owner = Find(sender) ? Find(update.requestOwnerTag) : nullptr;
        if (!owner || !owner->spellPointRequest) return false;
        auto& request = *owner->spellPointRequest;
        // totalPoints is a sum and not an increment, so a repeated message does no harm. With 20
        // points requested, 25 is stored as 20 and -5 as 0. The inner max keeps the upper bound
        // from falling below 0, which std::clamp does not allow.
        request.receivedPoints = std::clamp(update.totalPoints, 0, std::max(request.requestedPoints, 0));
        return true;
    }
    bool operator()(const RequestCollectedClanUpdate& update) const {
        const auto member = update.memberTag == sender ? Find(sender) : nullptr;
        // An empty request closes the one that RequestStartedClanUpdate has opened.
        if (member) member->UpdateRequest(std::nullopt);
        return member != nullptr;
    }
    bool operator()(const ModifiedClanUpdate& update) const {
        if (MayChangeOthers()) clan.ApplyModification(update.data.value);
        return MayChangeOthers();
    }
    bool operator()(const MemberNameChangedClanUpdate& update) const {
        // A name that fails the check is dropped and the old one stays, since the sender's game
        // may not have checked it.
        const bool counts = update.memberTag == sender && player::PlayerNameHelper::IsPlayerNameValid(update.newName);
        const auto member = counts ? Find(sender) : nullptr;
        if (member) member->score.name.SetValue(update.newName);
        return member != nullptr;
    }

    // The callers write through the returned pointer, so they change the clan's own entry. They
    // must check it for null first.
    std::shared_ptr<player::ClanMember> Find(std::string_view tag) const {
        return clan.memberStorage.GetClanMember(tag);
    }
    bool MayChangeOthers() const {
        // The right depends on the sender's level in the local copy, not on anything in the
        // message. Somebody who is not in the clan has none.
        const auto member = Find(sender);
        return member && member->level >= backend::rules::clanOfficerLevel;
    }

    // Both refer to data of ExecuteClanUpdate, so an applier must not outlive that call.
    player::Clan& clan;
    const std::string& sender;
};

}

ClanUpdateService::ClanUpdateService(ClanService& clanService) : clanService(clanService) {
    GetSignal<app::GameFromBackgroundSignal>().AddListener(
        engine::Bind<&ClanUpdateService::OnGameFromBackground>(this));
}

void ClanUpdateService::ExecuteClanUpdate(const std::string& senderTag, const ClanUpdate& update) {
    const auto clan = clanService.GetPlayerClan();
    if (!clan) return;
    // The visit picks the overload for the update's type, so a new type in ClanUpdate needs an
    // overload here to compile. Listeners hear of the change before any fetch.
    if (std::visit(UpdateApplier{*clan, senderTag}, update)) GetSignal<player::ClanUpdatedSignal>().Dispatch();
    const bool isWholeNews = std::holds_alternative<ModifiedClanUpdate>(update) ||
                             std::holds_alternative<MemberNameChangedClanUpdate>(update);
    // This also follows a refused update, so ClanChatHandler can send an empty one just to make
    // the others fetch.
    if (!isWholeNews) UpdatePlayerClan(false);
}

void ClanUpdateService::UpdatePlayerClan(bool force) {
    if (!clanService.IsClanMember()) return;
    const auto elapsed = engine::The<engine::Clock>().UtcNow() - lastUpdate;
    // If the last request went out 20 seconds ago, an unforced call sets a timer for the remaining
    // 40. Further unforced calls in that time rely on the same timer.
    if (force || elapsed >= minimalUpdateInterval) return PerformUpdate();
    if (timer) return;
    timer =
        GetService<app::TimerService>()->AddTimer(engine::Bind(this,
                                                               [this] {
                                                                   // The handle is cleared first, so that later calls
                                                                   // can set a new timer.
                                                                   timer = {};
                                                                   PerformUpdate();
                                                               }),
                                                  static_cast<float>((minimalUpdateInterval - elapsed).TotalSeconds()));
}

void ClanUpdateService::InvalidateMemberVersion() {
    // This fetches nothing by itself. The next PerformUpdate sends the -1 in place of the known
    // version.
    if (const auto clan = clanService.GetPlayerClan()) clan->memberVersion = -1;
}

void ClanUpdateService::PerformUpdate() {
    const auto clan = clanService.GetPlayerClan();
    if (!clan) return;
    if (!GetService<backend::NetworkService>()->CanSendMenuRequests()) return PerformUpdateInMenu();
    // The time is taken when the request is sent, not when it succeeds. The retry in OnClanFailed
    // therefore waits for the rest of the minute instead of repeating at once.
    lastUpdate = engine::The<engine::Clock>().UtcNow();
    // The tag is captured for the failure case, because the player may be in another clan by the
    // time the answer comes.
    clanService.getHandler.GetClan(clan->tag, clan->memberVersion, false, false, false)
        .Done(
            engine::Bind(this, [this](const std::shared_ptr<player::Clan>& received) { OnClanReceived(*received); }),
            engine::Bind(this, [this, tag = clan->tag](const std::exception& failure) { OnClanFailed(tag, failure); }));
}

void ClanUpdateService::PerformUpdateInMenu() {
    // lastUpdate stays as it is while waiting, so more calls can get here. The flag lets only the
    // first one schedule an action.
    if (std::exchange(isWaitingForMenu, true)) return;
    core::Logger<ClanUpdateService>().LogDebug("Cannot request Clan, since not Menu yet. Scheduled!");
    GetService<meta::MenuActionService>()->ScheduleAction(
        std::make_shared<meta::DelegatedMenuAction>(engine::Bind(this, [this] {
            // The flag is still set during this call, so if requests are refused again,
            // PerformUpdateInMenu returns without scheduling a second action from within the
            // first.
            PerformUpdate();
            isWaitingForMenu = false;
        })));
}

void ClanUpdateService::OnClanReceived(const player::Clan& clan) {
    if (!clanService.IsPlayerClan(clan.tag)) return;  // the player has left the clan in the meantime
    if (clanService.GetPlayerClanMember()) {
        GetService<ChatService>()->UpdateFriends();
        return GetSignal<player::ClanUpdatedSignal>().Dispatch();
    }
    OnRemoved();
}

// A clan ends when its last member leaves, so this player was removed before.
void ClanUpdateService::OnClanFailed(const std::string& clanTag, const std::exception& failure) {
    const bool hasEnded = backend::BackendException::GetErrorCode(failure) == backend::EBackendErrorCode::NotExisting;
    if (hasEnded && clanService.IsPlayerClan(clanTag)) return OnRemoved();
    UpdatePlayerClan(false);
}

void ClanUpdateService::OnRemoved() {
    core::Logger<ClanUpdateService>().LogWarning("Member is not a clan member.");
    // The signal must come before the clan is forgotten: ClanChatService shows its notice only
    // while its stored flag is true, and its handler for leaving clears that flag.
    GetSignal<KickedFromClanSignal>().Dispatch();
    LeaveClanHandler::ForgetClan();
}

void ClanUpdateService::OnGameFromBackground(engine::TimeSpan) {
    // What counts is the age of the last fetch, not the time away. After 9 seconds nothing
    // happens; after 10 the clan is fetched, although the usual minute is not over.
    const auto elapsed = engine::The<engine::Clock>().UtcNow() - lastUpdate;
    const bool isLoaded = core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded();
    if (!isLoaded || !clanService.IsClanMember() || elapsed < backgroundUpdateDuration) return;
    core::Logger<ClanUpdateService>().LogDebug("Updating clan after game in background.");
    UpdatePlayerClan(true);
}

}
