/*
 * Computes the rounds of periodic events from their schedule entry and a moment. Round n starts n
 * periods after the offset, and its uid carries n, so its end can be computed again later.
 */
#include "server/schedule.h"

#include <algorithm>

#include "engine/text.h"

namespace quintara::server {

using Entry = ScheduleDefinition::Entry;

std::string RoundUid(const Entry& entry, std::int64_t number) { return entry.eventId + "-" + std::to_string(number); }

const Entry* FindEntry(const std::string& eventId) {
    const auto& entries = Schedule().entries;
    const auto entry = std::ranges::find(entries, eventId, &Entry::eventId);
    return entry == entries.end() ? nullptr : &*entry;
}

static Moment Seconds(float hours) { return static_cast<Moment>(hours * 3600); }

static Moment StartOf(const Entry& entry, std::int64_t number) {
    return number * Seconds(entry.periodHours) + Seconds(entry.offsetHours);
}

Moment EndOf(const Entry& entry, const std::string& roundUid) {
    // The uid must belong to this entry. A number that can't be read counts as round 0.
    const auto number = engine::ParseNumber<std::int64_t>(roundUid.substr(entry.eventId.size() + 1));
    return StartOf(entry, number.value_or(0)) + Seconds(entry.lengthHours);
}

std::optional<Round> FindRound(const Entry& entry, Moment now) {
    const Moment sinceFirst = now - Seconds(entry.offsetHours) + Seconds(entry.announcedHours);
    if (sinceFirst < 0) return std::nullopt;
    // With a period of 24 hours, an offset of 6 and an announcement 2 hours ahead, hour 28 gives
    // 28 - 6 + 2 = 24, thus round 1, which starts at hour 30. Negative values would be rounded up
    // to round 0, hence the check above.
    const Moment number = sinceFirst / Seconds(entry.periodHours);
    const Moment startsAt = StartOf(entry, number);
    const Moment endsAt = startsAt + Seconds(entry.lengthHours), goneAt = endsAt + Seconds(entry.finishedHours);
    if (goneAt <= now) return std::nullopt;
    return Round{&entry, number, RoundUid(entry, number), startsAt, endsAt, goneAt};
}

std::optional<Round> FindRound(const std::string& eventId, Moment now) {
    const Entry* const entry = FindEntry(eventId);
    return entry ? FindRound(*entry, now) : std::nullopt;
}

}
