#pragma once

#include <set>

#include "meta/events/season_event.h"

namespace quintara::meta {

class CurrentSeasonEventChangedSignal : public engine::Signal<std::shared_ptr<Event>> {};
class SeasonEventRewardGeneratedSignal : public engine::Signal<std::string> {};  // with the event id of the season
class ReceivedSeasonEndRewardSignal : public engine::Signal<std::shared_ptr<Event>, std::shared_ptr<player::Reward>> {};

// Keeps track of the current season. When it ends, this asks the backend to put the player's chest on the map.
class SeasonEventService : public core::IService {
public:
    SeasonEventService();

    // Null until the first season is known.
    const std::shared_ptr<Event>& CurrentSeason() const { return currentSeason; }
    bool IsEventCollectable(const std::shared_ptr<Event>& season) const;

    // Requests the reward of a season once the menu is idle. A failed request is repeated until the backend says that
    // there is no such reward. Each season is requested only once.
    void StartRewardGenerationProcess(std::shared_ptr<Event> season);

private:
    void OnSeasonAdded(const std::shared_ptr<Event>&) { SelectHighestPriorityEvent(); }
    void OnSeasonStateChanged(const std::shared_ptr<Event>& season);
    void OnSeasonEnded(const std::shared_ptr<Event>& season);
    void SelectHighestPriorityEvent();
    void RequestMissingSeason();

    void ScheduleRewardGeneration(const std::shared_ptr<Event>& season);
    void RequestRewardGeneration(const std::shared_ptr<Event>& season);
    void OnRewardGenerationFailed(const std::exception& failure, const std::shared_ptr<Event>& season);
    void MockEndgameReward(const std::shared_ptr<Event>& season);

    std::shared_ptr<Event> currentSeason;
    std::set<std::string> collectQueue;  // event ids of the requested seasons
    player::Cooldown recoveryTimer{"SeasonRecovery"};
    float recoveryDelay;  // in seconds
};

}
