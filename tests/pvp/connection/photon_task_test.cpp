/*
 * Tests the layer between the game and the Photon client. Tasks must report one outcome at most,
 * the shared game object must pass callbacks on to its listeners, the connection model must
 * announce its states, and properties must tell their own changes from received ones. The
 * connection tests log in first, start something, and let frames pass before they look at the
 * results.
 */
#include "pvp/connection/photon_task.h"

#include "backend/devices.h"
#include "pvp/connection/connection_state.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/connection/photon_property.h"

namespace quintara::pvp {
namespace {

using backend::GetRoomClient;

// Connects, and does what the test says when it is connected.
class ScriptedTask : public PhotonTask {
public:
    explicit ScriptedTask(std::function<void(ScriptedTask&)> onConnected)
        : PhotonTask("ScriptedTask"),
          onConnected(std::move(onConnected)) {}
    using PhotonTask::AbortIfRequested, PhotonTask::delayedCall, PhotonTask::OnFailed, PhotonTask::OnFinished;

    // Each report appends a word, so a second or a wrong outcome shows in the text. The call names
    // PhotonTask because the Execute override below hides the base class's overload with the
    // callbacks.
    void Start(std::string& reports) {
        PhotonTask::Execute([&] { reports += "finished "; },
                            [&](EMatchmakingAbortedReason why) { reports += engine::EnumName(why) + " "; },
                            [&](EMatchmakingFailedReason why) { reports += engine::EnumName(why) + " "; });
    }

private:
    void Execute() override {
        // The exception leaves Execute, and the task has to turn it into the failure report
        // "Error".
        if (!onConnected) throw engine::Error("no script");
        GetRoomClient().Connect("test");
    }
    void OnConnectedToMaster() override { onConnected(*this); }

    std::function<void(ScriptedTask&)> onConnected;
};

TEST(PhotonTask, ReportsOnceAndNeedsNoOwner) {
    using enum EMatchmakingFailedReason;
    // After an accepted abort AbortIfRequested returns true and OnFinished is skipped. With
    // IsAbortable set to false the request has no effect, and the task finishes.
    const auto abortOrFinish = [](ScriptedTask& task) {
        task.Abort(EMatchmakingAbortedReason::UserCancelRequested);
        if (!task.AbortIfRequested()) task.OnFinished();
    };
    // Of two outcomes in a row the first one counts. Cancel reports nothing and also stops the
    // delayed call, which would otherwise fail the test in one of the next frames.
    const struct {
        std::function<void(ScriptedTask&)> script;
        std::string reports;
    } cases[] = {
        {[](auto& task) { task.OnFailed(Timeout), task.OnFinished(); }, "Timeout "},
        {nullptr, "Error "},
        {abortOrFinish, "UserCancelRequested "},
        {[&](auto& task) { task.IsAbortable.SetValue(false), abortOrFinish(task); }, "finished "},
        {[](auto& task) { task.delayedCall.Start(0, [] { FAIL(); }), task.Cancel(); }, ""},
    };
    Devices devices;
    devices.Login();
    for (const auto& c : cases) {
        std::string reports;
        // The only outside pointer to the task dies with this statement, so a running task must
        // keep itself alive until it has reported.
        std::make_shared<ScriptedTask>(c.script)->Start(reports);
        devices.Frames(5);
        EXPECT_EQ(reports, c.reports);
        EXPECT_FALSE(PhotonTask::IsAnyRunning());
        // The next case has to start from a client that is not connected.
        GetRoomClient().Disconnect();
        devices.Frames(1);
    }
}

TEST(PhotonGameObject, TellsThoseWhoListenedWhenTheNotificationBegan) {
    struct Listener : IPhotonListener {
        // Adds 1 where the next callback adds 10, so the sum shows which of the two a listener has
        // heard.
        void OnConnectedToPhoton() override { ++heard, act(); }
        void OnConnectedToMaster() override { heard += 10; }
        engine::Callback<> act;
        int heard = 0;
    } first, removed, added;
    Devices devices;
    devices.Login();
    PhotonGameObject& wrapper = PhotonGameObject::Instance();
    first.act = [&] {
        wrapper.RemoveListener(removed);
        wrapper.AddListener(added);
        throw engine::Error("a broken listener");
    };
    wrapper.AddListener(first);
    wrapper.AddListener(removed);
    GetRoomClient().Connect("test");
    devices.Frames(5);
    // Changes to the list take effect with the next notification: the removed listener still hears
    // the first one, and the added one hears only the second. The exception thrown by the first
    // listener stops neither the others nor its own later callback.
    EXPECT_EQ(std::tuple(first.heard, removed.heard, added.heard), std::tuple(11, 1, 10));
}

TEST(ConnectionModel, FollowsTheClientIntoTheLobbyAndARoomAndOut) {
    using core::GlobalContext::GetSignal;
    Devices devices;
    devices.Login();
    core::GameContext context("Callbacks", {std::make_shared<PhotonCallbacksConfig>()});
    core::GlobalContext::InstallContext(context);
    std::vector<EConnectionState> states;
    GetSignal<ConnectionStateUpdatedSignal>().AddListener([&](EConnectionState state) { states.push_back(state); });
    GetSignal<ConnectToLobbySignal>().Dispatch();
    devices.Frames(5);
    GetRoomClient().CreateRoom("Lobby", {});
    devices.Frames(5);
    GetRoomClient().Disconnect();
    devices.Frames(1);
    using enum EConnectionState;
    // Each state is announced once, and the steps on the way to the lobby announce nothing of
    // their own.
    EXPECT_THAT(states, testing::ElementsAre(Lobby, Room, NotConnected));
}

TEST(PhotonProperty, WritesOnlyChangesAndReadsOnlyItsOwnType) {
    PhotonProperty<int> property("C0", 5);
    const auto changes = [&] {
        sdk::Properties table;
        property.ApplyToProperties(table, false);
        return table;
    };
    // A new property counts as changed, so its initial value is written.
    EXPECT_EQ(changes(), (sdk::Properties{{"C0", 5}}));
    property.UpdateValue(5);
    EXPECT_TRUE(property.ParseFromProperties({{"C0", 7}}));
    // A byte where an int is expected is refused, and the value stays 7.
    EXPECT_FALSE(property.ParseFromProperties({{"C0", std::uint8_t{9}}}));
    EXPECT_EQ(property.Value(), 7);
    // The 7 came from a table, so it is not written back.
    EXPECT_TRUE(changes().empty());
    property.UpdateValue(6);
    EXPECT_EQ(changes(), (sdk::Properties{{"C0", 6}}));
}

}
}
