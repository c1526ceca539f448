/*
 * Tests what a dialog tells its hooks, its parts and the rest of the interface while it opens,
 * goes behind another and closes. The first tests collect the calls in strings, so their order
 * counts as well as their number. The later ones load a scene and a template from JSON, where the
 * shop opens with an animation and the dialogs behind it are hidden only at its end. In the
 * expected stacks the last name is in front and has a star, and a minus marks a hidden dialog.
 */
#include "ui/dialogs/adialog.h"

#include "app/services/run_faults.h"
#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "ui/dialogs/dialog_test.h"
#include "ui/sound/menu_audio_service.h"

namespace quintara::ui {
namespace {

using core::GlobalContext::GetSignal;
using engine::ESortingLayer;
using engine::NewObject;

// Empties the log as it returns it, so each expectation sees only the calls since the one before.
std::string Taken(TestDialog& dialog) { return std::exchange(dialog.log, ""); }

TEST_F(DialogTest, HooksRunInTheirOrder) {
    auto& home = Dialog<TestHome>();
    EXPECT_EQ(Taken(home), "made ");
    Open<TestHome>();
    EXPECT_EQ(Taken(home), "no-context open visible front ");
    Open<TestShop>(std::make_shared<DialogContext<TestShop>>());
    EXPECT_EQ(Taken(home), "back invisible ");
    CloseCurrent();
    EXPECT_EQ(Taken(home), "visible front ");
    CloseCurrent();
    // Closing mirrors opening: "open visible front" is undone as "back invisible close".
    EXPECT_EQ(Taken(home), "back invisible close ");
    Open<TestHome>();
    Taken(home);
    const engine::Ref<TestHome> ref = &home;
    std::string last;
    // The log is copied inside the hook because it belongs to the dialog, which is destroyed
    // together with the controller. Reading home.log afterwards would touch a dead object.
    home.whenClosed = [&] { last = home.log; };
    engine::Destroy(&controllerObject);
    world.Frames(1);
    EXPECT_FALSE(ref);
    EXPECT_EQ(last, "back invisible close ") << "it is closed before it ends";
}

// A button that counts how often the dialog shows it.
class ShownCounter : public engine::Component, public IDialogVisibilityListener {
public:
    void OnDialogBecomesVisible() override { ++shown; }
    // Throws on purpose. The shop hides Home and triggers it, and the part must still hear of the
    // next time it becomes visible, which brings shown to 2.
    void OnDialogBecomesInvisible() override { throw engine::Error("broken"); }
    int shown = 0;
};

TEST_F(DialogTest, PartsHearWhenTheirDialogCanBeSeenAndTouched) {
    auto& part = NewObject("part", &Dialog<TestHome>().Object());
    auto& counter = part.Add<ShownCounter>();
    std::string sortings;
    Dialog<TestHome>().Events().OnSortingChanged.Add([&](engine::Sorting sorting) {
        sortings += engine::EnumName(sorting.layer) + std::to_string(sorting.order) + " ";
    });
    EXPECT_FALSE(engine::IsInteractable(part));
    Open<TestHome>();
    EXPECT_TRUE(engine::IsInteractable(part));
    Open<TestHint>();
    // Hint leaves Home visible but takes its input away: being seen and being touchable are
    // separate states.
    EXPECT_FALSE(engine::IsInteractable(part));
    Open<TestShop>();
    CloseCurrent();
    EXPECT_EQ(counter.shown, 2);
    // Home keeps its order of 1000 while other dialogs open and close above it.
    EXPECT_EQ(sortings, "UI1000 UI1000 ");
}

TEST_F(DialogTest, TheTopHudFollowsTheDialogInFront) {
    std::string hud;
    GetSignal<UpdateCurrencyBarSignal>().AddListener(
        [&](const std::optional<CurrencyBarContext>& bar, bool) { hud += bar ? "dim-bar " : "no-bar "; });
    GetSignal<ShowBanderoleSignal>().AddListener([&](const auto&) { hud += "banner "; });
    GetSignal<HideBanderoleSignal>().AddListener([&] { hud += "no-banner "; });
    Open<TestHome>();
    Open<TestHint>();
    CloseCurrent();
    // Three changes of the front dialog give three pairs: Home wants neither bar nor banner, Hint
    // wants both, and closing Hint restores what Home wants.
    EXPECT_EQ(hud, "no-bar no-banner dim-bar banner no-bar no-banner ");
}

// Logs the fades instead of playing them. Seconds are cut to whole numbers, so a fade of 2 seconds
// out is logged as "out2".
struct FakeMenuAudio : MenuAudioService {
    void FadeOutSound(float seconds) override { log += "out" + std::to_string(static_cast<int>(seconds)) + " "; }
    void FadeInSound(float seconds) override { log += "in" + std::to_string(static_cast<int>(seconds)) + " "; }
    std::string log;
};

// A scene whose dialogs are authored.
class AuthoredDialogTest : public DialogTest {
protected:
    // The files have to exist before the scene that names them is loaded. Home and Offer stand in
    // the scene itself, while the shop comes from a template through the provider. The entry of
    // TestHint names a file that is not written, which the first test below relies on.
    AuthoredDialogTest() {
        files.Write("dialogs/shop.json", R"({"name": "Shop", "components": [
            {"type": "TestShop", "fadeOutMenuAudio": true, "fadeOutTime": 2},
            {"type": "TweenDialogRenderer", "scaleNode": "@Panel", "duration": 1}], "children": [{"name": "Panel"}]})");
        files.Write("dialogs/all.json", R"({"type": "DialogProviderDefinition", "entries": [
            {"Identifier": "TestShop", "Path": "dialogs/shop"}, {"Identifier": "TestHint", "Path": "dialogs/gone"}]})");
        files.Write("scenes/Menu.json", R"({"objects": [{"name": "Dialogs", "components": [{"type": "Canvas"},
            {"type": "DialogController", "dialogProvider": "dialogs/all"}], "children": [
                {"name": "Home", "active": false, "components": [{"type": "TestHome"}]},
                {"name": "Offer", "components": [{"type": "TestOffer"}]}]}]})");
        engine::The<engine::SceneSystem>().Load("Menu");
        world.Frames(2);
        Open<TestHome>();
    }
    TestAssets files;
};

