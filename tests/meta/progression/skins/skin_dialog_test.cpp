/*
 * Buys fragments and whole skins in the skin dialog and checks fragments, silk, popups and texts.
 * Wardrobe gives the active hero 1000 silk and one fragment of the third skin, and Finish lets
 * requests and animations run out before results are read. The tests disturb the purchase with
 * quick taps, a refusal or lost answers, buy the whole skin at once, or open the dialog for a
 * locked hero.
 */
#include "meta/progression/skins/skin_dialog.h"

#include "meta/profile/dialog_devices.h"
#include "player/hero.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {
namespace {

using testing::Contains;
using testing::Not;

// A hero with one fragment of a skin, and silk for some more.
struct Wardrobe : DialogDevices {
    Wardrobe() {
        Cheat("getCredits", {"1000"});
        Cheat("getSkinFragmentForActiveHero", {Hero().Definition().Id(), Skin().Id()});
    }

    static player::Hero& Hero() { return player::LocalUser().ActiveHero(); }
    static player::HeroSkin& Skin() { return *Hero().skinStorage.GetSkins().at(2); }
    static int Silk() { return player::LocalUser().credits.Amount(); }
    SkinDialog& OpenDialog() { return Open<SkinDialog>(std::make_shared<SkinDialogContext>(Hero(), Skin().Id())); }
    void Finish() {
        Settle();
        Frames(120);
    }

    // Set before the constructor body but after DialogDevices, so the user and the skin must be
    // there once the base is built.
    const int price = Skin().Definition()->pricePerFragment;
};

TEST_F(Wardrobe, ADoubleTapPaysOnce) {
    OpenDialog();
    Press("One");
    Press("One");
    Frames(3);
    Press("One");  // the fragment of the first tap is still flying
    Finish();
    // One fragment came from the fixture and one was bought, so two of the three taps did nothing.
    EXPECT_EQ(Skin().fragments, 2);
    EXPECT_EQ(Silk(), 1000 - price);

    Press("One");
    Finish();
    EXPECT_EQ(Skin().fragments, 3);
}

TEST_F(Wardrobe, ARefusedPurchaseLeavesTheDialogInOrder) {
    SkinDialog& dialog = OpenDialog();
    Cheat("getCredits", {"-1000"});
    // The cheat has taken the silk away, but the local amount is put back to 1000, so the tap gets
    // past the dialog and is refused by the backend.
    player::LocalUser().credits.SetAmount(1000);  // the game has not heard of it yet
    Press("One");
    Finish();
    EXPECT_EQ(Skin().fragments, 1);
    EXPECT_EQ(Current().popups.size(), 1);

    ui::CloseDialog<ui::PopupDialog>();
    Cheat("getCredits", {"1000"});
    EXPECT_THAT(TextsBelow(dialog.Object()), Contains("1/30"));
    Press("One");
    Finish();
    EXPECT_THAT(TextsBelow(dialog.Object()), Contains("2/30"));
}

TEST_F(Wardrobe, APurchaseWhoseAnswerIsLostIsNotCalledFailed) {
    int toasts = 0;
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().AddListener([&](const ui::ToastVO&) { ++toasts; });
    OpenDialog();
    Current().network->answersToLose = 1000;
    Press("One");
    Finish();
    EXPECT_EQ(Current().popups.size(), 1);
    EXPECT_EQ(toasts, 0);
}

TEST_F(Wardrobe, TheWholeSkinIsBoughtAfterAQuestionAndStaysOn) {
    SkinDialog& dialog = OpenDialog();
    EXPECT_FALSE(dialog.OnActivateSkin());
    Press("All");
    Frames(30);
    EXPECT_EQ(Silk(), 1000);
    Press();  // OK
    Finish();
    // The skin needs 30 fragments and one is owned, so 29 are paid. The 1000 silk cover this up to
    // a price of 34 each.
    EXPECT_EQ(Silk(), 1000 - 29 * price);
    EXPECT_TRUE(dialog.OnActivateSkin());
    Settle();
    Restart();
    Login();
    EXPECT_TRUE(Skin().IsActive());
}

TEST_F(Wardrobe, OffersNothingToALockedHero) {
    const auto& heroes = player::LocalUser().heroStorage.GetHeroes();
    player::Hero& locked = **std::ranges::find_if(heroes, [](const auto& hero) { return hero->IsLocked(); });
    const SkinDialog& dialog = Open<SkinDialog>(std::make_shared<SkinDialogContext>(locked));
    const auto texts = TextsBelow(dialog.Object());
    EXPECT_THAT(texts, Contains("Unlock this hero first."));
    for (const char* offer : {"One fragment", "0/0"}) EXPECT_THAT(texts, Not(Contains(offer)));
}

}
}
