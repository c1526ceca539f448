#pragma once

#include <deque>
#include <string>

#include "engine/ui/input/input_field.h"
#include "engine/ui/label.h"
#include "social/chat/photon_chat_client.h"
#include "ui/dialogs/adialog.h"

namespace quintara::cheats {

// A developer tool with its own chat connection, separate from that of the game.
//
//     ./run --developer --open PhotonTester
class PhotonTester : public ui::ADialog, public engine::IPerFrame {
public:
    static void Describe(engine::Description<PhotonTester>& d);
    PhotonTester();

    void Connect();
    void Disconnect();
    void Subscribe();  // `target` is the name of the channel
    void Unsubscribe();
    void SendMessageToChannel();
    // `target` is the player's tag.
    void SendPrivateToUser() { chat.GetUser(target->Text()).SendMessage(message->Text()); }
    void AddFriend() { chat.AddFriends({target->Text()}); }
    void SetStatus();  // `message` is the code of the status

    void OnFrame() override;

private:
    void Note(std::string line);
    void NoteMessage(const social::ChatMessage& received);

    engine::Ref<engine::InputField> target, message;
    engine::Ref<engine::Label> stateText, log;
    std::deque<std::string> lines;  // the latest ones
    social::PhotonChatClient chat;
    social::IChatChannel* channel = nullptr;
};

}
