/*
 * Builds shop cards from packages through ShopPackElementBuilder and compares what they show with
 * the package's state, cost and reward. Package() wraps a context and a cost in fixed texts, and
 * Show() builds the card on the fixture's canvas. The tests then change the package and read the
 * card again: changes of its state reach the card without a further call, while a new cost is
 * followed by UpdatePackage(). The cards are judged by which parts are active and by the texts
 * below them.
 */
#include "meta/profile/dialog_devices.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/packs/complex_pack_element.h"
#include "meta/shop/packs/pack_element_builder.h"

namespace quintara::meta {
namespace {

struct PackElements : DialogDevices {
    PackElements() {
        screen.Add<engine::Canvas>();
        screen.GetTransform().SetSize({320, 440});
    }

    static SharedPackage Package(std::shared_ptr<AShopPackageContext> context, player::ShopPackageCost cost = {}) {
        player::ShopPackageDescription description;
        description.name = ui::LocalizedTextDefinition::Text("label_currency_gold");
        description.extra = ui::LocalizedTextDefinition::Text("label_shop_buy");
        // The complex packs below show this as "+50%".
        description.bonusValue = 50;
        return std::make_shared<ShopPackage>(ShopPackageId(), cost, description, std::move(context), "Test", true);
    }
    static std::shared_ptr<AShopPackageContext> SomeGold() {
        const auto gold = std::make_shared<CurrencyShopPackageContext>();
        gold->currency = core::GlobalContext::GetService<CurrencyService>()->GetCurrencyDefinition(
            player::ERewardType::SOFT_CURRENCY);
        return gold;
    }
    engine::SceneObject& Show(const SharedPackage& package) {
        const auto& builder = engine::The<engine::Assets>().Load<ShopPackElementBuilder>("shop/pack_elements");
        return engine::Ref(builder.Build(package, screen))->Object();
    }
    // Goes by the whole hierarchy, so a part below a hidden parent counts as hidden even if it is
    // active itself.
    static bool Shows(const engine::SceneObject& element, const char* path) {
        return engine::Ref(element.Find(path))->IsActiveInHierarchy();
    }

