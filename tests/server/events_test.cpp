/*
 * Checks the offers that a schedule starts and ends: when a round is announced and runs, what a
 * purchase costs and pays, and which entries are faulty. The fixture lists the running offers as
 * the client gets them, moves the clock until one begins or ends, and sets the wallet so that sums
 * can be checked exactly. Several tests change the schedule inside Edit and then read the effect
 * through requests or through the server's own check. The times of a round are also tested alone,
 * without a server.
 */
#include "meta/events/string_pair_storage.h"
#include "player/area_definitions.h"
#include "server/offers.h"
#include "server/player_fixture.h"
#include "server/schedule.h"

namespace quintara::server {
namespace {

struct Offers : PlayerFixture {
    std::vector<backend::BackendEvent> Running() {
        return client.Send(routes.getActiveEvents, {{"SpecialOffer"}})->value;
    }
    bool IsRunning(const std::string& eventId) {
        return std::ranges::count(Running(), eventId, &backend::BackendEvent::eventId) > 0;
    }
    // Moves in steps of an hour, so it can stop up to an hour after the change. A year without the
    // change fails the test, but the assertion only leaves this function and the caller goes on.
    void PassUntil(const std::string& eventId, bool isRunning) {
        for (int hours = 0; IsRunning(eventId) != isRunning; ++hours) {
            ASSERT_LT(hours, 24 * 366) << eventId;
            Pass(3600);
        }
    }
    // Call it only while the offer runs. The event is returned by value because the list ends with
    // this function.
    backend::BackendEvent Find(const std::string& eventId) {
        const auto running = Running();
        return *std::ranges::find(running, eventId, &backend::BackendEvent::eventId);
    }
    void SetWallet(int amount) {
        Edit([&](Call&, Account& account) { account.wallet.softCurrency = account.wallet.hardCurrency = amount; });
    }
};

TEST_F(Offers, EachRoundSellsItsOfferAtItsPriceAndNotTooOften) {
    const std::string id = "gold_rush";
    PassUntil(id, false);
    SetWallet(1000);
    EXPECT_EQ(client.Send(routes.buyPromotion, {id}).errorCode, "TimedOut");
    std::string shown;
    for (int round = 0; round < 2; ++round) {
        PassUntil(id, true);
        if (shown.empty()) shown = Find(id).uid;  // the purchase of an equal offer may arrive in the next round
        SetWallet(1000);
        for (int purchase = 1; purchase <= 3; ++purchase) {
            // Built once and handled twice. The repeat must get the same answer without being
            // charged: after the first purchase both answers show 1,800 gold and 910 gems.
            const auto request = client.Request(routes.buyPromotion, {id, shown});
            for (int repeat = 0; repeat < 2; ++repeat) {  // the first answer was lost
                const auto result = client.Read<backend::BackendRewardResult>(server.Handle(request));
                EXPECT_EQ(result->user->softCurrency, 1000 + 800 * purchase);
                EXPECT_EQ(result->user->hardCurrency, 1000 - 90 * purchase);
            }
            Pass(120);  // the same request sooner is taken for a repeat
        }
        // The third purchase was the last that the round allows, so the offer is no longer listed.
        EXPECT_FALSE(IsRunning(id));
        EXPECT_EQ(client.Send(routes.buyPromotion, {id}).errorCode, "TimedOut");
        Pass(24 * 3600);
    }
    PassUntil(id, true);
    // One gem less than the price of 90.
    SetWallet(89);
    ExpectRefused(routes.buyPromotion, {{id}, {"nothing"}, {""}});
}

TEST(Schedule, AnnouncesEachRoundInTimeAlsoTheFirst) {
    const ScheduleDefinition::Entry cup{
        .eventId = "cup", .periodHours = 168, .offsetHours = 100, .lengthHours = 24, .announcedHours = 12};
    // The first round starts at hour 100, is announced 12 hours earlier at 88 and ends at 100 + 24
    // = 124, an hour that no longer belongs to it. The second starts at 268 and is announced at
    // 256.
    const std::pair<int, const char*> cases[] = {{0, ""},        {87, ""},  {88, "cup-0"},
                                                 {123, "cup-0"}, {124, ""}, {256, "cup-1"}};
    for (const auto& [hour, uid] : cases) {
        const auto round = FindRound(cup, hour * 3600);
        EXPECT_EQ(round ? round->uid : "", uid) << hour;
    }
}

TEST_F(Offers, GrowWithTheAreaButCannotBeBoughtMoreOften) {
    Edit([](Call&, Account&) {
        auto& offer = const_cast<ScheduleDefinition::Entry&>(*FindEntry("gold_rush"));
        offer.parameters.erase("maxPurchases");
        // A parameter that depends on the area has a list of values, which takes its length from
        // the amounts here. The limit is 3 in each of them.
        offer.areaParameters["maxPurchases"].assign(offer.areaParameters["amount"].size(), "3");
    });
    PassUntil("gold_rush", true);
    SetWallet(1000);
    client.Send(routes.buyPromotion, {"gold_rush"}).Check();
    const backend::BackendEvent before = Find("gold_rush");
    Cheat("unlockEndgame");
    const backend::BackendEvent after = Find("gold_rush");
    EXPECT_NE(before.uid, after.uid) << "the game changes nothing of an offer that it knows";
    const meta::StringPairStorage parameters(after.customParams);
    // The purchase made before the area changed still counts, so two of three are left. The amount
    // is that of the new area.
    EXPECT_EQ(parameters.Get("maxPurchases", 0), 2);
    EXPECT_EQ(client.Send(routes.buyPromotion, {"gold_rush"})->softCurrency, parameters.Get("amount", 0));
    EXPECT_EQ(parameters.Get("amount", 0), 3400);
}

// The owner of the server restarts it with another schedule while games run.
TEST_F(Offers, AreOnlySoldAsTheGameShowsThem) {
    const std::string id = "gold_rush";
    PassUntil(id, true);
    SetWallet(1000);
    const auto set = [&](const char* parameter, const char* value) {
        Edit([&](Call&, Account&) {
            const_cast<ScheduleDefinition::Entry*>(FindEntry(id))->parameters[parameter] = value;
        });
    };
    // The player starts with 1,000 of each and gets 800 gold every time. The gems go from 1,000 to
    // 820, 800 and 780, because the third case leaves the price at 20.
    const struct {
        const char *parameter, *value;
        bool isOtherOffer;
        int gold, gems;  // after the purchase
    } cases[] = {
        {"price", "180", true, 1800, 820},
        {"price", "20", true, 2600, 800},
        {"extra", "label_shop_buy", false, 3400, 780},
    };
    const std::string inTheGame = "80 HardCurrency";  // as its own definitions say
    // The price that the game shows is not the server's, so the purchase is refused even with the
    // right uid.
    ExpectRefused(routes.buyPromotion, {{id, Find(id).uid, inTheGame}});
    for (const auto& c : cases) {
        const std::string shown = Find(id).uid;
        set(c.parameter, c.value);
        // A new price makes another offer with its own uid, and a request with the old one is
        // refused. The extra label changes nothing about the sale and keeps the uid.
        EXPECT_EQ(Find(id).uid != shown, c.isOtherOffer) << c.value;
        if (c.isOtherOffer) ExpectRefused(routes.buyPromotion, {{id, shown}});
        const auto bought = client.Send(routes.buyPromotion, {id, Find(id).uid})->user;
        EXPECT_EQ(bought->softCurrency, c.gold);
        EXPECT_EQ(bought->hardCurrency, c.gems);
    }
    set("price", "10");
    EXPECT_FALSE(IsRunning(id)) << "three purchases are allowed, whatever they cost";
}

// In the first area, the best regular package gives 7.5 gold for a gem. An offer must not be worse.
TEST_F(Offers, ThatAreNoBargainsAreFoundByTheCheck) {
    // At 7.5 gold for a gem, 100 gems are worth 750 gold and 101 are worth 757.5, so the second
    // offer is worse than the package. Whoever got 60 gems for 449 gold could turn them into 60 *
    // 7.5 = 450 and gain. For credits the limit lies between 187 and 188 for 100 gems.
    const struct {
        const char* json;
        const char* fault;
    } cases[] = {
        {R"({"type": "SOFT_CURRENCY", "amount": "750", "paymentType": "HardCurrency", "price": "100"})", ""},
        {R"({"type": "SOFT_CURRENCY", "amount": "750", "paymentType": "HardCurrency", "price": "101"})", "no bargain"},
        {R"({"type": "UNLOCK_TOKENS", "amount": "3", "paymentType": "HardCurrency", "price": "120"})", "no bargain"},
        {R"({"type": "HARD_CURRENCY", "amount": "60", "paymentType": "SoftCurrency", "price": "450"})", ""},
        {R"({"type": "HARD_CURRENCY", "amount": "60", "paymentType": "SoftCurrency", "price": "449"})", "with a gain"},
        {R"({"type": "CREDITS", "amount": "187", "paymentType": "HardCurrency", "price": "100"})", ""},
        {R"({"type": "CREDITS", "amount": "188", "paymentType": "HardCurrency", "price": "100"})", "more gold"},
        {R"({"type": "EMOTE", "emote": "6", "paymentType": "HardCurrency", "price": "60"})", "a chest of the map"},
    };
    for (const auto& [json, fault] : cases) {
        ScheduleDefinition::Entry offer{.eventId = "offer", .eventType = "SpecialOffer"};
        engine::FromJson(offer.parameters, json);
        offer.parameters["rewardType"] = "DefinedReward";
        std::vector<std::string> faults;
        Edit([&](Call&, Account&) { faults = CheckOffers(*database, *database->firstArea, {offer}); });
        // An empty fault means that the offer must pass; otherwise exactly one fault is expected.
        EXPECT_EQ(faults.size(), *fault ? 1u : 0u) << json;
        for (const std::string& found : faults) EXPECT_THAT(found, testing::HasSubstr(fault));
    }
}

TEST_F(Offers, ThatCouldNotBeSoldAsTheyAreDescribedAreFoundByTheCheck) {
    // The data is itself JSON inside a JSON string, hence the escaped quotes.
    const std::string popup = R"({"type": "Popup", "data": "{\"headerKey\": \"label_promo_gems\"}"})";
    const struct {
        // Changes to the valid offer that is built below. An empty value takes the parameter away:
        // an offer without both paymentType and price passes, while a price without its
        // paymentType is a fault.
        std::map<std::string, std::string> changes;
        const char* fault;
    } cases[] = {
        {{}, ""},
        {{{"placement", "Coin1"}, {"category", "softcurrency"}, {"presenter", popup}}, ""},
        {{{"paymentType", ""}, {"price", ""}}, ""},
        {{{"rewardType", "DefinedSpellbookReward"},
          {"definitionId", "2421"},
          {"type", "Special"},
          {"theme", "event"},
          {"mana", "1"},
          {"hasUnlock", "true"},
          {"softCurrency", "5"},
          {"minPoints", "3,0"},
          {"maxPoints", "5,0"}},
         ""},
        {{{"paymentType", ""}, {"paymentTyp", "HardCurrency"}}, "There is no parameter 'paymentTyp'"},
        {{{"cooldown", "60"}}, "There is no parameter 'cooldown'"},
        {{{"maxPurchases", "two"}}, "maxPurchases cannot be \"two\""},
        {{{"placement", "Top"}}, "placement cannot be \"Top\""},
        {{{"category", "Gold"}}, "category cannot be \"Gold\""},
        {{{"secondaryColor", "blue"}}, "secondaryColor"},
        {{{"presenter", "Popup"}}, "presenter"},
        {{{"presenter", R"({"type": "Popup", "data": "label_promo_gems"})"}}, "data of the presenter"},
        {{{"presenter", R"({"type": "Popup", "data": "{\"header\": \"label_promo_gems\"}"})"}}, "headerKey"},
        {{{"rewardType", ""}}, "needs a rewardType"},
        {{{"rewardType", "DefinitionReward"}, {"definitionId", "9101"}, {"type", ""}}, "the price of its package"},
        {{{"paymentType", ""}}, "needs a price and the paymentType"},
        {{{"price", "-5"}}, "needs a price and the paymentType"},
        {{{"type", "STAGE_POINTS"}}, "cannot sell the type STAGE_POINTS"},
        {{{"amount", ""}}, "needs its amount"},
        {{{"type", "EMOTE"}, {"emote", "-1"}}, "its emote '-1' does not exist"},
    };
    Edit([&](Call&, Account&) {
        auto& entries = const_cast<ScheduleDefinition&>(Schedule()).entries;
        for (const auto& [changes, fault] : cases) {
            ScheduleDefinition::Entry offer{
                .eventId = "offer", .eventType = "SpecialOffer", .periodHours = 2, .lengthHours = 1};
            offer.parameters = {{"rewardType", "DefinedReward"},
                                {"type", "SOFT_CURRENCY"},
                                {"amount", "750"},
                                {"price", "90"},
                                {"paymentType", "HardCurrency"}};
            for (const auto& [name, value] : changes) offer.parameters[name] = value;
            std::erase_if(offer.parameters, [](const auto& parameter) { return parameter.second.empty(); });
            entries = {offer};
            const auto faults = CheckServerData();
            // One fault is expected even where two would fit. The misspelt paymentTyp also leaves
            // the offer without a paymentType, but the check names just the unknown parameter.
            EXPECT_EQ(faults.size(), *fault ? 1u : 0u) << engine::ToJson(offer.parameters);
            for (const std::string& found : faults) {
                EXPECT_THAT(found, testing::StartsWith("server/schedule: offer in areas/"));
                EXPECT_THAT(found, testing::HasSubstr(fault));
            }
        }
        // The list copies the entry twice before it replaces what the vector holds, so it may be
        // read from the same vector.
        entries = {entries[0], entries[0]};
        EXPECT_THAT(CheckServerData(), testing::Contains("server/schedule: offer is the eventId of two entries"));
    });
}

TEST_F(Offers, EndWhenThePlayerHasNoMoreUseForThem) {
    Cheat("unlockHeroes");
    const std::pair<const char*, const char*> cases[] = {{"silk_market", "unlockAllSkins"},
                                                         {"seal_trade", "unlockSpells"}};
    for (const auto& [offer, cheat] : cases) {
        PassUntil(offer, true);
        // Enough to pay with, so the refusal comes from the end of the offer and not from an empty
        // wallet.
        SetWallet(1000);
        Cheat(cheat);
        EXPECT_FALSE(IsRunning(offer));
        EXPECT_EQ(client.Send(routes.buyPromotion, {offer}).errorCode, "TimedOut");
    }
}

TEST_F(Offers, OfEveryKindComeBackForEverAndPay) {
    Cheat("unlockEndgame");
    Cheat("unlockHeroes");
    // The offers have to come back even after a year; PassUntil then gives each of them another
    // year to appear.
    Pass(365.0 * 24 * 3600);
    client.Login();
    std::vector<ScheduleDefinition::Entry> entries;
    // Copied, because the loop below sends requests and moves the clock outside Edit.
    Edit([&](Call&, Account&) { entries = Schedule().entries; });
    for (const auto& entry : entries) {
        if (entry.eventType != "SpecialOffer") continue;
        PassUntil(entry.eventId, true);
        SetWallet(100000);
        const auto bought = client.Send(routes.buyPromotion, {entry.eventId});
        // The sale is read with the parameters of the last area, where the cheat has put the
        // player.
        const Sale sale = ReadSale(*database, ParametersIn(database->Endgame(), entry));
        const bool isForMoney = sale.cost.paymentType == player::EShopPaymentType::IAP;  // only the store can sell it
        EXPECT_EQ(bought.errorCode, isForMoney ? "Invalid" : "") << entry.eventId;
        Pass(120);
    }
    EXPECT_FALSE(IsRunning("hero_emote")) << "the player owns it";
}

}
}
