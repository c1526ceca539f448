/*
 * Gives dialog tests a dialog that records its hooks, four small kinds of it, a text form of the
 * open stack and a fixture with a controller. A test opens and closes dialogs through the global
 * signals, as the game does, and then compares Shown() or a dialog's log with a plain string. The
 * signals and the controller service are global, so the fixture binds its services anew for each
 * test.
 */
#pragma once

#include <gmock/gmock.h>

#include "app/assets/asset_loading_service.h"
#include "app/core_services.h"
#include "engine/ui/finger.h"
#include "meta/classes.h"
#include "toolbox/classes.h"
#include "ui/classes.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::ui {

// Logs its hooks, and runs the test's code in them.
class TestDialog : public ADialog {
public:
    static void Describe(engine::Description<TestDialog>& d) { d.Base<ADialog>(); }

    std::string log;
    // Left empty they are skipped. A test fills them to act from inside a hook, for example to
    // close the dialog while it is opening.
    std::function<void()> whenGivenContext, whenOpened, whenClosed;
    using ADialog::GetContext;

protected:
    void InitializeView() override { log += "made "; }
    void DestroyView() override { log += "destroyed "; }
    void OnContextChanged() override {
        // The context may be null here too, and the two words keep both cases apart in the log.
        Note(GetContext<IDialogContext>() ? "context " : "no-context ", whenGivenContext);
    }
    void OnOpen() override { Note("open ", whenOpened); }
    void OnClose() override { Note("close ", whenClosed); }
    void OnBecomeVisible() override { log += "visible "; }
    void OnBecomeInvisible() override { log += "invisible "; }
    void OnBecomeForeground() override { log += "front "; }
    void OnBecomeBackground() override { log += "back "; }

private:
    void Note(const char* hook, const std::function<void()>& then) {
        // The word is logged before the test's code runs, so whatever that code causes stands
        // behind it: a whenOpened that closes the dialog gives "open " before "close ".
        log += hook;
        if (then) then();
    }
};

// Home and Shop fill the screen, Hint and Offer don't.
struct TestHome : TestDialog {
    static void Describe(engine::Description<TestHome>& d) { d.Base<TestDialog>(); }
    std::any SerializeState() override { return tab; }
    // The state has to hold an int, as SerializeState wrote it. An empty or different std::any
    // throws std::bad_any_cast.
    void RecoverState(const std::any& state) override { tab = std::any_cast<int>(state); }
    int tab = 0;
};
struct TestShop : TestDialog {
    static void Describe(engine::Description<TestShop>& d) { d.Base<TestDialog>(); }
};
struct TestHint : TestDialog {
    static void Describe(engine::Description<TestHint>& d) { d.Base<TestDialog>(); }
    TestHint() { isFullscreen = false; }
};
struct TestOffer : TestDialog {
    static void Describe(engine::Description<TestOffer>& d) { d.Base<TestDialog>(); }
    TestOffer() { isFullscreen = false; }
};

// The open dialogs from the bottom up: "Home- Hint Offer*" when Home is hidden and Offer in front.
inline std::string ShownDialogs(const DialogController& controller) {
    std::string shown;
    for (const ADialog* dialog : controller.GetOpenDialogs()) {
        std::string_view name = dialog->DialogType().Name();
        // Types without the prefix keep their full name: TestHome becomes "Home", PopupDialog
        // stays "PopupDialog".
        if (name.starts_with("Test")) name.remove_prefix(4);
        shown += (shown.empty() ? "" : " ") + std::string(name);
        shown += dialog->IsForeground() ? "*" : "";
        shown += dialog->IsVisible() ? "" : "-";
    }
    return shown;
}

// A scene with a dialog controller.
class DialogTest : public testing::Test {
protected:
    // Classes are registered and services bound before the controller is added, and one frame lets
    // it start before a test asks the service for it.
    DialogTest() {
        toolbox::RegisterClasses();
        meta::RegisterClasses();
        RegisterClasses();
        engine::Classes::Register<TestHome, TestShop, TestHint, TestOffer>();
        BindService(std::make_shared<DialogControllerService>());
        BindService(std::make_shared<app::AssetLoadingService>());
        controllerObject.Add<engine::Canvas>();
        controllerObject.Add<DialogController>();
        world.Frames(1);
    }

    template<class T> static void Open(ContextOf<T> context = nullptr) {
        core::GlobalContext::GetSignal<OpenDialogSignal>().Dispatch<T>(std::move(context));
    }
    template<class T> static void Close() { core::GlobalContext::GetSignal<CloseDialogSignal>().Dispatch<T>(); }
    static void CloseCurrent() { core::GlobalContext::GetSignal<CloseCurrentDialogSignal>().Dispatch(); }

    // Dereferenced without a check, so it may be called only while a controller is alive.
    DialogController& Controller() { return *core::GlobalContext::GetService<DialogControllerService>()->Controller(); }
    template<class T> T& Dialog() { return *Controller().GetDialog<T>(true); }

    std::string Shown() { return ShownDialogs(Controller()); }

    // Declared before controllerObject because members are made in that order, and a new object
    // needs a world to live in.
    TestWorld world;
    engine::SceneObject& controllerObject = engine::NewObject("Dialogs");
};

}
