#include "server/schedule.h"

#include <algorithm>

namespace quintara::server {

using Entry = ScheduleDefinition::Entry;

std::string RoundUid(const Entry& entry, std::int64_t number) { return entry.eventId + "-" + std::to_string(number); }

const Entry* FindEntry(const std::string& eventId) {
    const auto& entries = Schedule().entries;
    const auto entry = std::ranges::find(entries, eventId, &Entry::eventId);
    return entry == entries.end() ? nullptr : &*entry;
}

std::optional<Round> FindRound(const Entry& entry, Moment now) {
    const auto seconds = [](float hours) { return static_cast<Moment>(hours * 3600); };
    const Moment sinceFirst = now - seconds(entry.offsetHours) + seconds(entry.announcedHours);
    const Moment number = sinceFirst / seconds(entry.periodHours);
    const Moment startsAt = number * seconds(entry.periodHours) + seconds(entry.offsetHours);
    const Moment endsAt = startsAt + seconds(entry.lengthHours), goneAt = endsAt + seconds(entry.finishedHours);
    if (goneAt <= now) return std::nullopt;
    return Round{&entry, number, RoundUid(entry, number), startsAt, endsAt, goneAt};
}

std::optional<Round> FindRound(const std::string& eventId, Moment now) {
    const Entry* const entry = FindEntry(eventId);
    return entry ? FindRound(*entry, now) : std::nullopt;
}

}