TEST_F(AuthoredDialogTest, ATemplateThatCannotBeLoadedOpensNothing) {
    const app::RunFaults faults;
    Open<TestHint>();
    EXPECT_EQ(Shown(), "Home*");
    EXPECT_THAT(faults.Exceptions(), testing::ElementsAre(testing::HasSubstr("dialogs/gone")));
}

TEST_F(AuthoredDialogTest, AHookMayOpenADialogWhenAnAnimationEnds) {
    // Home becomes invisible only when the shop's animation ends, so the hook opens Offer in the
    // middle of that step. Offer does not fill the screen, so the shop stays visible behind it.
    Dialog<TestHome>().Events().OnBecomeInvisible.Add([] { Open<TestOffer>(); });
    Open<TestShop>();
    world.Frames(70);
    EXPECT_EQ(Shown(), "Home- Shop Offer*");
}

TEST_F(AuthoredDialogTest, TheOthersAreHiddenWhenItsAnimationIsOver) {
    const auto audio = BindService<MenuAudioService>(std::make_shared<FakeMenuAudio>());
    Open<TestShop>();
    world.Frames(1);
    // The shop is in front at once, but Home stays visible behind the running animation of one
    // second.
    EXPECT_EQ(Shown(), "Home Shop*");
    world.Frames(60);
    EXPECT_EQ(Shown(), "Home- Shop*");
    CloseCurrent();
    EXPECT_EQ(Shown(), "Home*");
    Open<TestShop>();
    // Closes the shop early in its animation. The 120 frames that follow would reveal an animation
    // end that still comes and hides Home.
    world.Frames(10);
    CloseCurrent();
    world.Frames(120);
    EXPECT_EQ(Shown(), "Home*") << "closed before it had opened";
    // Each fade out is matched by a fade in, also for the opening that was broken off.
    EXPECT_EQ(static_cast<FakeMenuAudio&>(*audio).log, "out2 in2 out2 in2 ");
}

}
}
