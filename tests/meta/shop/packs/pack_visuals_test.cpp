/*
 * Checks how ShopPackElement pictures the contents of a package and which notes it adds to them.
 * Contexts are mostly written as JSON, turned into a package by PackageOf() and built into an
 * element by Show(); where a test needs live heroes or a particular package id, it makes the
 * package itself. Elements may go back to ShopPackElementPool and serve again, so a card has to
 * clear away what it showed before. Notes that depend on the player's progress are read before and
 * after a cheat, and the last test follows a package from the details dialog to the purchase
 * signal.
 */
#include "meta/shop/packs/pack_visuals.h"

#include "match/spells/owned_spell.h"
#include "meta/profile/dialog_devices.h"
#include "meta/shop/packages/package_details_dialog.h"
#include "meta/shop/shop_signals.h"
#include "player/game_state.h"
#include "player/hero.h"

namespace quintara::meta {
namespace {

// Contents of any kind, as data writes them.
struct Contents {
    // Names the field that FromJson fills. The pointer is to the abstract context, so the "type"
    // in the JSON decides which class is made.
    static void Describe(engine::Description<Contents>& d) { d.Fields<&Contents::context>(); }
    std::unique_ptr<AShopPackageContext> context;
};

struct PackVisuals : DialogDevices {
    PackVisuals() {
        screen.Add<engine::Canvas>();
        screen.GetTransform().SetSize({320, 420});
    }

    static SharedPackage PackageOf(const std::string& context) {
        Contents contents;
        engine::FromJson(contents, "{\"context\": " + context + "}");
        // The package shares its context, so ownership moves out of the unique_ptr here and
        // contents is left empty.
        return std::make_shared<ShopPackage>(ShopPackageId{.id = "1"}, player::ShopPackageCost(),
                                             player::ShopPackageDescription(),
                                             std::shared_ptr<AShopPackageContext>(std::move(contents.context)), "Test");
    }
    ShopPackElement& Show(const std::string& context) {
        auto* const element = dynamic_cast<ShopPackElement*>(builder.Build(PackageOf(context), screen));
        Frames(10);
        return *engine::Ref(element);
    }
    static bool HasUnlock(const ShopPackElement& element) {
        return engine::Ref(element.Object().Find("Body/Texts/Unlock"))->IsActive();
    }

    const ShopPackElementBuilder& builder =
        engine::The<engine::Assets>().Load<ShopPackElementBuilder>("shop/pack_elements");
    engine::SceneObject& screen = engine::NewObject("Screen");
};

TEST_F(PackVisuals, EachKindOfContentsShowsItsItem) {
    struct {
        const char *context, *item;  // the item's path below the anchor; empty: it is a simple picture
    } const rows[] = {
        {R"({"type": "CurrencyShopPackageContext", "currency": "currencies/gems", "bunchSize": 99})", "Item"},
        {R"({"type": "CurrencyShopPackageContext", "currency": "currencies/seals"})", ""},
        {R"({"type": "KeyShopPackageContext", "amount": 5})", "Item"},
        {R"({"type": "KeyShopPackageContext", "hero": "heroes/bram/hero"})", "Item"},
        {R"({"type": "SpellbookShopPackageContext", "bookType": "Giant", "hero": "heroes/bram/hero"})",
         "Item/Book/Insignia/Insignia"},
        {R"({"type": "BoosterShopPackageContext", "hero": "heroes/bram/hero"})", "Booster"},
        {R"({"type": "BoosterShopPackageContext"})", ""},  // in the element of the one before
        {R"({"type": "SpellpointShopPackageContext", "spell": "heroes/bram/spells/kindle",
             "character": "heroes/bram/hero"})",
         "Item/Gem"},
        {R"({"type": "SkinFragmentShopPackageContext", "hero": "heroes/bram/hero",
             "skin": "heroes/bram/starlit_skin"})",
         "Item/Hero"},
        {R"({"type": "EmoteShopPackageContext", "emote": "emotes/wow"})", "Item/Emote/Wow"},
        {R"({"type": "EmotePackShopPackageContext", "emotes": ["emotes/wow", "emotes/sad"]})", "Item/Outline/Sad"},
        {R"({"type": "EventPassShopPackageContext", "primaryColor": "#FF0000"})", "Item/Pass"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.context);
        ShopPackElement& element = Show(row.context);
        // An item starting with the terminating zero is the empty string: the anchor must then be
        // hidden, and the next check asks for no child.
        EXPECT_EQ(element.ItemAnchor().IsActive(), *row.item != 0);
        EXPECT_TRUE(element.ItemAnchor().Find(row.item) || !*row.item);
        // Returned to the pool, the element can serve the next row. That is how the booster
        // without a hero meets an element that has just shown a Booster and must hide it again.
        ShopPackElementPool::Pool(&element);
    }
}

