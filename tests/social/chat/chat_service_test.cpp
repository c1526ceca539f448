/*
 * Plays two devices with one server and checks what each learns about the other through the chat.
 * The models and signals are those of the current device, so devices.Use decides whose view is
 * read or changed. Since news takes some frames to arrive, the test waits with RunUntil for a
 * state instead of comparing at once.
 */
#include "social/chat/chat_service.h"

#include "backend/devices.h"
#include "backend/requests/social_requests.h"
#include "core/messaging/global_context.h"

namespace quintara::social {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;

// Reads the model of the current device, so the same tag can give different results before and
// after devices.Use.
player::EPlayerStatus StatusOf(const std::string& tag) {
    return GetModel<IChatModel>()->GetOnlineStatus(tag).status->Type();
}

// The friend gets to know of it while he plays, and both see what the other is doing.
TEST(ChatService, TellsTheOtherPlayerOfANewFriendAndOfWhatHeIsDoing) {
    Devices devices;
    TestDevice& annDevice = devices.Current();
    const player::User& ann = devices.Login();
    // Copied, because they are needed on the other device, where Ann is not the local user.
    const std::string annTag = ann.playerTag, annToken = ann.friendToken;
    TestDevice& bobDevice = devices.Add();
    const player::User& bob = devices.Login();
    const std::string bobTag = bob.playerTag;
    devices.Frames(6 * 60);

    // Bob is current here. He adds Ann with her token, as from an invitation.
    devices.Await(backend::AddFriendBackendRequest::SendRequest(annTag, annToken, false));
    devices.RunUntil([&] { return ann.GetFriend(bobTag) && StatusOf(annTag) == player::EPlayerStatus::MENU; });
    // Bob looks at Ann's profile. This is sent only after the status has begun to flow, so that
    // Ann sees a change from the menu.
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(
        std::make_shared<player::PlayerProfilePlayerStatus>(annTag, "Ann"));
    devices.Use(annDevice);
    devices.RunUntil([&] { return StatusOf(bobTag) == player::EPlayerStatus::PLAYER_PROFILE; });
    const auto status = GetModel<IChatModel>()->GetOnlineStatus(bobTag);
    EXPECT_EQ(dynamic_cast<const player::PlayerProfilePlayerStatus&>(*status.status).playerTag, annTag);
    EXPECT_EQ(status.previousStatus->Type(), player::EPlayerStatus::MENU);

    // Only Bob's connection breaks, while Ann's device stays current and has to notice it.
    bobDevice.network->links.Cut();
    devices.RunUntil([&] { return StatusOf(bobTag) == player::EPlayerStatus::OFFLINE; });
    bobDevice.network->links.Restore();
    // Bob does nothing new after the break, so his client must tell his last status again by
    // itself.
    devices.RunUntil([&] { return StatusOf(bobTag) == player::EPlayerStatus::PLAYER_PROFILE; });

    devices.Await(backend::RemoveFriendRequest::SendRequest(bobTag, false));
    // Checked without waiting: on Ann's own device his status goes at once. Bob learns of the end
    // of the friendship a little later, while he plays.
    EXPECT_EQ(StatusOf(bobTag), player::EPlayerStatus::OFFLINE);
    devices.RunUntil([&] { return !bob.GetFriend(annTag); });
}

}
}
