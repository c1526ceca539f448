/*
 * Drives the shop the way a player does: a signal chooses a package, the store's sheet takes the
 * payment, and the server pays the reward. The outcome is read from the gem balance, the popups,
 * the open dialogs and the file of open purchases. Enter must run again after a restart, because
 * it builds the dialog screen, attaches the listeners and logs in. Purchases are interrupted by
 * cutting the network or losing the server's answers, then restarting the device. The later tests
 * start the whole game and check that a purchase left open still shows its reward in the menu.
 */
#include "app/services/error_service.h"
#include "app/services/run_faults.h"
#include "backend/requests/settings_requests.h"
#include "backend/transport.h"
#include "engine/ui/input/button.h"
#include "meta/menu/menu_test.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"
#include "meta/shop/store_shop_service.h"
#include "platform/platform_world.h"
#include "player/game_database.h"
#include "sdk/files.h"
#include "sdk/game_services.h"
#include "sdk/store.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup_dialog.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;
using sdk::Store;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

// The name is derived from the store key of the current server, so calling this after a switch to
// a server with another key gives another file.
std::string PurchasesFile() { return Store::PurchasesFile(backend::GetServerKeys().store); }

// A player in front of the shop. What he buys for money goes through the real server.
class StorePurchasesTest : public platform::PlatformTest {
protected:
    StorePurchasesTest() { Enter(); }

    // Listens before the login, so that purchases restored during the start are counted too. The
    // counters are not reset here: a purchase cut off by a restart has raised held without
    // lowering it again, so the tests that restart compare balances instead.
    void Enter() {
        auto& screen = engine::NewObject("Dialogs");
        screen.Add<engine::Canvas>();
        engine::FromJson(screen.Add<ui::DialogController>(), R"({"dialogProvider": "dialogs/all"})");
        controller = screen.Get<ui::DialogController>();
        // The blocker argument is optional. A signal that carries none leaves isBlocked as it was.
        GetSignal<ui::ToggleOverlaySignal>().AddListener([this](std::optional<bool>, std::optional<bool> blocker) {
            if (blocker) isBlocked = *blocker;
        });
        GetSignal<BoughtShopPackageSignal>().AddListener([this](auto&&...) { ++held; });
        // Every finished purchase lowers held, also a failed one, but paid rises only with a
        // reward. One failure therefore gives held 0 and paid 0, one success held 0 and paid 1.
        GetSignal<ShopPurchaseFinishedSignal>().AddListener([this](const ShopPurchaseResult& result) {
            --held;
            if (result.reward) ++paid;
        });
        devices.Login();
        // The packages are read from the shop service later, so the login alone is not enough to
        // wait for.
        devices.RunUntil([] { return GetService<IShopService>()->IsInitialized(); });
        devices.Settle();
    }

    // Takes the first offered package that has a currency context, or the first that lacks one.
    // The result is null when the shop offers none of that kind.
    static SharedPackage Find(bool isCurrency) {
        const auto& offered = GetService<IShopService>()->AvailablePackages();
        const auto found = std::ranges::find_if(offered, [=](const SharedPackage& package) {
            return package->HasContext<CurrencyShopPackageContext>() == isCurrency;
        });
        return found == offered.end() ? nullptr : *found;
    }
    static int Gems() { return player::LocalUser().hardCurrency.Amount(); }
    // A missing file reads as an empty list, so callers need not care whether the file was ever
    // written.
    static std::string OpenPurchases() { return The<sdk::Files>().Read(PurchasesFile()).value_or("[]"); }

