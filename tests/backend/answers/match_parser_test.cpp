/*
 * Turns backend match records into match data and back, and checks how unreadable ones are
 * refused. Each test starts from the fixture's valid record and changes just what it is about, so
 * a failure points to that change. A single parse throws for a bad record, whereas the list
 * handler leaves it out and keeps the rest.
 */
#include "backend/answers/match_parser.h"

#include <gmock/gmock.h>

#include "backend/answers/answer_world.h"
#include "backend/answers/response_handler.h"
#include "match/records/match_replay.h"

namespace quintara::backend {
namespace {

class MatchParser : public testing::Test, public AnswerWorld {
protected:
    BackendMatch record{.id = "m",
                        .version = app::GameVersion::ReplayVersion(),
                        .timeSince = 90'000,
                        .playerOne = {{{101, 2}}, {-1}, 1, 5, "Ann", "A", "Owls", {{1, 2, 3, 4}}, 7, 71, 3},
                        .playerTwo = {.playerTag = "Bot", .heroDefinitionId = 8},
                        .matchType = "BotMatch",
                        .matchResult = "PlayerTwo"};
};

TEST_F(MatchParser, ReadsAMatchWithItsReplayAndWritesItBack) {
    match::MatchReplay replay;
    replay.id = "m";
    replay.actionDataList = {"AAAA"};
    replay.participants.emplace_back().seed = 5;
    record.replay = match::MatchReplay::Serialize(replay);

    const auto match = NetworkParser::ParseBackendMatch(record);
    // The backend gives the age in milliseconds, here 90,000, and the start time is found by going
    // back from now.
    EXPECT_EQ((engine::The<engine::Clock>().UtcNow() - match->startTimeUTC).TotalSeconds(), 90);
    EXPECT_EQ(match->players[1].playerType, match::EPlayerTypes::Bot);
    EXPECT_EQ(match->players[1].result, match::EMatchResults::Victory);
    BackendMatch written = NetworkParser::ParseMatchData(*match);
    // Version and age are taken over from the record, so the comparison covers all the other
    // fields.
    written.version = record.version;
    written.timeSince = record.timeSince;
    EXPECT_EQ(engine::ToJson(written), engine::ToJson(record));

    record.version = "older";
    record.matchResult = "Cancelled";
    const auto cancelled = NetworkParser::ParseBackendMatch(record);
    // The replay text is still in the record, but it was written under another version, so it is
    // left out while the match itself stays readable.
    EXPECT_FALSE(cancelled->replay);
    // A cancelled match has no winner, and both players are given a defeat.
    for (const auto& player : cancelled->players) EXPECT_EQ(player.result, match::EMatchResults::Defeat);
}

TEST_F(MatchParser, SaysBrieflyWhyAMatchIsUnreadableAndListsTheOthers) {
    const struct {
        // A plain function pointer is enough, as none of the lambdas captures anything.
        void (*spoil)(BackendMatch&);
        const char* reason;
    } cases[] = {
        {[](BackendMatch& match) { match.id = ""; }, "Id is null"},
        {[](BackendMatch& match) { match.matchType = "Chess"; }, "'m': MatchType not defined: Chess"},
        {[](BackendMatch& match) { match.matchResult = ""; }, "MatchResult not defined"},
        {[](BackendMatch& match) { match.playerTwo = {}; }, "PlayerTwo is not defined"},
        {[](BackendMatch& match) { match.replay.assign(100'000, '?'); }, "'m': "},
    };
    // Matters for the last case: its broken replay has 100,000 characters, and the message must
    // not carry them along.
    const auto isShort = [](std::string_view message) { return message.size() < 3000; };
    for (const auto& c : cases) {
        BackendMatch broken = record;
        c.spoil(broken);
        EXPECT_THAT([&] { NetworkParser::ParseBackendMatch(broken); },
                    testing::ThrowsMessage<ParseReplayException>(
                        testing::AllOf(testing::HasSubstr(c.reason), testing::Truly(isShort))));
        // The broken record stands between two good ones, so the handler has to go on after it and
        // not merely stop there.
        EXPECT_EQ(BackendResponseHandler::HandleBackendMatchList({record, broken, record}).size(), 2u);
    }
}

TEST_F(MatchParser, RefusesAPlayerNumberThatComesTwice) {
    // Players are found by the number sent with them, here 2, and not by their place in the list.
    EXPECT_EQ(NetworkParser::ParseBackendMatchUserData({"m", {{2, record.playerOne}}}).at(2).playerName, "Ann");
    // Two entries for the number 1 raise an error, so neither silently replaces the other.
    EXPECT_THROW(NetworkParser::ParseBackendMatchUserData({"m", {{1}, {1}}}), engine::DataError);
}

}
}
