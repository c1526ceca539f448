/*
 * Runs a real Server inside the test process and talks to it through TestClient, so each request
 * takes the same path as one from a game, without a network. ServerFrame builds its server without
 * a folder and checks how single requests are answered. ServerFolder gives each test a temporary
 * folder and builds servers on it again and again, to see what a restart, a migration or a damaged
 * file does to the stored accounts. Where a test needs a state that no request can make, it edits
 * the account with WithAccount or writes to the SQLite file itself.
 */
#include <gmock/gmock.h>
#include <sqlite3.h>

#include <fstream>

#include "backend/shared/client_config.h"
#include "engine/secrets.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "match/spells/spell_tree.h"
#include "sdk/rooms/local_link.h"
#include "server/heroes.h"
#include "server/test_server.h"

namespace quintara::server {
namespace {

using backend::HttpRequest;
using testing::ElementsAre;

// The client is built from the server, so the server has to stay the first member. The login in
// the constructor makes an account, and client.userId is valid from the first line of a test.
struct ServerFrame : testing::Test {
    ServerFrame() { client.Login(); }

    Server server;
    TestClient client{server};
};

TEST_F(ServerFrame, ServesEveryRoute) {
    for (const backend::RouteInfo& route : routes.all) {
        // This path takes the version as one more part, as the next test shows, so it is not asked
        // for bare.
        if (route.path == routes.version.path) continue;
        // An empty body is enough here. A route may refuse it with another status, and only 404
        // would mean that the server does not know the path.
        EXPECT_NE(server.Handle(client.RawRequest(route, "")).status, 404) << route.path;
    }
}

TEST_F(ServerFrame, AcceptsOnlyItsOwnVersion) {
    HttpRequest request = client.RawRequest(routes.version, "");
    std::string own;
    // Read from the loaded game data, so the test goes on working when the game gets a new
    // version.
    server.WithAccount(client.userId, [&](Call& call) { own = call.database.gameData->gameVersion; });
    for (const std::string& version : {own, std::string("0.9"), std::string()}) {
        request.path = "/version/" + version;
        EXPECT_EQ(server.Handle(request).status, version == own ? 200 : 400) << version;
    }
}

// Each case takes a valid request and spoils one thing in it. The status tells which check refused
// it, and the stored account must be the same afterwards.
TEST_F(ServerFrame, RefusesBadRequestsAndChangesNothing) {
    TestClient other(server);
    other.Login();
    // Seals the text with the right key, so the envelope opens and only the content can be the
    // reason for a refusal. The returned function outlives this call and therefore keeps its own
    // copy of the text.
    const auto json = [&](std::string text) {
        return [=, this](HttpRequest& r) { r.body = client.Envelope().Seal(text); };
    };
    // One 0 here and 200 more from the loop make a list of 201 entries. The valueOne beside it is
    // a good one, so the list alone must cause the refusal.
    std::string longList = R"({"valueOne":3,"unknown":[0)";
    for (int i = 0; i < 200; ++i) longList += ",0";
    // The indices 0, 1 and 2 into the headers are the API key, the user and the device, in the
    // order in which TestClient::RawRequest writes them. The number that is too large is
    // 4294967299, which is 2^32 + 3: cut to 32 bits it would become 3 and pass as a good value.
    const struct {
        const char* what;
        std::function<void(HttpRequest&)> spoil;
        int status;
    } cases[] = {
        {"wrong API key", [](HttpRequest& r) { r.headers[0].second = "guess"; }, 403},
        {"unknown path", [](HttpRequest& r) { r.path = "/user/delete"; }, 404},
        {"wrong method", [](HttpRequest& r) { r.method = backend::EHttpMethodType::GET; }, 404},
        {"unknown user", [](HttpRequest& r) { r.headers[1].second = "nobody"; }, 440},
        {"another device", [&](HttpRequest& r) { r.headers[2].second = other.secret; }, 440},
        {"no device", [](HttpRequest& r) { r.headers[2].second.clear(); }, 440},
        {"long header",
         [](HttpRequest& r) {
             r.headers.push_back({"x", std::string(9000, 'x')});
         },
         431},
        {"large body", [](HttpRequest& r) { r.body.resize(70'000, 'A'); }, 413},
        {"no envelope", [](HttpRequest& r) { r.body = R"({"valueOne":3})"; }, 400},
        {"cut envelope", [](HttpRequest& r) { r.body.resize(r.body.size() - 8); }, 400},
        {"no JSON", json("{"), 400},
        {"no object", json("null"), 400},
        {"wrong type", json(R"({"valueOne":"3"})"), 400},
        {"number too large", json(R"({"valueOne":4294967299})"), 400},
        {"long list", json(longList + "]}"), 400},
        {"long text", json(R"({"valueOne":3,"unknown":")" + std::string(301, 'x') + "\"}"), 400},
    };
    // Taken after the other device has logged in, so that only the spoilt requests lie between the
    // two readings.
    const std::string before = client.Document();
    for (const auto& c : cases) {
        // Made anew for each case, because a request carries its own random ID and must not look
        // like a repeat of the one before.
        HttpRequest request = client.Request(routes.updateTutorialProgress, {3, -1});
        c.spoil(request);
        const auto outcome = client.Read<backend::Nothing>(server.Handle(request));
        EXPECT_EQ(outcome.status, c.status) << c.what;
        // Only a 400 brings an error code in its body. For the other statuses Read leaves the code
        // empty.
        EXPECT_EQ(outcome.errorCode, c.status == 400 ? "Invalid" : "") << c.what;
        EXPECT_EQ(client.Document(), before) << c.what;
    }
}

// Handling the same HttpRequest object twice sends the same request ID twice, as a game does that
// got no answer. Send makes a new ID with each call and so stands for a new wish of the player.
TEST_F(ServerFrame, ARepeatedRequestGetsItsAnswerAgainAndActsOnce) {
    // Exactly one token: if the repeat were carried out again, it would fail for want of a second.
    server.WithAccount(client.userId, [](Call& call) { call.Caller().wallet.renamingTokens = 1; });
    using Answer = decltype(routes.setName)::Answer;
    const HttpRequest request = client.Request(routes.setName, {"Ada", false});
    client.Read<Answer>(server.Handle(request)).Check();
    // The stored name now differs from the first answer. An answer made anew from the account
    // would say "Changed", while the kept one still says "Ada".
    server.WithAccount(client.userId, [](Call& call) { call.Caller().identity.name = "Changed"; });

    EXPECT_EQ(client.Read<Answer>(server.Handle(request))->valueTwo, "Ada");
    // The same body under a new ID is carried out, and finds the token spent.
    EXPECT_EQ(client.Send(routes.setName, {"Ada", false}).errorCode, "NoTokensLeft");

    // Of two stacks, the request and its repeat together take one, so both answers show 1. The new
    // request after the loop takes the other and leaves 0.
    server.WithAccount(client.userId, [](Call& call) { call.Caller().timers.idleStacks = 2; });
    const HttpRequest get = client.Request(routes.collectIdleReward);
    for (int repeat = 0; repeat < 2; ++repeat) {
        const auto paid = client.Read<backend::BackendRewardResult>(server.Handle(get));
        EXPECT_EQ(paid->user->currentIdleRewardStacks, 1);
    }
    EXPECT_EQ(client.Send(routes.collectIdleReward)->user->currentIdleRewardStacks, 0);
}

TEST_F(ServerFrame, ABannedPlayerLearnsItAtTheLoginAndCanDoNothingElse) {
    // The tag has to be read before the ban, since User() throws when the server refuses it.
    const std::string tag = client.User().tag;
    server.SetBanned(tag, true);
    // The login itself still succeeds, because its answer is what tells the game about the ban.
    // Login would throw on any status but 200.
    EXPECT_EQ(client.Login().accountStatus, "BANNED");
    EXPECT_EQ(client.Send(routes.getUser).errorCode, "Banned");
    server.SetBanned(tag, false);
    EXPECT_EQ(client.User().accountStatus, "DEFAULT");
}

// A folder with a random name, so that tests running side by side do not meet. It is not created
// here: some tests want to see whether the server does it, others create it to put an old database
// inside.
struct ServerFolder : testing::Test {
    ServerFolder() { remove_all(folder); }
    ~ServerFolder() override { remove_all(folder); }

    // The raw bytes of the database file, or an empty string if there is no such file.
    std::string Database() const {
        std::ifstream file(folder / "backend.db");
        return {std::istreambuf_iterator<char>(file), {}};
    }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("quintara-" + engine::RandomHex(8));
};

TEST_F(ServerFolder, KeepsAccountsAndKeysForItsOwnerAlone) {
    // An optional lets the test restart the server: emplace destroys the old one before it builds
    // the new one, so the two do not have the folder open together. The new server stands at the
    // same address, which keeps the pointer inside the client valid.
    std::optional<Server> server(std::in_place, folder);
    TestClient client(*server);
    const std::string tag = client.Login().tag, key = server->Keys().envelope;
    server->SetAccountLevel(tag, "TESTER");
    server.emplace(folder);

    EXPECT_EQ(server->Keys().envelope, key);
    EXPECT_EQ(client.User().accountLevel, "TESTER");
    using std::filesystem::perms;
    // Looks at whatever lies in the folder while the server is running, including files that
    // SQLite may keep beside the database.
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        EXPECT_EQ(file.status().permissions(), perms::owner_read | perms::owner_write) << file;
    }
    // The server is closed first, so that the file is complete when its bytes are searched.
    server.reset();
    // The table of logins holds a hash of the device's secret, so the secret itself must not be
    // found.
    EXPECT_THAT(Database(), testing::Not(testing::HasSubstr(client.secret)));
}

// Bram's decks once had eight cards, and the whetstone (110) was none of his first spells.
TEST_F(ServerFolder, DecksOfOldAccountsGetTheNewCard) {
    // The first two decks lack 110 and get it as their fourth card, before 104 and 113. The third
    // has it already in first place, so its fourth card becomes 103 instead. All of them grow from
    // eight cards to nine, and the others keep their order.
    const std::vector<backend::BackendSpellDeck> stored{{{101, 102, 103, 104, 105, 106, 107, 108}},
                                                        {{112, 109, 101, 113, 104, 114, 106, 119}},
                                                        {{110, 102, 112, 105, 104, 107, 106, 108}}};
    std::optional<Server> server(std::in_place, folder);
    TestClient client(*server);
    client.Login();
    // Makes the account look like an old one: the hero first gets all spells of his tree, then the
    // short decks, and then loses spell 110 as if it had never been given to him.
    server->WithAccount(client.userId, [&](Call& call) {
        auto& heroes = call.Caller().heroes;
        for (const auto& slot : CharacterOf(call, heroes[0]).spellTree->spells)
            UnlockSpell(call.Caller(), heroes[0], slot);
        heroes[0].spellTree.spellDecks = stored;
        std::erase_if(heroes[0].spellTree.spellSlots,
                      [](const auto& spell) { return spell.spellSlotDefinitionId == 110; });
        // A hero who is only added has a deck but no spells. She shows that decks are completed
        // for locked heroes too.
        const player::CharacterDefinition& maren = *call.database.characterDatabase.GetCharacter(2);
        FindOrAddHero(call.Caller(), maren).spellTree.spellDecks = {{{201, 202, 211, 204, 205, 206, 207, 208}}};
    });
    // The stored decks have to be completed between this restart and the answer to the login.
    server.emplace(folder);

    auto heroes = client.Login().heroList;
    const auto deck = [&](int hero, int index) {
        return heroes[hero].spellTree.spellDecks[index].spellSlotDefinitionIds;
    };
    EXPECT_THAT(deck(0, 0), ElementsAre(101, 102, 103, 110, 104, 105, 106, 107, 108));
    EXPECT_THAT(deck(0, 1), ElementsAre(112, 109, 101, 110, 113, 104, 114, 106, 119));
    EXPECT_THAT(deck(0, 2), ElementsAre(110, 102, 112, 103, 105, 104, 107, 106, 108));
    EXPECT_THAT(deck(1, 0), ElementsAre(201, 202, 211, 210, 204, 205, 206, 207, 208));
    // The owner of the deck also gets the spell itself, since a deck must not name a card that he
    // lacks.
    EXPECT_EQ(FindSpell(heroes[0], 110)->level, 1);
    EXPECT_TRUE(heroes[1].spellTree.spellSlots.empty()) << "she is locked";
    // The server must accept the deck it has made when the game sends it back as the player's
    // choice.
    client.Send(routes.setSelectedSpells, {heroes[0].id, 0, deck(0, 0)}).Check();
}

TEST_F(ServerFolder, FindsLostKeysInTheFileForTheGames) {
    const std::string key = Server(folder).Keys().envelope;
    // Each temporary Server is gone at the end of its statement, and so is the stream, which
    // writes out the file. The next server finds both complete.
    std::ofstream(folder / "client.json") << engine::ToJson(backend::ClientConfig{.keys = Server(folder).Keys()});
    remove(folder / "keys.json");
    // With keys.json gone, the key can only come from client.json. New keys would shut out the
    // games that already have the old ones.
    EXPECT_EQ(Server(folder).Keys().envelope, key);
    // Now client.json is missing, so the key must come from a keys.json that the server before has
    // written again.
    remove(folder / "client.json");
    EXPECT_EQ(Server(folder).Keys().envelope, key) << "they are stored again";
}

// The older server that has it open would fail on the new tables.
TEST_F(ServerFolder, MigratesAnOlderDatabaseOnlyWhileNobodyElseHasItOpen) {
    create_directories(folder);
    const std::string file = folder / "backend.db";
    sqlite3* other = nullptr;
    // This connection stays open and plays the older server that is still running.
    sqlite3_open(file.c_str(), &other);
    const auto run = [&](const char* sql) { return sqlite3_exec(other, sql, nullptr, nullptr, nullptr) == SQLITE_OK; };
    // A database after the first migration only. The user_version counts the migrations that were
    // run, and the rest of them are still due.
    ASSERT_TRUE(run("PRAGMA journal_mode = WAL") && run(Store::Migrations()[0]) && run("PRAGMA user_version = 1"));
    try {
        // The braces matter: Store(file); would declare a variable named file instead of opening a
        // store.
        Store{file};
        ADD_FAILURE() << "It was migrated";
    } catch (const StoreError& error) {
        EXPECT_THAT(error.what(), testing::EndsWith("an older version of the server is running. End it first"));
    }
    // An INSERT without column names needs exactly as many values as the table has columns. That
    // it works with seven shows that the refused store has neither changed the table nor left it
    // locked.
    EXPECT_TRUE(run("INSERT INTO accounts VALUES ('a', 'A', 5, '{}', '', 0, '')"));
    sqlite3_close(other);

    // With the other connection closed, the migration may run.
    Store store(file);
    // The first store is still open here. A second one is allowed because no migration is left to
    // do.
    EXPECT_EQ(Store(file).Text("SELECT country FROM accounts"), "US") << "a second process may use it again";
}

TEST_F(ServerFolder, APlayerOfTheFirstVersionKeepsWhatHeHas) {
    create_directories(folder);
    sqlite3* old = nullptr;
    sqlite3_open((folder / "backend.db").c_str(), &old);
    const auto run = [&](const std::string& sql) {
        EXPECT_EQ(sqlite3_exec(old, sql.c_str(), nullptr, nullptr, nullptr), SQLITE_OK) << sqlite3_errmsg(old);
    };
    // The table of logins gets the hash, as the server stores it, while the client below sends the
    // secret itself.
    const std::string secret(32, 's'), device = engine::Sha256Hex(secret);
    run(Store::Migrations()[0]);
    // Eve is a copy of Ada with a higher score and a ban. json('true') is needed to store a JSON
    // boolean, since a plain 'true' would become a text. The last statement gives both accounts to
    // the same device.
    run(R"(
        INSERT INTO accounts (id, tag, score, document) VALUES ('ada', 'ADA', 2000, '{
            "id": "ada", "tag": "ADA", "identity": {"name": "Ada", "isBanned": false}, "wallet": {"softCurrency": 77},
            "heroes": [{"id": "1", "heroDefinitionId": 1, "skinDefinitionId": 10, "level": 3, "active": true}],
            "progress": {"areaId": 5000, "stageId": 5001, "stagePoints": 1302}}');
        INSERT INTO accounts (id, tag, score, document) SELECT 'eve', 'EVE', 3000,
            json_set(document, '$.id', 'eve', '$.tag', 'EVE', '$.identity.isBanned', json('true')) FROM accounts;
        INSERT INTO logins SELECT ')" +
        device + "', id, 0 FROM accounts");
    // Migration 0 has run above and the loop runs 1 to 5, which makes six. This is the number
    // written to user_version below, so the server goes on with the seventh.
    constexpr int firstVersionWithClans = 6;
    for (int step = 1; step < firstVersionWithClans; ++step) run(Store::Migrations()[step]);
    // Membership is kept twice, in the column of the account and in its document, and both have to
    // agree.
    run(R"(
        INSERT INTO clans (tag, name, region, status, required_score, document)
            VALUES ('owls', 'Night Owls', '', 0, 0, '{"tag": "owls", "name": "Night Owls"}');
        UPDATE accounts SET clan = 'owls', document = json_set(document, '$.clan', json('{"tag": "owls", "level": 3}'))
            WHERE id = 'ada';
        PRAGMA user_version = 6)");
    sqlite3_close(old);

    Server server(folder);
    // The seasons follow the months, so the date is fixed before the first request, and a later
    // step to April ends the season of March.
    server.SetTime(engine::DateTime::FromParts(2026, 3, 1));
    TestClient client(server), stranger(server);
    stranger.Login();
    const auto ranking = stranger.Send(routes.getTopPlayerList, {{"global", "", "10"}})->value;
    // Eve has more points than Ada but is banned, and the stranger is new. Only Ada may be left in
    // the list.
    ASSERT_EQ(ranking.size(), 1u);
    EXPECT_EQ(ranking[0].name, "Ada");

    server.SetTime(engine::DateTime::FromParts(2026, 4, 1));
    // From here the client is the old device: with the old secret and user ID, the login finds the
    // old account instead of making a new one.
    client.secret = secret;
    client.userId = "ada";
    const auto user = client.Login();
    EXPECT_EQ(user.accountStatus, "DEFAULT");
    EXPECT_EQ(user.scoreObject.name, "Ada");
    EXPECT_EQ(user.softCurrency, 77);
    EXPECT_EQ(user.heroList.at(0).level, 3);
    EXPECT_EQ(client.Send(routes.getClan, {"owls", 0})->memberList.at(0).level, 3);
    // Ada is first in the finished season for the same reason: Eve's 3000 points do not count.
    EXPECT_EQ(user.scoreObject.seasonResults.at(0).rank, 1);
    client.userId = "eve";
    EXPECT_EQ(client.Login().accountStatus, "BANNED");
}

// Without the check, the version before could no longer use the database.
TEST_F(ServerFolder, ReadsAndChecksItsDataBeforeItOpensTheDatabase) {
    const TestWorld world;
    // Has to be read before TestAssets is made, because the same call gives another folder
    // afterwards.
    const std::filesystem::path authored = engine::The<engine::Assets>().Folder();
    TestAssets files;
    const std::filesystem::path copied = engine::The<engine::Assets>().Folder();
    files.LinkGameFiles({"server"});
    // A copy, so that writeOffer changes no authored file.
    std::filesystem::copy(authored / "server", copied / "server");
    // The offer repeats each hour and lasts an hour, so one is running at whatever time the test
    // starts. Only the price varies: "much" is no number and must be found at the start.
    const auto writeOffer = [&](const std::string& price) {
        files.Write("server/schedule.json", R"({"type": "ScheduleDefinition", "entries": [
            {"eventId": "dear", "eventType": "SpecialOffer", "periodHours": 1, "lengthHours": 1, "parameters": {
                "rewardType": "DefinedReward", "type": "SOFT_CURRENCY", "amount": "1",
                "paymentType": "HardCurrency", "price": ")" +
                                                price + "\"}}]}");
    };
    setenv("QUINTARA_ASSETS", copied.c_str(), true);
    writeOffer("much");
    EXPECT_THROW(Server(folder, Server::EData::CheckedFirst), engine::DataError);
    // Not even the folder exists, so the bad data was found before anything was opened or
    // migrated.
    EXPECT_FALSE(exists(folder));

    writeOffer("1000");
    Server server(folder, Server::EData::CheckedFirst);
    unsetenv("QUINTARA_ASSETS");
    // With the files gone, the answer below can only come from what the constructor has read.
    remove_all(copied / "server");
    TestClient client(server);
    client.Login();
    EXPECT_EQ(client.Send(routes.getActiveEvents)->value.size(), 1u);
}

// With many players, to rank them takes so long that no call may have to do it again.
TEST_F(ServerFolder, RanksASeasonOnceEvenIfTheFirstCallIsRefusedOrOpensALink) {
    Server server(folder);
    TestClient client(server);
    client.Login();
    // A valid request of the player, turned into one that opens a link by changing its path.
    HttpRequest link = client.RawRequest(routes.getUser, "");
    link.path = backend::NetworkTypes::PATH_CHAT;
    // Each of these is the first thing the server hears in a new month: a link, a call with an
    // empty name, and a call for an account that does not exist. The season has to be stored
    // although two of them fail.
    const std::function<void()> firstCalls[] = {
        [&] { server.OpenLink(link, [] { return sdk::MakeEndedLink(sdk::ELinkState::Closed); }); },
        [&] { client.Send(routes.setName, {}); },
        [&] { EXPECT_THROW(server.WithAccount("", {}), engine::Error); },
    };
    int month = 1;
    for (const auto& call : firstCalls) {
        // The months are February, March and April. The expected ID puts a 0 before the month,
        // which fits as long as the month has one digit.
        server.SetTime(engine::DateTime::FromParts(2027, ++month, 1));
        call();
        // A second store reads the file while the server is running, so it sees only what has
        // really been stored.
        EXPECT_EQ(Store(folder / "backend.db").Text("SELECT max(id) FROM seasons"),
                  "season-2027-0" + std::to_string(month));
    }
}

TEST_F(ServerFolder, LeavesANewerDamagedOrLostDatabaseAlone) {
    const auto file = folder / "backend.db";
    // They act on the same file, one after the other. The fstream opens it without emptying it and
    // overwrites the 4096 bytes from 12288 on, while an ofstream empties it first. The last leaves
    // a file of no bytes, which SQLite itself would take for a new database.
    const std::function<void()> spoilers[] = {
        [&] { Store(file).Run("PRAGMA user_version = 1000"); },
        [&] { std::fstream(file).seekp(3 * 4096) << std::string(4096, 'x'); },
        [&] { std::ofstream(file) << std::string(5000, 'x'); },
        [&] { std::ofstream(file).flush(); },
    };
    // The server lives until the end of this statement, so the file is closed before it is spoilt.
    const std::string tag = TestClient(*std::make_unique<Server>(folder)).Login().tag;
    for (const auto& spoil : spoilers) {
        spoil();
        const std::string before = Database();
        // Braces again, to make a temporary and not a variable named folder. The message shows the
        // index of the spoiler.
        EXPECT_THROW(Server{folder}, std::runtime_error) << &spoil - spoilers;
        // Leaving out the check of the data must not leave out the check of the database.
        EXPECT_THROW(Server(folder, Server::EData::Unchecked).SetBanned(tag, true), std::runtime_error);
        // Compared inside EXPECT_TRUE, so that a failure does not print two whole databases.
        EXPECT_TRUE(Database() == before);
    }
    remove(file);
    // A lost database must be reported. An empty one in its place would look as if all players had
    // lost their accounts.
    EXPECT_THROW(Server{folder}, engine::DataError);
    EXPECT_FALSE(exists(file));
}

}
}
