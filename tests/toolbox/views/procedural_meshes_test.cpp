/*
 * Sets properties of mesh generators and inspects the vertices they put into the mesh filter
 * beside them. Circles are checked by number of vertices, bounds and radii, gradients by the
 * colour at given places. The later tests cover when a mesh is rebuilt and that a copied generator
 * leaves the mesh of its original alone. The meshes lie around the origin and reach from -0.5 to
 * 0.5.
 */
#include "toolbox/views/procedural_meshes.h"

#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

using engine::Color;
using engine::Mesh;
using engine::Vector2;

class MeshTest : public ViewTest {
protected:
    static const Mesh& MeshOf(const engine::Component& component) {
        return component.Object().Get<engine::MeshFilter>()->GetMesh()->mesh;
    }
    // Gives transparent black if no vertex lies there, which equals neither colour of the
    // gradients, so a lacking corner fails the comparison.
    static Color ColorAt(const Mesh& mesh, Vector2 place) {
        for (const engine::Vertex& vertex : mesh.vertices) {
            if ((vertex.position - place).Length() < 0.001f) return vertex.color;
        }
        return {0, 0, 0, 0};
    }
};

TEST_F(MeshTest, CirclesAreFilledFromTheLeft) {
    auto& circle = engine::NewObject("circle").Add<MeshCircle>();
    struct {
        int percent;
        bool isDisc;
        bool isCounterclockwise;
        // Position and size, with y pointing up. Going counterclockwise from the left leads
        // downward first, so 50 percent cover the lower half and 25 percent the lower left
        // quarter; clockwise the half is the upper one.
        engine::Rect bounds;
    } cases[] = {
        {100, true, true, {-0.5f, -0.5f, 1, 1}},       {50, true, true, {-0.5f, -0.5f, 1, 0.5f}},
        {50, true, false, {-0.5f, 0, 1, 0.5f}},        {25, true, true, {-0.5f, -0.5f, 0.5f, 0.5f}},
        {25, false, true, {-0.5f, -0.5f, 0.5f, 0.5f}},
    };
    for (const auto& c : cases) {
        circle.SetFill(c.isDisc);
        circle.SetFillPercent(c.percent);
        circle.SetCounterclockwise(c.isCounterclockwise);
        const Mesh& mesh = MeshOf(circle);
        // The number of vertices does not depend on the fill: a smaller part is divided just as
        // finely.
        EXPECT_EQ(mesh.vertices.size(), 33u * 4);
        const engine::Rect bounds = engine::BoundsOf(mesh.vertices);
        EXPECT_LT((bounds.Min() - c.bounds.Min()).Length() + (bounds.Size() - c.bounds.Size()).Length(), 0.001f)
            << c.percent;
        for (const engine::Vertex& vertex : mesh.vertices) {
            const float radius = vertex.position.Length();
            // Each vertex lies on the outer edge or on the inner one, which is the centre for a
            // disc and 0.375 for a ring.
            EXPECT_TRUE(engine::IsNear(radius, 0.5f) || engine::IsNear(radius, c.isDisc ? 0 : 0.375f)) << radius;
        }
    }
    // There is one quad more than there are segments, so 0 still gives four vertices and -1 gives
    // none.
    circle.SetSegments(0);
    EXPECT_EQ(MeshOf(circle).vertices.size(), 4u);
    circle.SetSegments(-1);
    EXPECT_TRUE(MeshOf(circle).vertices.empty());
}

TEST_F(MeshTest, GradientsKeepSolidBands) {
    auto& gradient = engine::NewObject("gradient").Add<RectangularMeshGradient>();
    const Color red{1, 0, 0}, blue{0, 0, 1};
    struct {
        GradientModes mode;
        // Offsets are the widths of the solid bands at the two ends. With 0.2 and 0.3 red reaches
        // from -0.5 to -0.3 and blue from 0.2 to 0.5. An offset as small as 0.00005 counts as none
        // and keeps the plain four vertices; a band at one end alone already takes eight.
        float startOffset, endOffset;
        std::size_t vertices;
        std::vector<Vector2> reds, blues;
    } cases[] = {
        {GradientModes::Horizontal, 0.00005f, 0, 4, {{-0.5f, 0.5f}, {-0.5f, -0.5f}}, {{0.5f, 0.5f}, {0.5f, -0.5f}}},
        {GradientModes::Vertical, 0, 0, 4, {{-0.5f, -0.5f}, {0.5f, -0.5f}}, {{-0.5f, 0.5f}, {0.5f, 0.5f}}},
        {GradientModes::Horizontal, 0.2f, 0.3f, 8, {{-0.5f, 0.5f}, {-0.3f, -0.5f}}, {{0.5f, 0.5f}, {0.2f, -0.5f}}},
        {GradientModes::Vertical, 0.2f, 0, 8, {{-0.5f, -0.5f}, {0.5f, -0.3f}}, {{0.5f, 0.5f}}},
    };
    for (const auto& c : cases) {
        gradient.CopyPropertiesFromUiGradient({c.mode, red, c.startOffset, blue, c.endOffset});
        const Mesh& mesh = MeshOf(gradient);
        EXPECT_EQ(mesh.vertices.size(), c.vertices);
        for (const Vector2 place : c.reds) EXPECT_EQ(ColorAt(mesh, place), red) << place.x << " " << place.y;
        for (const Vector2 place : c.blues) EXPECT_EQ(ColorAt(mesh, place), blue) << place.x << " " << place.y;
    }
    // The cast makes a mode outside the two that are handled, which must throw and not fall back
    // to one of them.
    EXPECT_THROW(gradient.CopyPropertiesFromUiGradient({static_cast<GradientModes>(2)}), engine::OutOfRangeError);
}

TEST_F(MeshTest, EachGeneratorChangesItsOwnMesh) {
    auto& first = engine::NewObject("first").Add<MeshCircle>();
    auto& second = engine::Instantiate(first);
    // Both filters now share one mesh, the worst case after copying. The change to the second
    // generator has to give it a mesh of its own, or the first circle would shrink to five quads
    // too.
    second.Object().Get<engine::MeshFilter>()->SetMesh(first.Object().Get<engine::MeshFilter>()->GetMesh());
    second.SetSegments(4);
    EXPECT_EQ(MeshOf(first).vertices.size(), 33u * 4);
    EXPECT_EQ(MeshOf(second).vertices.size(), 5u * 4);
}

TEST_F(MeshTest, ChangesWaitUntilItIsActive) {
    engine::SceneObject& object =
        Make(R"({"components": [{"type": "MeshCircle", "m_segments": 8, "enabled": false}]})");
    auto& circle = *object.Get<MeshCircle>();
    // The component was loaded disabled, so its mesh is first built here, with the 8 segments from
    // the JSON.
    circle.SetEnabled(true);
    EXPECT_EQ(MeshOf(circle).vertices.size(), 9u * 4);
    object.SetActive(false);
    // The new value is kept but the mesh stays at nine quads; activating the object makes up for
    // the missed rebuild.
    circle.SetSegments(4);
    EXPECT_EQ(MeshOf(circle).vertices.size(), 9u * 4);
    object.SetActive(true);
    EXPECT_EQ(MeshOf(circle).vertices.size(), 5u * 4);
}

}
}
