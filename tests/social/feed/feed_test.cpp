/*
 * Checks the social feed from its byte format up to the dialog that shows it. The first tests
 * handle messages, a bounded Feed, its unread counter and the batchers as plain objects, with
 * times given in minutes after a fixed start. The SocialFeed tests then run SocialFeedService
 * against a fake chat: signals and received values go in, and feed contents, friend names and
 * published values are compared. The last tests use simulated devices with a server between them,
 * and the real dialog, where results appear only after frames have run.
 */
#include "social/feed/feed.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/services/run_faults.h"
#include "backend/requests/social_requests.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/records/match_replay.h"
#include "meta/profile/dialog_devices.h"
#include "meta/profile/sample_profile.h"
#include "player/area_signals.h"
#include "player/shared/player_name_helper.h"
#include "replays/replay_storage_service.h"
#include "social/feed/feed_message_batchers.h"
#include "social/feed/player_feed_chat_handler.h"
#include "social/feed/player_feed_details.h"
#include "social/feed/player_feed_texts.h"
#include "social/feed/player_feed_widget.h"
#include "social/feed/social_feed_service.h"
#include "social/friends/social_dialog.h"

namespace quintara::social {
namespace {

using engine::DateTime;
using engine::TimeSpan;
using testing::ElementsAre;

const DateTime ten = DateTime::FromParts(2025, 5, 1, 10);

DateTime At(double minutes) { return ten + TimeSpan::FromMinutes(minutes); }

// The sender's name is derived from the tag, so two messages with equal minutes, tag and event are
// equal in content, which the duplicate check in the Feed test relies on.
SharedFeedMessage Message(double minutes, const std::string& tag, PlayerFeedEvent event) {
    return std::make_shared<PlayerFeedMessage>(PlayerFeedMessage{At(minutes), "Name of " + tag, tag, std::move(event)});
}

// The start time is what the duel batcher measures by, and the default players and type are equal,
// so two matches made with defaults differ only in id and time and may be merged.
player::MatchData Match(const std::string& id, double minutes, std::vector<std::string> tags = {"A", "B"},
                        match::EMatchTypes type = match::EMatchTypes::FriendMatch) {
    player::MatchData match;
    match.id = id;
    match.startTimeUTC = At(minutes);
    match.matchType = type;
    for (const auto& tag : tags) match.players.emplace_back().playerTag = tag;
    return match;
}

TEST(PlayerFeedMessage, HasTheBytesThatOtherVersionsKnow) {
    const PlayerFeedMessage message{DateTime(1), "Ann", "abc", HeroUnlockPlayerFeedEvent{7}};
    // Numbers are little-endian: eight bytes of ticks, then the tag before the name, each behind a
    // length byte, then four bytes for the kind of event and four for the hero. The kind therefore
    // starts at offset 8 + 4 + 4 = 16, which the next test uses.
    EXPECT_THAT(engine::ToBytes(message),
                ElementsAre(1, 0, 0, 0, 0, 0, 0, 0, 3, 'a', 'b', 'c', 3, 'A', 'n', 'n', 10, 0, 0, 0, 7, 0, 0, 0));
    // A season batch exists only inside a feed, as the result of merging, so writing one has to
    // fail instead of producing bytes.
    EXPECT_THROW(engine::ToBytes(PlayerFeedMessage{{}, "", "", SeasonResultBatchPlayerFeedEvent{}}), engine::DataError);
}

TEST(PlayerFeedMessage, ArrivesWholeOrNotAtAll) {
    const PlayerFeedMessage sent{ten, "Ann", "abc", SpellUnlockPlayerFeedEvent{3, {5, 5, 6}}};
    const engine::Bytes bytes = engine::ToBytes(sent);
    const auto read = engine::FromBytes<PlayerFeedMessage>(bytes);
    EXPECT_EQ(read, sent);
    // The repeated 5 has to survive: reading does not remove duplicates, that is left to the
    // batcher.
    EXPECT_THAT(read.GetEvent<SpellUnlockPlayerFeedEvent>()->spells, ElementsAre(5, 5, 6));
    EXPECT_EQ(read.GetEvent<HeroUnlockPlayerFeedEvent>(), nullptr);

    // Cuts the message after each possible number of bytes, from none to all but the last, so a
    // cut inside a number, a text or the list must throw and never yield half a message.
    for (std::size_t length = 0; length < bytes.size(); ++length) {
        EXPECT_THROW(engine::FromBytes<PlayerFeedMessage>(std::span(bytes).first(length)), engine::DataError);
    }
    engine::Bytes unknownKind = bytes, endlessList = bytes;
    // Offset 16 is the lowest byte of the event's kind, after 8 bytes of time and two texts of 1 +
    // 3 bytes.
    unknownKind[16] = 51;
    // The event begins at 20 with a four-byte number, so the count fills 24 to 27 and 27 is its
    // highest byte. The count of 3 becomes 0x7F000003, over two billion, and the reader must
    // refuse it though only three elements follow.
    endlessList[27] = 0x7F;  // of the count's four bytes
    EXPECT_THROW(engine::FromBytes<PlayerFeedMessage>(unknownKind), engine::DataError);
    EXPECT_THROW(engine::FromBytes<PlayerFeedMessage>(endlessList), engine::DataError);
}

TEST(SentName, StaysOnOneLineAndIsNoLongerThanANameMayBe) {
    // Line breaks are dropped and not replaced by spaces, so the two parts touch.
    EXPECT_EQ(player::SentName("Ann\n\nYou have won!").Localize(), "AnnYou have won!");
    // The limit is 30 characters, and the ellipsis comes on top of it.
    EXPECT_EQ(player::SentName(std::string(1000, 'W')).Localize(), std::string(30, 'W') + "…");
}

TEST(Feed, KeepsTheNewestMessagesInOrder) {
    Feed feed("Test", 3, {});
    std::vector<int> places;
    feed.MessageAddedSignal.AddListener([&](const auto&, int index) { places.push_back(index); });
    // With room for three, minute 1 goes to place 0 and 3 to place 1, then 2 goes between them at
    // place 1. The second 2 equals a message already there and raises no signal. Minute 4 pushes
    // out minute 1 first, so its place is 2 and not 3.
    for (const double minute : {1, 3, 2, 2, 4}) feed.AddMessage(Message(minute, "A", HeroUnlockPlayerFeedEvent{}));
    EXPECT_THAT(places, ElementsAre(0, 1, 1, 2)) << "one was there already";
    EXPECT_EQ(feed.Messages().front()->timestamp, At(2));
}

TEST(Feed, TellsWhatIsUnread) {
    Feed feed("Test", 20, {});
    // The predicate decides which messages count as news; here the player's own are left out.
    FeedActivityObserver observer(feed, [](const auto& message) { return message.senderTag != "ME"; });
    std::vector<int> counts;
    observer.UnreadMessagesUpdatedEvent.Add([&](int count) { counts.push_back(count); });
    observer.SetLastReadTimestamp(At(1));
    // Sent exactly at the last read time, so it counts as read: only later messages are unread.
    feed.AddMessage(Message(1, "A", HeroUnlockPlayerFeedEvent{}));
    feed.AddMessage(Message(2, "ME", HeroUnlockPlayerFeedEvent{}));
    feed.AddMessage(Message(3, "A", HeroUnlockPlayerFeedEvent{}));
    feed.AddMessage(Message(4, "A", HeroUnlockPlayerFeedEvent{}));
    // Of minutes 3 and 4 only the latter remains unread. The count falls from 2 to 1 without the
    // event being raised.
    observer.SetLastReadTimestamp(At(3));
    EXPECT_EQ(observer.UnreadMessageCount(), 1);
    feed.RemoveOldestMessage();
    feed.RemoveAll([](const auto& message) { return message.senderTag == "A"; });
    EXPECT_EQ(observer.UnreadMessageCount(), 0);
    // The event hands over the new total, which starts again at 1 since the removal above brought
    // it to 0.
    feed.AddMessage(Message(5, "A", HeroUnlockPlayerFeedEvent{}));
    feed.Clear();
    EXPECT_EQ(observer.UnreadMessageCount(), 0);
    EXPECT_THAT(counts, ElementsAre(1, 2, 1)) << "neither reading nor removing is news";
}

// Each row lists messages and the resulting feed, as "minute sender contents".
TEST(FeedMessageBatchers, MergeWhatBelongsTogether) {
    using Spells = SpellUnlockPlayerFeedEvent;
    using Rank = HeroRankPlayerFeedEvent;
    using Replays = ReplaySharePlayerFeedEvent;
    using Duel = MatchPlayerFeedEvent;
    using Season = SeasonResultPlayerFeedEvent;
    // One ten-millionth of a second in minutes, 60 s / 600,000,000. It takes a gap just past the
    // three minutes within which spell unlocks are merged; a gap of exactly three still merges.
    const double tick = 1.0 / 600'000'000;
    // Spell unlocks merge when sender and first number agree, and each merge moves the time on:
    // minutes 0, 2 and 4 become one message though the ends are four apart. An unlock that brings
    // no new spell changes nothing, not even the time. Rank changes join even after 40 minutes,
    // keeping the first previous rank and the last rank, so 2 to 3 and 3 to 5 give 2 to 5.
    const struct {
        // Listed in order of arrival, which need not be the order of time. In the replay row
        // minute 30 comes before minute 0, yet the older message's matches lead, the shared y
        // appears once and the later time is kept.
        std::vector<SharedFeedMessage> messages;
        // Duels need the same players and type, and start times less than 15 minutes apart: 10 and
        // 24 merge although the reports are 20 minutes apart, 0 and 15 do not. Ids of 17
        // characters that differ only in the last one are the same duel, so the first report
        // stays. Season results are sorted by their last number, 3, 7, 12, hence B C A, and the
        // repeated A is ignored.
        std::vector<std::string> feed;
    } cases[] = {
        {{Message(0, "A", Spells{1, {4}}), Message(2, "A", Spells{1, {5}}), Message(4, "A", Spells{1, {6}})},
         {"4 A 4 5 6"}},
        {{Message(0, "A", Spells{1, {4}}), Message(3, "A", Spells{1, {5}})}, {"3 A 4 5"}},
        {{Message(0, "A", Spells{1, {4}}), Message(3 + tick, "A", Spells{1, {5}})}, {"0 A 4", "3 A 5"}},
        {{Message(0, "A", Spells{1, {4, 5}}), Message(1, "A", Spells{1, {5}})}, {"0 A 4 5"}},
        {{Message(0, "A", Spells{1, {4}}), Message(1, "A", Spells{2, {5}}), Message(1, "B", Spells{1, {5}})},
         {"0 A 4", "1 A 5", "1 B 5"}},
        {{Message(0, "A", Rank{1, 2, 3}), Message(40, "A", Rank{1, 3, 5})}, {"40 A 2 5"}},
        {{Message(30, "A", Replays{{Match("x", 0), Match("y", 0)}}),
          Message(0, "A", Replays{{Match("y", 0), Match("z", 0)}})},
         {"30 A y z x"}},
        {{Message(0, "A", Duel{Match("x", 0)}), Message(10, "B", Duel{Match("y", 10)}),
          Message(30, "B", Duel{Match("z", 24)}), Message(30, "A", Duel{Match("z", 24)})},
         {"24 A x y z"}},
        {{Message(0, "A", Duel{Match("x", 0)}), Message(15, "A", Duel{Match("y", 15)})}, {"0 A x", "15 A y"}},
        {{Message(0, "A", Duel{Match("0123456789abcdef0", 0)}), Message(1, "B", Duel{Match("0123456789abcdef1", 1)}),
          Message(3, "B", Duel{Match("x", 3)}), Message(4, "B", Duel{Match("0123456789abcdef2", 4)})},
         {"3 A 0123456789abcdef0 x"}},
        {{Message(0, "A", Duel{Match("x", 0)}), Message(1, "A", Duel{Match("y", 1, {"A", "C"})}),
          Message(2, "A", Duel{Match("z", 2, {"A", "B"}, match::EMatchTypes::BossMatch)})},
         {"0 A x", "1 A y", "2 A z"}},
        {{Message(0, "A", Season{"s", 5, 12}), Message(1, "B", Season{"s", 5, 3}), Message(2, "C", Season{"s", 5, 7}),
          Message(3, "A", Season{"s", 5, 12}), Message(4, "A", Season{"t", 6, 1})},
         {"2 C B C A", "4 A t"}},
    };
    for (const auto& c : cases) {
        // Each row gets a fresh feed, so nothing merges across rows, and the limit of 20 is far
        // above any row's length. All batchers are present at once, which also shows that they
        // leave each other's events alone.
        Feed feed("Test", 20,
                  {SpellUnlockFeedMessageBatcher, MatchFeedMessageBatcher, HeroRankFeedMessageBatcher,
                   HighLevelOpponentFeedMessageBatcher, ReplayFeedMessageBatcher, EmoteUnlockFeedMessageBatcher,
                   SeasonResultFeedMessageBatcher});
        for (const auto& message : c.messages) feed.AddMessage(message);

        std::vector<std::string> found;
        for (const auto& message : feed.Messages()) {
            // The cast cuts off fractions, so the message sent one tick after minute 3 is listed
            // as "3".
            std::string& line = found.emplace_back(
                std::to_string(static_cast<int>((message->timestamp - ten).TotalMinutes())) + " " + message->senderTag);
            const auto add = [&](const auto& list) {
                for (const auto& match : list) line += " " + match.id;
            };
            if (const auto* spells = message->GetEvent<Spells>()) {
                for (const int id : spells->spells) line += " " + std::to_string(id);
            } else if (const auto* rank = message->GetEvent<Rank>()) {
                line += " " + std::to_string(rank->previousRank) + " " + std::to_string(rank->rank);
            } else if (const auto* replays = message->GetEvent<Replays>()) {
                add(replays->matches);
            } else if (const auto* duel = message->GetEvent<Duel>()) {
                add(std::vector{duel->match});
            } else if (const auto* duels = message->GetEvent<MatchBatchPlayerFeedEvent>()) {
                // Merged duels carry a different event type from a single one, so both have to be
                // looked for.
                add(duels->matches);
            } else if (const auto* season = message->GetEvent<Season>()) {
                line += " " + season->seasonId;
            } else if (const auto* results = message->GetEvent<SeasonResultBatchPlayerFeedEvent>()) {
                for (const auto& result : results->results) line += " " + result->senderTag;
            }
        }
        EXPECT_EQ(found, c.feed);
    }
}

// Stands in for the chat server. Published values are only kept and never delivered back; a test
// plays the server by calling Receive, which lets it choose channel, sender and content
// independently.
struct FakeChat : IChatModel {
    struct Channel : IChatChannel {
        explicit Channel(std::string name) : name(std::move(name)) {}
        const std::string& Name() const override { return name; }
        bool IsConnected() const override { return true; }
        void PublishMessage(sdk::AnyValue message) override { published.push_back(std::move(message)); }

