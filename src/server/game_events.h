#pragma once

#include "meta/events/game_action.h"
#include "server/call.h"
#include "server/schedule.h"

namespace quintara::server {

bool SeesEvent(const Call& call, const Account& account, const ScheduleDefinition::Entry& entry);

backend::BackendEvent ToGameEvent(Call& call, Account& account, const Round& round);

// Counts what the player did for all game events that run.
void ScoreAction(Call& call, Account& account, const meta::GameAction& action);

// Rewards that were earned in an event that has gone, and not collected, wait as messages. The round is their id.
std::vector<backend::BackendUserMessage> EventMessages(Call& call, Account& account);
bool PayEventMessage(Call& call, Account& account, const std::string& uid, backend::BackendRewardResult& result);

// For developers. Those that name an event refuse one that has not begun or has gone.
backend::BackendEvent RaiseEventScore(Call& call, const std::string& eventId, int score);
backend::BackendEvent LoseInEvent(Call& call, const std::string& eventId);
void ResetEventRewards(Call& call, const std::string& eventId);
void ForgetGameEvents(Call& call, Account& account);

// Throws a DataError when the event has no complete definition.
void CheckGameEvent(const player::GameDatabase& database, const ScheduleDefinition::Entry& entry);

}
