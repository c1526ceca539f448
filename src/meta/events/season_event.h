#pragma once

#include "meta/events/event_service.h"

namespace quintara::player {
struct EndgameSeasonDefinition;
}

namespace quintara::meta {

struct SeasonEventResult {
    std::string winnerName = "unknown";
    int winnerScore = -1;
};

struct SeasonEventData : IEventData {
    explicit SeasonEventData(int month, SeasonEventResult result = {}, bool isMock = false)
        : month(month),
          result(std::move(result)),
          isMock(isMock) {}

    std::string GetLocalizedName() const override;

    int month;  // from 1 to 12
    SeasonEventResult result;
    bool isMock;  // created on this device for developers; unknown to the backend
};

const player::EndgameSeasonDefinition& SeasonOf(const Event& event);  // January's if the event is no season

class SeasonEventAddedSignal : public engine::Signal<std::shared_ptr<Event>> {};
class SeasonEventUpdatedSignal : public engine::Signal<std::shared_ptr<Event>> {};
class SeasonEventEndedSignal : public engine::Signal<std::shared_ptr<Event>> {};

// Dispatches the signals of seasons, also when their status changes.
class SeasonEventHandler : public IEventHandler, public engine::Living {
public:
    void ExecuteStart(const std::shared_ptr<Event>& event) override;
    void ExecuteUpdate(const std::shared_ptr<Event>& event) override;
    void ExecuteEnd(const std::shared_ptr<Event>& event) override;
};

}