// Goes through the spells of all stored heroes, so both conditions are tried on the player's real
// state: a locked spell of a locked hero gets no mark, nor does a spell that is already unlocked.
TEST_F(PackVisuals, OnlyAnOwnLockedSpellIsMarkedAsNew) {
    for (const auto& hero : player::LocalUser().heroStorage.GetHeroes()) {
        for (const auto& spell : hero->SpellTree().SpellList()) {
            const auto context = std::make_shared<SpellpointShopPackageContext>();
            context->spell = spell->SpellDefinition();
            context->character = &hero->Definition();
            const auto package = std::make_shared<ShopPackage>(ShopPackageId(), player::ShopPackageCost(),
                                                               player::ShopPackageDescription(), context, "Test");
            auto& element = dynamic_cast<ShopPackElement&>(*builder.Build(package, screen));
            EXPECT_EQ(HasUnlock(element), !hero->IsLocked() && spell->IsLocked());
            ShopPackElementPool::Pool(&element);
        }
    }
}

// The "hasUnlock" in the data is not enough by itself. The same book makes no promise at first,
// makes one after "nextArea" and drops it after "unlockSpells". A new card is built for each
// check, since the answer changes with the player's progress.
TEST_F(PackVisuals, ABookPromisesANewSpellOnlyWhereThereIsOne) {
    const char* const book =
        R"({"type": "SpellbookShopPackageContext", "hasUnlock": true, "hero": "heroes/bram/hero"})";
    EXPECT_FALSE(HasUnlock(Show(book)));
    Cheat("nextArea");
    EXPECT_TRUE(HasUnlock(Show(book)));
    Cheat("unlockSpells");
    EXPECT_FALSE(HasUnlock(Show(book)));
}

TEST_F(PackVisuals, KeysForFullHeroesAreAnnouncedAsGold) {
    const auto package = std::make_shared<ShopPackage>(ShopPackageId{player::EShopPackageType::Promo},
                                                       player::ShopPackageCost(), player::ShopPackageDescription(),
                                                       std::make_shared<KeyShopPackageContext>(), "Test");
    auto& element = dynamic_cast<ShopPackElement&>(*builder.Build(package, screen));
    // The card's texts are already localized, so the key is localized too before they are
    // compared.
    const std::string warning = ui::LocalizedText("label_shopPack_keysAreFull").Localize();
    EXPECT_THAT(TextsBelow(element.Object()), testing::Contains(warning));
    Cheat("clearKeys");
    // Clearing the keys changes the player and not the package, so the card is asked to look again
    // before the warning is expected to be gone.
    element.UpdatePackage();
    EXPECT_THAT(TextsBelow(element.Object()), testing::Not(testing::Contains(warning)));
}

TEST_F(PackVisuals, EmotesOfAPackPlayInTurn) {
    auto& shown =
        *Show(R"({"type": "EmotePackShopPackageContext", "emotes": ["emotes/wow", "emotes/sad", "emotes/hello"]})")
             .ItemAnchor()
             .Find("Item/Emote");
    // Collects the name of the front child whenever it differs from the last one noted, so an
    // emote that stays in front for many frames is written once. The second "Wow" in the expected
    // text shows that the round starts over after the third emote.
    std::string order;
    for (int i = 0; i < 600; ++i) {
        const std::string& first = shown.Children().front()->name;
        if (!order.ends_with(first)) order += first;
        Frames(1);
    }
    EXPECT_TRUE(order.starts_with("WowSadHelloWow")) << order;
}

TEST_F(PackVisuals, TheDetailsBuyWhatTheyShow) {
    SharedPackage bought;
    // Takes the place of a real purchase: the test ends at the signal and compares pointers, so
    // the dialog must pass on the very package it was opened with.
    core::GlobalContext::GetSignal<BuyShopPackageSignal>().AddListener(
        [&](const ShopPurchaseRequest& request) { bought = request.package; });
    const auto package = PackageOf(R"({"type": "CurrencyShopPackageContext", "currency": "currencies/gold"})");
    auto& dialog =
        Open<ShopPackageDetailsDialog>(std::make_shared<ShopPackageDetailsContext>(ShopPurchaseRequest{package}));
    Press("Buy");
    // Gives the dialog time to close after the button was pressed.
    Frames(30);
    EXPECT_EQ(bought, package);
    EXPECT_FALSE(dialog.IsOpen());
}

}
}
