#pragma once

#include <memory>
#include <string>

#include "meta/events/event_state.h"

namespace quintara::meta {

enum class EEventTypes { Unknown, SeasonEvent, SpecialOffer, GameEvent };

// The data of an event besides its timeline. Each type of event has its own subclass.
class IEventData {
public:
    virtual ~IEventData() = default;
    virtual std::string GetLocalizedName() const { return ""; }
};

// A live event: a season, a special offer or a game event.
struct Event {
    Event(std::string uid, std::string eventId, EEventTypes type, bool hasLifeTime,
          std::shared_ptr<IEventData> data = nullptr)
        : uid(std::move(uid)),
          eventId(std::move(eventId)),
          type(type),
          state(hasLifeTime),
          data(std::move(data)) {}

    friend bool operator==(const Event& a, const Event& b) { return a.uid == b.uid; }

    int GetPriority() const;  // for a season it depends on the state
    void SetPriority(int newPriority);

    const std::string uid;  // unique; `eventId` is the same whenever the event recurs
    const std::string eventId;
    const EEventTypes type;
    EventState state;
    const std::shared_ptr<IEventData> data;

private:
    int priority = 0;
};

}
