/*
 * Checks how the safe area of a screen of 1080 by 2340 is measured and how components react to it
 * by moving, shrinking, hiding or showing art. A test calls Measure first and then Make, which
 * builds the component on a canvas and lets a frame pass; PlaceOf reads the result in screen
 * coordinates. The y axis points up, so an area that ends at 2200 leaves 140 at the top.
 */
#include <gtest/gtest.h>

#include "app/test_definitions.h"
#include "core/messaging/global_context.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "engine/ui/canvas.h"
#include "player/area_signals.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "ui/safearea/safe_area_components.h"

namespace quintara::ui {
namespace {

using engine::Rect;
using engine::Vector2;

class SafeAreaTest : public testing::Test {
protected:
    SafeAreaTest() {
        engine::Classes::Register<CanvasSafeArea, UnsafeArea, NotchSensitiveScale, NotchSensitiveToggle,
                                  NotchCoverController>();
    }

    // The screen has to be set before the update, or the previous one would be measured.
    const ScreenSafeArea& Measure(const Rect& safeArea) {
        engine::The<engine::Screen>().Set({1080, 2340}, 400, safeArea);
        auto& screen = engine::The<ScreenSafeArea>();
        screen.UpdateSafeArea();
        return screen;
    }

    // On a canvas that fills the screen.
    engine::SceneObject& Make(const std::string& components, const std::string& more = "") {
        // Each call writes a file of its own, part1.json, part2.json and so on, so no case can get
        // the template of an earlier one. The text in more follows the component list directly and
        // therefore has to begin with a comma.
        const std::string path = "part" + std::to_string(++made);
        assets.Write(path + ".json", R"({"components": [{"type": "Canvas"}], "children": [{"name": "part",
            "components": [)" + components +
                                         "]" + more + "}]}");
        engine::SceneObject& canvas = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(path));
        world.Frames(1);
        return *canvas.Find("part");
    }

    // On the screen.
    static Rect PlaceOf(const engine::SceneObject& object) {
        // Corners 0 and 2 lie opposite each other, so their difference is the size. Rounding to
        // whole pixels lets the tests compare rectangles exactly.
        const auto corners = object.GetTransform().WorldCorners();
        const engine::View view = engine::ViewOf(object);
        const Vector2 low = view.ToScreen(corners[0]), size = view.ToScreen(corners[2]) - low;
        return {std::round(low.x), std::round(low.y), std::round(size.x), std::round(size.y)};
    }

