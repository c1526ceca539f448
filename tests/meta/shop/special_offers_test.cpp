/*
 * Follows special offers from backend records or the server's schedule to the packages on sale,
 * the promo queue and the purchase. Apply() plays a complete answer of the backend, so an offer
 * missing from its list ends, and Shown() and Queued() read what the services have made of it.
 * Tests of the schedule instead move the clock into an entry's next round and request the events.
 * Time passes in Frames(), whose second argument is the length of a frame in seconds, and Settle()
 * follows requests before their results are read.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "backend/devices.h"
#include "backend/requests/settings_requests.h"
#include "match/spells/owned_spell.h"
#include "meta/events/event_service.h"
#include "meta/shop/offers/promo_popup_service.h"
#include "meta/shop/offers/special_offer.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/shop_signals.h"
#include "server/schedule.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using testing::IsEmpty;
using Parameters = std::vector<backend::BackendStringPair>;

struct SpecialOffers : testing::Test, Devices {
    SpecialOffers() {
        // Comes before the login, and the empty list after it clears away the special offers the
        // login may have brought.
        server->MakeEveryoneDeveloper();
        Login();
        Apply({});
    }

    // The uid is the id with "-1" behind it; the promo queue is compared by uid and the packages
    // by id. An offer runs for 60 seconds, which is why the tests let 62 pass to see it end.
    static backend::BackendEvent Record(const std::string& id, Parameters parameters) {
        return {.uid = id + "-1",
                .eventId = id,
                .eventType = "SpecialOffer",
                .leftRunningTime = 60,
                .leftFinishTime = 60,
                .hasLifetime = true,
                .customParams = std::move(parameters)};
    }
    // The reward type is in small letters here and in mixed case in other tests; both must be
    // read.
    static backend::BackendEvent Gold(const std::string& id, const std::string& priority) {
        return Record(id, {{"rewardType", "definedreward"}, {"type", "SOFT_CURRENCY"}, {"priority", priority}});
    }
    static backend::BackendEvent Advertised(const std::string& id, const std::string& priority) {
        backend::BackendEvent record = Gold(id, priority);
        // The presenter's "data" is itself JSON inside a JSON string, hence the escaped quotes.
        // Its delay of 30 seconds is what the popup test waits for.
        record.customParams.push_back(
            {"presenter",
             R"({"type": "Popup", "data": "{\"headerKey\": \"label_shop_buy\", \"minPopupDelay\": 30}"})"});
        return record;
    }
    static void Apply(const std::vector<backend::BackendEvent>& records) {
        const auto events = GetService<EventService>();
        events->UpdateEventList(events->RegisterCompleteUpdate(), records, {EEventTypes::SpecialOffer});
        // An offer whose time is up stays in the list until this call, so without it one test's
        // step could still see the offers of the step before.
        GetService<ShopPackageService>()->RemoveExpiredOffers();
    }
    void PassUntilNextRound(const server::ScheduleDefinition::Entry& entry) {
        const double now = engine::The<engine::Clock>().UtcNow().UnixSeconds(), period = entry.periodHours * 3600;
        // Makes one long frame that ends a minute into the next round. With a period of 24 hours,
        // an offset of 2 and the time at 5:00, 10800 seconds of the round have passed, so the
        // frame lasts 86400 - 10800 + 60 = 75660 seconds.
        Frames(1, period - std::fmod(now - entry.offsetHours * 3600, period) + 60);
        GetService<EventService>()->RequestEvents();
        Settle();
    }
    static std::vector<std::string> Shown() {
        std::vector<std::string> ids;
        for (const auto& package : GetService<ShopPackageService>()->GetDynamicPackages()) {
            ids.push_back(package->identity.id);
        }
        return ids;
    }
    static std::vector<std::string> Queued() {
        std::vector<std::string> ids;
        for (const auto& promo : GetService<PromoPopupService>()->GetPromos()) ids.push_back(promo.eventUid);
        return ids;
    }
};

TEST_F(SpecialOffers, AreSoldInTheirOrderWhileTheyRun) {
    Apply({Gold("low", "1"), Gold("high", "9")});
    EXPECT_THAT(Shown(), ElementsAre("high", "low"));
    // Priorities compare as numbers: as text, "10" would come before "9" and the order would stay
    // as it was.
    Apply({Gold("low", "10"), Gold("high", "9")});
    EXPECT_THAT(Shown(), ElementsAre("low", "high"));
    Apply({Gold("high", "9")});
    EXPECT_THAT(Shown(), ElementsAre("high"));
    Frames(62, 1);
    EXPECT_THAT(Shown(), ElementsAre("high")) << "as sold out, until the shop is opened";
    GetService<ShopPackageService>()->RemoveExpiredOffers();
    EXPECT_THAT(Shown(), IsEmpty());
}

TEST_F(SpecialOffers, TellHowManyAreLeftAfterAPurchaseOnAnotherDevice) {
    // The same offer arrives twice with a smaller count, so the package that already exists has to
    // take over the new value.
    for (const char* left : {"3", "2"}) {
        backend::BackendEvent record = Gold("gold", "1");
        record.customParams.push_back({"maxPurchases", left});
        Apply({record});
    }
    EXPECT_EQ(GetService<ShopPackageService>()->GetDynamicPackages().at(0)->state.purchaseCount.Value(), 2);
}

TEST_F(SpecialOffers, OfASpellAreToldOnItsPageUntilTheyEnd) {
    const player::Hero& hero = *player::LocalUser().heroStorage.ActiveHero();
    const auto isSold = [](const std::shared_ptr<match::SpellVO>& spell) {
        return GetService<ShopContentService>()->IsSpellPurchaseable(*spell);
    };
    const auto& spells = hero.SpellTree().SpellList();
    // Starts from a spell that is not on sale, so that the offer alone can make it so.
    const auto spell = *std::ranges::find_if_not(spells, isSold);
    Apply({Record("points", {{"rewardType", "DefinedReward"},
                             {"type", "SPELL_POINTS"},
                             {"hero", std::to_string(hero.Definition().Id())},
                             {"spell", std::to_string(spell->SpellDefinition()->Id())}})});
    EXPECT_TRUE(isSold(spell));
    std::vector<bool> told;
    // Asks during the signal, because that is when a page would refresh. At least one update must
    // come after the offer's end and already find the spell no longer sold.
    GetSignal<UpdateShopPackagesSignal>().AddListener([&] { told.push_back(isSold(spell)); });
    Frames(62, 1);
    EXPECT_THAT(told, testing::Contains(false));
}

TEST_F(SpecialOffers, AreReadFromTheirParametersOrLeftOut) {
    // A number has to be the whole value, so "5 keys" is refused, as are an empty place in a list
    // and a negative emote id. A broken color does no such harm: the pass is still offered.
    const struct {
        Parameters parameters;
        bool isRead;
    } cases[] = {
        {{{"rewardType", "DefinitionReward"}, {"definitionId", "-7"}}, false},
        {{{"rewardType", "DefinedReward"}, {"type", "HERO_KEYS"}, {"amount", "5"}}, true},
        {{{"rewardType", "DefinedReward"}, {"type", "HERO_KEYS"}, {"amount", "5 keys"}}, false},
        {{{"rewardType", "DefinedReward"}, {"type", "EMOTE"}, {"emote", "-1"}}, false},
        {{{"rewardType", "DefinedReward"}, {"type", "EVENT_PASS"}, {"primaryColor", "\"blue"}}, true},
        {{{"rewardType", "DefinedReward"}, {"type", "MAP_REWARD"}}, false},
        {{{"rewardType", "2"}, {"type", "giant"}, {"hasUnlock", "True"}, {"minPoints", "3,5,8,0"}}, true},
        {{{"rewardType", "2"}, {"minPoints", "3,,8"}}, false},
        {{}, false},
    };
    for (const auto& each : cases) {
        Apply({Record("offer", each.parameters)});
        // The message is the index of the case. The empty list after it removes the offer, as the
        // next case uses the same id.
        EXPECT_EQ(!Shown().empty(), each.isRead) << &each - cases;
        Apply({});
    }
}

TEST_F(SpecialOffers, OfTheScheduleAreAllReadAndOneIsBoughtOnce) {
    for (const char* cheat : {"unlockEndgame", "unlockHeroes"}) {
        Await(backend::CheatBackendRequest::SendRequest<backend::BackendRewardResult>(cheat, {}));
    }
    for (const auto& entry : server::Schedule().entries) {
        if (entry.eventType != "SpecialOffer") continue;
        // Entries have their own periods and offsets, so the clock is moved forward for each one.
        PassUntilNextRound(entry);
        EXPECT_TRUE(GetService<EventService>()->GetEventByEventId(entry.eventId)) << entry.eventId;
        if (entry.eventId != "hero_keys") continue;
        for (auto& hero : player::LocalUser().heroStorage.GetHeroes()) hero->keys = 0;
        // Keeps a copy of the list, so the iterator and the package remain valid after the
        // purchase has taken the offer off sale.
        const auto package = GetService<ShopPackageService>()->GetDynamicPackages();
        const auto keys = std::ranges::find(package, "hero_keys", [](const auto& one) { return one->identity.id; });
        ASSERT_NE(keys, package.end());
        GetSignal<BuyShopPackageSignal>().Dispatch({*keys});
        Settle();
        EXPECT_EQ((*keys)->state.GetState(), EPackageState::OutOfStock);
        EXPECT_FALSE(GetService<EventService>()->GetEventByEventId("hero_keys"));
    }
}

TEST_F(SpecialOffers, ThatTheServerHasChangedAreRefusedAndShownAnew) {
    Await(backend::CheatBackendRequest::SendRequest<backend::BackendRewardResult>("getHardCurrency", {}));
    const std::string id = "gold_rush";
    PassUntilNextRound(*std::ranges::find(server::Schedule().entries, id, &server::ScheduleDefinition::Entry::eventId));
    // Looks the package up each time, since a refused purchase is followed by a new version of the
    // offer with the current price.
    const auto find = [&] {
        const auto event = GetService<EventService>()->GetEventByEventId(id);
        return std::dynamic_pointer_cast<SpecialOfferEvent>(event->data)->package;
    };
    const auto buy = [&] {  // returns the paid gems
        const int before = player::LocalUser().hardCurrency.Amount();
        GetSignal<BuyShopPackageSignal>().Dispatch({find()});
        Settle();
        return before - player::LocalUser().hardCurrency.Amount();
    };
    EXPECT_EQ(buy(), 90);
    // Changes the price on the server while the client still shows 90. The next purchase is
    // refused without payment, the one after it pays the 180 that has been fetched meanwhile.
    server->WithAccount(player::LocalUser().playerId.id, [&](server::Call&) {
        const_cast<server::ScheduleDefinition::Entry*>(server::FindEntry(id))->parameters["price"] = "180";
    });
    EXPECT_EQ(buy(), 0);
    EXPECT_THAT(Current().popups, ElementsAre("BuyShopPackageCommand-TimeOut"));
    EXPECT_EQ(buy(), 180);
    // The client's price is now the one that is off. The server compares it with its own 180 and
    // again takes nothing.
    find()->cost.amount = 90;  // as if it came from the game's own definitions
    EXPECT_EQ(buy(), 0);
}

TEST_F(SpecialOffers, PopUpAgainOnlyAfterTheirDelay) {
    // The offer without a presenter is sold but not queued, and the others line up by priority.
    Apply({Advertised("low", "1"), Gold("quiet", "5"), Advertised("high", "9")});
    EXPECT_THAT(Queued(), ElementsAre("high-1", "low-1"));
    const auto service = GetService<PromoPopupService>();
    // A copy, because the queue it comes from is emptied in the next line.
    const PromoContext promo = service->GetPromos().front();
    service->RemovePromos();  // as the dialog does when it closes
    EXPECT_FALSE(service->AddPromo(promo));
    // 31 seconds are just more than the delay of 30. Only the promo that is added again returns,
    // so "low-1" stays out of the queue.
    Frames(31, 1);
    EXPECT_TRUE(service->AddPromo(promo));
    EXPECT_THAT(Queued(), ElementsAre("high-1"));
}

}
}
