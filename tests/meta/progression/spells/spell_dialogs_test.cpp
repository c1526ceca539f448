/*
 * Drives the spell details, upgrade and unlock dialogs through their buttons and checks what the
 * player sees, pays and owns afterwards. The fixture grants currency first; a test then opens the
 * details of a spell, presses a button, lets frames pass and looks at the front dialog. Where a
 * payment is checked, the balance is noted before the press and compared after Settle. The last
 * test opens the celebrations through debugger components that are filled from JSON.
 */
#include "cheats/debug/spell_dialog_debuggers.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_reward_service.h"
#include "meta/profile/dialog_devices.h"
#include "meta/progression/spells/spell_details_dialog.h"
#include "meta/progression/spells/spell_unlock_dialog.h"
#include "meta/progression/spells/spell_upgrade_dialog.h"
#include "meta/progression/spells/unlock_token_service.h"
#include "meta/shop/shop_offer_notification_widget.h"
#include "meta/shop/visit_shop_dialog.h"
#include "player/game_state.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetService;
using testing::Contains;

struct SpellDialogs : DialogDevices {
    // GoogleTest builds a new fixture for each test, so each one starts with both grants. The body
    // can use hero because members with initialisers are set before it runs.
    SpellDialogs() {
        Cheat("getSoftCurrency");
        Cheat("getSpellPoints", {hero.Definition().Id()});
    }

    // Searches with IsLocked as the projection, so the first spell that yields false is taken. The
    // hero needs at least one unlocked spell, as the end of the list is not checked before it is
    // dereferenced.
    match::SpellVO& FirstSpell() const {
        return **std::ranges::find(hero.SpellTree().SpellList(), false, &match::SpellVO::IsLocked);
    }
    SpellDetailsDialog& OpenDetails(const match::SpellVO& spell) {
        return Open<SpellDetailsDialog>(
            SpellDetailsDialogContext::CreateFromSpellVo(spell, ESpellDetailsInteraction::All));
    }
    // Presses the button twice within one frame.
    static void PressTwice(const std::string& name) {
        for (auto* button : Front().Object().GetAllBelow<engine::Button>(false)) {
            if (button->Object().name != name) continue;
            // No frame runs between the two clicks, so the dialog has to ignore the second one by
            // its own state and can't rely on having been redrawn or closed.
            button->OnClick();
            return button->OnClick();
        }
        // FAIL returns from the enclosing function, which therefore has to be void. It ends only
        // this helper; the test goes on after it.
        FAIL() << "There is no button " << name;
    }

    player::User& user = player::LocalUser();
    // Initialised from user, which must therefore stay declared above it.
    player::Hero& hero = user.ActiveHero();
};

TEST_F(SpellDialogs, TheShopIsOnlyOfferedWhereThePlayerMayLeave) {
    for (const auto interactions : {ESpellDetailsInteraction::All, ESpellDetailsInteraction::None}) {
        Open<SpellDetailsDialog>(SpellDetailsDialogContext::CreateFromSpellVo(FirstSpell(), interactions));
        const auto* const badge = Front().Object().GetBelow<ShopOfferNotificationWidget>();
        EXPECT_TRUE(badge->Object().IsActiveInHierarchy());
        // The widget is shown in both rounds; only its button depends on the allowed interactions.
        EXPECT_EQ(badge->Object().GetBelow<engine::Button>()->IsInteractable(),
                  interactions == ESpellDetailsInteraction::All);
    }
}

TEST_F(SpellDialogs, TwoQuickTapsPayForOneUpgrade) {
    match::SpellVO& spell = FirstSpell();
    // The cost is copied before the press, since the upgrade raises the level that a later cost is
    // asked for.
    const match::SpellUpgradeCost cost = *spell.GetUpgradeCost();
    const int level = spell.Level(), points = spell.spellPoints, gold = user.softCurrency.Amount();
    OpenDetails(spell);
    PressTwice("Upgrade");
    Settle();
    FetchUser();
    // These values are read after FetchUser, through references taken before it. If both taps had
    // counted, the level would be level + 2 and the cost would be missing twice.
    EXPECT_EQ(spell.Level(), level + 1);
    EXPECT_EQ(spell.spellPoints, points - cost.spellPoints);
    EXPECT_EQ(user.softCurrency.Amount(), gold - cost.softCurrency);
    EXPECT_TRUE(IsOpen<SpellUpgradeDialog>());
    EXPECT_FALSE(IsOpen<SpellDetailsDialog>());
}

TEST_F(SpellDialogs, EachTapSkipsAPartOfTheCelebration) {
    const match::SpellVO& spell = FirstSpell();
    // Builds the text of points left over points paid. It reads the level at each call and asks
    // for the cost one level lower, that of the upgrade just made: if that was 2, told(0) gives
    // "0/2". It is meant for use after the upgrade only.
    const auto told = [&](int left) {
        return std::to_string(left) + "/" + std::to_string(spell.GetUpgradeCost(spell.Level() - 1)->spellPoints);
    };
    OpenDetails(spell);
    Press("Upgrade");
    Frames(5);
    EXPECT_THAT(TextsBelow(Front().Object()), Contains(told(2)));
    Back();  // counts as a tap
    EXPECT_THAT(TextsBelow(Front().Object()), Contains(told(0)));
    Press("Shade");
    const int power = spell.GetCalculatedPower();
    // The growth is counted from level 1, so the expected text fits only a spell that was at level
    // 1 before this upgrade.
    const int growth = power - match::SpellDefinition::GetCalculatedPower(1, spell.SpellDefinition()->basePower);
    EXPECT_THAT(TextsBelow(Front().Object()), Contains("+" + std::to_string(growth)));
    // However long the player waits, the finished celebration stays open until the next tap.
    Frames(300);
    EXPECT_TRUE(IsOpen<SpellUpgradeDialog>());
    Press("Shade");
    Frames(30);
    EXPECT_FALSE(IsOpen<SpellUpgradeDialog>());

    // The second round upgrades the same spell once more, so told now uses the cost of the next
    // level.
    OpenDetails(spell);
    Press("Upgrade");
    Frames(300);  // without a tap it comes to the same end
    EXPECT_THAT(TextsBelow(Front().Object()), Contains(told(0)));
    Press("Shade");
    Frames(30);
    EXPECT_FALSE(IsOpen<SpellUpgradeDialog>());
}

