#pragma once

#include <optional>

#include "server/account.h"
#include "server/settings.h"

namespace quintara::player {
class AreaDefinition;
class GameDatabase;
}

namespace quintara::server {

// One occurrence of a scheduled event, from its announcement until it disappears.
struct Round {
    bool IsRunning(Moment now) const { return startsAt <= now && now < endsAt; }

    const ScheduleDefinition::Entry* entry;
    std::int64_t number;
    std::string uid;
    Moment startsAt, endsAt, goneAt;
};

std::string RoundUid(const ScheduleDefinition::Entry& entry, std::int64_t number);
const ScheduleDefinition::Entry* FindEntry(const std::string& eventId);  // or null
// By the present schedule. For the rounds of a player, `EventProgress` has the end that held when they were running.
Moment EndOf(const ScheduleDefinition::Entry& entry, const std::string& roundUid);

// Empty unless the event is announced, running or recently finished.
std::optional<Round> FindRound(const ScheduleDefinition::Entry& entry, Moment now);
std::optional<Round> FindRound(const std::string& eventId, Moment now);

// Finds events that the game or the server could not hold as they are described. Each line begins with the file at
// fault.
std::vector<std::string> CheckSchedule(const player::GameDatabase& database);

// Calls the check for each event in the areas whose players see it, and collects the faults that it throws.
using EventCheck = void (*)(const player::GameDatabase& database, const player::AreaDefinition& area,
                            const ScheduleDefinition::Entry& event);
std::vector<std::string> CheckEvents(const player::GameDatabase& database, EventCheck check);

}
