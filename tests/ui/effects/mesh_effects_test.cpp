/*
 * Checks effects that rewrite the mesh of an Image, by reading the vertices and comparing the
 * triangle area with the area expected. The fixture puts an Image and the effect on one object,
 * and a test then sets the effect's fields and fetches the mesh through the Image. The bounds
 * helper is tested on a bare Mesh, and the touch mask through hit tests on the stage, because its
 * result is not a mesh.
 */
#include <gtest/gtest.h>

#include "engine/test_world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/stage.h"
#include "ui/effects/gradients.h"
#include "ui/effects/shapes_and_masks.h"
#include "ui/effects/vertex_helper_utility.h"

namespace quintara::ui {
namespace {

using engine::Color;
using engine::Image;
using engine::Mesh;
using engine::Rect;
using engine::Vector2;
using engine::Vertex;
using toolbox::GradientModes;

class MeshEffectsTest : public testing::Test {
protected:
    template<class T> T& Make(Vector2 size = {100, 50}) {
        engine::SceneObject& object = engine::NewObject("graphic");
        // With the pivot in the corner, vertex positions run from 0 to the size, so tests can
        // compare them with plain fractions of it.
        object.GetTransform().SetPivot({0, 0});
        object.GetTransform().SetSize(size);
        object.Add<Image>();
        return object.Add<T>();
    }
    static const Mesh& MeshOf(const engine::Component& effect) { return effect.Object().Get<Image>()->GetMesh(); }

    // Sums half the absolute cross product of two edges of each triangle. Winding does not matter,
    // and triangles that overlap count twice, so an effect that draws a part twice shows up as too
    // much area. A 100 by 50 quad gives 2500 + 2500 = 5000.
    static float AreaOf(const Mesh& mesh) {
        float area = 0;
        for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
            const Vector2 a = mesh.vertices[mesh.indices[i]].position;
            const Vector2 b = mesh.vertices[mesh.indices[i + 1]].position - a;
            const Vector2 c = mesh.vertices[mesh.indices[i + 2]].position - a;
            area += std::abs(b.x * c.y - b.y * c.x) / 2;
        }
        return area;
    }

