/*
 * Checks the widgets of the world map one at a time, on a world that stands alone without the
 * menu. A test brings the player to a stage with Reach, which also shows the map there, fetches
 * the widget of a stage, slot or boss through its marker, and reads animator states, texts and
 * fill levels from it. Animations advance only with the frames that the test asks for, so each of
 * them needs enough frames before its result is read. Widgets that are not part of the map are
 * made from their templates beside it.
 */
#include <gmock/gmock.h>

#include "engine/ui/input/button.h"
#include "meta/progression/quests/quest_signals.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/world/widgets/area_unlock_widget.h"
#include "meta/world/widgets/ktplay_button.h"
#include "meta/world/world_on_screen.h"
#include "sdk/community.h"
#include "ui/dialogs/toast.h"
#include "ui/localization/localization_service.h"
#include "ui/misfits.h"

namespace quintara::meta {
namespace {

class MapWidgets : public testing::Test {
protected:
    // The marker is a fixed place on the map, and its accessor hands out the widget that shows it.
    // Ask for it after Reach or Show, when the place has been scrolled into view.
    template<class Marker> typename Marker::Widget& WidgetOf(Marker& marker) {
        return *marker.widgetAccessor.GetAccess(holder);
    }
    MapStageWidget& StageWidget(int area, int stage) { return WidgetOf(*screen.Map(area).Stages().at(stage)); }
    MapSlotWidget& SlotWidget(int slotId) { return WidgetOf(*screen.widget->WorldLookUp().GetSlot(slotId)); }

    // Points of a stage with those of all earlier ones.
    std::string Counted(int area, int stage, int points) const {
        // Goes through the same localization as the label, so the comparison holds however the
        // language writes large numbers.
        return ui::LocalizedNumber(screen.Stage(area, stage).mapPoints + points).Localize();
    }

    // The new widget becomes a sibling of the world widget, on the same canvas, and has to be
    // initialized here since no menu does it.
    template<class T> T& Make(const std::string& path) {
        const auto& prefab = engine::The<engine::Assets>().LoadTemplate(path);
        T& widget = *engine::Instantiate(prefab, screen.widget->Object().Parent()).Get<T>();
        widget.Initialize();
        return widget;
    }

    template<class T> static T& Part(const engine::Component& widget, const char* path) {
        const engine::Ref<engine::SceneObject> object = widget.Object().Find(path);
        return *engine::Ref<T>(object->Get<T>());
    }
    static std::string Text(const engine::Component& widget, const char* path) {
        return Part<engine::Label>(widget, path).Text();
    }
    static bool HasHero(const engine::Component& widget) {
        // The anchor is there with or without a hero; only its instance tells whether one stands
        // on it.
        return widget.Object().GetBelow<AsyncHeroAnchor2D>()->Instance() != nullptr;
    }
    static std::string LookOf(const engine::Component& widget) {
        return widget.Object().Get<engine::Animator>()->CurrentState()->name;
    }

