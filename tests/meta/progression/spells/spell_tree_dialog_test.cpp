/*
 * Checks when the spell tree dialog shows its notification badges and when it accepts input. Both
 * tests open the dialog, let a number of frames pass and look at its state, as the deck's badge
 * and the lock during a celebration come and go with time.
 */
#include "meta/progression/spells/spell_tree_dialog.h"

#include "meta/notifications/notification_service.h"
#include "meta/profile/dialog_devices.h"
#include "meta/progression/spells/spell_notifications.h"
#include "meta/settings/language_selection_dialog.h"
#include "player/game_state.h"

namespace quintara::meta {
namespace {

using SpellTree = DialogDevices;

TEST_F(SpellTree, BadgesOfTheDeckComeAfterItsCards) {
    // The spell is in the active deck and in the collection as well, so one notification leads to
    // two badges.
    const auto& spell = player::LocalUser().ActiveHero().ActiveDeck().DeckSlots().front().spell;
    core::GlobalContext::GetService<NotificationService>()->AddNotification(ENotificationEvents::SpellUpgrade,
                                                                            spell->SpellSlotDefinitionId());
    ui::OpenDialog<SpellTreeDialog>();
    const auto badges = [] { return Front().Object().GetAllBelow<SpellNotificationOverlay>(false).size(); };
    Frames(5);
    EXPECT_EQ(badges(), 1) << "that of the collection";
    Frames(60);
    EXPECT_EQ(badges(), 2);
}

TEST_F(SpellTree, IsLockedWhileItCelebratesALevelButNotWhenItOpensAgain) {
    player::Hero& hero = player::LocalUser().ActiveHero();
    auto* dialog = &Open<SpellTreeDialog>();
    ui::OpenDialog<LanguageSelectionDialog>();  // stands for the details, in which the player upgrades the spell
    Frames(30);
    core::GlobalContext::GetSignal<match::SpellUpgradedSignal>().Dispatch(
        {.spell = hero.SpellTree().SpellList().front().get(),
         .hero = &hero,
         .previousHeroLevel = 1,
         .newHeroLevel = 2,
         .requiredHeroXp = 20,
         .earnedHeroXp = 25});
    ui::CloseDialog<LanguageSelectionDialog>();
    // The signal came while the other dialog lay on top; the lock is expected within two frames of
    // its closing.
    Frames(2);
    EXPECT_FALSE(dialog->InteractionController().IsInteractable());

    ui::CloseDialog<SpellTreeDialog>();  // a link to the shop does so, for example
    Frames(30);
    // The pointer is taken anew, because the old one belongs to the closed dialog. The celebration
    // must not have left its lock behind.
    dialog = &Open<SpellTreeDialog>();
    EXPECT_TRUE(dialog->InteractionController().IsInteractable());
}

}
}