    engine::SceneObject& screen = engine::NewObject("Screen");
};

TEST_F(PackElements, ACardFollowsTheStateOfItsPackage) {
    const auto package = Package(SomeGold());
    ShopPackageState& state = package->state;
    state.lifeTimer.SetSecondsLeft(1000);
    state.purchaseCount.SetValue(2);
    const engine::SceneObject& card = Show(package);
    // Names the visible parts by the last piece of their path, in the order of this array:
    // "Body/Texts/Timer" gives "Timer ". No frame passes between a change of state and this
    // reading, so the card has to react at once.
    const auto shown = [&] {
        std::string names;
        for (const char* part : {"Stack", "Body/Price", "Body/Texts/Badge", "Body/Texts/Timer", "Body/States/Locked",
                                 "Body/States/Sold out", "Body/States/Cooldown"}) {
            if (Shows(card, part)) names += std::string(part).substr(std::string(part).rfind('/') + 1) + " ";
        }
        return names;
    };
    EXPECT_EQ(shown(), "Stack Price Badge ");
    EXPECT_EQ(card.GetTransform().LocalPosition().x, -10);
    // 1000 seconds are left, so the timer comes into view as soon as lifetimes of up to 3600
    // seconds may be shown.
    state.maxShownLifetime.SetValue(3600);
    EXPECT_EQ(shown(), "Stack Price Badge Timer ");
    // Takes the first of two purchases. With a single one left the card is no longer a stack, and
    // its offset goes from -10 back to 0.
    state.UsePurchase();
    EXPECT_EQ(shown(), "Price Badge Timer ");
    EXPECT_EQ(card.GetTransform().LocalPosition().x, 0);
    state.isLocked.SetValue(true);
    EXPECT_EQ(shown(), "Badge Timer Locked ");
    state.isLocked.SetValue(false);
    // Set before the last purchase is used, so that the card goes straight to Cooldown, without
    // price, badge or timer. The 90 seconds are written as "1m 30s".
    state.cooldownTimer.SetSecondsLeft(90);
    state.UsePurchase();
    EXPECT_EQ(shown(), "Cooldown ");
    EXPECT_THAT(TextsBelow(card), testing::Contains("1m 30s"));
    state.cooldownTimer.SetSecondsLeft(0);
    EXPECT_EQ(shown(), "Price ");
    state.lifeTimer.SetSecondsLeft(0);
    EXPECT_EQ(shown(), "Sold out ");
}

TEST_F(PackElements, ThePriceTellsHowItIsPaid) {
    const auto package = Package(SomeGold());
    package->state.lifeTimer.SetSecondsLeft(1000);
    const engine::SceneObject& card = Show(package);
    const engine::SceneObject& price = *card.Find("Body/Price/Content");
    // One card goes through all rows, so leftovers would be noticed: the icon beside the 60 has to
    // vanish for the free package that follows. The text of an IAP price is shown as given, while
    // the amount 12500 gets a separator.
    const struct {
        player::ShopPackageCost cost;
        const char* text;
        int iconIndex;  // -1: none
    } rows[] = {
        {{player::EShopPaymentType::SoftCurrency, 12500}, "12,500", 1}, {{player::EShopPaymentType::Ad}, "Watch", 0},
        {{player::EShopPaymentType::HardCurrency, 60}, "60", 1},        {{player::EShopPaymentType::Free}, "Free", -1},
        {{player::EShopPaymentType::IAP, 0, "4,99 €"}, "4,99 €", -1},
    };
    for (const auto& row : rows) {
        package->cost = row.cost;
        // The cost was assigned directly, so the card is told to read its package again.
        card.Get<IShopPackElement>()->UpdatePackage();
        EXPECT_THAT(TextsBelow(price), testing::ElementsAre(row.text));
        const engine::SceneObject& icon = *price.Find("Icon");
        EXPECT_EQ(icon.IsActive() ? icon.SiblingIndex() : -1, row.iconIndex) << row.text;
    }
}

TEST_F(PackElements, ComplexPacksListWhatTheirRewardHolds) {
    player::RewardDefinition reward;
    engine::FromJson(reward, R"({"rewardList": [
        {"rewardType": "HARD_CURRENCY", "minValue": 10.6, "maxValue": 12},
        {"rewardType": "HARD_CURRENCY", "minValue": 20.6, "maxValue": 22},
        {"rewardType": "SOFT_CURRENCY", "minValue": 0, "maxValue": 5000},
        {"rewardType": "HERO_RUNES", "minValue": 1, "maxValue": 1},
        {"rewardType": "HERO_KEYS", "minValue": 3, "maxValue": 3}]})");
    // The two packs count differently. The area pack adds the lower bounds, 10.6 + 20.6 = 31.2,
    // and shows 31. The special pack goes by the means, 11.3 and 21.3 for the 32 and (0 + 5000) /
    // 2 for the 2,500. It also puts the 3 keys before the 1 rune, against the order of the data.
    const struct {
        const char* prefab;
        std::vector<std::string> texts;
        const char* soldText;
    } rows[] = {
        // The runes are of a hero who is drawn later.
        {"shop/elements/area_pack", {"Gold", "31 gems", "", "4.99 €", "+50%"}, "4.99 €"},
        {"shop/elements/special_pack", {"Gold", "32", "2,500", "3", "1", "4.99 €", "+50%"}, "Sold out"},
    };
    for (const auto& row : rows) {
        const auto context = std::make_shared<AreaPackShopPackageContext>();
        context->prefabPath = row.prefab;
        // The context gets the address of a local, so the reward must outlive the cards built from
        // it.
        context->reward = &reward;
        const auto package = Package(context, {player::EShopPaymentType::IAP, 0, "4.99 €"});
        package->state.lifeTimer.SetSecondsLeft(1000);
        const auto& element = Show(package);
        EXPECT_EQ(TextsBelow(element), row.texts);
        package->state.lifeTimer.SetSecondsLeft(0);
        EXPECT_THAT(TextsBelow(element), testing::Contains(row.soldText));
    }
}

// The text depends on what the player owns, so the cheat has to come before the cards are built.
// Each kind of reward is tried with a thing that is owned and with one that is not.
TEST_F(PackElements, AnAreaPackTellsWhatBecomesGold) {
    Cheat("unlockSkin", {1, 13});
    const struct {
        std::string type, thing;
        const char* text;
    } rows[] = {
        {"HERO_RUNES", "bram/hero", "Bram is yours already: runes become gold"},
        {"HERO_RUNES", "maren/hero", "Runes to unlock Maren"},
        {"SKIN_FRAGMENT", "bram/baker_skin", "“Baker Bram” is yours already: fragments become gold"},
        {"SKIN_FRAGMENT", "bram/starlit_skin", "Fragments of the skin “Starforged Bram”"},
    };
    for (const auto& [type, thing, text] : rows) {
        player::RewardDefinition reward;
        // The list of possible things has one entry, so the draw is certain and the pack can name
        // the hero or skin.
        engine::FromJson(reward, R"({"rewardList": [{"rewardType": ")" + type +
                                     R"(", "minValue": 1, "maxValue": 1, "definedRewards": [{"definition": "heroes/)" +
                                     thing + R"(", "weight": 1}]}]})");
        const auto context = std::make_shared<AreaPackShopPackageContext>();
        context->prefabPath = "shop/elements/area_pack";
        context->reward = &reward;
        EXPECT_THAT(TextsBelow(Show(Package(context))), testing::Contains(text));
    }
}

}
}
