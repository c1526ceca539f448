/*
 * Checks how the replay storage sorts, limits, remembers and loads its lists of matches. The
 * helpers turn letters into matches and back, so an expected list reads as a short word from
 * newest to oldest. The first test uses a bare service, while the others go through simulated
 * devices, which can restart and whose requests can be counted and refused.
 */
#include "replays/replay_storage_service.h"

#include <gmock/gmock.h>

#include "app/core_services.h"
#include "player/match_data.h"
#include "startup/started_devices.h"

namespace quintara::replays {
namespace {

// Each match starts at the tick that its letter stands for.
ReplayStorageService::Matches MatchesNamed(std::string_view letters) {
    ReplayStorageService::Matches matches;
    for (const char letter : letters) {
        auto& match = *matches.emplace_back(std::make_shared<player::MatchData>());
        match.id = letter;
        // The character code is the tick: 'a' gives 97 and 'b' 98, so later letters are newer
        // matches.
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
    // Without the second c, three matches remain; the limit of two keeps the newest, c and b, and
    // drops a.
    storage.AddFriendMatches(MatchesNamed("bcca"));
    EXPECT_EQ(LettersOf(storage.GetFriendMatches()), "cb");
}

TEST(ReplayStorage, RemembersTheLastResultsSeenAndTheSpoilerSettingOverARestart) {
    Devices devices;
    devices.Login();
    // Looked up anew on each call, so that the checks after the restart ask the service of the new
    // run.
    const auto storage = [] { return core::GlobalContext::GetService<ReplayStorageService>(); };
    const auto matches = MatchesNamed("abcde");
    // The local player took part in e, so its result counts as seen without being marked.
    matches[4]->players.emplace_back().playerTag = player::LocalUser().playerTag;
    const auto seen = [&] {
        auto shown = matches;
        std::erase_if(shown, [&](const auto& match) { return !storage()->StateProvider().HasResultBeenShown(*match); });
        return LettersOf(shown);
    };
    storage()->Configure({.maxStoredMatchResults = 2, .maxOwnMatchCount = 2});
    for (const char* id : {"a", "b", "c", "b"}) storage()->StateProvider().MarkResultAsShown(id);
    storage()->SetSpoilerEnabled(true);
    for (const auto& match : MatchesNamed("bca")) storage()->RegisterPlayerMatch(match);
    EXPECT_EQ(LettersOf(storage()->GetPlayerMatches()), "cb");
    EXPECT_EQ(seen(), "abce");

    devices.Restart();
    devices.Login();
    // The limit of two shows after the restart: b and c were marked last and stay, while a, still
    // known before, is forgotten.
    EXPECT_EQ(seen(), "bce");
    EXPECT_TRUE(storage()->ShowSpoiler());
}

TEST(ReplayStorage, LoadsListsOnlyInTheMenuAndPausesBetweenItsRequests) {
    StartedDevices devices;
    devices.Login();
    const auto storage = core::GlobalContext::GetService<ReplayStorageService>();
    storage->Configure({});
    int popularLoads = 0, recentLoads = 0;
    bool isRefusing = true;
    devices.Current().network->intercept = [&](const backend::HttpRequest& request, backend::TransferResult& result) {
        const bool isPopular = request.path.ends_with("getpopular"), isRecent = request.path.ends_with("getrecent");
        popularLoads += isPopular;
        recentLoads += isRecent;
        // Refuses just the two list requests, so that the login and the menu go on working.
        if (isRefusing && (isPopular || isRecent)) result.answer.status = 400;
    };
    storage->UpdatePopularMatches();
    storage->ShowNextRecentMatches(1);
    devices.Frames(10, 0.5);
    EXPECT_EQ(popularLoads + recentLoads, 0);

    engine::The<app::TutorialSkipping>().SkipAll();
    engine::The<engine::SceneSystem>().Load("Menu");
    devices.RunUntil([&] { return recentLoads > 0; });
    // Twenty seconds pass. Tries come at about 0, 1, 3, 7 and 15 seconds, and a further doubling
    // would put the next near 31, so five are counted.
    devices.Frames(200, 0.1);
    EXPECT_EQ(recentLoads, 5) << "at once, and after pauses of 1, 2, 4 and 8 seconds";
    isRefusing = false;
    // Another 70 seconds leave room for the sixth try, which succeeds and ends the retries.
    devices.Frames(140, 0.5);
    EXPECT_EQ(recentLoads, 6);
    EXPECT_EQ(popularLoads, 2) << "the next regular load comes though the first has failed";
}

}
}
