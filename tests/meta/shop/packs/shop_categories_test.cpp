/*
 * Drives the shop's categories without the shop around them and checks which packages their slots
 * show, in what order, and what a tap buys. Show() instantiates a category's template, initializes
 * it and makes it visible, in this order. The tests then add, focus and remove packages and read
 * the slots with Shown(). Purchases do not go through: the fixture's listener for
 * BuyShopPackageSignal records them in bought, which the tests compare with the packages they
 * tapped.
 */
#include "meta/profile/dialog_devices.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/packs/area_pack_category_widget.h"
#include "meta/shop/packs/pack_animation.h"
#include "meta/shop/packs/slot_category_widgets.h"
#include "meta/shop/shop_signals.h"

namespace quintara::meta {
namespace {

struct ShopCategories : DialogDevices {
    ShopCategories() {
        screen.Add<engine::Canvas>();
        core::GlobalContext::GetSignal<BuyShopPackageSignal>().AddListener(
            [this](const ShopPurchaseRequest& request) { bought.push_back(request.package); });
    }

    template<class T> T& Show(const char* path) {
        engine::SceneObject& object = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(path), &screen);
        T& category = *engine::Ref(object.Get<T>());
        category.Initialize();
        category.SetVisible(true);
        return category;
    }
    // The packages made here share the id "1", so the tests tell them apart by pointer. One
    // purchase is left on each; a test that wants a sold-out package sets the count to 0.
    static SharedPackage Package(player::EShopPlacement placement = player::EShopPlacement::Other, int priority = 0) {
        const auto gold = std::make_shared<CurrencyShopPackageContext>();
        gold->currency = core::GlobalContext::GetService<CurrencyService>()->GetCurrencyDefinition(
            player::ERewardType::SOFT_CURRENCY);
        const player::ShopPackageDescription description{.defaultShopPlacement = placement};
        const auto package = std::make_shared<ShopPackage>(ShopPackageId{.id = "1"}, player::ShopPackageCost(),
                                                           description, gold, "Test");
        package->state.purchaseCount.SetValue(1);
        package->state.priority = priority;
        return package;
    }
    // Empty slots are skipped, so a gap between two cards does not show in the result, only the
    // order of what remains.
    static std::vector<SharedPackage> Shown(const engine::SceneObject& category) {
        std::vector<SharedPackage> shown;
        for (const ShopSlotWidget* const slot : category.GetAllBelow<ShopSlotWidget>(false)) {
            if (!slot->IsEmpty()) shown.push_back(slot->Package());
        }
        return shown;
    }

