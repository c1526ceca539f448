#pragma once

#include <memory>
#include <string>

#include "core/messaging/binding.h"
#include "meta/menu/menu_action_service.h"
#include "social/clans/log/clan_chat_handler.h"
#include "social/clans/log/clan_log.h"
#include "social/clans/log/spell_point_request_observer.h"
#include "ui/localization/localized_text.h"

namespace quintara::player {
struct User;
class Clan;
}

namespace quintara::social {

// Sends the game's messages to the player's clan, and holds the clan's log. Without a clan nothing is sent.
class ClanChatService : public core::IService {
public:
    ClanChatService();

    void SendMessage(ClanLogContent message) { chatHandler.SendMessage(std::move(message)); }

    // Sends a change to the other members. With `updateLocaly` the clan is also fetched again; otherwise the caller has
    // already changed the local copy.
    void SendClanUpdateMessage(bool updateLocaly, ClanUpdate update);
    void SendPlayerKickedMessage(const std::string& userTag) { chatHandler.SendKickMessage(userTag); }

    // Makes the other members fetch the clan. After a lost answer nobody knows whether, or what, there is to tell.
    void SendUnknownChange() { chatHandler.SendUpdateMessage(SpellSharedClanUpdate{}); }

    // Called before the player leaves. If the answer is lost, nothing then tells him that he was removed.
    void ExpectToLeave() { StoreFlag(false); }
    void ExpectToStay() { StoreFlag(true); }  // the backend has refused to let him go
    // Called before the player joins. If the answer is lost, the next login then tells the other members.
    void ExpectToJoin();

    void ShareSpellDeck(const meta::SharedSpellDeck& deck);
    void ShareReplay(const player::MatchData& match);

    int GetOnlineMemberCount() const;  // does not count the local player
    static ui::SharedText GetEventText(EClanLogEvents eventType, const std::string& senderUserName,
                                       const std::string& targetUserName);

    ClanLog clanLog;

private:
    void OnPlayerLoaded(const player::User& user);
    void TellOfRemoval();
    void OnJoinedClan(const std::shared_ptr<const player::Clan>& clan);
    void OnClanLeft(const std::shared_ptr<const player::Clan>& clan);
    void OnKickedFromClan();
    void OnPlayerNameUpdated(bool isUserRequest, const std::string& oldName, const std::string& newName);
    void OnClanUpdated();
    void UpdateFlag();
    void StoreFlag(bool isMember);

    meta::MenuActionHandle removalNotice;
    SpellPointRequestObserver requestObserver{clanLog};
    ClanChatHandler chatHandler{clanLog, requestObserver};
};

}