        std::string name;
        std::vector<sdk::AnyValue> published;
    };

    PhotonChatClient& ChatClient() override { throw engine::Error("There is none"); }
    player::FriendOnlineStatus GetOnlineStatus(const std::string& tag) const override { return {tag}; }
    IChatChannel& SubscribeToChannel(const std::string& name, const engine::Living&, int) override {
        // A second subscription returns the existing channel with what was published on it.
        // References stay valid as channels are added, because a map does not move its elements.
        return channels.try_emplace(name, name).first->second;
    }
    // Leaving is only noted. The channel stays in the map, so a test can still read what was
    // published there.
    void UnsubscribeFromChannel(const std::string& name, const engine::Living&) override { left.insert(name); }

    void Receive(const std::string& channel, const std::string& sender, const sdk::AnyValue& value) {
        // Throws if nobody has subscribed to the channel, so a test that receives on it also shows
        // that the service listens there.
        channels.at(channel).onMessage({channel, sender, value});
    }

    std::map<std::string, Channel> channels;
    std::set<std::string> left;
};

// Runs the feed service for the local player "ME" with one friend, "ANN". After SetUp the service
// listens to both of their channels.
struct SocialFeed : meta::DialogDevices {
    void SetUp() override {
        meta::DialogDevices::SetUp();
        // The fake must be bound before the service is built, and the friend added before the
        // loaded signal goes out, as that is when the service meets the user.
        core::GlobalContext::Models().Bind<IChatModel>(chat, true);
        user.playerTag = "ME";
        ann->score.tag = "ANN";
        ann->score.name.SetValue("Ann");
        user.friends.Add(ann);
        service.emplace();
        core::GlobalContext::GetSignal<player::UserLoadedSignal>().Dispatch(user);
    }
    // Wraps the message as it travels through the chat. The tag inside is free to differ from the
    // sender given to Receive.
    static sdk::AnyValue Pack(const std::string& tag, PlayerFeedEvent event) {
        return engine::The<sdk::CustomTypes>().Pack(*Message(0, tag, std::move(event)));
    }