    // Stops before the payment. The caller then decides what happens on the sheet: pay, cancel,
    // close it, or cut the network first.
    void Choose(const SharedPackage& package) {
        GetSignal<BuyShopPackageSignal>().Dispatch({package});
        devices.Frames(60);  // until the activity indicator shows
    }
    // Five frames do not promise that the server has answered. Callers settle the devices or use
    // ExpectFreeScreen before they look at the result.
    void Buy(const SharedPackage& package) {
        Choose(package);
        Press("Buy");
        devices.Frames(5);
    }
    // Tries the back button first and the dialog's own buttons after it. The limit of 40 rounds
    // turns a dialog that cannot be closed into a failed expectation instead of an endless loop.
    void CloseDialogs() {
        for (int taps = 0; taps < 40 && !controller->GetOpenDialogs().empty(); ++taps) {
            GetSignal<app::BackButtonPressedSignal>().Dispatch();
            devices.Frames(60);
            // The back button may have closed the last dialog, and the loop below needs one in the
            // foreground.
            if (controller->GetOpenDialogs().empty()) return;
            // Some pages and popups are left only by their button.
            for (auto* button : controller->GetForegroundDialog()->Object().GetAllBelow<engine::Button>()) {
                // Other buttons are left alone, since a tap on them could start something new
                // instead of leaving the page.
                const bool isWayOut = button->Object().name == "Continue" || button->Object().Get<ui::PopUpButton>();
                if (isWayOut && button->Object().IsActiveInHierarchy()) Tap(button->Object());
            }
        }
    }
    // Waits first, so that a popup or reward that opens late is closed as well and cannot slip
    // past the checks.
    void ExpectFreeScreen() {
        devices.Frames(120);
        CloseDialogs();
        EXPECT_THAT(controller->GetOpenDialogs(), IsEmpty());
        EXPECT_FALSE(isBlocked);
        EXPECT_EQ(held, 0) << "the currency bar";
    }

    engine::Ref<ui::DialogController> controller;
    // The blocker state last signalled.
    bool isBlocked = false;
    // held counts purchases begun but not finished, paid those finished with a reward.
    int held = 0, paid = 0;
};

TEST_F(StorePurchasesTest, PricesNameACurrencyWhoseSignNoFontHas) {
    EXPECT_EQ(ReadablePrice("4.99 €", "EUR"), "4.99 €");
    // The sign gives way to the currency code, which goes behind the number even where the sign
    // stood in front: "₼ 4.99" becomes "4.99 AZN". The euro sign above is kept.
    EXPECT_EQ(ReadablePrice("₼ 4.99", "AZN"), "4.99 AZN");
    EXPECT_EQ(ReadablePrice("150 ﷼", "IRR"), "150 IRR");
}

TEST_F(StorePurchasesTest, APurchaseIsPaidAndShownAndThenClosed) {
    for (const bool isCurrency : {true, false}) {
        SCOPED_TRACE(isCurrency);
        const int before = Gems();
        Choose(Find(isCurrency));
        EXPECT_TRUE(isBlocked);
        Press("Buy");
        devices.Frames(30);
        // Bought currency goes to the balance without a rewards dialog; the other package opens
        // one.
        EXPECT_EQ(controller->IsDialogOpen<RewardsDialog>(), !isCurrency);
        devices.Settle();
        ExpectFreeScreen();
        EXPECT_GT(Gems(), before);
        // Reads the count and sets it back to 0, so that the second round also expects exactly 1.
        EXPECT_EQ(std::exchange(paid, 0), 1);
        EXPECT_EQ(OpenPurchases(), "[]");
    }
}

// The game ends after the store has taken the money: before the server hears of it, or before its answer arrives.
TEST_F(StorePurchasesTest, AnInterruptedPurchaseIsPaidOnceAfterTheNextStart) {
    // Learnt in the first round, where the server had not heard of the purchase. The second round
    // must add the same amount, although the server has already paid there: twice the price would
    // mean that the repeated request was paid again.
    int price = 0;
    for (const bool hasServerPaid : {false, true}) {
        SCOPED_TRACE(hasServerPaid);
        const int before = Gems();
        Choose(Find(true));
        (hasServerPaid ? devices.Current().network->answersToLose = 1000 : devices.Current().network->isDown = true);
        Press("Buy");
        devices.Frames(5);
        // The balance on the device is unchanged in both rounds, because either the request or its
        // answer got lost.
        EXPECT_EQ(Gems(), before);
        controller = nullptr;
        devices.Restart();
        Enter();
        devices.Frames(60);
        if (!price) price = Gems() - before;
        EXPECT_GT(price, 0);
        EXPECT_EQ(Gems(), before + price);
        EXPECT_EQ(OpenPurchases(), "[]");
        // With the list of open purchases empty, another start must not add anything.
        devices.Restart();
        Enter();
        EXPECT_EQ(Gems(), before + price);
    }
}

