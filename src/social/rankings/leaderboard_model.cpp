/*
 * Remembers which rank each tag of a leaderboard had, so that a later list can be compared with
 * it. `Serialize` writes the ranks and a UTC time to the user storage under two keys with a common
 * prefix, and `Deserialize` reads them into the map that `GetRank` and `GetDelta` consult. Stored
 * ranks reach that map only through `Deserialize`.
 */
#include "social/rankings/leaderboard_model.h"

#include <algorithm>
#include <sstream>

#include "core/collections/dictionary_tools.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/world.h"
#include "player/user_storage_service.h"

namespace quintara::social {

using core::GlobalContext::GetService;

static core::IBrendixLogger& RankLog() { return core::Logger<RankDeltaScoring>(); }

static constexpr std::string_view timestampFormat = "{0:MM/dd/yyyy HH:mm:ss}";

// Returns the minimal `DateTime` if the text is invalid.
static engine::DateTime ParseTimestamp(const std::string& text) {
    int month = 0, day = 0, year = 0, hour = 0, minute = 0, second = 0;
    std::sscanf(text.c_str(), "%2d/%2d/%4d %2d:%2d:%2d", &month, &day, &year, &hour, &minute, &second);
    const auto moment = engine::DateTime::FromParts(year, month, day, hour, minute, second);
    // Formatting the result again rejects what `sscanf` tolerates, such as missing zeros or
    // trailing text: "1/2/2024 03:04:05" would come back as "01/02/2024 03:04:05" and differ. The
    // default value then makes `Loaded()` false.
    return engine::Format(timestampFormat, moment) == text ? moment : engine::DateTime();
}

// The stored format is "TAG:1,OTHER:2".
void RankDeltaScoring::Serialize(const LeaderboardRows& rows) {
    std::string text;
    for (const auto& row : rows) {
        if (!text.empty()) text += ',';
        text += row->Tag() + ':' + std::to_string(row->rank);
    }
    const auto storage = GetService<player::UserStorageService>();
    storage->SetValue(Key(), text);
    storage->SetValue(Key() + "_timestamp", engine::Format(timestampFormat, engine::The<engine::Clock>().UtcNow()));
    isSerialized = true;
    RankLog().LogDebug("{0} ranks serialized!", player::LeaderboardType::NameOf(boardType));
}

void RankDeltaScoring::Deserialize() {
    ranks.clear();
    const auto storage = GetService<player::UserStorageService>();
    const std::string storedAt = storage->GetValue(Key() + "_timestamp", std::string());
    // Without a stored time the current one is used, so `Loaded()` is true even for an account
    // that has no ranks yet.
    timestamp = storedAt.empty() ? engine::The<engine::Clock>().UtcNow() : ParseTimestamp(storedAt);
    std::istringstream text(storage->GetValue(Key(), std::string()));
    for (std::string entry; std::getline(text, entry, ',');) {
        const std::size_t colon = entry.find(':');
        if (colon == std::string::npos) continue;
        const auto rank = engine::ParseNumber<int>(std::string_view(entry).substr(colon + 1));
        // The first entry of a tag wins: "A:1,A:5" leaves A at 1. Entries without a readable
        // number are skipped.
        if (rank) ranks.try_emplace(entry.substr(0, colon), *rank);
    }
    RankLog().LogDebug("{0} ranks deserialized! Found {1} serialized entries.",
                       player::LeaderboardType::NameOf(boardType), ranks.size());
}

int RankDeltaScoring::GetRank(const std::string& tag) const { return core::GetOrDefault(ranks, tag); }

int RankDeltaScoring::GetDelta(const std::string& tag, int rank) const {
    const int remembered = GetRank(tag);
    // Rank 7 after a remembered 10 gives -3, clamped to -1: moved up. An unknown tag has rank 0
    // and also gives -1.
    return remembered == 0 ? -1 : std::clamp(rank - remembered, -1, 1);
}

}
