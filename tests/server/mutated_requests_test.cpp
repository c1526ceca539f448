/*
 * Feeds a server with random variations of valid requests and expects an answer or a refusal, but
 * no status of 500 or above. The constructor collects one plain sample for each route but login,
 * then properly filled ones built from a real login. Send picks a sample, may damage it before or
 * after sealing, moves the clock and hands the request straight to the server. One seed drives
 * both the mutations and the server, so that a reported seed can repeat the run.
 */
#include <gtest/gtest.h>

#include <regex>

#include "match/modes/game_mode.h"
#include "server/test_server.h"

namespace quintara::server {
namespace {

// Changes valid requests at random. The account is a developer's, so that cheats change its state, too.
class RequestMutator {
public:
    explicit RequestMutator(std::uint32_t seed) {
        random.Seed(seed);
        server.Seed(seed);
        server.MakeEveryoneDeveloper();
        const auto user = client.Login();
        const backend::BackendHero& hero = user.heroList.at(0);
        const int slotId = hero.spellTree.spellSlots.at(0).spellSlotDefinitionId;
        int modeId = 0;
        server.WithAccount(user.id, [&](Call& call) { modeId = call.database.gameModeDatabase->pvpGameMode->Id(); });

        for (const backend::RouteInfo& route : routes.all) {
            if (route.path != routes.login.path) samples.push_back({route, R"({"value":"1","valueOne":"1"})"});
        }
        Add(routes.login, {.userId = user.id, .lanugage = "en"});
        Add(routes.setName, {"Wanderer", false});
        Add(routes.updateAccount, {"googleId", client.secret});
        Add(routes.updateTutorialProgress, {1, 2});
        Add(routes.setEmote, {hero.heroDefinitionId, hero.deckEmoteIds.at(0), 1});
        Add(routes.setSkin, {hero.id, hero.skinDefinitionId});
        Add(routes.upgradeSpell, {hero.id, slotId});
        Add(routes.convertSpellPoints, {{{hero.id, slotId, 1}}});
        Add(routes.setSelectedSpells, {hero.id, 0, hero.spellTree.spellDecks.at(0).spellSlotDefinitionIds});
        Add(routes.offlineMatchReward, {"Bot", modeId, {.heroLevel = 1}, {.winnerId = user.id, .winnerHp = 0.5f}});
        Add(routes.updateBossDamage, {0.5f});
        for (const char* cheat : {"getSoftCurrency", "getSpellPoints", "levelUpHero", "changeHeroRank", "getRunes",
                                  "winMatch", "loseMatch", "unlockNextStage", "unlockBossStage", "getQuest",
                                  "finishQuests", "getInstantReward", "setVictoryBonus", "setEventPass"}) {
            Add(routes.cheat, {cheat, {std::to_string(hero.heroDefinitionId), "1"}});
        }
    }

    // Sends one request and gives its status.
    int Send() {
        const Sample& sample = Any(samples);
        std::string json = sample.json;
        for (int changes = random.Int(0, 3); changes > 0; --changes) ReplaceValue(json);
        // Damage done here is sealed along with the request, so it can get past the envelope to
        // the JSON parser. The damage after sealing strikes the sealed body or the path instead.
        if (random.Int(0, 10) == 0) ChangeByte(json);
        backend::HttpRequest request = client.RawRequest(sample.route, client.Envelope().Seal(json));
        if (random.Int(0, 10) == 0) ChangeByte(random.Int(0, 2) ? request.body : request.path);
        last = request.path + " " + json;
        // Time moves forward by 0 to 119 minutes per request, which makes about 41 days over 1000
        // requests.
        server.SetTime(now = now + engine::TimeSpan::FromMinutes(random.Int(0, 120)));
        return server.Handle(request).status;
    }

    std::string last;

private:
    struct Sample {
        backend::RouteInfo route;
        std::string json;
    };

    template<class Route> void Add(const Route& route, const typename Route::Body& body) {
        samples.push_back({route, engine::ToJson(body)});
    }

    // Relies on random.Int excluding its upper bound, as list[size] does not exist; by the same
    // rule Int(0, 3) above makes 0 to 2 changes. The list must not be empty. For a vector the
    // result is a reference, so the chosen element is not copied.
    template<class List> auto Any(const List& list) -> decltype(list[0]) {
        return list[random.Int(0, static_cast<int>(std::size(list)))];
    }

    void ReplaceValue(std::string& json) {
        // The lookahead accepts a value only before a comma or a closing bracket, which leaves out
        // the keys, as a colon follows them. In {"value":"1","valueOne":"1"} it finds the two "1".
        static const std::regex value(R"(("[^"]*"|[-\d.]+|true|false)(?=[,\]}]))");
        static const char* const others[] = {"0",
                                             "-1",
                                             "2",
                                             "5",
                                             "2147483647",
                                             "-2147483648",
                                             "1e39",
                                             "0.5",
                                             "null",
                                             "true",
                                             "[]",
                                             "{}",
                                             R"("")",
                                             R"("-1")",
                                             R"("2147483647")",
                                             R"("\u0000")",
                                             R"("' OR 1=1 --")"};
        // The matches point into json and become invalid with the replacement, so each call
        // searches anew and replaces one value.
        const std::vector<std::smatch> values(std::sregex_iterator(json.begin(), json.end(), value), {});
        if (values.empty()) return;
        const std::smatch& chosen = Any(values);
        json.replace(chosen.position(), chosen.length(), Any(others));
    }

    void ChangeByte(std::string& text) {
        text[random.Int(0, static_cast<int>(text.size()))] = static_cast<char>(random.Int(0, 256));
    }

    // Must stand before client, whose initializer uses it: members are built in the order of their
    // declaration.
    Server server;
    TestClient client{server};
    std::vector<Sample> samples;
    engine::Random random;
    engine::DateTime now = engine::DateTime::FromParts(2027, 1, 1);
};

// Each repetition has another seed: --gtest_repeat=100 makes 100,000 requests.
TEST(MutatedRequests, AreAnsweredOrRefusedButNeverFail) {
    // Static, so that the count goes on over repetitions in one process: the first run has seed 1,
    // the next 2.
    static std::uint32_t seed = 0;
    RequestMutator mutator(++seed);
    int answered = 0;
    for (int i = 0; i < 1000; ++i) {
        const int status = mutator.Send();
        ASSERT_LT(status, 500) << "seed " << seed << ": " << mutator.last;
        answered += status == 200;
    }
    // Guards against a run that passes because nearly everything was refused early: more than 100
    // of the 1000 requests must succeed.
    EXPECT_GT(answered, 100) << "hardly a request reaches its handler";
}

}
}
