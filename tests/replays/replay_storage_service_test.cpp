#include "replays/replay_storage_service.h"

#include <gmock/gmock.h>

#include "app/core_services.h"
#include "player/match_data.h"

namespace quintara::replays {
namespace {

// Each match starts at the tick that its letter stands for.
ReplayStorageService::Matches MatchesNamed(std::string_view letters) {
    ReplayStorageService::Matches matches;
    for (const char letter : letters) {
        auto& match = *matches.emplace_back(std::make_shared<player::MatchData>());
        match.id = letter;
        match.startTimeUTC = engine::DateTime(letter);
    }
    return matches;
}

std::string LettersOf(const ReplayStorageService::Matches& matches) {
    std::string letters;
    for (const auto& match : matches) letters += match->id;
    return letters;
}

TEST(ReplayStorage, ListsEachMatchOnceNewestFirstAndWithinItsLimits) {
    const TestWorld world;
    ReplayStorageService storage;
    storage.Configure({.minRecentCount = 3, .maxRecentCount = 5, .maxFriendMatchCount = 2});
    storage.EnqueueRecentMatches(MatchesNamed("cb"));
    storage.EnqueueRecentMatches(MatchesNamed("eacd"));
    EXPECT_EQ(LettersOf(storage.GetRecentMatches()), "dcb");
    storage.AddFriendMatches(MatchesNamed("bcca"));
    EXPECT_EQ(LettersOf(storage.GetFriendMatches()), "cb");
}

}
}
