#include "tutorial/menu_tutorial_controller.h"

#include "meta/menu/menu_test.h"
#include "toolbox/layout/test_list.h"
#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::tutorial {
namespace {

// The player goes another way at once.
struct AbandonedLesson : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<AbandonedLesson>& d) { d.Base<AMainMenuTutorialSequenceDefinition>(); }
    bool IsReadyToStart() const override { return true; }
    TutorialSteps GetTutorialSteps() const override {
        ++starts;
        TutorialSteps steps;
        steps.Do([] { throw TutorialAbandoned(); });
        return steps;
    }

    mutable int starts = 0;
};

class MenuLessons : public meta::MenuTest {};

TEST_F(MenuLessons, AnAbandonedOneHoldsUpNoOther) {
    AbandonedLesson first, any;
    engine::FromJson(first, R"({"id": 901})");
    engine::FromJson(any, R"({"id": 902})");
    player::LocalUser().tutorialProgress.SetValue(0);
    player::LocalUser().asynchronousTutorialProgress.clear();
    auto& controller = *engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("tutorial/menu_controller"))
                            .Get<MenuTutorialController>();
    using Lessons = std::vector<const AMainMenuTutorialSequenceDefinition*>;
    toolbox::Author(controller, "tutorials", Lessons{&first});
    toolbox::Author(controller, "asynchronousTutorials", Lessons{&any});
    for (int i = 0; i < 3; ++i) {
        controller.CheckTutorialStart();
        Wait(0.2);
    }
    EXPECT_EQ(first.starts, 1);
    EXPECT_EQ(any.starts, 1);
}

}
}
