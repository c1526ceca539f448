/*
 * Turns the callbacks of a room client into one line of words, in the order they come, so that a
 * test can compare a whole course of events with a string. The constructor registers the recorder
 * with the client, and Take hands out the words gathered so far and starts anew. Room events and
 * received calls go into lists of their own, which Take leaves as they are.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/enum_names.h"
#include "sdk/rooms/room_client.h"

namespace quintara::sdk {

// Logs the callbacks of a room client.
class RoomRecorder : public IRoomListener {
public:
    explicit RoomRecorder(IRoomClient& client) : client(client) { client.AddListener(*this); }

    // Calls are recorded only for the receivers named here. They all land in the same list,
    // whichever receiver they were for.
    void ListenToCalls(int receiver) {
        client.ListenToCalls(receiver, engine::Bind(this, [this](const RoomCall& call) { calls.push_back(call); }));
    }
    std::string Take() { return std::exchange(story, ""); }  // "Connected Ready", since it was last taken

    // Only a reference, so the client has to live as long as it is used through the recorder.
    IRoomClient& client;
    std::vector<RoomEvent> events;
    std::vector<RoomCall> calls;

private:
    // The space goes between words only: "Connected" becomes "Connected Ready", with nothing to
    // trim.
    void Note(const std::string& what) { story += (story.empty() ? "" : " ") + what; }
    // Joins word and number without a space, as in "Came:2", so that they read as one word.
    void Note(const std::string& what, int number) { Note(what + ":" + std::to_string(number)); }

    void OnConnected() override { Note("Connected"); }
    void OnConnectedToMaster() override { Note("Ready"); }
    void OnFailedToConnect(EDisconnectCause cause) override { Note("FailedToConnect:" + engine::EnumName(cause)); }
    void OnConnectionFail(EDisconnectCause cause) override { Note("ConnectionFail:" + engine::EnumName(cause)); }
    void OnDisconnected() override { Note("Disconnected"); }
    void OnCreatedRoom() override { Note("Created"); }
    void OnJoinedRoom() override { Note("Joined"); }
    void OnLeftRoom() override { Note("Left"); }
    void OnCreateRoomFailed(const RoomFailure& failure) override { Note("CreateFailed", failure.code); }
    void OnRandomJoinFailed(const RoomFailure& failure) override { Note("RandomJoinFailed", failure.code); }
    void OnJoinRoomFailed(const RoomFailure& failure) override { Note("JoinFailed", failure.code); }
    void OnPlayerConnected(const RoomPlayer& player) override { Note("Came", player.actorNumber); }
    void OnPlayerDisconnected(const RoomPlayer& player) override { Note("Went", player.actorNumber); }
    void OnMasterClientSwitched(const RoomPlayer& player) override { Note("Master", player.actorNumber); }
    void OnRoomPropertiesChanged(const Properties&) override { Note("RoomChanged"); }
    void OnPlayerPropertiesChanged(const RoomPlayer& player, const Properties&) override {
        Note("Changed", player.actorNumber);
    }
    // Leaves no word in the story, so a test that expects events has to look at the list.
    void OnEvent(const RoomEvent& event) override { events.push_back(event); }

    std::string story;
};

}
