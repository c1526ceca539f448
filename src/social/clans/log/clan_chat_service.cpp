/*
 * Ties the clan's chat and log to the player's account: signals about login, joining, leaving and
 * removal open or close the channels, clear the log and send news to the other members. A flag in
 * the user's storage remembers whether he was in a clan, so that a removal while he was offline is
 * noticed at the next login. The flag also decides whether a removal is announced at all, so it
 * must still be true when OnKickedFromClan runs. ClanUpdatedSignal refreshes what depends on the
 * list of members.
 */
#include "social/clans/log/clan_chat_service.h"

#include <algorithm>

#include "app/features/feature_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "player/shared/player_name_helper.h"
#include "player/user_storage_service.h"
#include "social/chat/chat_service.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "social/clans/clan_update_service.h"
#include "social/feed/player_feed_texts.h"
#include "toolbox/storage/preference_store.h"
#include "ui/dialogs/toast.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using player::LocalUser;

namespace {

constexpr char flagKey[] = "isClanMember";  // whether the player was in a clan when it was last stored
// Set by ExpectToJoin, and removed by the next join or login.
constexpr char joiningKey[] = "isJoiningClan";

void ShowToast(const char* key) { GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText(key))); }

// Older versions stored the flag per device instead of per account.
void MigrateFlag(const player::User& user) {
    const auto storage = GetService<player::UserStorageService>();
    // An existing value is newer than the one on the device and must not be overwritten. Storing
    // even a false makes this happen once per account.
    if (storage->HasValue(flagKey)) return;
    const std::string oldKey = std::string(flagKey) + '_' + user.playerTag;
    storage->SetValue(flagKey, GetService<toolbox::ILocalStorageReader>()->GetBool(oldKey, false));
}

}

ClanChatService::ClanChatService() {
    GetSignal<player::UserLoadedSignal>().AddListener(Bind<&ClanChatService::OnPlayerLoaded>(this));
    // The change of any feature leads here. TellOfRemoval checks for itself whether there is
    // something to tell.
    GetSignal<app::FeatureStatusChangedSignal>().AddListener(Bind(this, [this](auto...) { TellOfRemoval(); }));
    GetSignal<ClanJoinedSignal>().AddListener(Bind<&ClanChatService::OnJoinedClan>(this));
    GetSignal<ClanLeftSignal>().AddListener(Bind<&ClanChatService::OnClanLeft>(this));
    GetSignal<KickedFromClanSignal>().AddListener(Bind<&ClanChatService::OnKickedFromClan>(this));
    GetSignal<player::PlayerNameUpdatedSignal>().AddListener(Bind<&ClanChatService::OnPlayerNameUpdated>(this));
    GetSignal<player::ClanUpdatedSignal>().AddListener(Bind<&ClanChatService::OnClanUpdated>(this));
}

void ClanChatService::SendClanUpdateMessage(bool updateLocaly, ClanUpdate update) {
    if (!LocalUser().clan) return;
    // With updateLocaly this player's copy is fetched too, under the usual limit of once a minute.
    // Without it, the copy counts as changed already and is only announced. The message itself
    // doesn't change it, since ClanChatHandler does not apply the player's own updates when they
    // come back.
    if (updateLocaly)
        GetService<ClanUpdateService>()->UpdatePlayerClan(false);
    else
        GetSignal<player::ClanUpdatedSignal>().Dispatch();
    chatHandler.SendUpdateMessage(std::move(update));
}

void ClanChatService::ShareSpellDeck(const meta::SharedSpellDeck& deck) {
    // Without a reachable chat nothing is sent, and the toast must not claim otherwise.
    if (!LocalUser().clan || !GetService<ChatService>()->IsReachable()) return;
    SendMessage(SpellDeckClanLogMessage{deck});
    ShowToast("label_deckShared_toast");
}

void ClanChatService::ShareReplay(const player::MatchData& match) {
    if (!LocalUser().clan || !GetService<ChatService>()->IsReachable()) return;
    SendMessage(ReplayClanLogMessage{match});
    ShowToast("label_replayShared_toast");
}

int ClanChatService::GetOnlineMemberCount() const {
    const auto& clan = LocalUser().clan;
    if (!clan) return 0;
    return static_cast<int>(std::ranges::count_if(clan->memberStorage.GetMembers(), [](const auto& member) {
        // The local player is left out: if three members are online and he is one of them, the
        // result is 2.
        return !member->IsLocalPlayer() && member->status.status->IsOnline();
    }));
}

ui::SharedText ClanChatService::GetEventText(EClanLogEvents eventType, const std::string& senderUserName,
                                             const std::string& targetUserName) {
    // The names come from the log entry, so the text can still name somebody who has left the
    // clan.
    const ui::SharedText sender = player::SentName(senderUserName), target = player::SentName(targetUserName);
    switch (eventType) {
        case EClanLogEvents::Join:
            return ui::LocalizedText("label_joinEvent_eventLog");
        case EClanLogEvents::Leave:
            return ui::LocalizedText("label_leaveEvent_eventLog", target);
        case EClanLogEvents::Promotion:
            // The target comes before the sender here and in the two cases below. The localized
            // texts rely on this order.
            return ui::LocalizedText("label_promotionEvent_eventLog", target, sender);
        case EClanLogEvents::Demotion:
            return ui::LocalizedText("label_demotionEvent_eventLog", target, sender);
        case EClanLogEvents::Kick:
            return ui::LocalizedText("label_kickEvent_eventLog", target, sender);
        default:
            return ui::EmptyText();
    }
}

