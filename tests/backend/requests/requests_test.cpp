/*
 * Tests requests without a server: the bodies they send and what their answers do to the model.
 * The Requests fixture prepares a user and a HeldConnection; a test sends a request, reads the
 * recorded text with TakeSent or passes a record to AnswerOldest, and then looks at the user or at
 * what the promise gave. Answers are handled within AnswerOldest, so the checks can follow it at
 * once. The offline match test binds its own services and model instead of using the fixture.
 */
#include <gmock/gmock.h>

#include "backend/answers/answer_world.h"
#include "backend/answers/user_parser.h"
#include "backend/requests/clan_requests.h"
#include "backend/requests/held_connection.h"
#include "backend/requests/progression_requests.h"
#include "backend/requests/reward_requests.h"
#include "backend/requests/settings_requests.h"
#include "backend/requests/social_requests.h"
#include "match/test_match.h"
#include "meta/events/event_requests.h"
#include "meta/events/event_service.h"
#include "meta/world/map_transition.h"
#include "player/shared/spell_conversion_request.h"

namespace quintara::backend {
namespace {

using testing::ElementsAre;

class Requests : public testing::Test, public AnswerWorld {
protected:
    // By now AnswerWorld has been built and the member connection has bound itself, so the body
    // can add the event service and fill the user from UserRecord.
    Requests() {
        BindService(std::make_shared<meta::EventService>(meta::EventFactory()));
        NetworkParser::UpdateUser(user, UserRecord());
    }