TEST_F(StorePurchasesTest, AnOpenPurchaseWaitsForItsServerAndDisturbsNoOther) {
    // The server is exchanged before the restart, because Enter logs in to whichever one is set.
    const auto enter = [&](std::shared_ptr<server::Server> server) {
        devices.server = std::move(server);
        controller = nullptr;
        devices.Restart();
        Enter();
        devices.Frames(60);
    };
    // Keeps the first server and its accounts alive while the devices use another one.
    const auto home = devices.server;
    for (const bool isStoredByEarlierVersion : {false, true}) {
        SCOPED_TRACE(isStoredByEarlierVersion);
        const int before = Gems();
        Choose(Find(true));
        devices.Current().network->isDown = true;
        Press("Buy");
        devices.Frames(5);
        const auto& folder = devices.Current().folder.path;
        // Moves the open purchase to the common file, whose name does not depend on a server. It
        // must still be left alone on the other server and completed at home. The rename comes
        // before the restart, so that the next start finds the file.
        if (isStoredByEarlierVersion) rename(folder / PurchasesFile(), folder / Store::commonPurchasesFile);

        devices.Current().popups.clear();
        enter(std::make_shared<server::Server>());
        // The foreign purchase must not even cause a message here.
        EXPECT_THAT(devices.Current().popups, IsEmpty());
        // The balance belongs to the player on the other server and has nothing to do with before.
        const int elsewhere = Gems();
        Buy(Find(true));
        devices.Settle();
        EXPECT_GT(Gems(), elsewhere);

        enter(home);
        // The purchase left open at the beginning of the round is paid by the start alone, without
        // another tap.
        EXPECT_GT(Gems(), before);
        EXPECT_EQ(OpenPurchases(), "[]");
    }
}

TEST_F(StorePurchasesTest, EachFailureHasItsMessageAndFreesTheScreen) {
    Store& store = The<Store>();
    using enum Store::EPurchaseFailure;
    const struct {
        const char* popup;
        // Runs one purchase up to its failure. Declined and unknown failures are set before the
        // package is chosen and need no press on the sheet, while a spoiled signature shows only
        // after paying.
        std::function<void()> fail;
    } cases[] = {
        {"StoreShopService-PurchaseFailed-UserCancelled", [&] { Choose(Find(true)), Press("Cancel"); }},
        {"StoreShopService-PurchaseFailed-UserCancelled", [&] { Choose(Find(true)), CloseSheet(); }},
        {"StoreShopService-PurchaseFailed-PaymentDeclined",
         [&] { store.purchaseFailure = PaymentDeclined, Choose(Find(false)); }},
        {"StoreShopService-PurchaseFailed-Unknown", [&] { store.purchaseFailure = Unknown, Choose(Find(false)); }},
        {"StoreShopService-Verify-Error", [&] { store.spoilsSignatures = true, Buy(Find(true)); }},
        {"StoreShopService-Verify-Error", [&] { Buy(Find(false)); }},
    };
    const int before = Gems();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.popup);
        devices.Current().popups.clear();
        each.fail();
        ExpectFreeScreen();
        // Exactly one message per failure: a second popup fails the test as well.
        EXPECT_THAT(devices.Current().popups, ElementsAre(each.popup));
        // Only purchaseFailure is reset. spoilsSignatures stays on after the fifth case, which is
        // why the plain purchase in the last one fails to verify too. A case that needs good
        // signatures has to stand before these two.
        store.purchaseFailure = {};
    }
    EXPECT_EQ(Gems(), before);
    EXPECT_EQ(paid, 0);
}

