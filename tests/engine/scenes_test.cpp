/*
 * Tests how scene objects are created, copied, read from files, placed and destroyed. The tests of
 * hooks hang HookTracer components on objects; these append "object:hook" to the global
 * `sceneTrace`, and a test takes that text after a step and compares it. Much of the work waits
 * for a frame: Destroy, Load and Unload are requests that `world.Frames` carries out. Hooks stay
 * silent while an object is inactive, so several tests prepare an inactive object and then
 * activate it to see its hooks run.
 */
#include "engine/scenes.h"

#include <gtest/gtest.h>

#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::engine {
namespace {

std::string sceneTrace;
int destroyWhenCreated = 0;  // number of the component that destroys the object in `OnCreated`

// Logs the calls of its hooks, with the name of its object.
class HookTracer : public Component, public IPerFrame {
public:
    // These names are what scene files use for the fields and what `Object().Call` looks up; Load
    // refuses a field that is not among them.
    static void Describe(Description<HookTracer>& d) {
        d.Base<Component>()
            .Field<&HookTracer::other>("other")
            .Field<&HookTracer::number>("number")
            .Call<&HookTracer::Poke>("Poke");
    }
    void Poke(int value) { number = value; }

    Ref<HookTracer> other;
    int number = 0;
    std::function<void(HookTracer&)> whenCreated, whenDisabled, whenDestroyed;

    void OnCreated() override {
        Note("created", whenCreated);
        // Takes away just this component. Zero stands for no choice, so tracers that keep the
        // default number stay.
        if (number != 0 && number == destroyWhenCreated) Destroy(this);
    }
    void OnEnabled() override { Note("enabled", {}); }
    void OnStarted() override { Note("started", {}); }
    void OnFrame() override { Note("frame", {}); }
    void OnDisabled() override { Note("disabled", whenDisabled); }
    void OnDestroyed() override { Note("destroyed", whenDestroyed); }

private:
    void Note(const char* hook, const std::function<void(HookTracer&)>& then) {
        // Written before `then` runs, so the trace shows the hook even if `then` throws or
        // destroys the object.
        sceneTrace += Object().name + ":" + hook + " ";
        if (then) then(*this);
    }
};

class Frame : public Component {
public:
    static void Describe(Description<Frame>& d) { d.Base<Component>(); }
};

class SceneTest : public testing::Test {
protected:
    SceneTest() {
        Classes::Register<HookTracer, Frame>();
        sceneTrace.clear();
    }

    static std::string Taken() { return std::exchange(sceneTrace, {}); }

