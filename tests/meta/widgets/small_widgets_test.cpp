/*
 * Covers four small widgets: a cooldown label, a seconds timer, a widget thrown about by its
 * moving panel, and a spell card. The tests set the model or pass time in chosen steps, then read
 * texts, positions and active marks. Two of them also switch the screen off, to see what a hidden
 * widget does.
 */
#include "match/players/mana_definition.h"
#include "meta/shop/currency_service.h"
#include "meta/widgets/cooldown_widget.h"
#include "meta/widgets/inert_widget.h"
#include "meta/widgets/spell_deck_slot_card_widget.h"
#include "meta/widgets/timer_widget.h"
#include "meta/widgets/widget_test.h"

namespace quintara::meta {
namespace {

using SmallWidgetsTest = WidgetTest;

TEST_F(SmallWidgetsTest, ACooldownLabelFollowsItsCooldownAndCatchesUpAfterItWasHidden) {
    auto& label = Show<CooldownWidget>("cooldown_label");
    player::Cooldown cooldown("Test");
    label.SetNoCooldownText(ui::FixedLocalizedText("Ready"));
    label.SetTextBuilder(std::make_unique<CooldownWidget::LabeledCooldownBuilder>("label_rewardAmount", 2));
    label.SetCooldown(&cooldown);
    EXPECT_EQ(TextOf(label), "Ready");
    cooldown.SetSecondsLeft(125);
    EXPECT_EQ(TextOf(label), "+2m 5s");
    cooldown.SetSecondsLeft(30);
    EXPECT_EQ(TextOf(label), "+30s");
    // The cooldown ends while the label is inactive, so the label must read it afresh when it
    // returns, or it would still show +30s.
    screen.SetActive(false);
    cooldown.SetSecondsLeft(0);
    screen.SetActive(true);
    EXPECT_EQ(TextOf(label), "Ready");
}

TEST_F(SmallWidgetsTest, ATimerCountsSecondsFromOneWithoutDrifting) {
    auto& timer = Show<TimerWidget>("timer");
    timer.StartTimer();
    // 100 frames of 0.305 s make 30.5 s, and counting from one gives 31. A timer that dropped the
    // remainder at each count would need 4 frames a second and reach only 26.
    world.Frames(100, 0.305);
    EXPECT_EQ(TextOf(timer), "31");
    timer.StartTimer();
    EXPECT_EQ(TextOf(timer), "1");
    screen.SetActive(false);
    EXPECT_FALSE(timer.IsRunning());
}

TEST_F(SmallWidgetsTest, AnInertWidgetIsFlungUpByItsPanelAndComesToRestUpright) {
    auto& panel = engine::NewObject("Panel", &screen);
    const engine::Transform& widget = engine::NewObject("Widget", &panel).Add<InertWidget>().GetTransform();
    auto& manager = panel.Add<InertWidgetManager>();
    world.Frames(1);
    // Shifts the panel once, then returns the greatest height the widget reaches. The search
    // starts at 0, so a result of 0 means that it never rose above its place.
    const auto highestAfterMoving = [&](float way, int updates) {
        panel.GetTransform().SetAnchoredPosition(panel.GetTransform().AnchoredPosition() + engine::Vector2{0, way});
        float highest = 0;
        for (int i = 0; i < updates; ++i) {
            world.Pass(0.051);
            highest = std::max(highest, widget.AnchoredPosition().y);
        }
        return highest;
    };
    EXPECT_EQ(highestAfterMoving(-0.1f, 5), 0);
    EXPECT_EQ(highestAfterMoving(-30, 100), 100);
    EXPECT_EQ(widget.AnchoredPosition().y, 0);
    EXPECT_EQ(widget.LocalRotation(), engine::Quaternion());

    // Two updates leave the widget in motion. Once the manager is off, it must be back down and
    // ignore a further shift.
    highestAfterMoving(-30, 2);
    manager.SetActive(false);
    EXPECT_EQ(highestAfterMoving(-30, 5), 0);
}

TEST_F(SmallWidgetsTest, ADeckCardShowsHowFarItsSpellIsFromTheNextLevel) {
    BindService(std::make_shared<CurrencyService>(std::vector<const player::CurrencyDefinition*>()));
    // The only entry is the price from level 1 to 2, which makes level 2 the top level.
    world.common.upgradeCosts = {{.spellPoints = 4, .softCurrency = 100}};
    const auto hero = world.AddHero();
    const std::shared_ptr<match::SpellVO> spell = hero->SpellTree().SpellList().front();
    const_cast<match::SpellDefinition*>(spell->SpellDefinition())->manaType =
        &engine::The<engine::Assets>().Load<match::ManaDefinition>("match/mana/fire");
    auto& card = Show<SpellDeckSlotCardWidget>("deck_slot_card");
    const struct {
        int level, points, gold;
        // The points text followed by the names of the active marks, in the order in which the
        // loop below asks for them. With 3 of 4 points even 500 gold earns no mark, and 99 gold is
        // one short of affordable.
        const char* shown;
    } cases[] = {{1, 3, 500, "3/4"},
                 {1, 4, 99, "4/4 Upgradable"},
                 {1, 9, 100, "9/4 Upgradable Affordable"},
                 {2, 9, 500, "9 Top level"}};
    for (const auto& c : cases) {
        spell->SetLevel(c.level);
        spell->spellPoints = c.points;
        world.user.softCurrency.SetAmount(c.gold);
        card.SetSpell(spell, true);
        std::string shown = TextOf(card, "Unlocked/Points/Text");
        for (const std::string mark : {"Upgradable", "Affordable", "Top level"}) {
            if (Child(card, "Unlocked").Find(mark)->IsActive()) shown += " " + mark;
        }
        EXPECT_EQ(shown, c.shown);
    }
    spell->SetLevel(0);
    card.UpdateUI(false);
    EXPECT_FALSE(Child(card, "Unlocked").IsActive());
}

}
}