    const std::shared_ptr<FakeChat> chat = std::make_shared<FakeChat>();
    player::User& user = player::LocalUser();
    const std::shared_ptr<player::Friend> ann = std::make_shared<player::Friend>("ANN");
    // Built in SetUp because it needs the context prepared there. As the last member it is
    // destroyed first, while the chat and the friend still exist.
    std::optional<SocialFeedService> service;
};

TEST_F(SocialFeed, BelievesPlayersOnlyAboutThemselves) {
    const auto rename = [](const std::string& tag) { return Pack(tag, NameChangePlayerFeedEvent{"Ann", "Anna"}); };
    // A message counts only if channel, sender and tag inside name the same player. Here the
    // sender is wrong, in the next line the channel belongs to someone else, and in the third Ann
    // speaks for "ME".
    chat->Receive("UserFeed_ANN", "EVE", rename("ANN"));
    chat->Receive("UserFeed_ANN", "EVE", rename("EVE"));
    chat->Receive("UserFeed_ANN", "ANN", rename("ME"));
    chat->Receive("UserFeed_ANN", "ANN", std::string("no message at all"));
    // Three bytes cannot even hold the time of a message, so unpacking fails; the failure must
    // stay inside the service.
    chat->Receive("UserFeed_ANN", "ANN", sdk::CustomValue{5, {1, 2, 3}});
    EXPECT_THAT(service->Feed().Messages(), testing::IsEmpty());
    EXPECT_EQ(ann->Name(), "Ann");

    // With all three in agreement the rename is both listed and applied to the friend object.
    chat->Receive("UserFeed_ANN", "ANN", rename("ANN"));
    EXPECT_EQ(service->Feed().Messages().size(), 1u);
    EXPECT_EQ(ann->Name(), "Anna");
    // Removing a friend takes their messages out of the feed and ends the subscription.
    user.friends.Remove(ann);
    EXPECT_THAT(service->Feed().Messages(), testing::IsEmpty());
    EXPECT_TRUE(chat->left.contains("UserFeed_ANN"));
}

TEST_F(SocialFeed, PublishesWhatThePlayerDoes) {
    core::GlobalContext::GetSignal<player::AreaUnlockedSignal>().Dispatch(2);
    const auto& published = chat->channels.at("UserFeed_ME").published;
    ASSERT_EQ(published.size(), 1u);
    // Photon sends a published message back to its publisher too. The fake does not, so the echo
    // is played by hand.
    chat->Receive("UserFeed_ME", "ME", published.front());
    ASSERT_EQ(service->Feed().Messages().size(), 1u) << "the echo is no second message";
    EXPECT_EQ(service->Feed().Messages().front()->GetEvent<AreaUnlockPlayerFeedEvent>()->areaDefinitionId, 2);
    EXPECT_EQ(service->ActivityObserver().UnreadMessageCount(), 0);
}

TEST_F(SocialFeed, TellsOfADuelOnlyIfNoBotHasTakenOver) {
    match::MatchResultVO result{.replayData = std::make_shared<player::MatchData>(Match("1", 0))};
    result.replayData->replay = std::make_shared<match::MatchReplay>();
    match::ReplayPlayerProfile& opponent = result.replayData->replay->participants.emplace_back();
    // The same result is sent twice with only the opponent's type changed. The size is compared
    // with a bool: 0 messages after the bot, 1 after the human.
    for (const auto type : {match::EPlayerTypes::Bot, match::EPlayerTypes::Human}) {
        opponent.playerType = type;
        core::GlobalContext::GetSignal<match::MatchCompletedSignal>().Dispatch(result, nullptr);
        EXPECT_EQ(service->Feed().Messages().size(), type == match::EPlayerTypes::Human);
    }
}

// When the connection breaks, both players finish their duel against a bot, and may both win it.
TEST_F(SocialFeed, TellsOfADuelWhatThePlayerHasSeen) {
    // Both players report the same duel from their own device, three minutes after its start.
    // Their ids differ only in the last character, which marks them as two views of one match.
    const auto report = [&](const std::string& tag, const std::string& id, double minutes) {
        const auto message = Message(minutes + 3, tag, MatchPlayerFeedEvent{Match(id, minutes, {"ANN", "ME"})});
        chat->Receive("UserFeed_" + tag, tag, engine::The<sdk::CustomTypes>().Pack(*message));
    };
    report("ANN", "0123456789abcdef1", 0);
    // The player's own report takes the place of the friend's although it arrives second.
    report("ME", "0123456789abcdef0", 0);
    ASSERT_EQ(service->Feed().Messages().size(), 1u);
    EXPECT_EQ(service->Feed().Messages()[0]->senderTag, "ME");

    // This duel starts five minutes after the first, so it joins it in a batch, and the player's
    // own report must then replace Ann's entry inside that batch.
    report("ANN", "fedcba98765432101", 5);
    report("ME", "fedcba98765432100", 5);
    ASSERT_EQ(service->Feed().Messages().size(), 1u);
    const auto& matches = service->Feed().Messages()[0]->GetEvent<MatchBatchPlayerFeedEvent>()->matches;
    EXPECT_THAT(matches, ElementsAre(testing::Field(&player::MatchData::id, "0123456789abcdef0"),
                                     testing::Field(&player::MatchData::id, "fedcba98765432100")));
}

TEST_F(SocialFeed, CanBePublishedOnAnotherChannel) {
    PlayerFeedChatHandler handler(service->Feed());
    const auto message = Message(0, "ME", HeroUnlockPlayerFeedEvent{});
    // Sent before Connect and again after Disconnect, the message goes nowhere; only the one in
    // between is counted below.
    handler.SendMessage(*message);
    handler.Connect("Party");
    handler.SendMessage(*message);
    handler.Disconnect();
    handler.SendMessage(*message);
    EXPECT_EQ(chat->channels.at("Party").published.size(), 1u);
    EXPECT_TRUE(chat->left.contains("Party"));
}

using DialogWithFeed = meta::DialogDevices;

TEST(SocialFeedService, FriendsGetNewsAndMatchesOnceWhateverHappensToTheirDevice) {
    Devices devices;
    TestDevice& annDevice = devices.Current();
    const player::User& ann = devices.Login();
    // Copied, because they are needed while Bob's device is the current one.
    const std::string annTag = ann.playerTag, annToken = ann.friendToken;
    TestDevice& bobDevice = devices.Add();
    const std::string bobTag = devices.Login().playerTag;
    devices.Await(backend::AddFriendBackendRequest::SendRequest(annTag, annToken, false));

    devices.Use(annDevice);
    // Ann's side has to know of the friendship before she has news to share.
    devices.RunUntil([&] { return ann.GetFriend(bobTag); });
    core::GlobalContext::GetSignal<player::AreaUnlockedSignal>().Dispatch(2);
    core::GlobalContext::GetService<replays::ReplayStorageService>()->RegisterPlayerMatch(meta::SampleMatch("duel"));

    // Looks the service up on each call, so the count follows the device in use and still works
    // after its restart.
    const auto unlocks = [&] {
        return std::ranges::count_if(
            core::GlobalContext::GetService<SocialFeedService>()->Feed().Messages(), [&](const auto& message) {
                return message->senderTag == annTag && message->template GetEvent<AreaUnlockPlayerFeedEvent>();
            });
    };
    const auto matches = [] {
        return core::GlobalContext::GetService<replays::ReplayStorageService>()->GetFriendMatches().size();
    };
    // Run one after the other on Bob's device: nothing at all, a connection lost for 60 frames,
    // and a restart with a new login. The counts must hold after each, not just at the end.
    const std::function<void()> events[] = {[] {},
                                            [&] {
                                                bobDevice.network->links.Cut();
                                                devices.Frames(60);
                                                bobDevice.network->links.Restore();
                                            },
                                            [&] {
                                                devices.Restart();
                                                devices.Login();
                                            }};
    devices.Use(bobDevice);
    for (const auto& happen : events) {
        happen();
        devices.RunUntil([&] { return unlocks() > 0 && matches() > 0; });
        // The wait above ends with the first arrival. These 300 further frames give a second copy
        // time to show up, as from both the chat and the server.
        devices.Frames(5 * 60);
        EXPECT_EQ(unlocks(), 1);
        EXPECT_EQ(matches(), 1u);
    }
}

TEST_F(DialogWithFeed, ShowsNewMessagesOnceAndLosesNone) {
    const auto service = core::GlobalContext::GetService<SocialFeedService>();
    for (int i = 0; i < 20; ++i) service->Feed().AddMessage(Message(i, "A", HeroUnlockPlayerFeedEvent{}));
    ui::OpenDialog<SocialDialog>();
    // Comes before the dialog has run a single frame, so the feed changes while the widget is
    // still opening.
    service->Feed().AddMessage(Message(20, "A", HeroUnlockPlayerFeedEvent{}));  // displaces the first one
    Frames(30);
    auto& dialog = dynamic_cast<SocialDialog&>(Front());
    auto& feed = *dialog.Object().GetBelow<PlayerFeedWidget>(false);
    EXPECT_TRUE(feed.IsInTransition());
    EXPECT_EQ(feed.Entries()[10]->state, FeedMessageData::EState::Visible) << "nobody sees it, so nobody waits for it";
    EXPECT_EQ(feed.Entries().back()->state, FeedMessageData::EState::Hidden) << "its turn has not come";
    // Arrives during the transition, so it has to wait behind the one before it and must not get
    // lost.
    service->Feed().AddMessage(Message(21, "A", HeroUnlockPlayerFeedEvent{}));
    Frames(5 * 60);
    EXPECT_FALSE(feed.IsInTransition());
    // Of the 22 messages the feed keeps 20, minutes 2 to 21, and the widget must have dropped the
    // same two.
    ASSERT_EQ(feed.Entries().size(), 20u);
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(feed.Entries()[i]->state, FeedMessageData::EState::Visible);
        EXPECT_EQ(feed.Entries()[i]->message, service->Feed().Messages()[i]);
    }
    EXPECT_TRUE(feed.Layout().Model().IsLastCellVisible());

