/*
 * Tests the components that move a transform over time. A mover that writes down its callbacks
 * shows the order of start, updates and finish, and what stopping or finishing early does. The
 * other movers are compared by their place half way, the steady rotator and translator by where
 * three frames bring them.
 */
#include "toolbox/views/transform_movers.h"

#include "engine/text.h"
#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

using engine::Vector3;

class TracedMover : public ATransformMover {
public:
    static void Describe(engine::Description<TracedMover>& d) { d.Base<ATransformMover>(); }

    std::string trace;
    bool goesBack = false;

protected:
    void UpdateMover(float t) override {
        trace += engine::FormatArgument(t).ToString() + " ";
        SetTransformPosition({t, 0});
    }
    void OnStartMove() override { trace += "start "; }
    void OnFinishMove() override {
        trace += "finish ";
        // The flag is cleared before the new move starts; otherwise each finish would start
        // another move without end.
        if (std::exchange(goesBack, false)) StartMove(targetPosition, startPosition, 0);
    }
};

class MoverTest : public ViewTest {
protected:
    std::string TraceAfter(int frames) {
        world.Frames(frames, 0.25);
        return std::exchange(mover.trace, {});
    }

    TracedMover& mover = engine::NewObject("mover").Add<TracedMover>();
    engine::Transform& moved = engine::NewObject("moved").GetTransform();
};

TEST_F(MoverTest, TellsEachStepOfTheWay) {
    world.Frames(1, 0.25);
    mover.StartMove(&moved, {}, {1, 0}, 1);
    EXPECT_EQ(TraceAfter(0), "start 0 ");
    EXPECT_EQ(TraceAfter(2), "0.25 0.5 ");
    mover.StartMove({}, {1, 0}, 0.5f);
    EXPECT_EQ(TraceAfter(4), "start 0 0.5 1 1 finish ");
    mover.goesBack = true;
    mover.StartMoveWithSpeed({}, {0, 0}, 0);
    // With no way to go and no speed, t is 1 from the start, not the result of 0 / 0. The second
    // start and finish are the way back, within the same frame.
    EXPECT_EQ(TraceAfter(1), "start 1 finish start 1 finish ");
    EXPECT_FALSE(mover.IsMoving());
}

TEST_F(MoverTest, StopsWhereItIsOrAtTheEnd) {
    mover.StartMove(&moved, {}, {9, 0}, 1);
    world.Frames(2, 0.25);
    mover.StopMove();
    world.Frames(2, 0.25);
    EXPECT_EQ(moved.Position(), (Vector3{0.25f, 0}));
    mover.FinishMoveImmediately();
    // UpdateMover places the object at t, so 9 comes from the target: finishing early moves the
    // object there but calls no OnFinishMove.
    EXPECT_EQ(moved.Position(), (Vector3{9, 0}));
    EXPECT_EQ(TraceAfter(1).find("finish"), std::string::npos);
    mover.StartMove({}, {9, 0}, 1);
    mover.Object().SetActive(false);
    EXPECT_FALSE(mover.IsMoving());
}

TEST_F(MoverTest, EachKindTakesItsOwnWay) {
    // At t = 0.5 the Bezier point is half the control point (50, 40) plus a quarter of each end:
    // (50, 20). The random curve goes 0.7 of 100 along and 0.1 * 3 * 100 = 30 aside; with one
    // curve listed, chance can't change it.
    struct {
        const char* components;
        Vector3 halfWay;
    } cases[] = {
        {R"({"type": "LinearTransformMove"})", {50, 0}},
        {R"({"type": "QuadraticBezierTransformMove", "tangentOffsetFromCurveCenter": [0, 40]})", {50, 20}},
        {R"({"type": "RandomCurveTransformMover", "timeCurve": [[0, 0], [0.5, 0.7], [1, 1]],
             "normalCurves": [[[0, 0], [0.5, 0.1], [1, 0]]], "normalScale": 3})",
         {70, 30}},
    };
    engine::SceneObject& parent = engine::NewObject("parent");
    parent.GetTransform().SetPosition({1000, 0});
    world.Frames(1, 0.25);
    for (const auto& c : cases) {
        engine::SceneObject& object = Make(std::string(R"({"name": "Flying", "components": [)") + c.components + "]}");
        object.SetParent(&parent, false);
        auto& flying = *object.Get<ATransformMover>();
        flying.positionMode = ATransformMover::EPositionMode::Local;
        flying.StartMove(&object.GetTransform(), {}, {100, 0}, 1);
        world.Frames(2, 0.25);
        const Vector3 place = object.GetTransform().LocalPosition();
        EXPECT_LT((place - c.halfWay).Length(), 0.001f) << c.components << place.x << " " << place.y;
    }
}

TEST_F(MoverTest, RotatorsAndTranslatorsGoOnEvenly) {
    engine::SceneObject& object = Make(R"({
        "components": [{"type": "TransformRotator", "speed": [0, 0, 3]},
                       {"type": "TransformTranslator", "speed": [8, 0, 0], "useLocal": true}]})");
    world.Frames(3, 0.07);
    // Three frames of 0.07 s make 0.21 s, and 8 * 0.21 = 1.68 for the translator. The rotator's 30
    // degrees are ten times its speed, so that speed is not per second.
    EXPECT_NEAR(object.GetTransform().LocalRotation().Angles().z, 30, 0.01f);
    EXPECT_NEAR(object.GetTransform().LocalPosition().x, 1.68f, 0.001f);
}

}
}