    TestWorld world;
    TestAssets assets;
};

TEST_F(SceneTest, HooksRunParentsFirstAndAllAreCreatedBeforeOneIsEnabled) {
    SceneObject& model = NewObject("p");
    model.SetActive(false);
    model.Add<HookTracer>();
    SceneObject& child = NewObject("c", &model);
    child.Add<HookTracer>();
    EXPECT_EQ(Taken(), "");
    SceneObject& copy = Instantiate(model);
    copy.SetActive(true);
    // The copy is inactive like its model, so nothing ran before this. Both are created before
    // either is enabled.
    EXPECT_EQ(Taken(), "p:created c:created p:enabled c:enabled ");
    world.Frames(2);
    // Starting waits for the first frame, and both are started before either gets its frame.
    EXPECT_EQ(Taken(), "p:started c:started p:frame c:frame p:frame c:frame ");
    copy.Find("c")->SetActive(false);
    copy.Get<HookTracer>()->SetEnabled(false);
    world.Frames(1);
    EXPECT_EQ(Taken(), "c:disabled p:disabled ");
    Destroy(&copy);
    EXPECT_EQ(Taken(), "");
    world.Frames(1);
    EXPECT_EQ(Taken(), "p:destroyed c:destroyed ");
}

TEST_F(SceneTest, DestroyedObjectsStayWholeForWhoRefersToThemUntilTheFrameEnds) {
    SceneObject& panel = NewObject("panel");
    SceneObject& placeholder = NewObject("placeholder", &panel);
    SceneObject& below = NewObject("below", &placeholder);
    const Ref<HookTracer> ref = &placeholder.Add<HookTracer>();
    below.Add<HookTracer>();
    Destroy(&placeholder);
    // The parent lets go of the object at once, but from the object's side the link and its
    // children remain until the frame ends.
    EXPECT_TRUE(panel.Children().empty());
    EXPECT_EQ(panel.GetBelow<HookTracer>(), nullptr);
    ASSERT_TRUE(ref);
    EXPECT_EQ(ref->Object().Parent(), &panel);
    EXPECT_EQ(ref->Object().GetAllBelow<HookTracer>().size(), 2u);
    bool sawChild = false;
    ref->whenDestroyed = [&](HookTracer& self) {
        sawChild = self.Object().Find("below") != nullptr;
        Destroy(&panel);  // joins the phase
    };
    world.Frames(1);
    EXPECT_TRUE(sawChild);
    EXPECT_FALSE(ref);
    EXPECT_THROW(ref->Poke(1), NullReferenceError);
    // The panel was destroyed during the release itself and is gone in the same frame, not the
    // next one.
    EXPECT_TRUE(The<SceneSystem>().ActiveScene().Roots().empty());
}

TEST_F(SceneTest, HooksMayEndTheirOwnObject) {
    struct {
        const char* what;
        std::function<void(HookTracer&)> act;
    } cases[] = {
        {"destroyed ", [](HookTracer& self) { Destroy(&self.Object()); }},
        {"", [](HookTracer& self) { self.Object().SetActive(false); }},
        {"destroyed ", [](HookTracer& self) { Destroy(&self); }},
    };
    for (const auto& c : cases) {
        SceneObject& object = NewObject("o");
        // Keeps OnCreated from running until `whenCreated` is set; activation then runs it.
        object.SetActive(false);
        object.Add<HookTracer>().whenCreated = c.act;
        object.SetActive(true);
        world.Frames(2);
        const std::string seen = Taken();
        EXPECT_EQ(seen.find("frame"), seen.npos);
        EXPECT_NE(seen.find(c.what), seen.npos);
    }
}

TEST_F(SceneTest, ABrokenHookEndsNothingElse) {
    SceneObject& object = NewObject("o");
    object.SetActive(false);
    object.Add<HookTracer>().whenCreated = [](HookTracer&) { throw Error("broken"); };
    object.Add<HookTracer>();
    object.SetActive(true);
    // The exception stops at the hook: the second component is still created, and the broken one
    // is enabled as well.
    EXPECT_EQ(Taken(), "o:created o:created o:enabled o:enabled ");
}

TEST_F(SceneTest, ACopyRefersIntoItself) {
    SceneObject& model = NewObject("model");
    auto& first = model.Add<HookTracer>();
    auto& second = NewObject("below", &model).Add<HookTracer>();
    auto& outside = NewObject("outside").Add<HookTracer>();
    first.other = &second;
    second.other = &outside;
    second.number = 7;
    auto& copy = Instantiate(first);
    // A reference within the copied tree turns to the copy's counterpart; one that leads out of it
    // keeps its target.
    EXPECT_NE(copy.other, &second);
    EXPECT_EQ(&copy.other->Object(), copy.Object().Find("below"));
    EXPECT_EQ(copy.other->number, 7);
    EXPECT_EQ(copy.other->other, &outside);
}

TEST_F(SceneTest, ACopyIsFoundThoughItsHooksTookAComponentAway) {
    SceneObject& model = NewObject("model");
    model.SetActive(false);
    model.Add<Frame>();
    auto& first = model.Add<HookTracer>();
    auto& second = model.Add<HookTracer>();
    first.number = 1;
    second.number = 2;
    model.SetActive(true);
    destroyWhenCreated = 1;
    // The copy's first tracer goes in its OnCreated, so finding the copy's component by its place
    // among the tracers after the hooks would miss. The result must still be the one with number
    // 2.
    EXPECT_EQ(Instantiate(second).number, 2);
    // Reset, since the global outlives this test and would strike later ones.
    destroyWhenCreated = 0;
}

TEST_F(SceneTest, BuildsScenesFromText) {
    assets.Write("button.json", R"({"name": "Button", "components": [{"type": "HookTracer", "number": 1}],
                            "children": [{"name": "Label", "components": [{"type": "HookTracer"}]}]})");
    assets.Write("scenes/Menu.json", R"({"objects": [{"name": "Panel", "transform": {"size": [100, 50]}, "children": [
        {"name": "Play", "template": "button", "components": [{"type": "HookTracer", "number": 2, "other": "@Play/Label"}],
         "children": [{"name": "Label", "transform": {"position": [0, 9]}}, {"name": "Extra"}]},
        {"name": "Quit", "template": "button"}]}]})");
    // Play and Quit each start from button.json. What Play states itself is laid over the
    // template: number 2 replaces 1 on the same tracer, its Label moves the template's Label, and
    // Extra is added. That leaves four tracers, not five.
    const auto operation = The<SceneSystem>().Load("Menu");
    EXPECT_FALSE(operation->IsDone());
    EXPECT_EQ(Taken(), "");
    world.Frames(1);
    EXPECT_TRUE(operation->IsDone());
    EXPECT_EQ(Taken(),
              "Play:created Label:created Quit:created Label:created "
              "Play:enabled Label:enabled Quit:enabled Label:enabled ");
    const auto found = The<SceneSystem>().FindAllActive<HookTracer>();
    ASSERT_EQ(found.size(), 4u);
    EXPECT_EQ(found[0]->number, 2);
    EXPECT_EQ(found[0]->other, found[1]);
    EXPECT_EQ(found[1]->GetTransform().AnchoredPosition(), (Vector2{0, 9}));
    EXPECT_EQ(found[2]->number, 1);
    EXPECT_TRUE(found[0]->Object().Call("Poke", std::int64_t{5}));
    EXPECT_EQ(found[0]->number, 5);
}

