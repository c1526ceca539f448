/*
 * Drives a PhotonChatClient by hand through broken and slow connections and checks which messages
 * arrive, in which order and how often. Messages published while nothing can be sent must wait in
 * the channel and go out after the next Connect. The test also follows the life of a channel,
 * which is connected only while somebody is subscribed, though the object itself stays usable.
 */
#include "social/chat/photon_chat_client.h"

#include "backend/devices.h"
#include "backend/links.h"

namespace quintara::social {
namespace {

struct Reader : engine::Living {
    // Expects texts only: std::get throws for a message of another kind.
    void Read(const ChatMessage& message) { texts.push_back(std::get<std::string>(message.message)); }
    std::vector<std::string> texts;
};

TEST(PhotonChatClient, KeepsWhatCannotBeSentYetAndAChannelAsLongAsSomebodyReadsIt) {
    Devices devices;
    const std::string channelName = "UserFeed_" + devices.Login().playerTag;
    PhotonChatClient chat(backend::MakeDialer("/chat"));
    // This client does not belong to the game on the device, so it has to be updated by hand after
    // each frame.
    const auto frames = [&](int count) {
        for (; count > 0; --count) devices.Frames(1), chat.Update();
    };

    Reader writer;
    // Subscribing is the way to get the channel. The reader leaves at once, and the reference must
    // still work for publishing with nobody subscribed.
    IChatChannel& channel = chat.SubscribeToChannel(channelName, writer, 0);
    chat.UnSubscribeFromChannel(channelName, writer);
    channel.PublishMessage("offline");
    chat.Connect("1");
    frames(10);
    // The client is connected now, but the channel is not, so this text has to wait like the
    // first.
    channel.PublishMessage("unsubscribed");
    frames(10);
    EXPECT_FALSE(channel.IsConnected());

    Reader first, second;
    // Added before the readers, so that they get their texts only if an error in one listener does
    // not stop the next.
    channel.onMessage.Add([](const ChatMessage&) { throw engine::Error("A listener fails"); });
    for (Reader* reader : {&first, &second}) {
        channel.onMessage.Add(engine::Bind<&Reader::Read>(reader));
        chat.SubscribeToChannel(channelName, *reader, 10);
    }
    frames(10);
    // One of two readers leaves. The channel must stay for the other, also across the break that
    // follows.
    chat.UnSubscribeFromChannel(channelName, first);
    devices.Current().network->links.Cut();
    frames(10);
    EXPECT_FALSE(chat.IsConnected());
    channel.PublishMessage("cut off");
    devices.Current().network->links.Restore();
    // The client does not come back by itself after a break here, so Connect is called again.
    chat.Connect("1");
    frames(150);
    EXPECT_EQ(second.texts, (std::vector<std::string>{"offline", "unsubscribed", "cut off"}));

    // The server gets the first of these, but its answer is lost.
    devices.Current().network->links.SetDelay(0.5);
    // With 60 frames a second, the 45 frames are 0.75 seconds: longer than the 0.5 seconds to the
    // server, but shorter than the way there and back. The client therefore cannot know that the
    // text has arrived.
    channel.PublishMessage("arrived");
    frames(45);
    channel.PublishMessage("lost");
    devices.Current().network->links.Cut();
    frames(10);
    devices.Current().network->links.Restore();
    devices.Current().network->links.SetDelay(0);
    // Published before the new Connect, so it has to queue behind the text that was lost.
    channel.PublishMessage("later");
    chat.Connect("1");
    frames(150);
    // The text whose answer was lost is here once, although the client had reason to send it
    // again.
    EXPECT_EQ(second.texts,
              (std::vector<std::string>{"offline", "unsubscribed", "cut off", "arrived", "lost", "later"}));
    EXPECT_TRUE(channel.IsConnected());
    chat.UnSubscribeFromChannel(channelName, second);
    frames(10);
    EXPECT_FALSE(channel.IsConnected());
}

}
}
