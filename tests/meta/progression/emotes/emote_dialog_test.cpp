/*
 * Taps through the emote dialog of a started game and checks the emote deck of the active hero.
 * Emotes opens the dialog in its constructor, and its static helpers find slots and collection
 * cells in the foreground dialog and call their click callbacks directly. One test runs a table of
 * tap sequences, the other cuts the network to see how unsaved changes are told and undone. Both
 * read the result from the hero's emoteStorage and not from the screen.
 */
#include "meta/progression/emotes/emote_dialog.h"

#include "meta/profile/dialog_devices.h"
#include "meta/shop/shop_content_service.h"
#include "player/hero.h"

namespace quintara::meta {
namespace {

struct Emotes : StartedDevices {
    Emotes() {
        StartGame();
        ui::OpenDialog(std::make_shared<EmoteDialogContext>(Hero()));
        Frames(30);
    }

    static player::Hero& Hero() { return *player::LocalUser().heroStorage.ActiveHero(); }
    static std::vector<int> Deck() { return Hero().emoteStorage.Deck().GetIds(); }
    // Finds the first emote outside the deck that is unlocked or locked as asked. The error names
    // the cause when the player has no such emote, so no test goes on with a wrong id.
    static int SpareEmote(bool isUnlocked) {
        const auto shop = core::GlobalContext::GetService<ShopContentService>();
        for (const player::Emote& emote : Hero().emoteStorage.GetEmotes()) {
            if (!isUnlocked && shop->IsEmotePurchasable(*emote.definition)) continue;  // it leads to the shop
            if (emote.isUnlocked == isUnlocked && !Hero().emoteStorage.Deck().Contains(emote.definition)) {
                return emote.definition->Id();
            }
        }
        throw engine::Error("There is no such emote");
    }

    // Slots are counted from 0 on, and emotes go by their id.
    static void TapSlot(int slot) { Buttons<EmoteDeckSlotWidget>().at(slot)->clickCallback(); }
    static void TapEmote(int id) {
        for (auto* cell : Buttons<EmoteCollectionCell>()) {
            // A cell may carry no data, so this is checked before the id is read.
            if (cell->CellData() && cell->CellData()->emote->definition->Id() == id) {
                return cell->clickCallback(*cell->CellData());
            }
        }
        throw engine::Error("The collection lacks the emote");
    }
    template<class T> static std::vector<T*> Buttons() {
        const auto dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
        return dialogs->GetForegroundDialog()->Object().GetAllBelow<T>(false);
    }
};

TEST(EmoteDialog, TwoTapsPutAnEmoteIntoASlot) {
    Emotes game;
    const auto tapSlot = Emotes::TapSlot;
    const auto tapEmote = Emotes::TapEmote;
    // The tap function works on the dialog, and expect makes the same change to a plain copy of
    // the ids. With deck 1 2 3 4 5 and spare 9, "emote, slot" must give 1 2 9 4 5.
    struct {
        const char* taps;
        std::function<void(const std::vector<int>& deck, int spare)> tap;
        std::function<void(std::vector<int>& deck, int spare)> expect;
    } cases[] = {
        {"emote, slot", [=](auto&, int spare) { tapEmote(spare), tapSlot(2); },
         [](auto& deck, int spare) { deck[2] = spare; }},
        {"slot, emote", [=](auto&, int spare) { tapSlot(3), tapEmote(spare); },
         [](auto& deck, int spare) { deck[3] = spare; }},
        {"slot, slot", [=](auto&, int) { tapSlot(0), tapSlot(4); },
         [](auto& deck, int) { std::swap(deck[0], deck[4]); }},
        {"slot, emote of another slot", [=](auto& deck, int) { tapSlot(1), tapEmote(deck[2]); },
         [](auto& deck, int) { std::swap(deck[1], deck[2]); }},
        {"emote, its own slot, another slot", [=](auto& deck, int) { tapEmote(deck[0]), tapSlot(0), tapSlot(1); },
         [](auto& deck, int) { std::swap(deck[0], deck[1]); }},
        {"slot, its own emote, another slot", [=](auto& deck, int) { tapSlot(3), tapEmote(deck[3]), tapSlot(4); },
         [](auto& deck, int) { std::swap(deck[3], deck[4]); }},
        {"emote twice, slot", [=](auto&, int spare) { tapEmote(spare), tapEmote(spare), tapSlot(2), tapSlot(2); },
         [](auto&, int) {}},
        {"emote, locked emote, slot",
         [=](auto&, int spare) { tapEmote(spare), tapEmote(Emotes::SpareEmote(false)), tapSlot(2); },
         [](auto&, int) {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.taps);
        // All cases share one game and start from the deck that the case before has left. Deck and
        // spare are therefore read anew, as the spare of the first case is already in the deck in
        // the second. A case that is followed by another must leave nothing selected.
        std::vector<int> deck = Emotes::Deck();
        const int spare = Emotes::SpareEmote(true);
        c.tap(deck, spare);
        c.expect(deck, spare);
        EXPECT_EQ(Emotes::Deck(), deck);
    }
    const std::vector<int> last = Emotes::Deck();
    game.Settle();
    game.Restart();
    game.Login();
    EXPECT_EQ(Emotes::Deck(), last);
}

TEST(EmoteDialog, ChangesThatWereNotSavedAreToldOnceInTheMenuAndUndone) {
    Emotes game;
    const std::vector<int> saved = Emotes::Deck();
    game.Current().network->isDown = true;
    // Slots 0 and 1 are swapped, then 2 and 3, so 1 2 3 4 5 becomes 2 1 4 3 5.
    for (int slot : {0, 1, 2, 3}) Emotes::TapSlot(slot);
    game.Settle();
    EXPECT_THAT(game.Current().popups, testing::IsEmpty());
    EXPECT_NE(Emotes::Deck(), saved);
    // The network is back before the dialog closes, so the popup below tells of changes made while
    // it was down.
    game.Current().network->isDown = false;
    ui::CloseDialog<EmoteDialog>();
    game.Frames(60);
    EXPECT_THAT(game.Current().popups, testing::ElementsAre("EmoteDeckUpdater-Failed"));
    Emotes::Press();
    game.Frames(60);
    EXPECT_EQ(Emotes::Deck(), saved) << "he can choose them again";
}

}
}
