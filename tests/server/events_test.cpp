#include "server/player_fixture.h"
#include "server/settings.h"

namespace quintara::server {
namespace {

struct Offers : PlayerFixture {
    std::vector<backend::BackendEvent> Running() {
        return client.Send(routes.getActiveEvents, {{"SpecialOffer"}})->value;
    }
    bool IsRunning(const std::string& eventId) {
        return std::ranges::count(Running(), eventId, &backend::BackendEvent::eventId) > 0;
    }
    void PassUntil(const std::string& eventId, bool isRunning) {
        for (int hours = 0; IsRunning(eventId) != isRunning; ++hours) {
            ASSERT_LT(hours, 24 * 30) << eventId;
            Pass(3600);
        }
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
    for (int round = 0; round < 2; ++round) {
        PassUntil(id, true);
        SetWallet(1000);
        for (int purchase = 1; purchase <= 3; ++purchase) {
            const auto request = client.Request(routes.buyPromotion, {id});
            for (int repeat = 0; repeat < 2; ++repeat) {  // the first answer was lost
                const auto result = client.Read<backend::BackendRewardResult>(server.Handle(request));
                EXPECT_EQ(result->user->softCurrency, 1000 + 1000 * purchase);
                EXPECT_EQ(result->user->hardCurrency, 1000 - 110 * purchase);
            }
            Pass(120);  // the same request sooner is taken for a repeat
        }
        EXPECT_FALSE(IsRunning(id));
        EXPECT_EQ(client.Send(routes.buyPromotion, {id}).errorCode, "TimedOut");
        Pass(24 * 3600);
    }
    PassUntil(id, true);
    SetWallet(109);
    ExpectRefused(routes.buyPromotion, {{id}, {"nothing"}, {""}});
}

TEST_F(Offers, OfEveryKindComeBackForEverAndPay) {
    Cheat("nextArea");
    Pass(365.0 * 24 * 3600);
    client.Login();
    std::vector<ScheduleDefinition::Entry> entries;
    Edit([&](Call&, Account&) { entries = Schedule().entries; });
    for (const auto& entry : entries) {
        if (entry.eventType != "SpecialOffer") continue;
        PassUntil(entry.eventId, true);
        SetWallet(1000);
        const auto bought = client.Send(routes.buyPromotion, {entry.eventId});
        const bool isForMoney = entry.eventId == "gem_crate";  // which only the store can sell
        EXPECT_EQ(bought.errorCode, isForMoney ? "Invalid" : "") << entry.eventId;
        Pass(120);
    }
    EXPECT_FALSE(IsRunning("hero_emote")) << "the player owns it";
}

}
}
