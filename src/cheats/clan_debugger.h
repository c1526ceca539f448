#pragma once

#include <string>

#include "engine/component.h"
#include "social/clan.h"
#include "social/clans/log/clan_log_message.h"

namespace quintara::cheats {

// For developers: uses the clans without their screens, and posts every kind of entry to the log of the player's clan.
class ClanDebugger : public engine::Component {
public:
    static void Describe(engine::Description<ClanDebugger>& d);

    void UpdateClan();
    void ShowPlayerClan();
    void ShowPlayerProfile();  // of the target user
    void CreateClan();
    void ModifyClan();
    void JoinClan();
    void LeaveClan();
    void ShareInvite();
    void GetClan();
    void IsUnlocked();
    void FindClan();
    void GetTopClans();
    void FakeNameUpdate();  // of another member, on this device only

    void FakeNewRequest();
    void SendTextMessage();
    void SendEvent();
    void SendAreaUnlockEvent();
    void SendSkillRankEvent();
    void SendDeckOfActiveHero();
    void SendReplay();
    void SendEmote();

private:
    std::string ClanTag;  // to join or to get

    // To found a clan.
    std::string ClanName, Description, Region = "INT";
    social::EClanStatus Status = social::EClanStatus::Public;
    int RequiredScore = 0;

    // To search for clans.
    std::string FilterName, FilterRegion;
    int MinScore = 0, MinMemberCount = 0, MaxMemberCount = social::ClanConstants::DefaultMaxMemberCount;
    bool IsJoinable = false;

    std::string ChatMessage = "Hello";
    std::string TargetUser;  // a player's tag
    social::EClanLogEvents EventType = social::EClanLogEvents::Join;
};

}
