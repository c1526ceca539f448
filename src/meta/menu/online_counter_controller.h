#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "player/shared/player_status.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// Shows how many of some players are online, and whether one of them challenges the local player. Its animator has the
// int "OnlineFriendCount" and the bool "ChallengedByFriend".
class BaseOnlineCounterController : public engine::Component {
public:
    static void Describe(engine::Description<BaseOnlineCounterController>& d);

protected:
    virtual player::EPlayerStatus ChallengeStatus() const = 0;  // the status of players who search for an opponent
    virtual void RegisterAtSignals() = 0;
    virtual std::vector<player::FriendOnlineStatus> GetPlayers() const = 0;

    void OnStarted() override;
    void UpdateUI();

private:
    bool IsChallenge(const player::IPlayerStatus& status) const;

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> onlineFriendCountTxt;
};

class FriendOnlineCounterController
    : public engine::WithoutFields<FriendOnlineCounterController, BaseOnlineCounterController> {
protected:
    player::EPlayerStatus ChallengeStatus() const override { return player::EPlayerStatus::FRIEND_MATCHMAKING; }
    void RegisterAtSignals() override;
    std::vector<player::FriendOnlineStatus> GetPlayers() const override;
};

class ClanOnlineCounterController
    : public engine::WithoutFields<ClanOnlineCounterController, BaseOnlineCounterController> {
protected:
    player::EPlayerStatus ChallengeStatus() const override { return player::EPlayerStatus::CLAN_MATCHMAKING; }
    void RegisterAtSignals() override;
    std::vector<player::FriendOnlineStatus> GetPlayers() const override;
};

}