TEST_F(SpellDialogs, WhoeverLacksSomethingLearnsWhereItIs) {
    match::SpellVO& spell = FirstSpell();
    // Both amounts are read at the spell's present level, while the first two cases set it to 1.
    // They match as long as the spell starts at that level.
    const int enoughPoints = spell.GetUpgradeCost()->spellPoints, enoughGold = spell.GetUpgradeCost()->softCurrency;
    const struct {
        // Only the sign of heroLevel matters: a negative one puts the spell two levels above the
        // hero, any other puts it at level 1.
        int points, gold, heroLevel;
        const char* button;
        engine::TypeKey answer;
        const char* text = "";
    } cases[] = {
        {enoughPoints - 1, enoughGold, 1, "Missing points", engine::TypeKey::Of<VisitShopDialog>()},
        {enoughPoints, enoughGold - 1, 1, "Upgrade", engine::TypeKey::Of<VisitShopDialog>(), "You need 1 more."},
        {enoughPoints, enoughGold, -1, "Not upgradable", engine::TypeKey::Of<ui::PopupDialog>()},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.button);
        // The balances are set directly on the local objects, one short where a case needs it.
        // With gold one short the button is still "Upgrade", and the lack is told only after the
        // press.
        spell.spellPoints = c.points;
        user.softCurrency.SetAmount(c.gold);
        spell.SetLevel(c.heroLevel < 0 ? hero.level + 2 : 1);
        OpenDetails(spell);
        Press(c.button);
        Frames(30);
        EXPECT_EQ(Front().DialogType(), c.answer);
        EXPECT_THAT(TextsBelow(Front().Object()), Contains(testing::HasSubstr(c.text)));
        EXPECT_FALSE(IsOpen<SpellUpgradeDialog>());
        // Leaves no dialog of this case open under the next one.
        core::GlobalContext::GetSignal<ui::CloseAllDialogsSignal>().Dispatch();
    }
}

TEST_F(SpellDialogs, AnUnlockIsPaidOnceAndCelebratedWhenTheServerAgrees) {
    Cheat("unlockEndgame");
    const auto tokens = GetService<UnlockTokenService>();
    const auto spell = tokens->GetUnlockableSpells(hero).at(0);
    const int price = tokens->GetRequiredTokens(*spell);
    // The local amount covers the price exactly, so the dialog lets the request through and the
    // refusal has to come from the server.
    user.unlockTokens.SetAmount(price);  // the server has another amount
    OpenDetails(*spell);
    PressTwice("Unlock");
    Settle();
    Frames(30);
    EXPECT_FALSE(IsOpen<SpellUnlockDialog>());
    // One popup despite two presses. The exchange also empties the list, so this refusal isn't
    // counted again.
    EXPECT_THAT(std::exchange(Current().popups, {}), testing::SizeIs(1));

    core::GlobalContext::GetSignal<ui::CloseAllDialogsSignal>().Dispatch();
    Cheat("getUnlockTokens");
    // Read after the cheat, so that the difference below is the price alone.
    const int owned = tokens->GetUnlockTokens();
    OpenDetails(*spell);
    PressTwice("Unlock");
    Settle();
    EXPECT_FALSE(spell->IsLocked());
    EXPECT_EQ(tokens->GetUnlockTokens(), owned - price);
    EXPECT_TRUE(IsOpen<SpellUnlockDialog>());
    EXPECT_FALSE(core::GlobalContext::GetService<match::SpellRewardService>()->IsNewSpell(
        spell->SpellSlotDefinitionId()));  // or the next points for it would present it a second time
}

TEST_F(SpellDialogs, CanBeTriedWithoutPaying) {
    auto& upgrade = engine::NewObject("Upgrade").Add<cheats::SpellUpgradeDebugger>();
    engine::FromJson(upgrade, R"({"spells": ["heroes/bram/spells/kindle"], "categoryPool": ["match/details/power"],
                                  "spellTree": "heroes/bram/tree", "newLevel": 3})");
    upgrade.OpenDialog();
    Frames(300);
    const auto texts = TextsBelow(Front().Object());
    // The count compares whole texts, so a "+42" would not be among the three.
    EXPECT_EQ(std::ranges::count(texts, "42"), 3);
    core::GlobalContext::GetSignal<ui::CloseAllDialogsSignal>().Dispatch();

    auto& unlock = engine::NewObject("Unlock").Add<cheats::SpellUnlockDebugger>();
    engine::FromJson(unlock, R"({"spell": "heroes/bram/spells/kindle"})");
    unlock.OpenDialog();
    const auto tap = [this] {
        // The click goes straight to the dialog, without a button. The cast to a reference throws
        // if another dialog is in front.
        dynamic_cast<SpellUnlockDialog&>(Front()).OnPointerClick({});
        Frames(60);
    };
    Frames(120);
    tap();  // too early
    EXPECT_TRUE(IsOpen<SpellUnlockDialog>());
    // The promise stands for the server's answer: the same tap that did nothing before closes the
    // dialog once it is resolved.
    unlock.ResolvePromise();
    tap();
    EXPECT_FALSE(IsOpen<SpellUnlockDialog>());
}

}
}
