#pragma once

#include <string_view>

#include "backend/shared/event_records.h"
#include "server/call.h"

// A season is a calendar month. It is for players in the endgame. After collecting the reward, a player starts that
// area again.
namespace quintara::server {

constexpr std::string_view seasonEventType = "SeasonEvent";

// Ranks the players in the first call after the end of a season. Only the latest season is ranked, because a wrong
// clock may have created others. A season that a wrong clock has closed too early stays closed, and its rewards can be
// collected at once.
void CloseSeasons(const Services& services, Moment now);

backend::BackendEvent GetCurrentSeason(const Call& call);
backend::BackendEvent GetSeason(const Call& call, const std::string& id);  // also for past seasons

std::vector<backend::BackendSeasonResult> SeasonResultsOf(const Call& call, const Account& account);  // latest first

}