TEST_F(SceneTest, ASceneThatReplacesOthersComesAfterTheyAreReleased) {
    assets.Write("scenes/A.json", R"({"objects": [{"name": "a", "components": [{"type": "HookTracer"}]}]})");
    auto& system = The<SceneSystem>();
    system.OnSceneUnloaded.Add([&](const Scene* scene) { sceneTrace += scene->Name() + ":unloaded "; });
    system.OnSceneLoaded.Add([&](const Scene* scene) { sceneTrace += scene->Name() + ":loaded "; });
    system.KeepAlive(NewObject("kept"));
    system.Load("A");
    world.Frames(2);
    Taken();
    system.Load("A");
    world.Frames(1);
    // One frame does it all: the old scene has its last OnFrame, is released and reported, and
    // then the new one is created.
    EXPECT_EQ(Taken(), "a:frame a:disabled a:destroyed A:unloaded a:created a:enabled A:loaded ");
    const auto held = system.Load("A", ESceneMode::Additive);
    held->SetAllowActivation(false);
    world.Frames(3);
    EXPECT_EQ(system.LoadedScenes().size(), 1u);
    held->SetAllowActivation(true);
    world.Frames(1);
    EXPECT_EQ(system.LoadedScenes().size(), 2u);

    system.Load("A");
    // Queued behind the Load, which already takes the active scene away; by its turn there is
    // nothing to unload.
    const auto late = system.Unload(system.ActiveScene());
    world.Frames(2);
    EXPECT_EQ(system.LoadedScenes().size(), 1u);
    EXPECT_FALSE(late->IsDone()) << "the scene was gone already";
}

TEST_F(SceneTest, WhatIsMadeWhileASceneEndsGoesWithIt) {
    Ref<HookTracer> late;
    NewObject("o").Add<HookTracer>().whenDestroyed = [&](HookTracer&) { late = &NewObject("late").Add<HookTracer>(); };
    The<SceneSystem>().Unload(The<SceneSystem>().ActiveScene());
    world.Frames(1);
    // Made by a hook in the middle of the unloading, and yet gone with the scene in the same
    // frame.
    EXPECT_FALSE(late);
    Taken();
    world.Frames(2);
    EXPECT_EQ(Taken(), "");
}