    Back();
    // Having been shown in the dialog, the messages count as read once it is closed.
    EXPECT_EQ(service->ActivityObserver().UnreadMessageCount(), 0);
    Open<SocialDialog>();
    EXPECT_FALSE(feed.IsInTransition());
}

// Expands to one default-made event for each alternative of the variant, so a new kind of event is
// covered without touching the tests. The type_identity argument only carries the types; each
// alternative must be default constructible.
template<class... E> std::vector<PlayerFeedEvent> EventsWithNothingInThem(std::type_identity<std::variant<E...>>) {
    return {E{}...};
}

// A friend may play a newer version, or send whatever he likes.
TEST_F(DialogWithFeed, ShowsEveryKindOfMessageWhateverIsMissingInIt) {
    // Collects exceptions thrown while frames run. It has to exist before the first dialog opens
    // and is read once at the end.
    const app::RunFaults faults;
    Feed& feed = core::GlobalContext::GetService<SocialFeedService>()->Feed();
    // Once as a stranger and once as the player, since a message may be shown differently to its
    // own sender.
    for (const std::string& sender : {std::string("A"), player::LocalUser().playerTag}) {
        feed.Clear();
        double minute = 0;
        for (const auto& event : EventsWithNothingInThem(std::type_identity<PlayerFeedEvent>{})) {
            // A hundred minutes apart, beyond the time windows for merging spells and duels.
            feed.AddMessage(Message(minute += 100, sender, event));
        }
        const auto messages = feed.Messages();
        auto& list = *Open<SocialDialog>().Object().GetBelow<PlayerFeedWidget>(false);
        // Moves through the list in steps, since a long list draws cells only near the visible
        // part.
        for (float position = 0; position <= 1; position += 0.1f) {
            list.Scroller().ScrollToPosition({0, position}, {});
            Frames(2);
        }
        Back();
        for (const auto& message : messages) {
            ShowFeedDetails(*message);
            Frames(2);
        }
        core::GlobalContext::GetSignal<ui::CloseAllDialogsSignal>().Dispatch();
    }
    EXPECT_THAT(faults.Exceptions(), testing::IsEmpty());
}

}
}