    TestWorld world;
    TestAssets assets;
    int made = 0;
};

TEST_F(SafeAreaTest, MeasuresWhatIsCutAway) {
    // A notch at the top is recorded with the y of the screen's upper edge, 2340, and not with
    // 2200, where it begins. A cut at the side alone, as in the last case, still counts as a safe
    // area, but its notch has no height, so top and bottom stay 0.
    struct {
        Rect safeArea;
        bool hasSafeArea;
        std::vector<Rect> notches;
        int top, bottom;
    } cases[] = {
        {{0, 0, 1080, 2340}, false, {}, 0, 0},
        {{0, 0, 1080, 2200}, true, {{0, 2340, 1080, 140}}, 140, 0},
        {{0, 100, 1080, 2100}, true, {{0, 2340, 1080, 140}, {0, 0, 1080, 100}}, 140, 100},
        {{60, 0, 1020, 2340}, true, {{0, 0, 1080, 0}}, 0, 0},
    };
    for (const auto& c : cases) {
        const ScreenSafeArea& screen = Measure(c.safeArea);
        EXPECT_EQ(screen.HasSafeArea(), c.hasSafeArea);
        EXPECT_EQ(screen.Notches(), c.notches);
        const SafeAreaOverride measured("", c.safeArea, {}, c.notches);
        EXPECT_EQ(measured.notchHeightTop, c.top);
        EXPECT_EQ(measured.notchHeightBottom, c.bottom);
    }
}

TEST_F(SafeAreaTest, KeepsMarginsFromTheScreenEdges) {
    // Both are given for the reference size and scaled to the screen: 60 * 1080 / 1125 is 57.6,
    // rounded to 58. In the second case the top margin ends the area at 2340 - 58 = 2282, and the
    // bottom padding is dropped because there is a notch. In the third the height is 2282 - 100 =
    // 2182.
    const engine::Edges margins{.top = 60}, padding{.bottom = 60};
    const Vector2 reference{1125, 2436};
    struct {
        Rect safeArea, expected;
    } cases[] = {
        {{0, 0, 1080, 2340}, {0, 58, 1080, 2224}},    // without a notch the padding counts
        {{0, 0, 1080, 2300}, {0, 0, 1080, 2282}},     //
        {{0, 100, 1080, 2240}, {0, 100, 1080, 2182}}  // the margin is measured from the screen, not from the area
    };
    for (const auto& c : cases) {
        const ScreenSafeArea& screen = Measure(c.safeArea);
        EXPECT_EQ(screen.GetSafeAreaMinimum(c.safeArea, margins, padding, reference), c.expected);
    }
}

TEST_F(SafeAreaTest, ElementsFollowTheSafeArea) {
    struct {
        const char* fields;
        Rect expected;
    } cases[] = {
        {"", {0, 100, 1080, 2100}},
        {R"(, "ignoredEdges": "Top")", {0, 100, 1080, 2240}},
        {R"(, "ignoredEdges": ["Top", "Bottom"])", {0, 0, 1080, 2340}},
        {R"(, "ignoredEdges": "Top", "requiredOverrides": "Top")", {0, 100, 1080, 2100}},
        {R"(, "ignoredEdges": "Bottom", "requiredOverrides": "Bottom")", {0, 0, 1080, 2200}},
    };
    const Rect safeArea{0, 100, 1080, 2100};
    Measure(safeArea);
    // The override keeps the area but names the bottom edge, which requiredOverrides is compared
    // with. Ignoring the top on condition of "Top" therefore changes nothing, while ignoring the
    // bottom on condition of "Bottom" moves the lower edge from 100 to 0.
    engine::The<ScreenSafeArea>().UseOverride({"Flat at the bottom", safeArea, EScreenEdge::Bottom, {}});
    for (const auto& c : cases) {
        EXPECT_EQ(PlaceOf(Make(std::string(R"({"type": "CanvasSafeArea")") + c.fields + "}")), c.expected) << c.fields;
    }
}

TEST_F(SafeAreaTest, TheRestIsFilledOrHidden) {
    Measure({0, 0, 1080, 2200});
    const char* const children = R"(, "children": [{"name": "art"}])";
    const auto& top = Make(R"({"type": "UnsafeArea", "screenEdge": "Top"})", children);
    EXPECT_EQ(PlaceOf(top), (Rect{0, 2200, 1080, 140}));
    EXPECT_TRUE(top.Find("art")->IsActive());
    // With nothing cut away the element shrinks to no size, and its child is switched off as well,
    // so the art cannot show outside an empty rectangle.
    Measure({0, 0, 1080, 2340});
    const auto& none = Make(R"({"type": "UnsafeArea", "screenEdge": "Top"})", children);
    EXPECT_EQ(PlaceOf(none).Size(), Vector2());
    EXPECT_FALSE(none.Find("art")->IsActive());
}

TEST_F(SafeAreaTest, ElementsInANotchGetNarrower) {
    Measure({0, 0, 1080, 2200});
    // The y counts from the middle of the screen: 1100 lies at 1170 + 1100 = 2270, inside the
    // notch, and 900 at 2070, below it. Only the part with its pivot at the right edge is halved;
    // the centred one keeps its width in the notch.
    struct {
        float pivot, y, width;  // the y is that of the middle
    } cases[] = {{1, 1100, 270}, {0.5f, 1100, 540}, {1, 900, 540}};
    for (const auto& c : cases) {
        auto& part = Make(R"({"type": "NotchSensitiveScale"})");
        engine::Transform& transform = part.GetTransform();
        transform.SetPivot({c.pivot, 0.5f});
        transform.SetSize({540, 20});
        transform.SetAnchoredPosition({c.pivot == 1 ? 540.0f : 0.0f, c.y});
        // Its own width is that of its creation.
        auto& scale = engine::Instantiate(part, part.Parent());
        // The second run must start from the original width again: 540 becomes 270 and stays there
        // instead of falling to 135.
        for (int i = 0; i < 2; ++i) scale.Get<NotchSensitiveScale>()->UpdateScale();
        EXPECT_NEAR(scale.GetTransform().Size().x, c.width, 1) << c.pivot << " " << c.y;
    }
}

TEST_F(SafeAreaTest, NotchesHideObjects) {
    // An object is hidden only when one of its own edges is cut. The fourth case stays visible
    // despite the cut at the top because of requiredIgnores, and the last has no edges to react
    // to.
    struct {
        const char* fields;
        Rect safeArea;
        bool isShown;
    } cases[] = {
        {R"(, "edges": "Top")", {0, 0, 1080, 2200}, false},
        {R"(, "edges": "Bottom")", {0, 0, 1080, 2200}, true},
        {R"(, "edges": "Top")", {0, 0, 1080, 2340}, true},
        {R"(, "edges": ["Top", "Bottom"], "requiredIgnores": "Bottom")", {0, 0, 1080, 2200}, true},
        {"", {0, 0, 1080, 2200}, true},
    };
    for (const auto& c : cases) {
        Measure(c.safeArea);
        auto& part = Make(std::string(R"({"type": "NotchSensitiveToggle")") + c.fields + "}");
        part.Get<NotchSensitiveToggle>()->UpdateState();
        EXPECT_EQ(part.IsActive(), c.isShown) << c.fields;
    }
}

TEST_F(SafeAreaTest, TheNotchShowsTheArtOfTheArea) {
    using core::GlobalContext::GetSignal;
    assets.Write("forest.json", R"({"name": "Forest"})");
    assets.Write("coast.json", R"({"name": "Coast"})");
    const auto state = std::make_shared<player::GameState>();
    state->SetProfileLoaded();
    auto& areaId = state->User()->areaDefinitionId;
    player::GameDatabase database;
    // Listed from the last area to the first, because the loop puts each new area in front of the
    // chain. The result is 1, then 2, then 3.
    const std::pair<int, const char*> covers[] = {{3, ""}, {2, "coast"}, {1, "forest"}};
    for (const auto& [id, cover] : covers) {
        auto& area = MakeDefinition<player::AreaDefinition>(id);
        area.notchCoverAsset = app::AssetReference(cover);
        area.nextArea = std::exchange(database.firstArea, &area);
    }
    // The models have to be bound before the part is made, since the art of area 1 is expected
    // without a signal.
    core::GlobalContext::Models().Bind<player::IGameState>(state);
    core::GlobalContext::Models().Bind(std::make_shared<player::GameDatabaseModel>(database));

    Measure({0, 0, 1080, 2200});
    areaId.SetValue(1);
    const auto& part = Make(R"({"type": "UnsafeArea", "screenEdge": "Top"},
        {"type": "NotchCoverController", "container": "@art"})",
                            R"(, "children": [{"name": "art"}])");
    const auto shown = [&] {
        const auto art = part.Find("art")->Children();
        return art.empty() ? "" : art.back()->name;
    };
    EXPECT_EQ(shown(), "Forest");
    // The value changes first and the signal follows, so the controller finds the new area when it
    // is told.
    areaId.SetValue(2);
    GetSignal<player::AreaUnlockedSignal>().Dispatch(2);
    EXPECT_EQ(shown(), "Coast");
    // Area 3 has an empty cover and area 4 is not in the database; either way the old art has to
    // go.
    for (const int withoutArt : {3, 4}) {
        areaId.SetValue(withoutArt);
        GetSignal<player::GameStateUpdatedSignal>().Dispatch();
        EXPECT_EQ(shown(), "");
    }
}

}
}
