/*
 * Exercises the scrolling world map as a player sees it: which slices and widgets exist, what is
 * visible or drawn, what a tap means and where a reward starts. The tests put the player at an
 * area and stage with Reach, move the map through its scroller or scroll view, and let frames pass
 * before they look. Two further tests check the authored data, one by breaking a copy of it and
 * one by visiting each area in two languages.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <span>

#include "app/services/run_faults.h"
#include "engine/draw/painter.h"
#include "engine/ui/finger.h"
#include "match/modes/game_mode.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/world/area/check_area_world.h"
#include "meta/world/position_getters.h"
#include "meta/world/world_on_screen.h"
#include "player/shared/reward.h"
#include "ui/localization/localization_service.h"
#include "ui/misfits.h"

namespace quintara::meta {
namespace {

using engine::The;
using engine::Vector2;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Sends a leaderboard answer as if it had arrived, with the best player first. The size is read
// after the entry was added, so the scores are 2270, 2140, 2010 and 1880. The count must not
// exceed the four names.
void AnnounceBestPlayers(int count = 4) {
    social::LeaderboardResponse<player::PlayerScore> answer{player::ELeaderboardType::Global};
    constexpr const char* names[] = {"Isolde", "The Unbeatable Wizard of the North", "Kestrel", "Corvin"};
    for (const char* name : std::span(names).first(count)) {
        const auto score = answer.data.emplace_back(std::make_shared<player::PlayerScore>(name));
        score->name.SetValue(name);
        score->score.SetValue(2400 - 130 * static_cast<int>(answer.data.size()));
        score->heroDefinitionId = player::Database().characterDatabase.characters.at(answer.data.size() % 4)->Id();
    }
    core::GlobalContext::GetSignal<social::LeaderboardResponseSignal<player::PlayerScore>>().Dispatch(answer);
}

TEST(AreaWorld, ScrollingHoldsOnlyTheSlicesNearTheViewAndThoseOfThePlayersArea) {
    WorldOnScreen screen;
    screen.Reach(4, 0);
    // This rectangle is worked out once and stays put: scrolling moves the slices through it, not
    // the view over them.
    const engine::Rect near = AreaWorldCulling::GetPreloadRect({-540, -960, 1080, 1920}, 1400);
    engine::Painter painter;  // what was drawn once must be let go, too
    The<engine::Stage>().SetPainter(&painter);
    // Weak pointers let the test watch the pictures without keeping them alive. A slice that was
    // never loaded gets an empty pointer, which counts as expired, just as the check below
    // expects.
    std::map<const AreaMapSlice*, std::weak_ptr<const engine::Picture>> pictures;
    for (int step = 0; step <= 80; ++step) {
        // Step 0 gives 1, step 40 gives 0 and step 80 gives 1 again, so slices are let go and
        // loaded anew in both directions.
        screen.ScrollView().SetNormalizedPosition({0, std::abs(static_cast<float>(step) / 40 - 1)});  // down and up
        screen.Frames(4);
        ASSERT_TRUE(screen.widget->IsReady());
        for (const auto& map : screen.widget->World().Maps()) {
            for (const auto& slice : map->Slices()) {
                const bool isWanted = map->Area().isEndgame || slice->GetRect().Overlaps(near);
                if (isWanted)
                    pictures[slice.Get()] = slice->Object().Get<engine::SpriteRenderer>()->GetSprite().picture;
                ASSERT_EQ(slice->IsLoaded(), isWanted) << slice->Object().Path() << " at step " << step;
                ASSERT_EQ(pictures[slice.Get()].expired(), !isWanted) << slice->Object().Path() << " at step " << step;
            }
            for (const auto& stage : map->Stages()) {
                const auto isThere = [&](const MapStageWidget* widget) {
                    return widget->Stage()->Id() == stage->stageId;
                };
                // The comparison with a bool asks for exactly one widget where the slice is
                // visible and none elsewhere, which also catches duplicates.
                ASSERT_EQ(std::ranges::count_if(screen.widget->Object().GetAllBelow<MapStageWidget>(false), isThere),
                          map->GetSlice(stage->Position())->IsVisible());
            }
        }
    }
    // The painter is a local that is destroyed before the screen, so the stage must let go of it
    // first.
    The<engine::Stage>().SetPainter(nullptr);
}

TEST(AreaWorld, ThePlayerScrollsUpToTheVeilOverTheNextArea) {
    WorldOnScreen screen;
    screen.Frames(3);
    EXPECT_FALSE(screen.Map(0).IsVisible()) << "before the first state";
    screen.Reach(1, 0);
    screen.ScrollView().SetNormalizedPosition({0, 1});
    screen.Frames(3);
    // At the top of the scroll range the end mark lies 960 above the middle, which is half of a
    // view 1920 high.
    EXPECT_NEAR(screen.Map(1).ScrollMaximum()->Position().y, 960, 0.1);
    for (const auto& map : screen.widget->World().Maps()) {
        const bool isNext = &map->Area() == screen.Map(1).Area().nextArea;
        const engine::SceneObject* const veil = map->Object().Find("Veil");
        // An area without a veil object counts as one whose veil is off.
        EXPECT_EQ(veil && veil->IsActive(), isNext);
        EXPECT_EQ(map->IsVisible(), isNext || map.Get() == &screen.Map(1));
    }

    // Opens the scroll range up to area 4 while the state stays in area 1, so that only the state
    // can be what hides area 3.
    screen.widget->Scroller().UpdateScrollArea(screen.Map(4).Area().Id());
    screen.widget->Scroller().ScrollToStage(screen.Stage(3, 3).Id(), {});
    screen.Frames(3);
    EXPECT_FALSE(screen.Map(3).IsVisible()) << "two areas ahead of the state";
}

TEST(AreaWorld, DrawsNothingAtRestAlsoAfterItWasHidden) {
    WorldOnScreen screen;
    engine::Painter painter;
    The<engine::Stage>().SetPainter(&painter);
    // Allows 12.5 s for animations to end, then counts the frames drawn in the next 30. A single
    // one means that something still changes.
    const auto comesToRest = [&] {
        screen.Frames(50, 0.25);
        int drawn = 0;
        for (int i = 0; i < 30; ++i) {
            screen.Frames(1, 0.1);
            drawn += The<engine::Stage>().HasDrawn();
        }
        return drawn == 0;
    };
    screen.Reach(0, 5);
    EXPECT_TRUE(comesToRest());

    screen.widget->SetMapVisible(false);
    // Scrolls while the map is hidden. The stage must be in the middle, at height 0, once the map
    // is shown again.
    screen.widget->Scroller().ScrollToStage(screen.Stage(0, 2).Id(), {});
    screen.Frames(2);
    EXPECT_THAT(The<engine::Stage>().Survey(), IsEmpty());
    screen.widget->SetMapVisible(true);
    EXPECT_NEAR(screen.Map(0).Stages()[2]->Position().y, 0, 0.1);
    EXPECT_TRUE(comesToRest());
    The<engine::Stage>().SetPainter(nullptr);
}

TEST(AreaWorld, AWidgetOutOfViewStaysForAsLongAsSomebodyHoldsIt) {
    WorldOnScreen screen;
    screen.Reach(2, 3);
    auto& accessor = screen.Map(0).Stages()[0]->widgetAccessor;
    engine::Living first, second;
    const MapStageWidget* const widget = accessor.GetAccess(first);
    EXPECT_EQ(widget->StageState(), EMapStageStates::Finished);
    // A holder counts once however often it asks: first asks twice, yet its single release is
    // enough, and only second keeps the widget active after that.
    EXPECT_EQ(accessor.GetAccess(first), widget);
    EXPECT_EQ(accessor.GetAccess(second), widget);
    accessor.ReleaseAccess(first);
    EXPECT_TRUE(widget->Object().IsActive());
    accessor.ReleaseAccess(second);
    EXPECT_FALSE(widget->Object().IsActive());
}

// Writes each click down as its kind and number, such as "stage 564".
struct RecordedTaps : IAreaWorldInputAdapter {
    void OnBossClicked(const player::AreaDefinition& area) override { Note("boss", area.Id()); }
    void OnSlotClicked(const player::MapSlotDefinition& slot) override { Note("slot", slot.Id()); }
    void OnStageClicked(const player::StageDefinition& stage) override { Note("stage", stage.Id()); }
    void OnRankedHeroClicked(const MapRankedHeroComponent& hero) override { Note("rank", hero.rank); }
    // Appends instead of replacing, so a tap that reached two markers would show up as both.
    void Note(const char* kind, int id) { heard += engine::Format("{0} {1}", kind, id); }

    std::string heard;
};

TEST(AreaWorld, ATapMeansTheMarkerUnderIt) {
    WorldOnScreen screen;
    screen.Reach(4, 0);
    RecordedTaps taps;
    screen.widget->InputController().SetAdapter(&taps);
    // Brings the marker to the middle, runs a frame so that the view is up to date, then taps at
    // the offset from it. The exchange empties the record, so each tap is judged alone.
    const auto tap = [&](const engine::Component& marker, Vector2 offset = {}) {
        screen.widget->Scroller().ScrollToWorldPosition(marker.GetTransform().Position(), {});
        screen.Frames(1);
        const Vector2 point = The<engine::Screen>().StillView().ToScreen(marker.GetTransform().Position() + offset);
        engine::Finger finger(screen.world);
        finger.Down(point);
        finger.Up();
        return std::exchange(taps.heard, "");
    };
    const AreaMap& map = screen.Map(0);
    // The second stage still answers 125 above its position but no longer at 135, so its touch
    // area ends in between.
    EXPECT_EQ(tap(*map.Stages()[1], {0, 125}), "stage 564");
    EXPECT_EQ(tap(*map.Stages()[1], {0, 135}), "");
    EXPECT_EQ(tap(*map.Slots()[0]), "slot 1051");
    EXPECT_EQ(tap(*map.Boss(), {0, 250}), "boss 550");
    EXPECT_EQ(tap(*screen.Map(4).RankedHeroes()[1]), "") << "nobody stands there yet";
    AnnounceBestPlayers();
    EXPECT_EQ(tap(*screen.Map(4).RankedHeroes()[1]), "rank 2");
    AnnounceBestPlayers(1);
    EXPECT_EQ(tap(*screen.Map(4).RankedHeroes()[1]), "") << "a new season has begun";
    screen.widget->InputController().SetInteractable(false);
    EXPECT_EQ(tap(*map.Boss()), "");
}

TEST(AreaWorld, ARewardFliesFromWhereItWasEarned) {
    using enum player::EConditionType;
    WorldOnScreen screen;
    const player::AreaWorldState state = screen.Reach(0, 2);
    const AreaMap& map = screen.Map(0);
    engine::Transform& icon = engine::NewObject("Icon").GetTransform();
    // A position that no marker has, so that a result of {7, 8} can only come from the icon.
    icon.SetPosition({7, 8});
    const struct {
        player::EConditionType type;
        std::vector<player::RewardDetail> details;
        // Without further details a match starts at the stage the player had reached, here the
        // third. A quest starts at its slot, or at the origin if none is named.
        Vector2 source;
    } cases[] = {
        {MATCH_REWARD, {}, map.Stages()[2]->Position()},
        {MATCH_REWARD, {{player::ERewardDetails::MatchType, match::EMatchTypes::BossMatch}}, map.Boss()->Position()},
        {OPPONENT_REWARD, {}, map.Stages()[2]->Position()},
        {QUEST, {{player::ERewardDetails::MapSlotId, 1052}}, map.Slots()[1]->Position()},
        {QUEST, {}, {}},
        {WIN_COUNT_REWARD, {}, {7, 8}},
        {SHOP, {}, {}},
    };
    for (const auto& c : cases) {
        player::Reward reward{.conditionType = c.type, .details = c.details};
        // The place is looked up in the state from before the reward, since earning it may already
        // have moved the player on.
        reward.previousProfileState.worldState = state;
        const MapRewardStepPositionGetter getter{RewardPositionGetter(reward), screen.widget, &icon};
        EXPECT_EQ(getter.GetPosition(), c.source) << engine::EnumName(c.type);
    }
}

TEST(AreaWorld, TheAssetCheckFindsWhatHasNoPlace) {
    WorldOnScreen screen;
    EXPECT_THAT(CheckAreaWorld(), IsEmpty());

    // Damages an instance and not the loaded template, area by area in the order in which the
    // messages are expected.
    const engine::SceneObject& world = engine::Instantiate(The<engine::Assets>().LoadTemplate("world/world"));
    engine::Destroy(world.Find("Harbour/Stage 3"));
    // One wrong number gives two messages: 2051 does not fit this area, and 1051 is left without a
    // place.
    world.Find("Harbour/Slot 1")->Get<MapSlotComponent>()->slotId = 2051;
    world.Find("Orchard/Stage 1")->GetTransform().SetLocalPosition({0, 2000});
    world.Find("Quarry/Slot 2")->GetTransform().SetLocalPosition({900, 500});
    engine::Destroy(world.Find("Glacier/Boss"));
    engine::Destroy(world.Find("Summit/Slice 5"));
    // Taken away together with the top slice; both changes lead to the one message about the top.
    for (const char* rank : {"Summit/Rank 1", "Summit/Rank 2", "Summit/Rank 3"}) engine::Destroy(world.Find(rank));
    EXPECT_THAT(CheckMapsOfAreas(*world.Get<AreaWorld>(), player::Database().firstArea),
                ElementsAre("areas/harbour.json: the stage 565 has no place on the map", HasSubstr("for the slot 2051"),
                            HasSubstr("the slot 1051 has no place"), HasSubstr("orchard.json: its stages do not lie"),
                            HasSubstr("'Slot 2' lies on no slice"), HasSubstr("the boss has no place"),
                            HasSubstr("do not end at the top")));
}

// To look at the areas: MAP_PICTURES=folder build/quintara-tests --gtest_filter='*ShowsEveryArea*'
TEST(AreaWorld, ShowsEveryAreaWithTextsThatFit) {
    const char* const folder = std::getenv("MAP_PICTURES");
    for (const auto& [language, size] : {std::pair{"en", Vector2{1080, 1920}}, {"de", {720, 1600}}}) {
        // Without a folder nobody looks at the result, so a quarter of the size will do: 270 by
        // 480 instead of 1080 by 1920.
        WorldOnScreen screen(folder ? size : size / 4);
        const app::RunFaults faults;
        const auto localization = core::GlobalContext::GetService<ui::LocalizationService>();
        localization->ChangeLanguage(localization->GetLanguage(language));
        AnnounceBestPlayers();
        for (const auto& map : screen.widget->World().Maps()) {
            const auto& stages = map->Area().stages;
            const int area = map->Area().areaIndex;
            // Area 3 shows its last stage; the others vary, with stage 4 for area 0, 3 for area 1
            // and 2 for area 2.
            const int stage = area == 3 ? static_cast<int>(stages.size()) - 1 : 4 - area % 3;
            player::AreaWorldState state =
                screen.Reach(map->Area(), stage, stages.at(stage)->points / (area == 3 ? 1 : 2));
            // The boss can be fought only in area 3, where it has lost 30 percent. Elsewhere the
            // factor is 0 and so is the damage.
            state.bossAvailable = area == 3;
            state.bossDamage = 0.3f * state.bossAvailable;
            for (int i = 0; area == 0 && i < 2; ++i) {  // a finished quest and a running one
                player::MapReward& quest = *player::LocalUser().mapSlots[i]->activeMapReward;
                quest.timeLeft = 4000 * i;
                quest.assignedHeroes = {&player::LocalUser().ActiveHero()};
            }
            // The state was changed after Reach, so it has to be shown again.
            screen.Show(state);
            for (int view = 0; view < 4; ++view) {
                // Four stops at 900, 2300, 3700 and 5100 above the lower edge of the area.
                const float height = map->GetRect().y + 900 + 1400 * static_cast<float>(view);
                screen.widget->Scroller().ScrollToWorldPosition({0, height}, {});
                screen.Frames(6, 0.25);
                EXPECT_THAT(ui::FindMisfits(screen.widget->Object()), IsEmpty());
                // The texts are checked in either case; only the pictures depend on the folder.
                if (!folder) continue;
                engine::Painter painter;
                The<engine::Stage>().SetPainter(&painter);
                screen.Frames(1);
                The<engine::Stage>().SetPainter(nullptr);
                std::filesystem::create_directories(folder);
                // Area and view are counted from 1 in the name, so the first picture is
                // en_1_1.png.
                painter.Pixels().SavePng(engine::Format("{0}/{1}_{2}_{3}.png", folder, language, area + 1, view + 1));
            }
        }
        EXPECT_THAT(faults.Exceptions(), IsEmpty());
        EXPECT_THAT(faults.Errors(), IsEmpty());
    }
}

}
}
