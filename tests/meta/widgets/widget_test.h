/*
 * Provides the fixture for the widget tests: a simulated player world, a canvas, a finger and
 * helpers to show, find and read widgets. The constructor registers the classes and binds the
 * services before a test loads its first widget, and the destructor checks the exceptions recorded
 * meanwhile.
 */
#pragma once

#include <gmock/gmock.h>

#include <cstdlib>

#include "app/services/game_options_service.h"
#include "app/services/run_faults.h"
#include "engine/ui/finger.h"
#include "engine/ui/label.h"
#include "match/classes.h"
#include "meta/classes.h"
#include "player/classes.h"
#include "player/player_world.h"
#include "startup/application_lifecycle.h"
#include "toolbox/classes.h"
#include "ui/classes.h"
#include "ui/localization/languages.h"
#include "ui/localization/localization_service.h"

namespace quintara::meta {

// An English screen for the authored widgets. A logged exception fails the test.
class WidgetTest : public testing::Test {
protected:
    WidgetTest() {
        toolbox::RegisterClasses();
        ui::RegisterClasses();
        player::RegisterClasses();
        match::RegisterClasses();
        RegisterRewardClasses();
        RegisterWidgetClasses();
        BindService(std::make_shared<app::GameOptionsService>("gameOptions"));
        // Has to come before the localization service is initialized, and replaces a value that is
        // already set, so that the machine's own locale does not decide the language.
        setenv("LC_ALL", "C", 1);
        auto& languages = engine::The<engine::Assets>().Load<ui::LocalizationDefinition>("texts/languages");
        BindService(std::make_shared<ui::LocalizationService>(languages))->Initialize();
        engine::NewObject("Core").Add<startup::UpdateSignalComponent>();
        screen.Add<engine::Canvas>();
    }
    ~WidgetTest() override { EXPECT_THAT(faults.Exceptions(), testing::SizeIs(expectedExceptions)); }

    // Adds a new instance under the screen with each call and runs two frames before handing out
    // its component.
    template<class T> T& Show(const std::string& name, engine::Vector2 position = {}) {
        auto& object = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("widgets/" + name), &screen);
        object.GetTransform().SetAnchoredPosition(position);
        world.Frames(2);
        return *object.GetBelow<T>();
    }
    static engine::SceneObject& Child(const engine::Component& widget, const char* path) {
        return *engine::Ref(widget.Object().Find(path));
    }
    static std::string TextOf(const engine::Component& widget, const char* path = "Text") {
        return Child(widget, path).Get<engine::Label>()->Text();
    }
    // Counts 60 frames to a second and rounds to the nearest: 0.4 s gives 24.
    void Wait(double seconds) { world.Frames(static_cast<int>(seconds * 60 + 0.5)); }
    void TapElsewhere() {
        finger.Down(engine::Vector2{20, 20});
        finger.Up();
    }

    // Declared first and so destroyed last, after the finger that refers to it.
    player::PlayerWorld world;
    app::RunFaults faults;
    // A test that provokes exceptions on purpose sets their number here.
    std::size_t expectedExceptions = 0;
    engine::SceneObject& screen = engine::NewObject("Screen");
    engine::Finger finger{world};
};

}