TEST_F(SceneTest, BrokenFilesNameTheirFault) {
    struct {
        const char* text;
        const char* error;
    } cases[] = {
        {"{\"objects\": [\n  {\"name\": }]}", "scenes/B.json: line 2, column 12"},
        {"{}", "scenes/B.json: needs its \"objects\""},
        {R"({"objects": [{"components": [{"type": "Tracked"}]}]})",
         "scenes/B.json: objects[0].components[0]: 'Tracked' is no component"},
        {R"({"objects": [{"components": [{"type": "HookTracer", "numbr": 1}]}]})",
         "scenes/B.json: objects[0].components[0].numbr: HookTracer has no such field, but these: "},
        {R"({"objects": [{"components": [{"type": "HookTracer", "number": "x"}]}]})",
         "scenes/B.json: objects[0].components[0].number: expected a whole number"},
        {R"({"objects": [{"components": [{"type": "HookTracer", "number": 3000000000}]}]})", "is not between"},
        {R"({"objects": [{"components": [{"type": "HookTracer", "other": "@x"}]}]})", "there is no object 'x'"},
        {R"({"objects": [{"components": [{"type": "HookTracer", "other": "@x:Tracked"}]}]})",
         "there is no class 'Tracked'"},
        {R"({"objects": [{"name": "x", "components": [{"type": "HookTracer", "other": "@y"}]}, {"name": "y"}]})",
         "objects[0].components[0].other: 'y' has no HookTracer"},
        {R"({"objects": [{"template": "../secret"}]})", "'../secret.json' is no file below the assets"},
        {R"({"objects": [{"template": "loop"}]})", "contains itself"},
    };
    assets.Write("loop.json", R"({"children": [{"template": "loop"}]})");
    for (const auto& c : cases) {
        assets.Write("scenes/B.json", c.text);
        try {
            The<SceneSystem>().Load("B");
            ADD_FAILURE() << c.text;
        } catch (const DataError& error) {
            EXPECT_NE(std::string(error.what()).find(c.error), std::string::npos) << error.what();
        }
    }
    world.Frames(1);
}

TEST_F(SceneTest, TransformsPlaceThemselvesByAnchors) {
    auto& parent = NewObject("parent").GetTransform();
    parent.SetSizeDelta({200, 100});
    parent.SetPosition({1000, 500});
    parent.SetLocalScale({2, 2, 1});
    auto& child = NewObject("child", &parent.Object()).GetTransform();
    child.SetAnchors({0, 0}, {1, 0});
    child.SetPivot({0.5f, 0});
    child.SetSizeDelta({-20, 30});
    child.SetAnchoredPosition({0, 10});
    // The anchors span the parent's width, so the width is 200 - 20 = 180; the height's anchors
    // coincide, so 30 stands as it is.
    EXPECT_EQ(child.Size(), (Vector2{180, 30}));
    // The pivot lies 10 above the parent's lower edge, at local (0, -40). The corner is 90 to the
    // left of it, and with scale 2 that gives 1000 - 180 = 820 and 500 - 80 = 420.
    EXPECT_EQ(child.WorldCorners()[0], (Vector3{820, 420}));
    EXPECT_EQ(child.WorldCorners()[2], (Vector3{1180, 480}));
    parent.SetSizeDelta({300, 100});
    EXPECT_EQ(child.Size().x, 280);
    const auto corners = child.WorldCorners();
    child.SetAnchorsKeepingRect({0.5f, 1}, {0.5f, 1});
    EXPECT_EQ(child.WorldCorners(), corners);
    child.Object().SetParent(nullptr);
    // Without the parent its scale of 2 is gone, yet the corners stay, so the child has to take it
    // over.
    EXPECT_EQ(child.WorldCorners(), corners);
}

}
}
