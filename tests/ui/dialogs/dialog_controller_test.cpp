/*
 * Tests the stack of open dialogs: who is in front, who is hidden, how they are sorted and which
 * signals are sent. Requests reach the controller directly, through the fixture's helpers or by
 * signals, and most checks compare the whole stack as one string. In it a star marks the front
 * dialog and a minus a hidden one; Home and Shop fill the screen, Hint and Offer do not. Several
 * tests make requests from inside hooks, while another opening or closing is still under way.
 */
#include "ui/dialogs/dialog_controller.h"

#include "app/context/application_signals.h"
#include "app/scenes/game_scenes.h"
#include "ui/dialogs/dialog_stack_snapshot.h"
#include "ui/dialogs/dialog_test.h"

namespace quintara::ui {
namespace {

using core::GlobalContext::GetSignal;
using engine::TypeKey;

// One context that fits both Home and Offer. As it is no dialog, it also serves as the unknown
// type in the last test.
struct Words : DialogContext<TestHome>, DialogContext<TestOffer> {};

// All rows act on the same stack, so each starts where the one before ended and their order
// matters. Opening a dialog that is already open moves it: Hint goes from behind Shop to the front
// and appears once. Closing Shop when it is not open, or closing what is in front of it, changes
// nothing.
TEST_F(DialogTest, AFullScreenDialogHidesWhatIsBehindIt) {
    const struct {
        std::function<void()> act;
        const char* shown;
    } steps[] = {
        {[] { Open<TestHome>(); }, "Home*"},
        {[] { Open<TestHint>(); }, "Home Hint*"},
        {[] { Open<TestOffer>(); }, "Home Hint Offer*"},
        {[] { Open<TestShop>(); }, "Home- Hint- Offer- Shop*"},
        {[] { Open<TestHint>(); }, "Home- Offer- Shop Hint*"},
        {[] { Close<TestShop>(); }, "Home Offer Hint*"},
        {[] { Open<TestHome>(); }, "Offer- Hint- Home*"},
        {[] { Close<TestShop>(); }, "Offer- Hint- Home*"},
        {[] { CloseCurrent(); }, "Offer Hint*"},
        {[this] { Controller().CloseDialogsInFront(TypeKey::Of<TestOffer>(), false); }, "Offer*"},
        {[this] { Controller().CloseDialogsInFront(TypeKey::Of<TestShop>(), false); }, "Offer*"},
        {[this] { Controller().BringDialogToFront(TypeKey::Of<TestShop>(), true); }, "Offer- Shop*"},
        {[] { Open<TestHint>(); }, "Offer- Shop Hint*"},
        {[this] { Controller().CloseDialogsInFront(TypeKey::Of<TestOffer>(), false); }, "Offer*"},
        {[] { GetSignal<app::BeforeChangingSceneSignal>().Dispatch(); }, ""},
        {[] { CloseCurrent(); }, ""},
    };
    int step = 0;
    for (const auto& [act, shown] : steps) {
        act();
        EXPECT_EQ(Shown(), shown) << "step " << step;
        ++step;
    }
}

TEST_F(DialogTest, WhoComesToTheFrontIsSortedBeforeAllOthers) {
    // Reads the order of whichever dialog is in front at the time of the call.
    const auto order = [this] { return Controller().GetForegroundDialog()->GetSorting().order; };
    Open<TestHome>();
    EXPECT_EQ(order(), 1000);
    Open<TestHint>();
    Open<TestOffer>();
    EXPECT_EQ(order(), 3000);
    CloseCurrent();
    Open<TestShop>();
    // Offer had 3000 and is closed, so Shop gets that number again, one step of 1000 above Hint.
    EXPECT_EQ(order(), 3000);
    Open<TestHome>();
    // Home was opened first with 1000; coming forward it is numbered anew, above Shop's 3000.
    EXPECT_EQ(order(), 4000);
}

TEST_F(DialogTest, SignalsTellOnlyOfRealOpeningsAndClosings) {
    std::string heard;
    GetSignal<DialogOpenedSignal>().AddListener(
        [&](TypeKey type) { heard += "+" + std::string(type.Name().substr(4)) + " "; });
    GetSignal<DialogClosedSignal>().AddListener(
        [&](TypeKey type) { heard += "-" + std::string(type.Name().substr(4)) + " "; });
    Open<TestHome>();
    Open<TestHint>();
    // Home is already open, so this and the next call send no signal; the second only replaces its
    // context. The update for Offer, which is closed, is silent too.
    Open<TestHome>();
    Open<TestHome>(std::make_shared<Words>());
    EXPECT_NE(Dialog<TestHome>().GetContext<Words>(), nullptr);
    GetSignal<UpdateDialogContextSignal>().Dispatch<TestOffer>(std::make_shared<Words>());
    GetSignal<CloseAllDialogsSignal>().Dispatch();
    // Home had come forward over Hint, so closing all from the front gives Home before Hint.
    EXPECT_EQ(std::exchange(heard, ""), "+Home +Hint -Home -Hint ");

    Dialog<TestHint>().whenOpened = [this] { Dialog<TestHint>().RequestClose(); };
    Open<TestHint>();
    // The hook closes Hint before its opening has been announced, so the closing is heard first.
    EXPECT_EQ(heard, "-Hint +Hint ");
    EXPECT_EQ(Shown(), "");
}

TEST_F(DialogTest, TheBackKeyClosesOneDialog) {
    Open<TestHome>();
    Open<TestHint>();
    Open<TestShop>();
    const auto pressBack = [this] {
        GetSignal<app::BackButtonPressedSignal>().Dispatch();
        return Shown();
    };
    EXPECT_EQ(pressBack(), "Home Hint*");
    // Identifies who holds the lock; the same object is passed again to lift it.
    engine::Living tutorial;
    Dialog<TestHint>().InteractionController().SetInteractable(tutorial, false);
    // A locked front dialog also keeps the key from reaching Home behind it.
    EXPECT_EQ(pressBack(), "Home Hint*") << "it is locked";
    Dialog<TestHint>().InteractionController().SetInteractable(tutorial, true);
    EXPECT_EQ(pressBack(), "Home*");
}

TEST_F(DialogTest, HooksMayOpenAndCloseDialogs) {
    Open<TestHome>();
    Open<TestHint>();
    Dialog<TestHint>().whenClosed = [] { Open<TestOffer>(); };
    CloseCurrent();
    EXPECT_EQ(Shown(), "Home Offer*");

    Dialog<TestHint>().whenClosed = [] { Open<TestHint>(); };  // again, as the popup of one error after the other
    Open<TestHint>();
    CloseCurrent();
    EXPECT_EQ(Shown(), "Home Offer Hint*");

    // The hook's CloseCurrent runs while Hint is still closing and must not take Offer in its
    // place. Only Home goes too, which leaves Offer.
    Dialog<TestHint>().whenClosed = [] {
        CloseCurrent();
        Close<TestHome>();
    };
    CloseCurrent();
    EXPECT_EQ(Shown(), "Offer*");

    Dialog<TestShop>().whenOpened = [] { Open<TestHint>(); };
    Open<TestShop>();
    EXPECT_EQ(Shown(), "Offer- Shop Hint*");

    // The hook empties the stack while the controller is still closing what lies in front of
    // Offer, so even Offer, which that call would keep, is gone.
    Dialog<TestHint>().whenClosed = [] { GetSignal<CloseAllDialogsSignal>().Dispatch(); };
    Controller().CloseDialogsInFront(TypeKey::Of<TestOffer>(), false);
    EXPECT_EQ(Shown(), "");
    Dialog<TestShop>().whenOpened = CloseCurrent;
    Open<TestShop>();
    EXPECT_EQ(Shown(), "");
}

// Each row sets one hook of Hint, opens Hint over Home and closes it, and compares the stack after
// both steps. In the third row the hook opens Shop on top, so first all else is hidden, and
// closing Hint then leaves "Home- Shop*".
TEST_F(DialogTest, WhatAHookAsksForHappensInItsOrder) {
    const auto openAndCloseOffer = [] {
        Open<TestOffer>();
        Close<TestOffer>();
    };
    // The current dialog here is the Offer that was asked for just before, not Hint, so Hint stays
    // open.
    const auto openOfferAndCloseCurrent = [] {
        Open<TestOffer>();
        CloseCurrent();
    };
    // Used while Hint closes. If both requests were carried out in full, the second closing would
    // call the hook again without end; the expected "Home*" needs them to cancel out.
    const auto openAndCloseHint = [] {
        Open<TestHint>();
        Close<TestHint>();
    };
    const struct {
        std::function<void()> TestDialog::*hook;  // of Hint, which opens over Home and is then closed
        std::function<void()> act;
        const char *opened, *closed;
    } cases[] = {
        {&TestDialog::whenOpened, openAndCloseOffer, "Home Hint*", "Home*"},
        {&TestDialog::whenOpened, openOfferAndCloseCurrent, "Home Hint*", "Home*"},
        {&TestDialog::whenOpened, [] { Open<TestShop>(); }, "Home- Hint- Shop*", "Home- Shop*"},
        {&TestDialog::whenOpened, [] { Open<TestHome>(); }, "Hint- Home*", "Home*"},
        {&TestDialog::whenGivenContext, [] { Open<TestOffer>(); }, "Home Hint Offer*", "Home Offer*"},
        {&TestDialog::whenGivenContext, CloseCurrent, "Home*", "Home*"},
        {&TestDialog::whenClosed, openAndCloseOffer, "Home Hint*", "Home*"},
        {&TestDialog::whenClosed, openOfferAndCloseCurrent, "Home Hint*", "Home*"},
        {&TestDialog::whenClosed, openAndCloseHint, "Home Hint*", "Home*"},
    };
    int row = 0;
    for (const auto& [hook, act, opened, closed] : cases) {
        SCOPED_TRACE(row++);
        Open<TestHome>();
        Dialog<TestHint>().*hook = act;
        Open<TestHint>();
        EXPECT_EQ(Shown(), opened);
        Close<TestHint>();
        EXPECT_EQ(Shown(), closed);
        // Cleared before everything is closed, so that the hook neither runs during the cleanup
        // nor carries over into the next row.
        Dialog<TestHint>().*hook = nullptr;
        Controller().CloseAllDialogs();
    }
}

TEST_F(DialogTest, AnOpenThatWaitsGetsTheNewestContext) {
    const auto words = std::make_shared<Words>();
    Open<TestOffer>();
    // Offer is still closing when it is asked to open again. The update that follows has to reach
    // this waiting request, not the dialog that is going away.
    Dialog<TestOffer>().whenClosed = [&] {
        Open<TestOffer>();
        GetSignal<UpdateDialogContextSignal>().Dispatch<TestOffer>(words);
    };
    CloseCurrent();
    // The hook refers to the local words, which end with the test body, while the fixture's
    // dialogs live longer.
    Dialog<TestOffer>().whenClosed = nullptr;
    EXPECT_EQ(Dialog<TestOffer>().GetContext<Words>(), words.get());
}

TEST_F(DialogTest, ADialogThatIsBroughtForwardHidesTheOldOneFirst) {
    Open<TestHome>();
    Open<TestShop>();
    std::string whenHomeAppeared;
    // Records the stack at the moment Home appears. Shop must be hidden by then, and Home has no
    // star yet because it is not in front so far.
    Dialog<TestHome>().Events().OnBecomeVisible.Add([&] { whenHomeAppeared = Shown(); });
    Open<TestHome>();
    EXPECT_EQ(whenHomeAppeared, "Shop- Home");
}

// Turns the question whether such a call compiles into a value, so that a forbidden pairing can be
// tested without breaking the build.
template<class D, class C>
concept OpensWith = requires(std::shared_ptr<C> context) {
    OpenDialog<D>(context);
};
// Words is made for Home but not for Shop, and a plain IDialogContext, which could belong to any
// dialog, is refused as well.
static_assert(OpensWith<TestHome, Words> && !OpensWith<TestShop, Words> && !OpensWith<TestShop, IDialogContext>);

TEST_F(DialogTest, AStackComesBackFromItsSnapshot) {
    Open<TestHome>();
    Open<TestHint>();
    Dialog<TestHome>().tab = 3;
    DialogStackSnapshot snapshot;
    snapshot.Recover(Controller());
    EXPECT_EQ(Shown(), "Home Hint*") << "there is none yet";
    snapshot.TakeSnapshot(Controller());
    GetSignal<CloseAllDialogsSignal>().Dispatch();
    Open<TestShop>();
    // Changed after the snapshot, so the 3 at the end can only come from the snapshot. The shop
    // opened in between is not part of it and has to go.
    Dialog<TestHome>().tab = 0;
    snapshot.Recover(Controller());
    EXPECT_EQ(Shown(), "Home Hint*");
    EXPECT_EQ(Dialog<TestHome>().tab, 3);
}

TEST_F(DialogTest, AnUnknownDialogLeavesTheOthersAlone) {
    Open<TestHome>();
    Open<Words>();
    EXPECT_EQ(Shown(), "Home*");
    // Available means that the dialog could be opened: Shop counts although it is closed.
    EXPECT_FALSE(Controller().IsDialogAvailable(TypeKey::Of<Words>()));
    EXPECT_TRUE(Controller().IsDialogAvailable(TypeKey::Of<TestShop>()));
}

}
}
