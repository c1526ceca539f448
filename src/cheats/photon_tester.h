#pragma once

#include <deque>
#include <string>

#include "engine/ui/input/input_field.h"
#include "engine/ui/label.h"
#include "social/chat/photon_chat_client.h"
#include "ui/dialogs/adialog.h"

namespace quintara::cheats {

// For developers: a chat connection of its own, beside that of the game.
//
//     ./run --developer --open PhotonTester
class PhotonTester : public ui::ADialog, public engine::IPerFrame {
public:
    static void Describe(engine::Description<PhotonTester>& d);
    PhotonTester();

    void Connect();
    void Disconnect() { chat.Disconnect(); }
    void Subscribe();  // to the channel that the target names
    void Unsubscribe();
    void SendMessageToChannel();
    void SendPrivateToUser() { chat.GetUser(target->Text()).SendMessage(message->Text()); }  // the target is his tag
    void AddFriend() { chat.AddFriends({target->Text()}); }
    void SetStatus();  // the message is its code

    void OnFrame() override;

private:
    void Note(std::string line);
    void NoteMessage(const social::ChatMessage& received);

    engine::Ref<engine::InputField> target, message;
    engine::Ref<engine::Label> stateText, log;
    std::deque<std::string> lines;  // the latest
    social::PhotonChatClient chat;
    social::IChatChannel* channel = nullptr;
};

}
