/*
 * Checks that lessons which end early are neither started again nor forgotten. The first test
 * gives a controller one ordinary and one asynchronous lesson, both of which give up in their
 * first step, and polls it three times. The second reports progress while the network is down and
 * reads it back after a restart, from the local user as well as from the server's account.
 */
#include "tutorial/menu_tutorial_controller.h"

#include "meta/menu/menu_test.h"
#include "server/call.h"
#include "toolbox/layout/test_list.h"
#include "tutorial/tutorial_sequence_definition.h"
#include "tutorial/tutorial_signals.h"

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

    // Mutable because GetTutorialSteps is const. It grows each time the steps are asked for, which
    // the test counts as one start.
    mutable int starts = 0;
};

class MenuLessons : public meta::MenuTest {};

TEST_F(MenuLessons, AnAbandonedOneHoldsUpNoOther) {
    AbandonedLesson first, any;
    engine::FromJson(first, R"({"id": 901})");
    engine::FromJson(any, R"({"id": 902})");
    // Progress belongs to the local user, not to the controller, so both kinds are cleared before
    // the controller looks for a lesson to start.
    player::LocalUser().tutorialProgress.SetValue(0);
    player::LocalUser().asynchronousTutorialProgress.clear();
    auto& controller = *engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("tutorial/menu_controller"))
                            .Get<MenuTutorialController>();
    using Lessons = std::vector<const AMainMenuTutorialSequenceDefinition*>;
    toolbox::Author(controller, "tutorials", Lessons{&first});
    toolbox::Author(controller, "asynchronousTutorials", Lessons{&any});
    // One poll would not be enough: the later ones show that the second lesson gets its turn and
    // that neither is started twice.
    for (int i = 0; i < 3; ++i) {
        controller.CheckTutorialStart();
        Wait(0.2);
    }
    EXPECT_EQ(first.starts, 1);
    EXPECT_EQ(any.starts, 1);
}

TEST(Lessons, ThatEndWithoutAConnectionStayFinishedAfterARestart) {
    Devices devices;
    devices.Login();
    devices.Current().network->isDown = true;
    auto& report = core::GlobalContext::GetSignal<SetTutorialProgressSignal>();
    // The report with -1 concerns the main progress alone: afterwards the asynchronous list holds
    // just 12.
    report.Dispatch(3, -1);
    report.Dispatch(3, 12);
    devices.Settle();
    devices.Restart();
    const player::User& user = devices.Login();
    EXPECT_EQ(user.tutorialProgress.Value(), 3);
    EXPECT_THAT(user.asynchronousTutorialProgress, testing::ElementsAre(12));
    devices.server->WithAccount(user.playerId.id, [](server::Call& call) {
        EXPECT_EQ(call.Caller().identity.tutorialProgress, 3);
        EXPECT_THAT(call.Caller().identity.sideTutorials, testing::ElementsAre(12));
    });
}

}
}