// Called at each login: the account may be another one, or the player may have been removed while he was offline.
void ClanChatService::OnPlayerLoaded(const player::User& user) {
    const std::string tag = user.clan ? user.clan->tag : "";
    if (chatHandler.ClanTag() != tag) {
        // The order matters: Connect does nothing while the old channels are open, and the log
        // must be empty before the new clan's history arrives. If the tag is unchanged, channels
        // and log are kept.
        chatHandler.Disconnect();
        clanLog.Clear();
        chatHandler.Connect();
        requestObserver.Refresh();
    }
    // The mark is removed whether or not the player got into a clan, so an old request can't make
    // a later login announce a join.
    const bool hasAskedToJoin = GetService<player::UserStorageService>()->DeleteValue(joiningKey);
    if (user.clan) return hasAskedToJoin ? OnJoinedClan(user.clan) : UpdateFlag();
    // This must come before TellOfRemoval, which reads the migrated flag.
    MigrateFlag(user);
    TellOfRemoval();
}

// At the first login the clan feature may still count as locked here, so this is called again when the status of a
// feature changes.
void ClanChatService::TellOfRemoval() {
    const bool wasMember = GetService<player::UserStorageService>()->GetValue(flagKey, false);
    if (LocalUser().clan || !wasMember || !GetService<ClanService>()->IsClanFeatureUnlocked()) return;
    core::Logger<ClanChatService>().LogDebug("Player has been kicked from the clan.");
    OnKickedFromClan();
}

void ClanChatService::OnJoinedClan(const std::shared_ptr<const player::Clan>&) {
    // Messages are dropped while disconnected, so the channels must be open before the join is
    // announced. After OnPlayerLoaded they already are, and this call does nothing.
    chatHandler.Connect();
    // A join during the session must clear the mark too, or the next login would announce it
    // again.
    GetService<player::UserStorageService>()->DeleteValue(joiningKey);
    const player::User& user = LocalUser();
    // This is the entry for the log; the update below is what puts the new member into the others'
    // copies.
    SendMessage(EventClanLogMessage{EClanLogEvents::Join, user.playerTag, user.PlayerName()});
    if (const auto self = GetService<ClanService>()->GetPlayerClanMember())
        SendClanUpdateMessage(false, MemberJoinedClanUpdate{{self->ToBackend()}});
    UpdateFlag();
}

void ClanChatService::OnClanLeft(const std::shared_ptr<const player::Clan>&) {
    chatHandler.Disconnect();
    clanLog.Clear();
    // The flag is taken from the user's clan, which must already be gone when ClanLeftSignal
    // arrives.
    UpdateFlag();
}

void ClanChatService::OnKickedFromClan() {
    if (!GetService<player::UserStorageService>()->GetValue(flagKey, false)) return;  // he has left by himself
    // Clearing the flag first means that a second signal finds it false and schedules no second
    // notice.
    StoreFlag(false);
    removalNotice = GetService<meta::MenuActionService>()->ScheduleAction(meta::CreateNoticeAction(
        "KickedFromClan", "label_kickedFromClan_popUpHeader", "label_kickedFromClan_popUpMessage"));
}

void ClanChatService::OnPlayerNameUpdated(bool, const std::string&, const std::string& newName) {
    // The others don't fetch the clan after a change of name, so the message must carry the whole
    // new name.
    SendClanUpdateMessage(false, MemberNameChangedClanUpdate{LocalUser().playerTag, newName});
}

// Runs after each applied update, successful fetch and own change that is announced, since all of
// them send ClanUpdatedSignal.
void ClanChatService::OnClanUpdated() {
    requestObserver.Refresh();
    chatHandler.RemoveRequestsOfFormerMembers();
}

// The mark is stored, so a join that is completed while the game is closed is still announced at
// the next login.
void ClanChatService::ExpectToJoin() { GetService<player::UserStorageService>()->SetValue(joiningKey, true); }

// The notice of a removal may still wait for an idle menu when the player is in another clan.
void ClanChatService::UpdateFlag() {
    const bool isMember = LocalUser().clan != nullptr;
    if (isMember) GetService<meta::MenuActionService>()->CancelAction(removalNotice);
    StoreFlag(isMember);
}

void ClanChatService::StoreFlag(bool isMember) {
    const auto storage = GetService<player::UserStorageService>();
    // Writes only a change. A missing value counts as false, so storing false for it writes
    // nothing.
    if (storage->GetValue(flagKey, false) != isMember) storage->SetValue(flagKey, isMember);
}

}