    const std::shared_ptr<HeldConnection> connection = HeldConnection::Bind();
};

TEST_F(Requests, BuildTheirBodiesFromTheModel) {
    player::Hero& hero = user.ActiveHero();
    player::SpellConversionRequest conversion(22);
    // Points for the same slot add up, 2 + 3 = 5 for slot 101, and slot 102 with its 0 points is
    // left out of the body.
    for (const auto& [slot, points] : {std::pair(101, 2), {102, 0}, {101, 3}}) {
        conversion.AddSpell(hero.SpellTree().GetSpellBySlotId(slot), points);
    }
    ConvertSpellPoinsRequest::SendRequest(conversion, false);
    SetSelectedSpellBackendRequest::SendRequest(hero.ActiveDeck(), false);
    // The empty place before the hero is sent as -1, so the hero keeps his position in the list.
    StartQuestBackendRequest::SendRequest(*user.mapSlots[0], {nullptr, &hero}, false);
    SetUserNameBackendRequest::SendRequest("Ann", false);
    // These parameters are sent as text: the number 5 becomes "5" and null becomes an empty text.
    CheatBackendRequest::SendRequest<BackendUser>("give", {5, nullptr, "x"});
    FindClansRequest::SendRequest({.name = "Owl"}, false);
    // Once a number is among the filters, the unset minimum is sent as 0. The search by name alone
    // leaves all three numbers empty.
    FindClansRequest::SendRequest({.minScore = 30, .maxMemberCount = 29}, false);
    // The level comes first in the body although the tag comes first in the call.
    SetClanMemberLevelRequest::SendRequest("A", 2, false);
    GetTopPlayerListBackendRequest::SendRequest(player::ELeaderboardType::HallOfFame, "de", 10, false);
    meta::CaptureGameActionRequest::SendRequest({{player::EGameActionType::MATCH, 2, {{"won", "1"}}}}, false);
    // The bodies are compared as whole texts, so the order of the fields and the empty fields
    // count too.
    EXPECT_THAT(
        connection->TakeSent(),
        ElementsAre(
            R"(spelltree/convertspellpoints {"value":[{"heroId":"h7","spellSlotDefinitionId":101,"spellPoints":5}]})",
            R"(spelltree/setselectedspells {"valueOne":"h7","valueTwo":0,"valueThree":[101,102,103]})",
            R"(quest/start {"valueOne":"a","valueTwo":[-1,7]})", R"(user/setname {"valueOne":"Ann","valueTwo":true})",
            R"(admin/cheat {"cheat":"give","parameters":["5","","x"]})",
            R"(clan/find {"name":"Owl","region":"","minScore":"","minMember":"","maxMember":"","joinable":false})",
            R"(clan/find {"name":"","region":"","minScore":"30","minMember":"0","maxMember":"29","joinable":false})",
            R"(clan/setmemberlevel {"valueOne":2,"valueTwo":"A"})",
            R"(social/gettopplayerlist {"value":["hallOfFame","de","10"]})",
            R"(event/capturegameaction {"value":[{"type":"MATCH","actionCount":2,)"
            R"("parameters":[{"valueOne":"won","valueTwo":"1"}],"reportId":""}]})"));
}

TEST_F(Requests, AMapRewardKeepsTheConditionAndSlotThatItWasCollectedFrom) {
    std::shared_ptr<player::Reward> reward;
    CollectMapRewardBackendRequest::SendRequest(*user.mapSlots[0], false).Done([&](const auto& given) {
        reward = given;
    });
    BackendUser after = UserRecord();
    // The user in the answer brings a slot list of his own, yet the reward must still name the
    // quest condition and slot 11 that it was collected from.
    after.mapSlotList = {{"a", 11, {22, 1}}};
    connection->AnswerOldest(BackendRewardResult{.user = after});
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->conditionType, player::EConditionType::QUEST);
    EXPECT_EQ(reward->GetDetail(player::ERewardDetails::MapSlotId, 0), 11);
}

// Reports one duel as a victory, a defeat and a draw, and compares each report with a record built
// by hand. The opponent wins as "Bot" even though his name is Bram, which appears only in his own
// entry.
TEST(OfflineMatchReport, NamesTheWinnerAndDescribesTheOpponent) {
    match::TestMatch duel;
    const auto store = std::make_shared<toolbox::PreferenceStoreService>();
    BindService<toolbox::ILocalStorageReader>(store);
    BindService<toolbox::ILocalStorageWriter>(store);
    BindModel(std::make_shared<player::IGameState>())->User()->playerId = {"id"};
    const auto connection = HeldConnection::Bind();
    // Different ids show whose hero goes where: 8 stands next to the opponent's name and 9 at the
    // end of the report.
    duel.first->hero = &MakeDefinition<player::CharacterDefinition>(9);
    duel.second->hero = &MakeDefinition<player::CharacterDefinition>(8);
    // Reported as a share of the full hit points: 25 become 0.25, while the untouched opponent
    // wins with 1.
    duel.first->hitPoints = 25;
    duel.second->profile.playerName = "Bram";
    duel.Setup();
    const struct {
        match::MatchResultVO result;
        const char* winnerId;
        float winnerHp;
    } cases[] = {
        {{duel.players[0], duel.players[1]}, "id", 0.25f},
        {{duel.players[1], duel.players[0]}, "Bot", 1},
        {{.isDraw = true}, "", 0},
    };
    // Each case is a copy, since the game mode is filled in here and the table is const.
    for (auto c : cases) {
        c.result.gameMode = duel.configuration->gameMode;
        GetOfflineMatchRewardBackendRequest::SendRequest(ToOfflineMatchReport(c.result, match::EMatchTypes::BossMatch),
                                                         match::EMatchTypes::BossMatch, false);
        // The report has to carry the same whole second, so the clock is read right after the
        // send.
        const auto now = static_cast<std::int64_t>(engine::The<engine::Clock>().UtcNow().UnixSeconds());
        const BackendMatchResult result{.winnerId = c.winnerId, .winnerHp = c.winnerHp, .endedAt = now};
        const BackendOfflineMatchResult report{"AreaBoss", 7, {"Bram", 8}, result, 9};
        EXPECT_THAT(connection->TakeSent(), ElementsAre("reward/offlinematch " + engine::ToJson(report)));
    }
}

// The user stands at stage 5 and the answer puts him at stage 2. The one transition must start at
// 5 and lead to 2, so the old stage has to be remembered before the answer is applied.
TEST_F(Requests, TheSeasonRewardScrollsFromTheStageBeforeTheReset) {
    std::vector<std::pair<int, int>> stages;
    core::GlobalContext::GetSignal<meta::ScheduleMapTransitionSignal>().AddListener(
        [&](const meta::MapTransition& each) {
            // std::get throws if the transition starts from another kind of position.
            stages.emplace_back(std::get<meta::MapStagePositionGetter>(each.positionGetter).stageId,
                                each.newState.worldState.stageId);
        });
    user.stageDefinitionId.SetValue(5);
    GenerateEndgameRewardRequest::SendRequest("season", false);
    connection->AnswerOldest(UserRecord());
    EXPECT_THAT(stages, ElementsAre(std::pair(5, 2)));
}

TEST_F(Requests, AFriendIsAddedOnceAndTheLastOneCanBeRemoved) {
    // The second answer names the same tag and must not add a second entry.
    for (int i = 0; i < 2; ++i) {
        AddFriendBackendRequest::SendRequest("A", "token", false);
        connection->AnswerOldest(BackendGenericPair<BackendFriend, BackendPlayerScore>{{.tag = "A"}, {.tag = "A"}});
    }
    EXPECT_EQ(user.friends.Value().size(), 1u);
    RemoveFriendRequest::SendRequest("A", false);
    connection->AnswerOldest(UserRecord());
    EXPECT_TRUE(user.friends.Value().empty());
}

// Both boards get the same answer with two players. New has no hall of fame score and Old has no
// ordinary one, so the first request gives Old and the second gives New.
TEST_F(Requests, ARankingListsOnlyPlayersWithAScoreOnItsBoard) {
    std::vector<std::string> tags;
    for (const auto board : {player::ELeaderboardType::HallOfFame, player::ELeaderboardType::Global}) {
        GetTopPlayerListBackendRequest::SendRequest(board, "", 10, false).Done([&](const auto& scores) {
            for (const auto& score : scores) tags.push_back(score->tag);
        });
        connection->AnswerOldest(
            BackendPlayerScoreList{{{.tag = "New", .score = 1}, {.tag = "Old", .hallOfFameScore = 1}}});
    }
    EXPECT_THAT(tags, ElementsAre("Old", "New"));
}

}
}