    engine::SceneObject& screen = engine::NewObject("Screen");
    std::vector<SharedPackage> bought;
};

using testing::ElementsAre;

TEST_F(ShopCategories, PagesShowWhatHasNoRoomOnTheFirst) {
    auto& category = Show<PagedCategoryWidget>("shop/paged");
    std::vector<SharedPackage> packs;
    // The priorities rise from 0 to 4, yet the packages are expected in the order they were added:
    // three on the first page, two on the second. Sorting waits for UpdatePackageOrder(), which
    // puts the highest priority first.
    for (int i = 0; i < 5; ++i) category.AddPackage(packs.emplace_back(Package(player::EShopPlacement::Other, i)));
    EXPECT_THAT(Shown(category.Object()), ElementsAre(packs[0], packs[1], packs[2]));
    EXPECT_EQ(category.PageCount(), 2);

    category.FocusPackage(*packs[4], true);
    EXPECT_THAT(Shown(category.Object()), ElementsAre(packs[3], packs[4]));
    EXPECT_EQ(category.PageCount(), 2);
    EXPECT_TRUE(category.GetSlot(*packs[4])->Object().Find("Highlight")->IsActive());
    EXPECT_FALSE(category.GetSlot(*packs[3])->Object().Find("Highlight")->IsActive());

    // With its last two packages gone the second page cannot stay open, so the category has to
    // return to the first.
    category.RemovePackage(packs[3]);
    category.RemovePackage(packs[4]);
    EXPECT_THAT(Shown(category.Object()), ElementsAre(packs[0], packs[1], packs[2]));
    category.UpdatePackageOrder();
    EXPECT_THAT(Shown(category.Object()), ElementsAre(packs[2], packs[1], packs[0]));

    // The first page is full, so this package goes to the second in spite of its higher priority.
    // It comes into view when the first page has been emptied.
    category.AddPackage(packs[3]);
    for (int i = 0; i < 3; ++i) category.RemovePackage(packs[i]);
    EXPECT_THAT(Shown(category.Object()), ElementsAre(packs[3])) << "it was on the second page";
}

TEST_F(ShopCategories, APageClosesItsGapsWhenThePlayerLooksAgain) {
    auto& category = Show<PagedCategoryWidget>("shop/paged");
    std::vector<SharedPackage> packs;
    for (int i = 0; i < 5; ++i) category.AddPackage(packs.emplace_back(Package()));
    // Leaves one gap on the first page and packs[3] alone on the second. Three packages would fit
    // on one page, but they move together only when the category is hidden and shown again, and
    // until then the page selector has to stay.
    category.RemovePackage(packs[0]);
    category.RemovePackage(packs[4]);
    EXPECT_THAT(Shown(category.Object()), ElementsAre(packs[1], packs[2])) << "no card moves under his finger";
    const auto& pages = *category.Object().GetBelow<PageSelectorWidget>();
    EXPECT_TRUE(pages.IsActive());
    category.SetVisible(false);
    category.SetVisible(true);
    EXPECT_THAT(Shown(category.Object()), ElementsAre(packs[1], packs[2], packs[3]));
    EXPECT_FALSE(pages.IsActive());

    // The first page has been filled up again, so a fourth package needs a second page, and the
    // selector appears and goes with it.
    category.AddPackage(packs[0]);
    EXPECT_TRUE(pages.IsActive());
    category.RemovePackage(packs[0]);
    EXPECT_FALSE(pages.IsActive()) << "it was on the second page";
}

// The category waits for this end before it animates the next card.
TEST_F(ShopCategories, TheAnimationOfACardEndsWhenItsPackageIsReplaced) {
    auto& category = Show<FreePackCategoryWidget>("shop/free_packs");
    category.AddPackage(Package(player::EShopPlacement::FreeKeys));
    Frames(5);
    int ends = 0;
    // Counts the calls, so an end that is told twice fails just like one that is never told. Five
    // frames are too few for the animation to finish by itself.
    category.GetSlot(player::EShopPlacement::FreeKeys)->Element()->GetAnimator()->PlayAnimation([&] { ++ends; });
    Frames(5);
    EXPECT_EQ(ends, 0);
    // The same placement means the same slot. The end must be reported during this call, as no
    // frame passes before the check.
    category.AddPackage(Package(player::EShopPlacement::FreeKeys));
    EXPECT_EQ(ends, 1);
}

TEST_F(ShopCategories, ASlotSellsWhatItShows) {
    auto& category = Show<FreePackCategoryWidget>("shop/free_packs");
    const SharedPackage old = Package(player::EShopPlacement::FreeKeys),
                        keys = Package(player::EShopPlacement::FreeKeys);
    // Both belong to FreeKeys, so the second takes the slot of the first. The GemPack1 package has
    // no slot in this category and must not turn up in another one.
    category.AddPackage(old);
    category.AddPackage(keys);
    category.AddPackage(Package(player::EShopPlacement::GemPack1));
    EXPECT_THAT(Shown(category.Object()), ElementsAre(keys));

    const auto tap = [&] {
        category.GetSlot(player::EShopPlacement::FreeKeys)->Object().Get<engine::Button>()->OnClick();
    };
    // Of three taps one may buy: the second meets a locked package and the third an empty slot.
    tap();
    keys->state.isLocked.SetValue(true);
    tap();
    category.RemovePackage(keys);
    tap();
    EXPECT_THAT(bought, ElementsAre(keys));
}

TEST_F(ShopCategories, TheButtonBuysTheAreaPackThatIsShown) {
    auto& category = Show<AreaPackCategoryWidget>("shop/area_packs");
    const SharedPackage first = Package(), second = Package(), third = Package(), soldOut = Package();
    soldOut->state.purchaseCount.SetValue(0);
    // The sold-out package is added first, so the focus has to pass over it to the next one.
    for (const auto& package : {soldOut, first, second, third}) category.AddPackage(package);
    EXPECT_EQ(category.FocusedPackage(), first);

    const auto buy = [&] {
        category.Object().Find("Packs")->Get<engine::Button>()->OnClick();
        return bought.empty() ? nullptr : bought.back();
    };
    // Removing a package that is not in focus must leave the focus alone, while removing the
    // focused one moves it on to the third and not to the sold-out pack.
    category.FocusPackage(*second, false);
    category.RemovePackage(first);
    EXPECT_EQ(buy(), second);
    category.RemovePackage(second);
    EXPECT_EQ(buy(), third);
    category.RemovePackage(third);
    // buy() returns the last recorded purchase, so without this the third package would be taken
    // for a new one.
    bought.clear();
    EXPECT_EQ(buy(), nullptr);
}

}
}
