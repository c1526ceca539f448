/*
 * Tests that game events become tracking records and that these reach the analytics files without
 * secrets. The first test runs a table: each row sends a signal or changes a value of the user,
 * and the records the service hands to its registered trackers are compared as text. The second
 * starts from a match of two players, sends clan and purchase signals, and then reads what the
 * analytics, crash report and attribution files contain. Signals and services come from a global
 * context, so a login or a current device has to come first.
 */
#include "tracking/tracking_service.h"

#include "backend/exceptions.h"
#include "match/spells/owned_spell.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/progression/quests/quest_signals.h"
#include "meta/shop/ads/ad_signals.h"
#include "meta/shop/ads/rewarded_video.h"
#include "meta/shop/packages/shop_packages.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"
#include "platform/firebase_controller.h"
#include "player/map_slots.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/clan.h"
#include "player/shared/reward.h"
#include "pvp/match/two_players.h"
#include "sdk/files.h"
#include "sdk/product_analytics.h"
#include "social/clans/clan_signals.h"
#include "tracking/attribution.h"

namespace quintara::tracking {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;
using testing::HasSubstr;
using testing::Not;

// Turns a record into one line: its name, then attributes, metrics and object attributes, in that
// order, the last in brackets. The expected texts depend on this order, so changing it here breaks
// them.
std::string Text(const TrackingData& record) {
    std::string text = record.TrackingName();
    const auto add = [&](const std::string& key, const std::string& value) { text += " " + key + "=" + value; };
    for (const auto& [key, value] : record.Attributes()) add(key, value);
    for (const auto& [key, value] : record.Metrics()) add(key, engine::Format("{0}", value));
    for (const auto& [key, value] : record.ObjectAttributes()) add(key, "[" + ToText(value) + "]");
    return text;
}

std::string Lines(const char* file) { return The<sdk::Files>().Read(file).value_or(""); }

// Takes the first in-app product of the database, so that list must not be empty. The failed
// purchase below expects quintara.area.harbour, which ties that row to the list's order.
meta::SharedPackage AnythingForMoney() {
    const auto package = std::make_shared<meta::ShopPackage>(meta::ShopPackageId(), player::ShopPackageCost(),
                                                             player::ShopPackageDescription(), nullptr, "package");
    package->product = player::Database().GetInAppPurchases().front();
    return package;
}

// The match has a test of its own below.
TEST(Tracking, RecordsTellWhatHappensInEachPartOfTheGame) {
    Devices devices;
    player::User& user = devices.Login();
    const auto service = GetService<TrackingService>();

    // The clan's tag is recorded as clan_id and its score as clan_vp, so tag, score and member
    // count have values the row can tell apart.
    const auto clan = std::make_shared<player::Clan>();
    clan->name = "Owls";
    clan->tag = "OWL";
    clan->score = 120;
    clan->memberStorage.memberCount = 3;

    player::Hero& hero = user.ActiveHero();
    // The 7 keys already include the 3 of the reward, as the signal stands for keys already
    // collected. The record therefore gives the start as 7 - 3 = 4 and the closing balance as 7.
    hero.keys = 7;
    const auto keys = std::make_shared<player::HeroKeysReward>();
    keys->hero = &hero;
    keys->amount = 3;
    const auto reward = std::make_shared<player::Reward>();
    reward->rewards = {keys};
    const std::string heroId = std::to_string(hero.Definition().Id());

    const player::MapReward quest{.rewardDefinition = player::Database().GetRewardDefinition(1101),
                                  .areaDefinition = player::Database().GetAreaDefinition(550),
                                  .assignedHeroes = {&hero},
                                  .timeLeft = 60};

    // The rows run in order on the same user, so a change made by one is still there for the next.
    // Several records in a row must come in the order listed. An empty list means silence: setting
    // hardCurrency to the amount it already has is no event.
    const struct {
        std::function<void()> happens;
        std::vector<std::string> records;
    } cases[] = {
        {[] { GetSignal<player::PlayerNameUpdatedSignal>().Dispatch(true, "Mara", "Nadia"); },
         {"changed_name old_name=Mara new_name=Nadia"}},
        {[&] { GetSignal<social::ClanLeftSignal>().Dispatch(clan); },
         {"clan_interaction clan_name=Owls clan_id=OWL action=leave total_member_count=3 clan_vp=120"}},
        {[] {
             GetSignal<meta::AdOfferedSignal>().Dispatch(meta::AdPlacementId::quest_boost, meta::AdViewAction::offered);
         },
         {"ad_view action=offered location=quest_boost"}},
        {[&] { GetSignal<meta::HeroKeysCollectedSignal>().Dispatch("shop", reward); },
         {"CollectedHeroKeys Keys=3", "keys_earned location=shop keys_earned=3 hero_key_balance_start=[" + heroId +
                                          "_4] hero_keys_received=[" + heroId + "_3] hero_keys_closing_balance=[" +
                                          heroId + "_7]"}},
        {[] { GetSignal<meta::AchievementCollectedSignal>().Dispatch(player::EPlayerStatTypes::MatchWon, 5); },
         {"currency_earned source_id=MatchWon source_category =achievement gems_earned=5",
          "achievements action=Claimed achievement_id=MatchWon"}},
        {[&] { GetSignal<meta::QuestStartedSignal>().Dispatch(quest, false); },
         {"QuestStarted quest_id=1101",
          "quests action=started quest_id=1101 quest_location_area=550 player_current_area=550 main_hero=" + heroId +
              " quest_length=60 quest_time=60 gems_spent=0 quest_bonus=0 additional_quest=[False] support_heroes=[]"}},
        {[&] { GetSignal<meta::QuestSpeededUpSignal>().Dispatch(quest, 7, 60); },
         {"purchase_item item_id=1101 item_category=quest_time_skip location=quest_dialog quantity=60 gems_spent=7",
          "quests action=finished quest_id=1101 quest_location_area=550 player_current_area=550 main_hero=" + heroId +
              " quest_length=60 quest_time=60 gems_spent=7 quest_bonus=0 additional_quest=[False] support_heroes=[]"}},
        {[&] { user.softCurrency.Add(100); }, {"SoftCurrency SoftCurrency=100"}},
        {[&] { user.hardCurrency.SetAmount(user.hardCurrency.Amount()); }, {}},
        {[&] { user.stageDefinitionId.SetValue(564); },
         {"StageFinish Stage=label_stage_harbour_1 StageId=563",
          "StageStart Stage=label_stage_harbour_2 StageId=564 StageAreaIndex=2 AreaIndex=1",
          "user_progress new_stage=564"}},
        {[&] {
             match::SpellVO* const spell = hero.ActiveDeck().GetActiveSpell(0);
             // The signal carries the spell but no level, so the level is raised first;
             // new_item_level=3 is read from the spell.
             spell->SetLevel(3);
             GetSignal<match::SpellUpgradedSignal>().Dispatch({.spell = spell, .hero = &hero});
         },
         {"purchase_item item_id=101 item_category=spell_upgrade location=spelltree_dialog hero_id=" + heroId +
          " new_item_level=3 quantity=1 gold_spent=80 spellpoints_spent=4"}},
        {[&] { GetSignal<player::HeroLeveledUpSignal>().Dispatch(hero, 1, 2); },
         {"user_progress item_id=" + heroId + " new_item_level=2"}},
        {[&] {
             user.winCountRewardTimePassed.SetValue(0);
             // The available record says value=5, so it comes as the wins reach 5. At 6 the reward
             // is still available and adds no record, and going back to 0 ends with not_available.
             for (const int wins : {4, 5, 6, 0}) user.winCountRewardVictoryCount.SetValue(wins);
         },
         {"daily_summoning action=not_available", "daily_summoning action=available value=5",
          "daily_summoning action=not_available"}},
        {[] { GetSignal<meta::OpenedShopSignal>().Dispatch(); },
         {"open_shop shop_gold_1=1401 shop_gold_2=1402 shop_gold_3=1403 shop_spellbook_1=1411 shop_spellbook_2=1412 "
          "shop_spellbook_3=1413 shop_runes_1=9011 shop_runes_2=9012 shop_runes_3=9013 promo_1=quintara.area.harbour "
          "shop_gems_1=quintara.gems.1 shop_gems_2=quintara.gems.2 shop_gems_3=quintara.gems.3 "
          "shop_gems_4=quintara.gems.4 shop_gems_5=quintara.gems.5 shop_gems_6=quintara.gems.6 "
          "free_items=[claimed_1001, claimed_1002, 1216, 1213]"}},
        {[&] {
             backend::BackendException failure("");
             failure.isAddressUnknown = true;
             // The store and transaction number go into the record, the receipt does not.
             GetSignal<meta::IAPFailedSignal>().Dispatch(failure, {"GooglePlay", "T-1", "receipt"}, AnythingForMoney());
         },
         {"shop_purchase item_id=quintara.area.harbour action=server_request_failed TransactionId=T-1 "
          "Store=GooglePlay error=#263"}},
        {[&] {
             // A copy, so that the gold added below stays out of the shared reward, which a later
             // row still sends.
             const auto mixed = std::make_shared<player::Reward>(*reward);
             // Two gold items of 50 and 25 must appear as one soft_currency entry with the sum of
             // 75, next to the 3 keys.
             for (const int gold : {50, 25}) {
                 const auto item = std::make_shared<player::SimpleValueReward>();
                 item->rewardType = player::ERewardType::SOFT_CURRENCY;
                 item->value = gold;
                 mixed->rewards.push_back(item);
             }
             GetSignal<meta::AdFinishedSignal>().Dispatch(meta::AdPlacementId::shop, meta::AdViewAction::finished,
                                                          mixed);
         },
         {"ad_view action=finished location=shop reward_type_combination=hero_keys+soft_currency "
          "reward_quantity_hero_keys=3 reward_quantity_soft_currency=75"}},
        {[&] {
             GetSignal<meta::MapSlotRewardCollectedSignal>().Dispatch(
                 {std::make_shared<player::MapReward>(quest), reward, 4, true});
         },
         {"QuestRewardCollected quest_id=1101 HardCurrency=4",
          "currency_earned source_id=1101 source_category =quest"}},
    };

    std::vector<std::string> records;
    std::set<std::string> names;
    // The first word of each expected record is its name, as ad_view in "ad_view action=offered".
    // The set keeps names single, since registering the writing tracker twice would write such a
    // record twice.
    for (const auto& c : cases) {
        for (const std::string& record : c.records) names.insert(record.substr(0, record.find(' ')));
    }
    for (const std::string& name : names) {
        // The tracker that throws is registered before the one that writes, which shows that a
        // failure in one must not keep a record from the next.
        service->RegisterTrackingService(name, [](const TrackingData&) { throw engine::Error("a broken tracker"); });
        service->RegisterTrackingService(name, [&](const TrackingData& record) { records.push_back(Text(record)); });
    }
    for (const auto& c : cases) {
        records.clear();
        c.happens();
        EXPECT_EQ(records, c.records);
    }

    records.clear();
    // The trackers stay registered, so silence afterwards shows that Dispose has cut the service
    // off from both values and signals.
    service->Dispose();
    user.softCurrency.Add(100);
    GetSignal<social::ClanLeftSignal>().Dispatch(clan);
    EXPECT_THAT(records, testing::IsEmpty());
}

TEST(Tracking, TheServicesLearnOfAMatchButOfNoSecret) {
    pvp::TwoPlayers game;
    game.ExpectSoundEnd();
    // Makes the first player's device the current one before the global services are used below.
    game.devices.Use(game.persons[0].device);

    const auto clan = std::make_shared<player::Clan>();
    clan->name = "Owls";
    clan->token = "the clan's token";
    GetSignal<social::ClanLeftSignal>().Dispatch(clan);
    GetSignal<meta::IAPSignal>().Dispatch({"Store", "T-1", "the receipt"}, AnythingForMoney());
    GetSignal<meta::IAPVerifiedSignal>().Dispatch({.transactionId = "T-1", .trackingPrice = 2.5f}, AnythingForMoney());
    // Sends an exception so that the crash report gets the recent log lines, which are searched
    // for secrets too.
    platform::FirebaseController::LogException(engine::Error("to get the last log lines"));

    const std::string events = Lines(sdk::ProductAnalytics::file);
    // Product analytics puts game- before these parameter names, while the other analytics file
    // has plain battle_result.
    EXPECT_THAT(events, HasSubstr(R"("event":"battle","parameters":{"game-battle_id":")"));
    EXPECT_THAT(events, HasSubstr(R"("game-battle_type":"PvPMatch","game-battle_result":")"));
    EXPECT_THAT(events, HasSubstr(R"("game-clan_name":"Owls")"));
    EXPECT_THAT(events, HasSubstr(R"("event":"revenue")"));
    EXPECT_THAT(Lines(sdk::Analytics::file), HasSubstr(R"("event":"battle","parameters":{"battle_result":")"));
    EXPECT_THAT(Lines(sdk::Analytics::file), HasSubstr(R"("event":"ecommerce_purchase")"));

    const std::string secrets[] = {app::GetInstallationId("backend"), player::LocalUser().friendToken, clan->token,
                                   "the receipt"};
    for (const char* file :
         {sdk::ProductAnalytics::file, sdk::Analytics::file, sdk::CrashReports::file, Attribution::file}) {
        for (const std::string& secret : secrets) {
            // Every text contains the empty one, so an empty secret would fail the search below
            // without telling of a leak.
            ASSERT_FALSE(secret.empty());
            EXPECT_THAT(Lines(file), Not(HasSubstr(secret))) << file;
        }
    }
}

}
}
