#pragma once

#include <memory>
#include <string>

#include "core/messaging/binding.h"
#include "meta/events/event.h"

namespace quintara::meta {

struct Reward;

struct SeasonEventResult {
    std::string winnerName = "unknown";
    int winnerScore = -1;
};

struct SeasonEventData : IEventData {
    explicit SeasonEventData(int month) : month(month) {}

    int month;  // from 1 to 12
    SeasonEventResult result;
};

class SeasonEventRewardGeneratedSignal : public engine::Signal<std::string> {};  // with the season's event id
class ReceivedSeasonEndRewardSignal : public engine::Signal<std::shared_ptr<Event>, std::shared_ptr<Reward>> {};

class SeasonEventService : public core::IService {
public:
    // Asks the backend to put the chest of a finished season on the map, as soon as the menu is idle. A failed request
    // is repeated until the backend says that there is no such reward.
    void StartRewardGenerationProcess(std::shared_ptr<Event> season);

private:
    void RequestRewardGeneration(const std::shared_ptr<Event>& season);
    void OnRewardGenerationFailed(const std::exception& failure, const std::shared_ptr<Event>& season);
};

}
