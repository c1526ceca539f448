#pragma once

#include <string_view>

#include "backend/shared/event_records.h"
#include "server/call.h"

// A season is a calendar month, for the players in the endgame. Whoever asks for its reward starts that area again.
namespace quintara::server {

constexpr std::string_view seasonEventType = "SeasonEvent";

// In the first call after the end of a season, this ranks its players. A clock that was wrong for a while has begun
// other seasons, so only the newest one is ranked.
void CloseSeasons(const Services& services, Moment now);

backend::BackendEvent GetCurrentSeason(const Call& call);
backend::BackendEvent GetSeason(const Call& call, const std::string& id);  // also one that is long over

std::vector<backend::BackendSeasonResult> SeasonResultsOf(const Call& call, const Account& account);  // the latest

}
