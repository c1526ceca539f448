#pragma once

#include <set>

#include "meta/events/season_event.h"

namespace quintara::meta {

class CurrentSeasonEventChangedSignal : public engine::Signal<std::shared_ptr<Event>> {};
class SeasonEventRewardGeneratedSignal : public engine::Signal<std::string> {};  // with the season's event id
class ReceivedSeasonEndRewardSignal : public engine::Signal<std::shared_ptr<Event>, std::shared_ptr<Reward>> {};

// Follows the seasons. When one ends, the backend is asked to put the player's chest on the map.
class SeasonEventService : public core::IService {
public:
    SeasonEventService();

    const std::shared_ptr<Event>& CurrentSeason() const { return currentSeason; }  // null until one was seen
    bool IsEventCollectable(const std::shared_ptr<Event>& season) const;

    // The request waits for an idle menu. A failed one is repeated until the backend says that there is no such reward.
    // A season that was asked for before is left alone.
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
    std::set<std::string> collectQueue;  // the event ids of those that were asked for
    player::Cooldown recoveryTimer{"SeasonRecovery"};
    float recoveryDelay;  // in seconds
};

}