// The player has paid before, so the next tap must not charge him again.
TEST_F(StorePurchasesTest, TheNextTapGoesOnWithAPurchaseThatTheServerHasNotHeardOf) {
    for (const bool isCurrency : {true, false}) {
        SCOPED_TRACE(isCurrency);
        const int before = Gems();
        Choose(Find(isCurrency));
        devices.Current().network->isDown = true;
        Press("Buy");
        devices.RunUntil([&] { return controller->IsDialogOpen<ui::PopupDialog>(); });
        EXPECT_THAT(devices.Current().popups, Contains(StartsWith("StoreShopService-Request-Failed")));
        // The screen must come free while the network is still down, with the purchase still open.
        ExpectFreeScreen();
        devices.Current().network->isDown = false;
        Choose(Find(isCurrency));
        // No sheet means that the store does not ask for money again. The tap sends the open
        // purchase to the server instead.
        EXPECT_FALSE(sdk::Sheet::Current());
        ExpectFreeScreen();
        EXPECT_GT(Gems(), before);
        EXPECT_EQ(OpenPurchases(), "[]");
    }
}

TEST_F(StorePurchasesTest, AStoreThatDoesNotOpenSaysWhy) {
    const struct {
        Store::EStartFailure failure;
        const char* popup;
    } cases[] = {
        {Store::EStartFailure::PurchasingUnavailable, "ErrorService-Error-268"},
        {Store::EStartFailure::AppNotKnown, "ErrorService-Error-255"},
    };
    for (const auto& each : cases) {
        The<Store>().startFailure = each.failure;
        devices.Current().popups.clear();
        // The failure is met when the store starts, so it is set before the shop is initialised
        // again.
        GetService<IShopService>()->ReInit();
        EXPECT_TRUE(isBlocked);
        Choose(Find(true));
        EXPECT_THAT(devices.Current().popups, Contains(each.popup));
        ExpectFreeScreen();
    }
}

TEST_F(StorePurchasesTest, OnlyDevelopersBuyWithoutAStore) {
    // Used directly instead of through the service locator, so it has to be initialised here with
    // the purchases from the database.
    EditorShopService shop;
    shop.Init(player::Database().GetInAppPurchases());
    devices.Frames(16 * 60);
    ASSERT_TRUE(shop.IsInitialized());
    for (const bool isDeveloper : {false, true}) {
        // The order of the rounds matters: nothing takes the developer right away again. The new
        // login lets the player receive it.
        if (isDeveloper) devices.server->MakeEveryoneDeveloper(), devices.Login();
        const int before = Gems();
        shop.PurchaseProduct({shop.AvailablePackages().at(0)});
        ExpectFreeScreen();
        EXPECT_EQ(Gems() > before, isDeveloper);
    }
}

using StoreStart = platform::PlatformTest;

// Uses the plain platform fixture, because StorePurchasesTest logs in within its constructor,
// before a start failure could be set.
TEST_F(StoreStart, AFailureIsNotReportedAsATimeoutLater) {
    The<Store>().startFailure = Store::EStartFailure::PurchasingUnavailable;
    const app::RunFaults faults;
    devices.Login();
    // Long enough for a start timeout of less than 200 seconds to run out. One still pending after
    // the failure would leave an exception in faults.
    devices.Pass(engine::TimeSpan::FromSeconds(200));
    EXPECT_THAT(faults.Exceptions(), IsEmpty());
}

