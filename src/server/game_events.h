#pragma once

#include <limits>

#include "meta/events/game_event_definition.h"
#include "player/shared/game_action.h"
#include "server/call.h"
#include "server/schedule.h"

namespace quintara::meta {
struct RewardJourney;
}

namespace quintara::server {

bool SeesEvent(const Call& call, const Account& account, const ScheduleDefinition::Entry& entry);

backend::BackendEvent ToGameEvent(Call& call, Account& account, const Round& round);

// Counts a player's action for all running game events. If its report comes late, it also counts for events that have
// ended since it happened, for up to a day.
constexpr Moment justNow = std::numeric_limits<Moment>::max();
void ScoreAction(Call& call, Account& account, const player::GameAction& action, Moment happenedAt = justNow);

// Must be called before the player leaves or joins a team for events of this type, such as a clan. Until an event ends,
// he then scores for the new team. What the old one has reached stays reached for him, so he can still collect its
// rewards, and what he has scored for it stays with it. Without a clan he is a team of his own, named by his account's
// id, and takes its score into the next clan.
void ChangeEventTeams(Call& call, Account& account, meta::ETeamType type, const std::string& newTeam);

// Uncollected rewards of past events are offered as messages. The message id is the round's uid.
std::vector<backend::BackendUserMessage> EventMessages(Call& call, Account& account);
bool PayEventMessage(Call& call, Account& account, const std::string& uid, backend::BackendRewardResult& result);

// For developers. Functions that name an event refuse the request unless that event has started and is still visible.
backend::BackendEvent RaiseEventScore(Call& call, const std::string& eventId, int score);
backend::BackendEvent LoseInEvent(Call& call, const std::string& eventId);
void ResetEventRewards(Call& call, const std::string& eventId);
void ForgetGameEvents(Call& call, Account& account);

// Returns the event's levels for players in this area. Throws a `DataError` if its definition is missing or incomplete.
std::shared_ptr<const meta::RewardJourney> CheckGameEvent(const player::GameDatabase& database,
                                                          const player::AreaDefinition& area,
                                                          const ScheduleDefinition::Entry& entry);

}
