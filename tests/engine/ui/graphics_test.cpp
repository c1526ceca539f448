/*
 * Checks graphics by the meshes they build, comparing area, bounds and vertices instead of drawn
 * pixels, and checks how sprites are read from data. The first fixture makes a fresh object for
 * each graphic in a test world. The second adds asset files and a wait that runs frames until a
 * picture loaded on another thread has arrived.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/light.h"
#include "engine/ui/shapes.h"
#include "engine/ui/stage.h"

namespace quintara::engine {
namespace {

// Adds up half the absolute cross product of two edges of each triangle, so the winding does not
// matter. Triangles that overlap count twice, and flat ones add nothing.
float AreaOf(const Mesh& mesh) {
    float area = 0;
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
        const Vector2 a = mesh.vertices[mesh.indices[i]].position;
        const Vector2 b = mesh.vertices[mesh.indices[i + 1]].position - a;
        const Vector2 c = mesh.vertices[mesh.indices[i + 2]].position - a;
        area += std::abs(b.x * c.y - b.y * c.x) / 2;
    }
    return area;
}

// Moves the vertices by `step`, or doubles them.
class Shift : public Component, public IMeshModifier, public ITouchFilter {
public:
    static void Describe(Description<Shift>& d) { d.Base<Component>(); }
    void ModifyMesh(Mesh& mesh) override {
        for (Vertex& vertex : mesh.vertices) {
            // A step of 0 doubles the positions, and the addition below then changes nothing.
            // Adding and doubling give different results when swapped, which makes the order of
            // two modifiers visible.
            if (step == 0) vertex.position = vertex.position * 2;
            vertex.position.x += step;
        }
    }
    bool AcceptsTouch(Vector2) override { return takesTouches; }

    float step = 0;
    bool takesTouches = true;
};

class GraphicsTest : public testing::Test {
protected:
    // The rectangle lies around the object's origin: a width of 100 reaches from -50 to 50.
    template<class T> T& Make(Vector2 size = {100, 100}) {
        SceneObject& object = NewObject("graphic");
        object.GetTransform().SetSizeDelta(size);
        return object.Add<T>();
    }

    TestWorld world;
};

TEST_F(GraphicsTest, BordersKeepTheirSizeOrShrinkAlike) {
    const auto picture = std::make_shared<Picture>(Bitmap(40, 40), 2.0f);  // 20 units wide
    const Sprite sprite(picture, {0, 0, 40, 40}, {0.5f, 0.5f}, {8, 12, 8, 12});
    // At 2 pixels per unit the borders are 4 units at the sides and 6 below and above. A height of
    // 12 just holds 6 + 6. A height of 6 halves them, and the side borders shrink along to 2
    // although the width has room for them.
    for (const auto& [height, border] : {std::pair{12.0f, 4.0f}, {6.0f, 2.0f}}) {
        auto& image = Make<Image>({100, height});
        image.SetSprite(sprite);
        const Mesh& mesh = image.GetMesh();
        EXPECT_FLOAT_EQ(AreaOf(mesh), 100 * height);
        // Gives the horizontal texture coordinate of the first vertex at `x`, or -1, which no
        // expected value equals, if there is none.
        const auto find = [&](float x) {
            for (const Vertex& vertex : mesh.vertices) {
                if (std::abs(vertex.position.x - x) < 0.001f) return vertex.uv.x;
            }
            return -1.0f;
        };
        EXPECT_FLOAT_EQ(find(-50), 0);
        // The part of the picture stays the same however far the border shrinks: 8 of 40 pixels
        // are 0.2.
        EXPECT_FLOAT_EQ(find(-50 + border), 0.2f);
        EXPECT_FLOAT_EQ(find(50 - border), 0.8f);
        EXPECT_EQ(mesh.vertices.size(), 6u * 4) << "nothing is left between the lower and the upper border";

        image.SetNativeSize();
        EXPECT_EQ(image.GetTransform().Size(), (Vector2{20, 20}));
    }
}

TEST_F(GraphicsTest, AnOutsetLiesAroundTheRectangle) {
    Sprite sprite(std::make_shared<Picture>(Bitmap(40, 40), 2.0f));
    sprite.outset = {4, 8, 4, 0};
    for (const Borders borders : {Borders(), Borders{10, 10, 10, 10}}) {
        sprite.borders = borders;
        const bool isSliced = borders != Borders();
        auto& image = Make<Image>({32, 16});  // twice as wide as it would be
        image.SetSprite(sprite);
        // The outset is 2 units left and right and 4 below. A sliced sprite keeps these sizes, so
        // 32 by 16 grows to 36 by 20. An unsliced one stretches them with the picture: at twice
        // the width the sides become 4 each, which makes 40.
        const Rect expected = isSliced ? Rect{-18, -12, 36, 20} : Rect{-20, -12, 40, 20};
        EXPECT_EQ(BoundsOf(image.GetMesh().vertices), expected) << isSliced;
        image.SetNativeSize();
        // The outset does not count towards the native size: 20 - 2 - 2 wide and 20 - 4 high.
        EXPECT_EQ(image.GetTransform().Size(), (Vector2{16, 16}));
    }
}

TEST_F(GraphicsTest, AShadowLiesBehind) {
    auto& image = Make<Image>({10, 10});
    image.Object().Add<Shadow>();
    const Mesh& mesh = image.GetMesh();
    // The image reaches from -5 to 5, and its shadow lies 4 lower, which moves the bottom to -9.
    EXPECT_EQ(BoundsOf(mesh.vertices), (Rect{-5, -9, 10, 14}));
    // Triangles are drawn in the order of their indices, so the first ones must belong to the
    // shadow and the last ones to the image.
    EXPECT_EQ(mesh.vertices[mesh.indices.front()].color, (Color{0, 0, 0, 0.5f}));
    EXPECT_EQ(mesh.vertices[mesh.indices.back()].color, Color());
}

TEST_F(GraphicsTest, ImagesShowAsMuchAsTheyAreFilled) {
    auto& image = Make<Image>({100, 50});
    image.SetFillAmount(0.5f);
    struct {
        EFillKind kind;
        Vector2 inside, outside;
    } cases[] = {
        {EFillKind::FromLeft, {-10, 0}, {10, 0}},    {EFillKind::FromRight, {10, 0}, {-10, 0}},
        {EFillKind::FromBottom, {0, -10}, {0, 10}},  {EFillKind::FromTop, {0, 10}, {0, -10}},
        {EFillKind::Clockwise, {10, 10}, {-10, 10}}, {EFillKind::Counterclockwise, {-10, 10}, {10, 10}},
    };
    for (const auto& c : cases) {
        image.SetFillKind(c.kind);
        const Mesh& mesh = image.GetMesh();
        // Opposite kinds cover the same area, so only points on both sides of the middle can tell
        // them apart.
        const auto covers = [&](Vector2 point) {
            for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
                const auto corner = [&](std::size_t n) { return mesh.vertices[mesh.indices[i + n]].position; };
                if (Contains(Outline{corner(0), corner(1), corner(2)}, point)) return true;
            }
            return false;
        };
        EXPECT_NEAR(AreaOf(mesh), 2500, 0.1f) << EnumName(c.kind);
        EXPECT_TRUE(covers(c.inside)) << EnumName(c.kind);
        EXPECT_FALSE(covers(c.outside)) << EnumName(c.kind);
    }
    image.SetFillAmount(0);
    EXPECT_EQ(AreaOf(image.GetMesh()), 0);
}

TEST_F(GraphicsTest, ModifiersWorkInTheOrderOfTheComponents) {
    auto& image = Make<Image>();
    SceneObject& canvas = NewObject("canvas");
    canvas.Add<Canvas>();
    image.Object().SetParent(&canvas);
    auto& first = image.Object().Add<Shift>();
    first.step = 10;
    image.Object().Add<Shift>();
    // From -50 to 50, moved by 10 and then doubled, gives -80 to 120. Doubling first would give
    // -90 to 110.
    EXPECT_EQ(BoundsOf(image.GetMesh().vertices), (Rect{-80, -100, 200, 200}));
    EXPECT_EQ(The<Stage>().HitTest({540, 960}).size(), 1u);
    // One filter that refuses is enough, though the second one still accepts.
    first.takesTouches = false;
    EXPECT_TRUE(The<Stage>().HitTest({540, 960}).empty());
}

TEST_F(GraphicsTest, CirclesLinesAndTrailsCoverTheirArea) {
    auto& circle = Make<CircleGraphic>();
    EXPECT_NEAR(AreaOf(circle.GetMesh()), pi * 50 * 50, 200);
    circle.SetFillPercent(25);
    EXPECT_NEAR(AreaOf(circle.GetMesh()), pi * 50 * 50 / 4, 60);
    circle.SetFillPercent(0);
    EXPECT_EQ(AreaOf(circle.GetMesh()), 0);
    circle.SetFillPercent(100);
    circle.SetFilled(false);
    EXPECT_NEAR(AreaOf(circle.GetMesh()), pi * (50 * 50 - 45 * 45), 320) << "with its soft edges";
    // The point lies inside the rectangle but about 68 from the centre, beyond the radius of 50.
    EXPECT_FALSE(circle.IsHit({48, 48}));

    auto& line = Make<LineGraphic>();
    line.SetPoints({{0, 0}, {30, 0}, {30, 40}});
    // The two stretches are 30 and 40 long and 5 wide; the tolerance leaves room for the corner.
    EXPECT_NEAR(AreaOf(line.GetMesh()), 70 * 5, 10);

    auto& trail = Make<Trail>();
    for (int i = 0; i < 5; ++i) {
        trail.GetTransform().SetPosition({i * 10.0f, 0});
        world.Frames(1, 0.1);
    }
    EXPECT_GT(AreaOf(trail.GetMesh()), 100);
    // The object stays where it is for 0.6 in all, by which time the whole trail has faded.
    world.Frames(6, 0.1);
    EXPECT_EQ(AreaOf(trail.GetMesh()), 0) << "an object that rests has none";
}

TEST_F(GraphicsTest, TextsTellTheSizeThatTheyNeed) {
    auto& label = Make<Label>({200, 50});
    label.SetText("one two three four five");
    // This size is that of the text on one line, so its height serves below as the measure of a
    // line.
    const Vector2 whole = label.PreferredSize();
    EXPECT_FLOAT_EQ(label.GetLayoutSize(0).preferred, whole.x);
    EXPECT_GT(label.GetLayoutSize(1).preferred, whole.y * 2) << "wrapped at its width";
    EXPECT_GT(label.Layout().Lines().size(), 2u);
}

class SpriteTest : public GraphicsTest {
protected:
    SpriteTest() {
        assets.Write(
            "box.svg",
            R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="20"><rect width="40" height="20"/></svg>)");
        assets.Write("panel.json", R"({"picture": "box.svg", "area": [10, 0, 20, 20], "borders": [5, 5, 5, 5]})");
        assets.Write("broken.png", "no picture");
    }
    // Runs a frame after each short sleep, so that finished loads can reach their images. It gives
    // up after 1000 rounds, and the last call of `test` decides the result.
    template<class F> bool WaitUntil(const F& test) {
        for (int i = 0; i < 1000 && !test(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            world.Frames(1);
        }
        return test();
    }

    TestAssets assets;
};

TEST_F(SpriteTest, DataNamesThemInSeveralWays) {
    The<Screen>().SetSize({2160, 3840});  // needs pictures twice as large
    struct {
        const char* json;
        Rect area;
        Borders borders;
    } cases[] = {
        {R"("box.svg")", {0, 0, 80, 40}, {}},
        {R"("panel")", {20, 0, 40, 40}, {10, 10, 10, 10}},
        {R"({"picture": "box.svg", "borders": [1, 2, 3, 4]})", {0, 0, 80, 40}, {2, 4, 6, 8}},
    };
    // Areas and borders are written in units of the file but come out in pixels of the picture,
    // which is twice as large here: an area of [10, 0, 20, 20] becomes {20, 0, 40, 40}, and a
    // border of 5 becomes 10.
    for (const auto& c : cases) {
        Sprite sprite;
        FromJson(sprite, c.json);
        EXPECT_EQ(sprite.area, c.area) << c.json;
        EXPECT_EQ(sprite.borders, c.borders) << c.json;
        EXPECT_EQ(sprite.picture, LoadPicture("box.svg")) << "loaded once";
    }
    assets.Write(
        "left.svg",
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"><rect width="5" height="10"/></svg>)");
    Sprite sprite, again;
    FromJson(sprite, R"({"picture": "box.svg", "area": [20, 0, 20, 20], "mask": "left.svg"})");
    FromJson(again, R"({"picture": "box.svg", "area": [20, 0, 20, 20], "mask": "left.svg"})");
    EXPECT_EQ(sprite.picture, again.picture);
    // Masking makes a new picture of just the area, so the area now begins at 0. The mask covers
    // the left half: x 10 of 40 stays opaque and x 30 is cut away. Equal data shares one such
    // picture.
    EXPECT_EQ(sprite.area, (Rect{0, 0, 40, 40}));
    EXPECT_EQ(sprite.picture->Pixels().At(10, 20).a, 255);
    EXPECT_EQ(sprite.picture->Pixels().At(30, 20).a, 0);
    // In turn: a file that cannot be decoded, a missing file, a missing sprite name and a path
    // that leads out of the folder.
    for (const char* broken : {R"("broken.png")", R"("missing.svg")", R"("missing")", R"("../box.svg")"}) {
        EXPECT_THROW(FromJson(sprite, broken), DataError) << broken;
    }
}

TEST_F(SpriteTest, ALateOneIsShownOnlyByWhoStillWaitsForIt) {
    The<PictureCache>().SetDefersRasterizing(false);  // as in a window: the other thread reads it
    auto &image = Make<Image>(), &reused = Make<Image>(), &released = Make<Image>();
    image.LoadSprite("panel");
    reused.LoadSprite("panel");
    const Sprite other(std::make_shared<Picture>(Bitmap(1, 1)));
    // Setting a sprite ends the wait for the one asked for before, so the late one must not
    // replace it.
    reused.SetSprite(other);
    released.LoadSprite("box.svg");
    Destroy(&released.Object());
    // Loading returns before the picture is there, and until then the image has none.
    EXPECT_EQ(image.GetSprite().picture, nullptr);
    EXPECT_TRUE(WaitUntil([&] { return image.GetSprite().picture != nullptr; }));
    EXPECT_EQ(image.GetSprite().borders.left, 5);
    EXPECT_EQ(reused.GetSprite().picture, other.picture);
    for (const char* broken : {"broken.png", "missing"}) {
        // Puts a picture back before each round, since the failed load of the round before has
        // left none and the wait would prove nothing.
        reused.SetSprite(other);
        reused.LoadSprite(broken);
        EXPECT_TRUE(WaitUntil([&] { return reused.GetSprite().picture == nullptr; }));
    }
}

}
}
