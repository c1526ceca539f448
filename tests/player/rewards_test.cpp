/*
 * Covers what a reward is worth, how it is presented and when it is ready on the map, along with
 * the product ids of purchases. Most tests fill plain definitions by hand and need no services.
 * The one about spell points also starts a localized world and binds a spell database, because its
 * texts and its amounts per category come from there.
 */
#include "player/reward_definitions.h"

#include <gmock/gmock.h>

#include "app/test_definitions.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_database_service.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/rewards/reward_helper.h"
#include "player/map_slots.h"
#include "player/progress_definitions.h"
#include "player/shared/reward.h"
#include "player/shared/reward_description_definition.h"
#include "player/spell_database.h"
#include "ui/localization/localized_text.h"
#include "ui/localization/localized_world.h"

namespace quintara::player {
namespace {

TEST(Reward, GivesTheMiddleOfItsRanges) {
    RewardDefinition reward;
    reward.rewardList = {{ERewardType::CREDITS, 1, 2}, {ERewardType::CREDITS, 2, 3}, {ERewardType::EMOTE, 7, 7}};
    // The middles 1.5 and 2.5 are both rounded to the even 2, which makes 4; rounding halves up
    // would give 5. The emote entry is of another type and is left out.
    EXPECT_EQ(meta::RewardHelper::GetRewardAmount(ERewardType::CREDITS, reward), 2 + 2);
    EXPECT_EQ(meta::RewardHelper::GetRewardAmount(ERewardType::HERO_KEYS, reward), 0);
}

TEST(Reward, CurrenciesFlyIntoTheirCountersAndAllElseOpensTheDialog) {
    Reward reward;
    // The profile state holds the totals after the reward, while the items hold what was gained.
    // Soft currency therefore goes up by 100 to reach 150.
    reward.newProfileState.softCurrency = 150;
    reward.newProfileState.credits = 7;
    for (const auto& [type, amount] : {std::pair(ERewardType::CREDITS, 5), {ERewardType::SOFT_CURRENCY, 100}}) {
        const auto item = std::make_shared<SimpleValueReward>();
        item->rewardType = type;
        item->value = amount;
        reward.rewards.push_back(item);
    }
    EXPECT_FALSE(meta::RewardHelper::ShouldShowRewardDialog(reward));
    const auto flow = meta::RewardHelper::CreateRewardFlowAnimation(reward, {1, 2}).entries;
    ASSERT_EQ(flow.size(), 2u);
    // Soft currency comes first although the credits were added before it, so the order of the
    // flow is not that of the rewards.
    EXPECT_EQ(std::tuple(flow[0].rewardType, flow[0].newAmount, flow[0].deltaAmount),
              std::tuple(ERewardType::SOFT_CURRENCY, 150, 100));
    EXPECT_EQ(flow[1].newAmount, 7);
    // A single item that is not a currency is enough to call for the dialog.
    reward.rewards.push_back(std::make_shared<EmoteReward>());
    EXPECT_TRUE(meta::RewardHelper::ShouldShowRewardDialog(reward));
}

TEST(Reward, KeepsTheDescriptionOfItsPlaceOnTheMap) {
    RewardDefinition reward;
    MapSlot slot;
    const MapReward mapReward{&slot};
    EXPECT_EQ(reward.GetDescription(mapReward), nullptr);
    RewardDescriptionDefinition descriptions[3];
    for (auto& description : descriptions) reward.descriptions.push_back(&description);
    // The map reward points at the slot, so a new id takes effect without building it again.
    // Subtracting the start of the array turns the returned pointer into an index.
    const auto indexFor = [&](std::string id) {
        slot.id = std::move(id);
        return reward.GetDescription(mapReward) - descriptions;
    };
    // The description is picked by a hash of the slot's id modulo their number, so a slot keeps
    // its text. The three remainders are 1, 0 and 2, which reaches each description once.
    EXPECT_EQ(indexFor(""), 371857150 % 3);
    EXPECT_EQ(indexFor("a"), 372029373 % 3);
    EXPECT_EQ(indexFor("slot-12"), 1982650046 % 3) << "its hash is negative";
    // The length 3 is given because the string would otherwise end at the zero character. The hash
    // itself stops there, so the b has no effect.
    EXPECT_EQ(indexFor(std::string("a\0b", 3)), indexFor("a"));
}

TEST(Reward, IsFinishedOnTheMapWhenItsTimeIsUp) {
    using States = MapReward::ERewardStates;
    // Quests go by their time left, whereas a chest of this type counts as finished even with 3600
    // seconds to go.
    const std::tuple<EConditionType, int, States> cases[] = {
        {EConditionType::QUEST, -1, States::NotStarted},
        {EConditionType::QUEST, 0, States::Finished},
        {EConditionType::QUEST, 1, States::Running},
        {EConditionType::AD_REWARD_CHEST, 3600, States::Finished},
    };
    for (const auto& [type, timeLeft, state] : cases) {
        RewardDefinition reward;
        reward.conditionType = type;
        MapReward mapReward{nullptr, &reward};
        mapReward.timeLeft = timeLeft;
        EXPECT_EQ(mapReward.State(), state);
    }
}

TEST(Reward, TellsHowManySpellPointsItHolds) {
    LocalizedWorld world;
    // The first text leaves out {1}; {0} is the total, and {2} to {5} belong to the four spell
    // categories. The file is written before the world starts.
    world.assets.Write("texts/en.txt", R"(
        label_shop_spellbook_details_tooltip = {0}: {2}, {3}, {4}, {5}
        label_shop_spellbook_details_range = {0}-{1}
        label_event_spellbook_details_tooltip = {0}, {1}, {2}, {3}
    )");
    world.Start();
    SpellDatabase spells;
    for (int level = 1; level <= 4; ++level) {
        auto& category = MakeDefinition<match::SpellCategoryDefinition>(level);
        category.level = level;
        // The factors are 1, 1/2, 1/4 and 1/8 for the levels 1 to 4.
        category.spellAmountFactor = 1 / static_cast<float>(1 << (level - 1));
        spells.spellCategories.push_back(&category);
    }
    BindService(std::make_shared<match::SpellDatabaseService>(spells));
    SpellpointRewardDetailsDefinition details;
    // Each position is one category. Where both ends are equal, as with 1 and 1, a single number
    // is shown instead of a range.
    details.minInfo = {5, 2, 1, 0};
    details.maxInfo = {9, 3, 1, 1};
    RewardDefinition reward;
    reward.rewardList = {{ERewardType::SPELL_POINTS, 10, 10}};
    reward.spellpointRewardDetails = &details;
    EXPECT_EQ(SpellpointRewardDetailsDefinition::BuildDescription(reward).Localize(), "10: 5-9, 2-3, 1, 0-1");
    details.pool = ESpellPointPool::EVENTS;
    // For events the amounts come from the factors and not from the ranges above: 10, 5, 2.5 and
    // 1.25, rounded to 10, 5, 2 and 1.
    EXPECT_EQ(SpellpointRewardDetailsDefinition::BuildDescription(reward).Localize(), "10, 5, 2, 1") << "2.5 is even";
}

TEST(InAppPurchase, OneStoreHasProductIdsOfItsOwn) {
    InAppPurchaseDefinition product;
    product.productId = "gems";
    product.productIdOverrides = {{EAppStore::AppleStore, "apple"}};
    // The override for the other store is ignored, so the product keeps its general id until one
    // for Google Play is added.
    EXPECT_EQ(product.ProductId(), "gems");
    product.productIdOverrides.push_back({EAppStore::GooglePlayStore, "google"});
    EXPECT_EQ(product.ProductId(), "google");
}

}
}
