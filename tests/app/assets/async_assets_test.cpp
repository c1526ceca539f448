/*
 * Exercises loading that answers in a later frame: handles that own one loaded asset or instance,
 * a wrapper that queues changes for an instance still to come, an anchor, an atlas service and a
 * fading image. A test makes a request, checks that nothing has happened yet, runs frames on the
 * shared world and then looks at the callbacks and at the children of the shelf. JSON assets are
 * there after one frame, while pictures need real waiting. Much of the checking concerns what
 * happens when a request is released, replaced or disposed before its answer comes.
 */
#include <gmock/gmock.h>

#include "app/assets/async_views.h"
#include "app/assets/async_wrapper.h"
#include "app/assets/sprite_atlas_service.h"
#include "engine/recorded_log.h"
#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "engine/ui/image.h"

namespace quintara::app {
namespace {

using engine::Image;
using engine::SceneObject;
using testing::ElementsAre;

class AsyncAssetsTest : public testing::Test {
protected:
    // The pictures are 4 wide and the sprite "fire" covers only 2 of that, so the width alone
    // tells a test whether it got the whole picture or the part.
    AsyncAssetsTest() {
        engine::Classes::Register<SpriteAtlas>();
        assets.Write("book.json", R"({"name": "Book", "components": [{"type": "Image"}]})");
        for (const auto* const name : {"red.png", "blue.png"}) {
            assets.Write(name, "");
            engine::Bitmap(4, 2).SavePng(engine::The<engine::Assets>().FilePath(name));
        }
        assets.Write("runes.json",
                     R"({"type": "SpriteAtlas", "sprites": {"fire": {"picture": "red.png", "area": [0, 0, 2, 2]}}})");
    }

