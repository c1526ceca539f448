/*
 * Lets a developer work a chat client by hand: the buttons read the two input fields, and what
 * comes back is written to a short log on the screen. OnFrame updates the client and shows its
 * state. Messages reach the log by two paths, a handler for private ones that the constructor
 * attaches, and one on the subscribed channel that Subscribe attaches and Unsubscribe takes off.
 * `channel` is null while nothing is subscribed.
 */
#include "cheats/debug/photon_tester.h"

#include "app/context/definition.h"
#include "app/services/game_options_service.h"
#include "backend/links.h"
#include "backend/shared/http.h"
#include "engine/enum_names.h"
#include "engine/text.h"
#include "player/game_state.h"

namespace quintara::cheats {

constexpr std::size_t maxLines = 12;

void PhotonTester::Describe(engine::Description<PhotonTester>& d) {
    using D = PhotonTester;
    d.Base<ADialog>()
        .Fields<&D::target, &D::message, &D::stateText, &D::log>()
        .Call<&D::Connect>("Connect")
        .Call<&D::Disconnect>("Disconnect")
        .Call<&D::Subscribe>("Subscribe")
        .Call<&D::Unsubscribe>("Unsubscribe")
        .Call<&D::SendMessageToChannel>("SendMessageToChannel")
        .Call<&D::SendPrivateToUser>("SendPrivateToUser")
        .Call<&D::AddFriend>("AddFriend")
        .Call<&D::SetStatus>("SetStatus");
}

PhotonTester::PhotonTester() : chat(backend::MakeDialer(std::string(backend::NetworkTypes::PATH_CHAT))) {
    chat.onPrivateMessage.Add(engine::Bind(
        this, [this](const social::IChatUser&, const social::ChatMessage& received) { NoteMessage(received); }));
    chat.onUserStatus.Add(
        engine::Bind(this, [this](const social::IChatUser& user, const social::ChatUserStatus& before) {
            Note(engine::Format("[{0}] Status changed from {1} to {2}", user.Id(), before.code, user.Status().code));
        }));
}

void PhotonTester::OnFrame() {
    chat.Update();
    stateText->SetText(engine::EnumName(chat.State()));
}

void PhotonTester::Connect() {
    // An empty target is filled in with a channel name made from the local player's tag, so
    // Subscribe can be called next without typing.
    if (target->Text().empty()) target->SetText("UserFeed_" + player::LocalUser().playerTag);
    chat.Connect(app::GameVersion::PhotonVersion());
}

void PhotonTester::Disconnect() {
    Note("Disconnecting..");
    chat.Disconnect();
}

void PhotonTester::Subscribe() {
    // The old subscription goes first, so at most one channel is held. With an empty target the
    // method therefore just unsubscribes.
    Unsubscribe();
    if (target->Text().empty()) return;
    channel = &chat.SubscribeToChannel(target->Text(), *this, 0);
    channel->onMessage.Add(engine::Bind<&PhotonTester::NoteMessage>(this));
}

void PhotonTester::Unsubscribe() {
    if (!channel) return;
    // The handler is removed and the name read while the pointer is still set. It is cleared last,
    // which makes a second call do nothing.
    channel->onMessage.Remove(engine::Bind<&PhotonTester::NoteMessage>(this));
    chat.UnSubscribeFromChannel(channel->Name(), *this);
    channel = nullptr;
}

void PhotonTester::SendMessageToChannel() {
    if (channel) channel->PublishMessage(message->Text());
}

// Text that can't be read as a number counts as status 0.
void PhotonTester::SetStatus() { chat.SetUserStatus(app::ParseOptionText<int>(message->Text()).value_or(0), {}); }

void PhotonTester::NoteMessage(const social::ChatMessage& received) {
    // The content is a variant, and anything but a string is logged as a placeholder.
    const auto* const text = std::get_if<std::string>(&received.message);
    Note(engine::Format("[{0}] Received: {1} from {2}", received.channelName, text ? *text : "(a record)",
                        received.sender));
}

void PhotonTester::Note(std::string line) {
    lines.push_back(std::move(line));
    // A call adds one line, so dropping one is enough: the 13th line pushes out the first.
    if (lines.size() > maxLines) lines.pop_front();
    std::string all;
    for (const std::string& noted : lines) all += noted + '\n';
    log->SetText(all);
}

}
