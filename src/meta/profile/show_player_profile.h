#pragma once

#include <optional>
#include <string>

#include "core/messaging/command.h"
#include "engine/signal.h"
#include "player/shared/player_stat_types.h"

namespace quintara::meta {

enum class EPlayerProfileTabs { PlayerStats, Achievements, Replays };

struct ShowPlayerProfileData {
    static ShowPlayerProfileData Tag(std::string tag, EPlayerProfileTabs tab) { return {std::move(tag), tab}; }
    static ShowPlayerProfileData Local(EPlayerProfileTabs tab) { return {"", tab}; }
    ShowPlayerProfileData& WithReplay(std::string matchId);
    ShowPlayerProfileData& WithAchievement(player::EPlayerStatTypes type);

    std::string userTag;  // empty for the local player
    EPlayerProfileTabs tab = EPlayerProfileTabs::PlayerStats;
    std::optional<player::EPlayerStatTypes> achievementContext;  // the statistic to scroll to
    std::string replayContext;                                   // the id of the match to scroll to
};

class ShowPlayerProfileSignal : public engine::Signal<ShowPlayerProfileData> {};
void ShowPlayerProfile(const std::string& tag);  // opens the tab PlayerStats

// Requests the profile of another player and shows it. For the local player it opens his own dialogs.
class ShowPlayerProfileCommand : public core::ICommand<ShowPlayerProfileData> {
public:
    void Execute(const ShowPlayerProfileData& data) override;
};

}