    TestWorld world;
};

TEST_F(MeshEffectsTest, BoundsContainTheOrigin) {
    Mesh mesh;
    EXPECT_EQ(VertexHelperUtility::GetMeshBounds(mesh), Rect());
    EXPECT_EQ(VertexHelperUtility::GetUVRect(mesh), Rect());
    // The quad spans 10 to 20 and 5 to 8. The mesh bounds are stretched to the origin and become
    // 20 by 8, while the UV rectangle stays tight.
    mesh.AddQuad({10, 5, 10, 3}, {}, {0.25f, 0.5f, 0.5f, 0.25f});
    EXPECT_EQ(VertexHelperUtility::GetMeshBounds(mesh), (Rect{0, 0, 20, 8}));
    EXPECT_EQ(VertexHelperUtility::GetUVRect(mesh), (Rect{0.25f, 0.5f, 0.5f, 0.25f}));
}

TEST_F(MeshEffectsTest, GradientsRunBetweenSolidBands) {
    const Color start{1, 0, 0, 1}, end{0, 0, 1, 0.5f};
    // The stops are where the blend begins and ends, in units of the graphic: offsets 0.2 and 0.3
    // on a width of 100 give 20 and 70, on a height of 50 they give 10 and 35. The last two cases
    // put their stops outside the graphic, so the clamp below yields one solid colour: the start
    // colour for 1000 and 1001, the end colour for -2 and -1.
    struct {
        GradientModes mode;
        float startOffset, endOffset;
        std::size_t vertices;
        float firstStop, lastStop;  // along the way
    } cases[] = {
        {GradientModes::Horizontal, 0, 0, 4, 0, 100},      {GradientModes::Horizontal, 0.2f, 0.3f, 36, 20, 70},
        {GradientModes::Vertical, 0.2f, 0.3f, 36, 10, 35}, {GradientModes::Horizontal, 1.5f, 1, 4, 1000, 1001},
        {GradientModes::Horizontal, 0.5f, 1, 4, -2, -1},
    };
    for (const auto& c : cases) {
        auto& gradient = Make<RectangularUIGradient>();
        gradient.gradientMode = c.mode;
        gradient.startOffset = c.startOffset;
        gradient.endOffset = c.endOffset;
        gradient.SetColors(start, end);
        const Mesh& mesh = MeshOf(gradient);
        EXPECT_EQ(mesh.vertices.size(), c.vertices);
        EXPECT_NEAR(AreaOf(mesh), 5000, 0.1f);
        for (const Vertex& vertex : mesh.vertices) {
            const float place = c.mode == GradientModes::Horizontal ? vertex.position.x : vertex.position.y;
            // Blue runs from 0 to 1 and alpha from 1 to 0.5, so both follow from one share. At 45
            // between stops 20 and 70 it is 0.5, with alpha 0.75.
            const float share = std::clamp((place - c.firstStop) / (c.lastStop - c.firstStop), 0.0f, 1.0f);
            EXPECT_NEAR(vertex.color.b, share, 0.001f) << place;
            EXPECT_NEAR(vertex.color.a, 1 - share / 2, 0.001f) << place;
            // Vertices added at the stops must take their UV from their place, or the picture
            // would be distorted between them.
            EXPECT_NEAR(vertex.uv.x, vertex.position.x / 100, 0.001f);
        }
    }
}

TEST_F(MeshEffectsTest, GradientsKeepTheShapeThatTheyColour) {
    auto& plain = Make<UIGradient>();
    auto& radial = Make<UIRadialGradient>();
    // The cast gives both pointers one type, which the braced list needs to be deduced.
    for (auto* const gradient : {&plain, static_cast<UIGradient*>(&radial)}) {
        auto& image = *gradient->Object().Get<Image>();
        image.SetFillKind(engine::EFillKind::FromLeft);
        image.SetFillAmount(0.5f);
        for (const float offset : {0.0f, 0.25f, 0.75f, 1.0f}) {
            gradient->SetGradient({GradientModes::Horizontal, {1, 1, 1, 1}, offset, {0, 0, 0, 1}, offset});
            // Half of a 100 by 50 image is filled, so 2500 must remain wherever the offsets fall,
            // also where the two stops meet or cross.
            EXPECT_NEAR(AreaOf(MeshOf(*gradient)), 2500, 1) << offset;
        }
    }
    // Disabling the effect must bring the vertices back to the plain colour without another call.
    plain.SetEnabled(false);
    for (const Vertex& vertex : MeshOf(plain).vertices) EXPECT_EQ(vertex.color, Color());
}

TEST_F(MeshEffectsTest, EllipsesHaveADiscARingAndCorners) {
    auto& gradient = Make<RadialUIGradient>({200, 100});
    gradient.innerOffset = 0.5f;
    gradient.outerOffset = 0.25f;
    gradient.innerColor = {1, 0, 0, 1};
    gradient.outerColor = {0, 1, 0, 1};
    gradient.Object().Get<Image>()->SetColor({1, 1, 1, 0.5f});
    const Mesh& mesh = MeshOf(gradient);
    // The order of the vertices is part of this test: numbers 5, 6 and 7 lie on one ray from the
    // centre to the right.
    ASSERT_EQ(mesh.vertices.size(), 8u + 28 * 4);
    EXPECT_EQ(mesh.indices.size(), 112u * 3) << "the last 32 triangles are the soft edge";
    // Triangles only come near the ellipse, whose area is about 15708.
    EXPECT_NEAR(AreaOf(mesh), engine::pi * 100 * 50, 500);
    const Vertex inner = mesh.vertices[5], middle = mesh.vertices[6], outer = mesh.vertices[7];
    EXPECT_EQ(inner.position, (Vector2{150, 50}));
    EXPECT_EQ(inner.color, (Color{1, 0, 0, 0.5f}));
    // The horizontal radius is 100 round a centre at 100. The inner offset counts from the centre,
    // 100 + 0.5 * 100 = 150, and the outer one from the rim, 200 - 0.25 * 100 = 175.
    EXPECT_EQ(middle.position, (Vector2{175, 50}));
    EXPECT_EQ(middle.color, (Color{0, 1, 0, 0.5f}));
    EXPECT_EQ(outer.position, (Vector2{200, 50}));
    EXPECT_EQ(mesh.vertices[0].color.a, 1);
}

TEST_F(MeshEffectsTest, FramesAndMasksCutShapes) {
    EXPECT_TRUE(MeshOf(Make<UIRectBorder>()).vertices.empty()) << "its thickness is 0";
    EXPECT_EQ(MeshOf(Make<SkewedUIRect>()).vertices[2].position, (Vector2{100, 50}));

    auto& mask = Make<RectTransformMask>({200, 50});
    engine::SceneObject& window = engine::NewObject("window");
    // The window covers 50 to 150 across and more than the full height, so 100 by 50 of the
    // graphic is left.
    window.GetTransform().SetPosition({100, 25, 0});
    window.GetTransform().SetSize({100, 100});
    mask.SetContainer(&window.GetTransform());
    Mesh mesh = MeshOf(mask);
    EXPECT_NEAR(AreaOf(mesh), 5000, 0.1f);
    for (const Vertex& vertex : mesh.vertices) {
        EXPECT_TRUE(engine::IsNear(vertex.position.x, 50) || engine::IsNear(vertex.position.x, 150));
        // Divided by the full width of 200: the mask cuts the picture and does not squeeze it into
        // the window.
        EXPECT_NEAR(vertex.uv.x, vertex.position.x / 200, 0.001f);
    }
    window.GetTransform().SetPosition({1000, 25, 0});
    // No frame runs in this test, so the mask is told by hand that its window has moved.
    mask.UpdateMask();
    EXPECT_EQ(AreaOf(MeshOf(mask)), 0);
}

TEST_F(MeshEffectsTest, TouchesPassThroughTheAreas) {
    engine::SceneObject& canvas = engine::NewObject("canvas");
    canvas.Add<engine::Canvas>();
    engine::SceneObject& blocker = engine::NewObject("blocker", &canvas);
    blocker.GetTransform().FillParent();
    auto& graphic = blocker.Add<Image>();
    auto& mask = blocker.Add<InteractableAreaMask>();
    engine::SceneObject& hole = engine::NewObject("hole", &canvas);
    // The hole has no graphic and cannot take a touch itself. It reaches 50 to each side of the
    // middle, so a point 60 away still hits the blocker.
    hole.GetTransform().SetSize({100, 100});
    world.Frames(1);
    const auto takes = [&](Vector2 point) {
        const auto hit = engine::The<engine::Stage>().HitTest(point);
        return !hit.empty() && hit[0] == &graphic;
    };
    const Vector2 middle{540, 960};
    EXPECT_TRUE(takes(middle));
    mask.AddArea(hole.GetTransform());
    EXPECT_FALSE(takes(middle));
    EXPECT_TRUE(takes(middle + Vector2{60, 0}));
    mask.RemoveArea(hole.GetTransform());
    EXPECT_TRUE(takes(middle));
}

}
}