    // Waits in real time, because pictures are read on another thread.
    template<class Test> bool WaitUntil(const Test& test) {
        // Gives up after 5000 rounds of at least a millisecond each. The frames pass no time, so
        // fades stand still while a test waits. The condition is asked once more at the end, so
        // success in the last round still counts.
        for (int i = 0; i < 5000 && !test(); ++i) {
            world.Frames(1, 0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return test();
    }

    // Members are built in this order, so the world and the asset folder exist before the shelf is
    // made, and they outlive the handles that tests keep as locals.
    TestWorld world;
    TestAssets assets;
    SceneObject& shelf = engine::NewObject("Shelf");
    // Tests share this one reference on purpose: copies of it compare equal, while another
    // reference made from the same key does not.
    const AssetReference book{"book"};
};

TEST_F(AsyncAssetsTest, HandlesTakeRequestsInAnyOrder) {
    // Each string is played one letter at a time. "LRLF" loads, releases and loads again before
    // the frame, and must give one call and one instance, so the released request may not answer
    // too. "LFRLF" releases a finished instance, so the second load makes a new one and calls
    // again.
    struct {
        const char* steps;  // Load, Release, Frame
        bool isLoaded;
        int calls;
    } cases[] = {
        {"L", false, 0},    {"LF", true, 1},  {"LFLF", true, 1}, {"LRF", false, 0},  {"LRLF", true, 1},
        {"LRFLF", true, 1}, {"RLF", true, 1}, {"LFR", false, 1}, {"LFRLF", true, 2},
    };
    for (const auto& c : cases) {
        InstanceFlowHandle handle("test", book);
        int calls = 0;
        // Counts only calls in which the instance already hangs under the shelf, so the parent has
        // to be set before the callback runs.
        handle.SetLoadCallback([&](SceneObject& made) { calls += made.Parent() == &shelf; });
        for (const char* step = c.steps; *step; ++step) {
            if (*step == 'L') handle.Instantiate({.parent = &shelf});
            if (*step == 'R') handle.Release();
            if (*step == 'F') world.Frames(1);
        }
        EXPECT_EQ(handle.IsLoaded(), c.isLoaded) << c.steps;
        EXPECT_EQ(handle.Instance() != nullptr, c.isLoaded) << c.steps;
        EXPECT_EQ(calls, c.calls) << c.steps;
        EXPECT_EQ(shelf.Children().size(), c.isLoaded ? 1u : 0u) << c.steps;
    }
    EXPECT_TRUE(shelf.Children().empty()) << "the handle has taken its instance with it";
}

TEST_F(AsyncAssetsTest, HandlesEndWhileTheyLoad) {
    InstanceFlowHandle handle("test", book);
    handle.Instantiate({.parent = &shelf});
    // Disposing with a request still open is allowed, but afterwards both a new request and a
    // second Dispose throw.
    handle.Dispose();
    EXPECT_THROW(handle.Instantiate(), engine::DisposedObjectError);
    EXPECT_THROW(handle.Dispose(), engine::DisposedObjectError);

    auto ended = std::make_unique<InstanceFlowHandle>("test", book);
    // The callback destroys the handle that is calling it. The handle may not touch itself after
    // the callback returns, and its instance must go with it.
    ended->SetLoadCallback([&](SceneObject&) { ended.reset(); });
    ended->Instantiate({.parent = &shelf});

    int failures = 0;
    InstanceFlowHandle orphan("test", book);
    SceneObject& parent = engine::NewObject("gone");
    orphan.SetFailCallback([&] { ++failures; });
    orphan.Instantiate({.parent = &parent});
    // The parent disappears between request and answer. This has to count as one failure, and the
    // instance must not end up as a root of the scene instead.
    engine::Destroy(&parent);
    world.Frames(2);
    EXPECT_FALSE(ended);
    EXPECT_EQ(failures, 1);
    EXPECT_TRUE(shelf.Children().empty());
    EXPECT_EQ(engine::The<engine::SceneSystem>().ActiveScene().Roots().size(), 1u) << "only the shelf";
}

TEST_F(AsyncAssetsTest, WhatIsNotThereFailsOnce) {
    const RecordedLog log;
    // A reference that was never set is refused by the constructor, whereas a key that leads
    // nowhere is only reported through the fail callback.
    EXPECT_THROW(InstanceFlowHandle("test", AssetReference()), engine::Error);
    int failures = 0;
    InstanceFlowHandle missing("test", AssetReference("missing"));
    missing.SetFailCallback([&] { ++failures; });
    missing.Instantiate();
    world.Frames(1);
    // Asking again after a failure does not report it a second time, so the count stays at 1.
    missing.Instantiate();
    world.Frames(1);
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(missing.IsLoaded());

    // The book carries an Image and no RawImage, so the load itself works but yields no component.
    // Instance stays null, the log names handle and asset, and after Release nothing may be left
    // on the shelf.
    ComponentFlowHandle<engine::RawImage> other("Cover", book);
    other.Instantiate({.parent = &shelf});
    world.Frames(1);
    EXPECT_EQ(other.Instance(), nullptr);
    EXPECT_THAT(log.Lines().back(), testing::HasSubstr("Handle 'Cover', Asset 'book': Result has no component"));
    other.Release();
    EXPECT_TRUE(shelf.Children().empty());
}

TEST_F(AsyncAssetsTest, LoadsSpritesAndAuthoredObjects) {
    AssetFlowHandle<engine::Sprite> whole("test", AssetReference("red.png"));
    AssetFlowHandle<engine::Sprite> part("test", AssetReference("runes[fire]"));
    AssetFlowHandle<const SpriteAtlas*> atlas("test", AssetReference("runes"));
    // Asks for a material where there is an atlas. The handle still counts as loaded, so callers
    // have to check Instance as well as IsLoaded.
    AssetFlowHandle<const engine::Material*> other("test", AssetReference("runes"));
    whole.Load();
    part.Load();
    atlas.Load();
    other.Load();
    EXPECT_FALSE(atlas.IsLoaded()) << "no answer inside the request";
    ASSERT_TRUE(WaitUntil([&] { return whole.IsLoaded() && part.IsLoaded(); }));
    EXPECT_EQ(whole.Instance().area.width, 4);
    EXPECT_EQ(part.Instance().area.width, 2);
    EXPECT_TRUE(atlas.Instance());
    EXPECT_TRUE(other.IsLoaded());
    EXPECT_FALSE(other.Instance()) << "it is no material";
}

TEST_F(AsyncAssetsTest, ReferencesKnowWhetherTheyLeadAnywhere) {
    // The brackets split a key into main and sub asset. With two pairs, as in "runes[a][b]", the
    // sub asset is dropped, yet the key stays valid because the main asset exists.
    struct {
        const char* key;
        bool isValid;
        const char *main, *sub;
    } cases[] = {
        {"book", true, "book", ""},
        {"red.png", true, "red.png", ""},
        {"runes[fire]", true, "runes", "fire"},
        {"missing", false, "missing", ""},
        {"", false, "", ""},
        {"../book", false, "../book", ""},
        {"runes[a][b]", true, "runes", ""},
    };
    for (const auto& c : cases) {
        const AssetReference reference(c.key);
        EXPECT_EQ(reference.IsValidKey(), c.isValid) << c.key;
        EXPECT_EQ(reference.MainAsset(), c.main);
        EXPECT_EQ(reference.SubAsset(), c.sub);
    }
    std::vector<AssetReference> read;
    engine::FromJson(read, R"(["book", "book", null])");
    // Equality follows the reference and not its key: two entries reading "book" differ, but a
    // copy equals its source.
    EXPECT_NE(read[0], read[1]);
    EXPECT_EQ(read[0], AssetReference(read[0]));
    EXPECT_FALSE(read[2].IsSet());
    // Null is read as an unset reference, while a key without an asset stops the reading with an
    // error.
    EXPECT_THROW(engine::FromJson(read, R"(["missing"])"), engine::DataError);
}

TEST_F(AsyncAssetsTest, ChangesWaitForTheInstance) {
    AsyncWrapper<Image> wrapper("Book", book);
    std::vector<int> changes;
    const auto change = [&](int number) { return [&changes, number](Image&) { changes.push_back(number); }; };
    // Execute keeps a change until the instance is there, but ExecuteIfLoaded drops it when there
    // is none, so 0 never shows up in the list.
    wrapper.Execute(change(1)).ExecuteIfLoaded(change(0)).Instantiate({.parent = &shelf});
    // When the first change runs, the instance is loaded, so the Execute inside it takes effect at
    // once. That is why 2 comes before 3, although 3 was queued long before.
    wrapper.Execute([&](Image&) { wrapper.Execute(change(2)); }).Execute(change(3));
    wrapper.Execute(PositionRotationScaleMod{.scale = engine::Vector3{2, 2, 2}});
    world.Frames(1);
    wrapper.Execute(change(4)).ExecuteIfLoaded(change(5));
    EXPECT_THAT(changes, ElementsAre(1, 2, 3, 4, 5));
    EXPECT_EQ(wrapper.Instance()->GetTransform().LocalScale().x, 2);

    wrapper.Release();
    // After Release, changes are queued again. The first one disposes the wrapper while its queue
    // is being worked through, so the change behind it must be skipped.
    wrapper.Execute([&](Image&) { wrapper.Dispose(); }).Execute(change(6)).Instantiate();
    world.Frames(1);
    EXPECT_EQ(changes.back(), 5) << "disposed by the change before";
    // Unlike a handle, a wrapper may be disposed twice; only using it afterwards throws.
    wrapper.Dispose();
    EXPECT_THROW(wrapper.Execute(change(7)), engine::DisposedObjectError);
}

TEST_F(AsyncAssetsTest, AnchorsHoldOneInstance) {
    auto& anchor = shelf.Add<GameObjectAnchor>();
    anchor.Instantiate(book);
    world.Frames(1);
    const SceneObject* const first = shelf.Children()[0].get();
    anchor.Instantiate(book);
    world.Frames(1);
    EXPECT_EQ(shelf.Children()[0].get(), first);
    // Asking with the same reference keeps the instance, but a new reference with the same key
    // replaces it. An empty one, further down, removes it without waiting for a frame.
    anchor.Instantiate(AssetReference("book"));
    world.Frames(1);
    ASSERT_EQ(shelf.Children().size(), 1u);
    EXPECT_NE(shelf.Children()[0].get(), first);
    anchor.Instantiate({});
    EXPECT_TRUE(shelf.Children().empty());
}

TEST_F(AsyncAssetsTest, EachAtlasIsLoadedOnce) {
    SpriteAtlasService service;
    std::vector<const SpriteAtlas*> answers;
    const auto answer = [&](const SpriteAtlas& atlas) { answers.push_back(&atlas); };
    service.Load("runes", answer);
    service.Load("runes", answer);
    EXPECT_TRUE(answers.empty());
    world.Frames(1);
    EXPECT_EQ(answers.size(), 2u);
    // Both early requests are answered in the same frame. Once the atlas is there, the answer
    // comes inside the call, so callers must be ready for either.
    service.Load("runes", answer);
    EXPECT_EQ(answers.size(), 3u);
    service.Dispose();
}

// Fades the alpha, as the widgets of the menu do.
class AlphaFade : public IFadeExecutor {
public:
    void FadeIn(engine::Component& target, float time, engine::Tween& fade, engine::TweenOptions options) override {
        Start(target, 1, time, fade, std::move(options));
    }
    void FadeOut(engine::Component& target, float time, engine::Tween& fade, engine::TweenOptions options) override {
        Start(target, 0, time, fade, std::move(options));
    }

private:
    // Begins at the present alpha and not at 0 or 1, so a fade that interrupts another goes on
    // from where that one stood. The cast throws if the target is not an Image.
    static void Start(engine::Component& target, float end, float time, engine::Tween& fade,
                      engine::TweenOptions options) {
        auto& image = dynamic_cast<Image&>(target);
        fade.Start(image.GetColor().a, end, time,
                   engine::Bind(&image, [&image](float alpha) { image.SetColor(image.GetColor().WithAlpha(alpha)); }),
                   std::move(options));
    }
};

class TestAsyncImage : public AFadeableAsyncGraphic<Image, engine::Sprite> {
public:
    static void Describe(engine::Description<TestAsyncImage>& d) { d.Base<AFadeableAsyncGraphic>(); }
    std::vector<float> widths;

protected:
    IFadeExecutor* FadeExecutor() override { return &executor; }
    // Records each sprite handed over, including the empty one of width 0 that arrives when an
    // asset cannot be loaded.
    void ApplyTexture(const engine::Sprite& sprite) override {
        widths.push_back(sprite.area.width);
        Image()->SetSprite(sprite);
    }

private:
    AlphaFade executor;
};

TEST_F(AsyncAssetsTest, ImagesFadeInWhenTheyAreThere) {
    const RecordedLog log;
    auto& image = shelf.Add<Image>();
    auto& fader = shelf.Add<TestAsyncImage>();
    int calls = 0;
    fader.SetMainAsset(AssetReference("red.png"), "", [&] { calls += 100; });
    // Replaces the first request before its picture has arrived. Had the first callback run as
    // well, calls would be 101 and widths would hold two entries.
    fader.SetMainAsset(AssetReference("runes[fire]"), "", [&] { ++calls; });
    EXPECT_FALSE(image.IsEnabled());
    ASSERT_TRUE(WaitUntil([&] { return calls > 0; }));
    EXPECT_EQ(calls, 1);
    EXPECT_THAT(fader.widths, ElementsAre(2)) << "only the second one";
    EXPECT_TRUE(image.IsEnabled());
    // Waiting passed no time, so the fade has hardly begun here; the 30 frames that follow carry
    // it to its end.
    EXPECT_LT(image.GetColor().a, 0.5f);
    world.Frames(30);
    EXPECT_EQ(image.GetColor().a, 1);

    // An invalid key needs no frame: the image is switched off, the empty sprite is applied and
    // one line is logged, all inside the call.
    fader.SetMainAsset(AssetReference("missing"));
    EXPECT_FALSE(image.IsEnabled());
    EXPECT_EQ(fader.widths.back(), 0);
    EXPECT_THAT(log.Lines(), ElementsAre("Invalid AssetReference RuntimeKey: missing"));
}

TEST_F(AsyncAssetsTest, ImagesTakeTheirMaterialWhenItIsThere) {
    assets.Write("glow.json", R"({"type": "Material"})");
    const auto& glow = engine::The<engine::Assets>().Load<engine::Material>("glow");
    auto& image = shelf.Add<Image>();
    auto& fader = shelf.Add<TestAsyncImage>();
    // Compares addresses, so the fader has to end up with the very material that the direct load
    // returned.
    const auto hasGlow = [&] { return &image.GetMaterial() == &glow; };
    fader.SetMaterial(AssetReference("glow"));
    EXPECT_FALSE(hasGlow());
    world.Frames(1);
    EXPECT_TRUE(hasGlow());
    fader.SetMaterial({});
    EXPECT_FALSE(hasGlow());

    fader.SetMaterial(AssetReference("glow"));
    world.Frames(1);
    fader.Clear();
    EXPECT_FALSE(hasGlow());
    // Here Clear comes while the material is still loading, and the late answer may not put it
    // back.
    fader.SetMaterial(AssetReference("glow"));
    fader.Clear();
    world.Frames(1);
    EXPECT_FALSE(hasGlow()) << "too late";
}

TEST_F(AsyncAssetsTest, ImagesAreSwitchedOffWhenTheyHaveFaded) {
    assets.Write("view.json", R"({"components": [{"type": "Image"}, {"type": "TestAsyncImage", "fadeOutTime": 0.1}]})");
    engine::Classes::Register<TestAsyncImage>();
    auto& view = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("view"));
    auto& image = *view.Get<Image>();
    auto& fader = *view.Get<TestAsyncImage>();
    fader.FadeOut();
    // Three frames are fewer than the fade of 0.1 seconds needs, so the image is still on. If
    // FadeIn left the old fade running, its end would switch the image off during the next 30
    // frames.
    world.Frames(3);
    EXPECT_TRUE(image.IsEnabled());
    fader.FadeIn();
    world.Frames(30);
    EXPECT_TRUE(image.IsEnabled()) << "the fade before was stopped";
    fader.FadeOut();
    world.Frames(10);
    EXPECT_FALSE(image.IsEnabled());
}

}
}
