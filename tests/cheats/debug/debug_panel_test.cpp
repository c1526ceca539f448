/*
 * Drives the debug panel, which shows the fields and operations of one component chosen by its
 * class name. A test opens the panel through OpenFor, types into input fields by their index, and
 * lets UseAll press a button for each operation the class has registered. The effect is then read
 * from the local user or the event service. Two tests do without the panel: one compares the
 * marked classes with the debuggers that exist, the other calls the event debugger itself.
 */
#include "cheats/debug/debug_panel.h"

#include "app/services/run_faults.h"
#include "cheats/debug/debugger_notes.h"
#include "cheats/debug/playable_event_debugger.h"
#include "core/common/assembly_helper.h"
#include "meta/profile/dialog_devices.h"
#include "player/game_database.h"
#include "player/shared/clan.h"

namespace quintara::cheats {
namespace {

struct DebugPanelTest : meta::DialogDevices {
    // The fields come in the order of the panel, and tests rely on that order by index.
    std::vector<engine::InputField*> OpenFor(std::string component) {
        const auto context = std::make_shared<DebugPanelContext>();
        context->component = std::move(component);
        return Open<DebugPanel>(context).Object().GetAllBelow<engine::InputField>(false);
    }
    // Presses each button of the component, and closes the dialogs that this opens.
    void UseAll(std::string_view component) {
        for (const auto& operation : engine::Classes::Find(component)->operations) {
            SCOPED_TRACE(operation.name);
            // Created anew for each operation, so that an exception is reported under the name of
            // the button that caused it.
            const app::RunFaults faults;
            Press(std::string(operation.name));
            Frames(30);
            Settle();
            // An operation may open several dialogs on top of each other; they are closed one at a
            // time until the panel is in front again.
            while (!dynamic_cast<DebugPanel*>(&Front())) {
                core::GlobalContext::GetSignal<ui::CloseCurrentDialogSignal>().Dispatch();
                Frames(30);
            }
            EXPECT_THAT(faults.Exceptions(), testing::IsEmpty());
        }
    }
};

TEST_F(DebugPanelTest, ListsEveryDebugger) {
    const auto hasOperations = [](const engine::Class& type) {
        return type.make && !type.operations.empty() && type.name.ends_with("Debugger");
    };
    const auto marked = core::AssemblyHelper::GetTypesWithAttribute<DebuggerNote>(false);
    std::vector<const engine::Class*> types;
    for (const auto& [type, note] : marked) types.push_back(type);
    const auto debuggers = core::AssemblyHelper::GetTypesOfBaseType<engine::Component>(hasOperations);
    // A superset is enough: further classes may carry the note, but a debugger with operations
    // that lacks it fails here.
    EXPECT_THAT(types, testing::IsSupersetOf(debuggers));
}

TEST_F(DebugPanelTest, SetsTheFieldsOfAComponent) {
    const auto inputs = OpenFor("FriendBonusDebugger");
    inputs.at(0)->OnEndEdit("7");
    // Text that is no number leaves the field at 0, and the panel shows "0" again instead of the
    // text.
    inputs.at(1)->OnEndEdit("no number");
    UseAll("FriendBonusDebugger");
    EXPECT_EQ(player::LocalUser().friendObject->friendBonusScore.Value(), 7);
    EXPECT_EQ(inputs.at(0)->Text(), "7");
    EXPECT_EQ(inputs.at(1)->Text(), "0");
}

TEST_F(DebugPanelTest, UsesAClanWithoutItsScreens) {
    Cheat("getSoftCurrency");
    Cheat("unlockFeature", {"CLANS"});
    OpenFor("ClanDebugger").at(1)->OnEndEdit("Night Owls");
    UseAll("ClanDebugger");
    ASSERT_TRUE(player::LocalUser().clan);
    EXPECT_EQ(player::LocalUser().clan->name, "Night Owls");
}

TEST_F(DebugPanelTest, ObservesSignalsAndComponents) {
    // The checks for exceptions in UseAll are the whole test here.
    OpenFor("SystemObserverDebugger");
    UseAll("SystemObserverDebugger");
}

TEST_F(DebugPanelTest, ChangesAGameEvent) {
    Cheat("getHardCurrency");
    Cheat("unlockEndgame");
    const auto inputs = OpenFor("PlayableEventDebugger");
    inputs.at(1)->OnEndEdit("40");
    UseAll("PlayableEventDebugger");
    // The test never fills in the first field; the id found there names the event that was
    // changed.
    const auto event = core::GlobalContext::GetService<meta::EventService>()->GetEventByEventId(inputs.at(0)->Text());
    ASSERT_TRUE(event);
    EXPECT_GE(meta::GameEventOf(*event)->State().ReachedScore(), 40);
}

TEST_F(DebugPanelTest, AMadeUpEventRunsFromNothingToAllWithOldStatesInBetween) {
    auto& debugger = engine::NewObject("Debugger").Add<PlayableEventDebugger>();
    // The number of old states is set the way serialized data sets it, by reading JSON into the
    // component.
    const engine::JsonDocument settings("settings", R"({"AddedRandomOldStates": 2})");
    engine::ClassOf<PlayableEventDebugger>().Read(&debugger, settings.Root());
    for (const auto* definition : player::Database().gameEventDatabase->definitions) {
        const meta::GameEvent event(*definition, 0);
        const auto states = debugger.GenerateStates(event);
        ASSERT_EQ(states.size(), 6u);
        EXPECT_EQ(states.front().score, 0);
        EXPECT_EQ(states.back().score, event.journey->GetTotalScore());
        // The limitation counts down: it is at its maximum in the first state, with a score of 0,
        // and used up in the last, with the total score.
        EXPECT_EQ(event.MakeState(states.front())->LimitationState().count, definition->limitation->maxCount);
        EXPECT_EQ(event.MakeState(states.back())->LimitationState().count, 0);
    }
}

}
}
