#pragma once

#include "meta/events/game_event_definition.h"
#include "player/shared/game_action.h"
#include "server/call.h"
#include "server/schedule.h"

namespace quintara::server {

bool SeesEvent(const Call& call, const Account& account, const ScheduleDefinition::Entry& entry);

backend::BackendEvent ToGameEvent(Call& call, Account& account, const Round& round);

// Counts a player's action for all running game events.
void ScoreAction(Call& call, Account& account, const player::GameAction& action);

// Must be called before the player leaves his team for events of this type, such as his clan. What the team has reached
// stays reached for him, so he can still collect its rewards. What he has scored stays with the team.
void LeaveEventTeams(Call& call, Account& account, meta::ETeamType type);

// Uncollected rewards of past events are offered as messages. The message id is the round's uid.
std::vector<backend::BackendUserMessage> EventMessages(Call& call, Account& account);
bool PayEventMessage(Call& call, Account& account, const std::string& uid, backend::BackendRewardResult& result);

// For developers. Functions that name an event refuse the request unless that event has started and is still visible.
backend::BackendEvent RaiseEventScore(Call& call, const std::string& eventId, int score);
backend::BackendEvent LoseInEvent(Call& call, const std::string& eventId);
void ResetEventRewards(Call& call, const std::string& eventId);
void ForgetGameEvents(Call& call, Account& account);

// Throws a `DataError` if the event's definition is missing, incomplete or unfair for players in this area.
void CheckGameEvent(const player::GameDatabase& database, const player::AreaDefinition& area,
                    const ScheduleDefinition::Entry& entry);

}