// After a restart no screen waits for the purchase any more, so its reward is shown once the menu is idle.
class RestoredPurchasesTest : public MenuTest {
protected:
    // Needs a shop that offers at least one package without a currency context, since the search
    // result is dereferenced unchecked.
    void ChooseChest() {
        const auto& offered = GetService<IShopService>()->AvailablePackages();
        const auto isChest = [](const auto& package) {
            // The parameter type is deduced, so the compiler needs the word template to read the
            // angle brackets as template arguments.
            return !package->template HasContext<CurrencyShopPackageContext>();
        };
        GetSignal<BuyShopPackageSignal>().Dispatch({*std::ranges::find_if(offered, isChest)});
        Wait(1);
    }
    // Needs an open sheet, so a package must have been chosen before.
    void Pay() { Tap(sdk::Sheet::Current()->Object().Find("Panel/Buttons")->GetBelow<engine::Button>()->Object()); }
    // Leaves a paid purchase open and starts the game again. For the same player the server has
    // not heard of it; for another player the server has paid the first one and only its answer is
    // lost.
    void BuyAndRestart(bool asAnotherPlayer = false) {
        ChooseChest();
        (asAnotherPlayer ? devices.Current().network->answersToLose = 1000 : devices.Current().network->isDown = true);
        Pay();
        if (asAnotherPlayer) {
            // Without preferences and account file the next start logs in as a new player, while
            // the file of open purchases stays in the folder.
            The<engine::Preferences>().DeleteAll();
            std::filesystem::remove(devices.Current().folder.path / sdk::GameServices::accountFile);
        }
        // Drops the messages of the interrupted attempt, so that they are not taken for those of
        // the next start.
        devices.Current().popups.clear();
        devices.Restart();
        devices.StartGame();
        Wait(2);
    }
};

TEST_F(RestoredPurchasesTest, TheirRewardIsShownInTheMenu) {
    const int before = player::LocalUser().hardCurrency.Amount();
    BuyAndRestart();
    EXPECT_TRUE(Dialogs().IsDialogOpen<RewardsDialog>());
    EXPECT_GT(player::LocalUser().hardCurrency.Amount(), before);
}

TEST_F(RestoredPurchasesTest, SoIsThatOfAPurchaseWhichIsPaidWhileTheGameLoads) {
    ChooseChest();
    GetSignal<app::ReloadGameSignal>().Dispatch();
    // Waits until the loading screen is the sole scene. The menu in which the purchase began is
    // gone when the payment goes through.
    devices.RunUntil([] { return StartedDevices::Scenes() == std::vector<std::string>{"LoadingScreen"}; });
    Pay();
    devices.AwaitScene("Menu");
    Wait(2);
    EXPECT_TRUE(Dialogs().IsDialogOpen<RewardsDialog>());
}

TEST_F(RestoredPurchasesTest, NobodyIsPromisedWhatAnotherPlayerGot) {
    BuyAndRestart(true);
    EXPECT_THAT(devices.Current().popups, IsEmpty());
    // Compares the file itself, so unlike in OpenPurchases a missing file does not pass. The entry
    // must have been removed from the list.
    EXPECT_EQ(The<sdk::Files>().Read(PurchasesFile()), "[]");
}

TEST_F(RestoredPurchasesTest, TheyCanBeCollectedAgainWhenTheyHaveFailed) {
    The<Store>().spoilsSignatures = true;
    BuyAndRestart();
    ASSERT_TRUE(Dialogs().IsForegroundDialog(engine::TypeKey::Of<ui::PopupDialog>()));
    // The start does not report the failure at once but offers a retry. Pressing its button sends
    // the purchase again, which fails on the signature, and the second press closes that message.
    EXPECT_EQ(devices.Current().popups.back(), "StoreShopService-Retry");
    devices.Press();
    Wait(2);
    EXPECT_EQ(devices.Current().popups.back(), "StoreShopService-Verify-Error");
    devices.Press();
    Wait(2);
    EXPECT_THAT(Dialogs().GetOpenDialogs(), testing::SizeIs(1)) << "only the menu";
}

}
}
