/*
 * Gives a server test a world to act in: a seeded server with a fixed time and one logged-in
 * client. Tests play through the client's routes and use Edit to read or change the stored account
 * behind them. Most helpers build on these two ways, so a match runs from Open through Tell to the
 * reward route. Time stands still unless Pass moves it.
 */
#pragma once

#include <gmock/gmock.h>

#include "match/spells/spell_tree.h"
#include "player/hero_skins.h"
#include "player/reward_definitions.h"
#include "server/heroes.h"
#include "server/matches.h"
#include "server/test_server.h"

namespace quintara::server {

// A server with the authored data, and a developer who has just made an account on it.
struct PlayerFixture : testing::Test {
    // The login has to come before Edit, which needs client.userId. The database pointer is used
    // long after this call has ended, so the database must outlive the call.
    PlayerFixture() {
        server.Seed(1);
        server.SetTime(now);
        server.MakeEveryoneDeveloper();
        client.Login();
        Edit([&](Call& call, Account&) { database = &call.database; });
    }

    void Edit(const std::function<void(Call&, Account&)>& act) {
        server.WithAccount(client.userId, [&](Call& call) { act(call, call.Caller()); });
    }
    // Steps add up, because the sum is kept in now and the server is given the resulting moment:
    // Pass(60) and then Pass(30) leave it 90 seconds after the start.
    void Pass(double seconds) { server.SetTime(now = now + engine::TimeSpan::FromSeconds(seconds)); }

    template<class... Number> void Cheat(const std::string& name, Number... parameters) {
        client.Send(routes.cheat, {name, {std::to_string(parameters)...}}).Check();
    }

    // Opens a match as the room server does: against another player, or else against a bot of the player's level.
    std::string Open(match::EMatchTypes type = match::EMatchTypes::BotMatch, const TestClient* opponent = nullptr) {
        std::string id;
        Edit([&](Call& call, Account& account) {
            const Seat own{account.id, ToMatchPlayer(call, account)};
            // A bot's seat has an empty account id and a copy of the player's own match data,
            // which gives it the same level.
            Seat other{"", own.player};
            if (opponent) other = {opponent->userId, ToMatchPlayer(call, *call.FindById(opponent->userId))};
            Match match{type, {own, other}};
            id = OpenMatch(call, match);
        });
        return id;
    }
    void SetReplay(const std::string& matchId, const std::string& text) {
        Edit([&](Call& call, Account&) {
            call.store.Run("UPDATE matches SET replay = ? WHERE id = ?", {text, matchId});
        });
    }
    // The report is entered in a call of the given player, so in a match of two each side speaks
    // for itself.
    void Tell(const TestClient& player, const std::string& matchId, const Report& report) {
        server.WithAccount(player.userId, [&](Call& call) { EnterReport(call, matchId, call.Caller(), report); });
    }
    backend::BackendMatchReward Play(const Report& report, match::EMatchTypes type = match::EMatchTypes::BotMatch) {
        const std::string id = Open(type);
        Tell(client, id, report);
        return *client.Send(routes.matchReward, {id});
    }

    // Compares the account's document around each refusal, so a route that refuses but still
    // changes something fails too. The type_identity_t keeps Body from being deduced from the
    // list, which lets callers write plain braces.
    template<class Body, class Answer> void ExpectRefused(const backend::Route<Body, Answer>& route,
                                                          std::initializer_list<std::type_identity_t<Body>> bodies) {
        for (const Body& body : bodies) {
            const std::string before = client.Document();
            EXPECT_TRUE(client.Send(route, body).IsRefused()) << route.path << engine::ToJson(body);
            EXPECT_EQ(client.Document(), before) << route.path << engine::ToJson(body);
        }
    }

    const player::CharacterDefinition& StartHero() const { return *database->userSetup->startHero; }
    const player::CharacterDefinition& OtherHero() const {
        const auto& all = database->characterDatabase.characters;
        // Looking at the first two entries is enough: if the start hero is the first, the second
        // is another one, and otherwise the first is.
        return *all.at(all[0] == &StartHero() ? 1 : 0);
    }

    // A statistic without an entry counts as 0.
    static int Counter(const backend::BackendUser& user, std::string_view statistic) {
        const auto& all = user.publicProfile.playerStatList;
        const auto found = std::ranges::find(all, statistic, &backend::BackendPlayerStat::key);
        return found == all.end() ? 0 : found->counter;
    }

    static constexpr Report victory{match::EMatchResults::Victory}, draw{match::EMatchResults::Draw},
        defeat{match::EMatchResults::Defeat};

    engine::DateTime now = engine::DateTime::FromParts(2026, 3, 1, 12);
    // Must stay above client, which is constructed from it and destroyed before it.
    Server server;
    TestClient client{server};
    const player::GameDatabase* database = nullptr;
};

}