    WorldOnScreen screen;
    // Members are destroyed in reverse order, so the holder goes while the world of the screen
    // still stands.
    engine::Living holder;
};

TEST_F(MapWidgets, AStageShowsItsPointsWithThoseOfAllEarlierOnes) {
    // A full ring is 60. The first stage of area 1 takes 8 points, so 6 of them fill 6 / 8 * 60 =
    // 45. The last stage of the last area has no end, and its ring is full even at 0 points. Where
    // showsEnd is false, the text must be the count alone, without a slash.
    const struct {
        int area, stage, points;
        bool showsEnd;
        int fill;
    } cases[] = {
        {1, 0, 6, true, 45},
        {1, 5, 40, false, 60},  // ready for the boss
        {4, 0, 60, true, 60},   // without a boss only the last stage is ever complete
        {4, 4, 0, false, 60},
    };
    for (const auto& c : cases) {
        screen.Reach(c.area, c.stage, c.points);
        const MapStageWidget& stage = StageWidget(c.area, c.stage);
        const std::string end = " / " + Counted(c.area, c.stage, screen.Stage(c.area, c.stage).points);
        EXPECT_EQ(Text(stage, "Progress/Points"), Counted(c.area, c.stage, c.points) + (c.showsEnd ? end : ""));
        EXPECT_EQ(Part<toolbox::MeshCircle>(stage, "Active/Circle/Bar").FillPercent(), c.fill);
    }
}

TEST_F(MapWidgets, TheHeroStandsOnTheActiveStageAlsoWhenItsWidgetWasUsedBefore) {
    screen.Reach(1, 2);
    EXPECT_EQ(LookOf(StageWidget(1, 1)), "Finished");
    EXPECT_EQ(LookOf(StageWidget(1, 3)), "Locked");
    MapStageWidget& stage = StageWidget(1, 2);
    EXPECT_TRUE(HasHero(stage));
    // Empties the widget and then shows the same stage again, through the same widget. The hero
    // has to return although the stage has not changed.
    stage.Clear();
    screen.Reach(1, 2);
    EXPECT_TRUE(HasHero(stage));

    // The two animations together hand the hero over from one stage to the next, without a new
    // state being set. A second is enough for both.
    stage.PlayFinishAnimation();
    StageWidget(1, 3).PlayUnlockAnimation();
    screen.Frames(60);
    EXPECT_EQ(LookOf(stage), "Finished");
    EXPECT_FALSE(HasHero(stage));
    EXPECT_EQ(LookOf(StageWidget(1, 3)), "Active");
    EXPECT_TRUE(HasHero(StageWidget(1, 3)));
}

TEST_F(MapWidgets, PointsCountToTheEndOfTheStageAndWhoWaitsIsAlwaysTold) {
    screen.Reach(1, 0);
    MapStageWidget& stage = StageWidget(1, 0);
    const auto& bar = Part<toolbox::MeshCircle>(stage, "Active/Circle/Bar");
    // The normal color, remembered before anything moves, to tell a loss from a gain further down.
    const engine::Color gain = bar.GetColor();
    int told = 0;
    // Asks for 99 points, but the stage ends at 8 and so does the count. It starts at 2 / 8 * 60 =
    // 15, so half a second later the ring has to be between that and full.
    stage.AnimateStagePoints(false, 2, 99, [&] { ++told; });
    screen.Frames(30);
    EXPECT_THAT(bar.FillPercent(), testing::AllOf(testing::Gt(12), testing::Lt(60)));
    screen.Frames(40);
    EXPECT_EQ(Text(stage, "Progress/Points"), Counted(1, 0, 8));
    EXPECT_EQ(told, 1);

    // The first argument marks a loss, which counts down in another color. The color has to be
    // back once the count is over.
    stage.AnimateStagePoints(true, 8, 3, [&] { ++told; });
    screen.Frames(30);
    EXPECT_NE(bar.GetColor(), gain);
    screen.Frames(40);
    EXPECT_EQ(bar.GetColor(), gain);

    stage.AnimateStagePoints(false, 3, 5, [&] { ++told; });
    // Clearing cuts the count short, but the callback must still come, or a transition that waits
    // for it would never go on. Three counts, three calls.
    stage.Clear();  // scrolled out of view
    screen.Frames(70);
    EXPECT_EQ(told, 3);

    screen.Reach(4, 4);  // the last stage of the world has no end
    MapStageWidget& last = StageWidget(4, 4);
    // Without an end there is nothing to cut the count off at, so it runs to 320 while the ring
    // stays full. A null callback is allowed.
    last.AnimateStagePoints(false, 301, 320, nullptr);
    screen.Frames(30);
    EXPECT_EQ(Part<toolbox::MeshCircle>(last, "Active/Circle/Bar").FillPercent(), 60);
    screen.Frames(40);
    EXPECT_EQ(Text(last, "Progress/Points"), Counted(4, 4, 320));
}

TEST_F(MapWidgets, ASlotShowsItsRewardAnEmptyPlaceOrWhatIsAhead) {
    screen.Reach(1, 1);
    // A slot with a reward leaves the look to the reward's widget; without one its own animator
    // tells.
    const auto lookOfSlot = [&](int slotId) {
        const MapSlotWidget& slot = SlotWidget(slotId);
        return slot.RewardWidget() ? LookOf(*slot.RewardWidget()) : LookOf(slot);
    };
    EXPECT_EQ(lookOfSlot(2051), "Collectable");
    EXPECT_EQ(lookOfSlot(2052), "Visible");
    EXPECT_EQ(lookOfSlot(2054), "Locked") << "of the next stage";
    EXPECT_EQ(lookOfSlot(3051), "Locked") << "of the next area";
    EXPECT_EQ(lookOfSlot(3052), "Hidden") << "ahead, but without a reward";
    EXPECT_EQ(lookOfSlot(1053), "Hidden") << "left behind";

    // Collect starts the animation only. Reach then sets up the same slots with their rewards
    // again, and the widget has to leave the collected look.
    SlotWidget(2051).Collect();
    screen.Frames(2);
    screen.Reach(1, 1);  // the request has failed
    EXPECT_EQ(lookOfSlot(2051), "Collectable");
}

TEST_F(MapWidgets, AQuestShowsItsHeroAndItsTimeEachTimeThatItRuns) {
    screen.Reach(0, 1);
    EXPECT_EQ(LookOf(*SlotWidget(1052).RewardWidget()), "Locked");
    const SlotRewardWidget& quest = *SlotWidget(1051).RewardWidget();
    // Reach fills the slots in the order of the stages, so the first one is that of the quest
    // above.
    player::MapSlot& slot = *player::LocalUser().mapSlots.front();
    slot.activeMapReward->assignedHeroes = {&player::LocalUser().ActiveHero()};
    // Above 0 the quest runs, 0 means finished and -1 not started. Running comes twice, so a
    // widget that has dropped its hero has to bring it back.
    const std::pair<int, const char*> steps[] = {{90, "Running"}, {0, "Finished"}, {-1, "NotStarted"}, {50, "Running"}};
    for (const auto& [timeLeft, look] : steps) {
        slot.activeMapReward->timeLeft = timeLeft;
        // The time was written straight into the profile, which tells nobody, so the widget needs
        // the signal to look again.
        core::GlobalContext::GetSignal<MapSlotUpdatedSignal>().Dispatch(slot);
        screen.Frames(4);
        EXPECT_EQ(LookOf(quest), look);
        EXPECT_EQ(HasHero(quest), timeLeft >= 0);
    }
    // No signal this time: while it runs, the widget has to follow the time by itself. Five frames
    // of a quarter second take 1.25 from the 7 seconds and leave 5.75, for which the text is to
    // begin with 6.
    slot.activeMapReward->timeLeft = 7;
    screen.Frames(5, 0.25);
    EXPECT_THAT(Text(quest, "Body/Timer/Text"), testing::StartsWith("6"));
}

TEST_F(MapWidgets, TheLineOfEveryQuestFitsItsNote) {
    auto& quest = Make<SlotRewardWidget>("world/widgets/quest");
    const auto localization = core::GlobalContext::GetService<ui::LocalizationService>();
    // Every reward below points to this slot as its owner, so it has to outlive both loops.
    player::MapSlot slot{"slot", screen.Stage(0, 1).mapSlots.front()};
    for (const char* language : {"en", "de"}) {
        // Before SetReward, so that the line is written in the new language.
        localization->ChangeLanguage(localization->GetLanguage(language));
        for (const player::RewardDefinition* definition : player::Database().rewardDefinitions) {
            if (definition->conditionType != player::EConditionType::QUEST) continue;
            const player::MapReward reward{.owner = &slot, .rewardDefinition = definition, .timeLeft = -1};
            quest.SetReward(std::make_shared<player::MapReward>(reward), true);
            // The text has to be laid out once before its size can be judged.
            screen.Frames(1);
            EXPECT_THAT(ui::FindMisfits(quest.Object()), testing::IsEmpty());
        }
    }
}

TEST_F(MapWidgets, OnlyTheBossOfThePlayersAreaWakesAndIsDamaged) {
    // Enough points for the boss do not wake it; that depends on bossAvailable, which Reach leaves
    // unset.
    player::AreaWorldState state = screen.Reach(1, 5, 40);
    const auto boss = [&](int area) -> MapBossWidget& { return WidgetOf(*screen.Map(area).Boss()); };
    EXPECT_EQ(LookOf(boss(1)), "Locked");
    state.bossAvailable = true;
    state.bossDamage = 0.25f;
    screen.Show(state);
    EXPECT_EQ(LookOf(boss(0)), "Finished");
    EXPECT_EQ(LookOf(boss(1)), "Active");
    EXPECT_EQ(LookOf(boss(2)), "Locked");
    // Life is what the damage leaves, 1 - 0.25. The boss of the next area has to stay at exactly
    // 1, as the damage belongs to the player's area only.
    EXPECT_NEAR(Part<toolbox::ProgressBar>(boss(1), "Life").Progress(), 0.75, 0.001);
    EXPECT_EQ(Part<toolbox::ProgressBar>(boss(2), "Life").Progress(), 1);
    EXPECT_EQ(Part<engine::Figure>(boss(1), "Braziers").CurrentClip(), "active");

    // Sets the state on the widget itself, with no new world state, so the look and the braziers
    // both have to follow from this call.
    boss(1).SetState(EMapBossStates::Finished, false);
    screen.Frames(100);
    EXPECT_EQ(LookOf(boss(1)), "Finished");
    EXPECT_EQ(Part<engine::Figure>(boss(1), "Braziers").CurrentClip(), "done");
}

TEST(MapRankedHeroWidget, ShortensLongNamesBetweenCharacters) {
    // The limit is 25. With four umlauts the name has 25 characters, though more bytes, and stays
    // whole; one more and it is cut to 22 plus three dots. The emoji counts as two units, as in
    // UTF-16: 21 + 2 + 3 = 26 is too long, and a cut after 22 would split it, so only the 21
    // letters remain.
    const std::string letters(21, 'a');
    EXPECT_EQ(MapRankedHeroWidget::GetShortenedName(letters + "äöüß"), letters + "äöüß");
    EXPECT_EQ(MapRankedHeroWidget::GetShortenedName(letters + "äöüßx"), letters + "ä...");
    EXPECT_EQ(MapRankedHeroWidget::GetShortenedName(letters + "\U0001F525xyz"), letters + "...");
}

TEST_F(MapWidgets, TheBannerOfAnAreaListsTheHeroesThatAreStillLocked) {
    auto& banner = Make<AreaUnlockWidget>("world/widgets/area_unlock");
    const auto countHeroes = [&](int area) {
        // Show is a routine that has to be over within half a second. The same banner serves all
        // three areas, so cells left from an earlier one would raise the next count.
        const engine::RoutineHandle showing = banner.StartRoutine(banner.Show(screen.Map(area).Area()));
        screen.Frames(30);
        EXPECT_FALSE(showing.IsRunning());
        return banner.Object().GetAllBelow<UnlockedHeroCell>(false).size();
    };
    EXPECT_EQ(countHeroes(1), 1u);
    EXPECT_EQ(countHeroes(2), 1u);
    EXPECT_EQ(countHeroes(3), 0u);

    // The wait must not end by itself, only in the frame after the click.
    const engine::RoutineHandle waiting = banner.StartRoutine(banner.WaitForClick());
    screen.Frames(2);
    EXPECT_TRUE(waiting.IsRunning());
    Part<engine::Button>(banner, "Panel").OnClick();
    screen.Frames(1);
    EXPECT_FALSE(waiting.IsRunning());
}

TEST_F(MapWidgets, TheCommunityButtonOpensItOrSaysWhyNot) {
    auto& community = engine::The<sdk::Community>();
    community.Login("", nullptr);
    screen.Frames(1);
    const auto& button = Make<KtPlayButton>("world/widgets/community_button");
    // Keeps the last message shown, so each refusal below is recognized by a text of its own.
    std::string toast;
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().AddListener(
        [&](const ui::ToastVO& shown) { toast = shown.message.Localize(); });
    const auto tap = [&] { button.Object().Get<engine::Button>()->OnClick(); };

    tap();
    EXPECT_EQ(toast, ui::LocalizedText("label_communityUnlockDesc").Localize());
    // Unlocks the feature directly in its state. The button then gets past the first refusal and
    // meets the second one, that the community is unavailable.
    const auto features = core::GlobalContext::GetService<app::FeatureService>();
    features->GetState(app::EFeatures::COMMUNITY, false)->status = app::EFeatureStatus::UNLOCKED;
    community.isAvailable = false;
    tap();
    EXPECT_EQ(toast, ui::LocalizedText("label_ktPlayNotAvailable").Localize());
    EXPECT_FALSE(community.IsShowing());
    community.isAvailable = true;
    tap();
    EXPECT_TRUE(community.IsShowing());
}

}
}
