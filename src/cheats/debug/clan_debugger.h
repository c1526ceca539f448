#pragma once

#include <string>

#include "engine/component.h"
#include "player/shared/clan.h"
#include "social/clans/log/clan_log_message.h"

namespace quintara::cheats {

// A developer tool that tests clans without their screens, and can post any kind of entry to the log of the player's
// clan.
class ClanDebugger : public engine::Component {
public:
    static void Describe(engine::Description<ClanDebugger>& d);

    void UpdateClan();
    void ShowPlayerClan();
    void ShowPlayerProfile();  // that of `TargetUser`
    void CreateClan();
    void ModifyClan();
    void JoinClan();
    void LeaveClan();
    void ShareInvite();
    void GetClan();
    void IsUnlocked();
    void FindClan();
    void GetTopClans();
    void FakeNameUpdate();  // simulates a new name of another member, only on this device

    void FakeNewRequest();
    void SendTextMessage();
    void SendEvent();
    void SendAreaUnlockEvent();
    void SendSkillRankEvent();
    void SendDeckOfActiveHero();
    void SendReplay();
    void SendEmote();

private:
    std::string ClanTag;  // for joining a clan or requesting its data

    // The values for a new clan.
    std::string ClanName, Description, Region = "INT";
    player::EClanStatus Status = player::EClanStatus::Public;
    int RequiredScore = 0;

    // The filter for searches.
    std::string FilterName, FilterRegion;
    int MinScore = 0, MinMemberCount = 0, MaxMemberCount = player::ClanConstants::DefaultMaxMemberCount;
    bool IsJoinable = false;

    std::string ChatMessage = "Hello";
    std::string TargetUser;  // the tag of a player
    social::EClanLogEvents EventType = social::EClanLogEvents::Join;
};

}
