/*
 * Tests the clan log as the player sees it: which entries count as unread, where the list stands
 * while he scrolls, and when banners and errors appear. Most tests put entries straight into the
 * log of the ClanChatService, as if they had come from the chat, and read the counter of the
 * ClanLogWidget in the menu. Opening the clan tab marks entries as read, and reloading the menu or
 * restarting the game shows whether this was remembered. Waits between the steps matter, because
 * the widget follows the log over some frames.
 */
#include "app/features/feature_service.h"
#include "app/services/timer_service.h"
#include "backend/network_service.h"
#include "meta/menu/menu_test.h"
#include "meta/progression/spell_sharing_service.h"
#include "player/shared/clan.h"
#include "pvp/matchmaking/open_search.h"
#include "sdk/rooms/custom_value.h"
#include "social/chat/chat_model.h"
#include "social/chat/chat_service.h"
#include "social/clans/clan_service.h"
#include "social/clans/log/clan_chat_service.h"
#include "social/clans/log/clan_log_widget.h"
#include "social/clans/sample_clan.h"
#include "social/feed/social_feed_service.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/dialogs/toast.h"

namespace quintara::social {
namespace {

using ClanTabTest = meta::MenuTest;

TEST_F(ClanTabTest, CountsWhatOthersWriteUntilThePlayerSeesIt) {
    core::GlobalContext::GetService<app::FeatureService>()->OverrideStatus(app::EFeatures::CLANS,
                                                                           app::EFeatureStatus::UNLOCKED);
    player::User& user = player::LocalUser();
    // An empty clan is enough for the log, and it brings no entries of its own that would be
    // counted.
    user.clan = std::make_shared<player::Clan>();
    // Writes as the member with this tag. The short wait gives the widget some frames to take the
    // entry in.
    const auto write = [&](const std::string& tag, double hoursAhead = 0) {
        const engine::DateTime time = engine::The<engine::Clock>().UtcNow() + engine::TimeSpan::FromHours(hoursAhead);
        core::GlobalContext::GetService<ClanChatService>()->clanLog.AddMessage(
            SharedClanLogMessage(new ClanLogMessage{{time, tag, tag}, EmoteClanLogMessage()}));
        Wait(0.1);
    };
    const auto& log = *Main().Object().GetBelow<ClanLogWidget>(true);
    // Twenty entries also make the log longer than its window, which the scrolling below needs.
    for (int i = 0; i < 20; ++i) write(user.playerTag);
    EXPECT_EQ(log.NewMessageCounter(), 0) << "they are his own";
    write("ANN");
    write("BOB");
    EXPECT_EQ(log.NewMessageCounter(), 2);

    Main().ShowTab(meta::EMainDialogTabs::Clan, false);
    Wait(1);
    EXPECT_EQ(log.NewMessageCounter(), 0);
    write("ANN");
    EXPECT_EQ(log.NewMessageCounter(), 0) << "it scrolls into view";

    // At the top, the newest entries are out of view, so what arrives now is not read by itself.
    log.Scroller().ScrollToTop({});
    Wait(0.05);
    // An entry dated a day ahead is not counted, because the time at which the player reads would
    // stay behind it until tomorrow.
    write("ANN", 24);
    EXPECT_EQ(log.NewMessageCounter(), 0) << "a wrong clock would leave it unread for ever";
    write("BOB");
    EXPECT_EQ(log.NewMessageCounter(), 1);
    log.Scroller().ScrollToBottom({});
    Wait(0.05);
    EXPECT_EQ(log.NewMessageCounter(), 0);

    Main().ShowTab(meta::EMainDialogTabs::Map, false);
    // A log with a single entry fits into its window, so no scroll movement can mark it as read.
    // Opening the tab has to do it.
    core::GlobalContext::GetService<ClanChatService>()->clanLog.Clear();
    Wait(1);
    write("ANN");
    EXPECT_EQ(log.NewMessageCounter(), 1);
    Main().ShowTab(meta::EMainDialogTabs::Clan, false);
    Wait(1);
    EXPECT_EQ(log.NewMessageCounter(), 0) << "nothing needs to be scrolled to see it";
}

TEST_F(ClanTabTest, ATextStaysUnreadWhileThePlayerReadsTheLogOnAnotherServer) {
    // Taken before the visit to the other server, so the text is older than the moment at which
    // the log is read there.
    const engine::DateTime writtenAt = engine::The<engine::Clock>().UtcNow();
    // The exchange puts in a new server and keeps the old one with its accounts for the return.
    const auto home = std::exchange(devices.server, std::make_shared<server::Server>());
    devices.Restart();
    devices.StartGame();
    // Opening the tab and leaving it stores on the device that the log has been read. This must
    // not count for the log on the home server.
    Main().ShowTab(meta::EMainDialogTabs::Clan, false);
    Wait(1);
    Main().ShowTab(meta::EMainDialogTabs::Map, false);
    Wait(1);
    devices.server = home;
    devices.Restart();
    devices.StartGame();
    MakeSampleClan(2);
    core::GlobalContext::GetService<ClanChatService>()->clanLog.AddMessage(
        SharedClanLogMessage(new ClanLogMessage{{writtenAt, "MATE1", "MATE1"}, EmoteClanLogMessage()}));
    EXPECT_EQ(Main().Object().GetBelow<ClanLogWidget>(true)->NewMessageCounter(), 1);
}

TEST_F(ClanTabTest, WhatNobodyHasReadOrAnsweredIsStillThereAfterADuel) {
    const auto clan = MakeSampleClan(2);
    const auto mate = clan->memberStorage.GetClanMember("MATE1");
    // His own entry does not count, so the two from his mate make the first expected number, 2.
    const std::pair<std::string, ClanLogContent> history[] = {
        {player::LocalUser().playerTag, EmoteClanLogMessage()},
        {mate->tag, EmoteClanLogMessage()},
        {mate->tag, BattleRequestClanLogMessage{mate}},
    };
    // The entries are three, two and one minutes old, so all of them lie before the moment of
    // reading.
    engine::DateTime time = engine::The<engine::Clock>().UtcNow() - engine::TimeSpan::FromMinutes(3);
    for (const auto& [tag, content] : history) {
        core::GlobalContext::GetService<ClanChatService>()->clanLog.AddMessage(
            SharedClanLogMessage(new ClanLogMessage{{time, tag, tag}, content}));
        time = time + engine::TimeSpan::FromMinutes(1);
    }
    int banners = 0;
    core::GlobalContext::GetSignal<ui::ShowIngameNotificationSignal>().AddListener([&](const auto&) { ++banners; });
    // In the first round nothing has been read, in the second everything has. The banner comes in
    // both, because a challenge waits for an answer and not for a reader.
    for (const int unread : {2, 0}) {
        ReloadMenu();
        EXPECT_EQ(Main().Object().GetBelow<ClanLogWidget>(true)->NewMessageCounter(), unread);
        // The exchange also sets the counter back for the next round.
        EXPECT_EQ(std::exchange(banners, 0), 1) << "he still waits";
        Main().ShowTab(meta::EMainDialogTabs::Clan, false);
        Wait(1);
    }

    // One second ahead of the player's clock, and written while he looks at the log. The wait of
    // three seconds lets that time pass before he leaves.
    const engine::DateTime soon = engine::The<engine::Clock>().UtcNow() + engine::TimeSpan::FromSeconds(1);
    core::GlobalContext::GetService<ClanChatService>()->clanLog.AddMessage(
        SharedClanLogMessage(new ClanLogMessage{{soon, mate->tag, mate->tag}, EmoteClanLogMessage()}));
    Wait(3);
    Main().ShowTab(meta::EMainDialogTabs::Map, false);
    ReloadMenu();
    EXPECT_EQ(Main().Object().GetBelow<ClanLogWidget>(true)->NewMessageCounter(), 0)
        << "he has read it, though his mate's clock is a little ahead";
}

// Senders date entries by their own clocks, so times cannot tell alone what is new. In the case
// {30}, {0} the player reads an entry dated 30 seconds ahead, and the next one is dated earlier
// than it but must still be unread.
TEST_F(ClanTabTest, WrongClocksMakeNoEntryReadOrUnread) {
    const auto clan = MakeSampleClan(3);
    const auto mate = clan->memberStorage.GetClanMember("MATE1");
    ClanLog& log = core::GlobalContext::GetService<ClanChatService>()->clanLog;
    // The index is the entry's place in the log, whatever its time says.
    const auto write = [&](double secondsAhead, int index, ClanLogContent content = EmoteClanLogMessage()) {
        const engine::DateTime time =
            engine::The<engine::Clock>().UtcNow() + engine::TimeSpan::FromSeconds(secondsAhead);
        log.AddMessage(SharedClanLogMessage(new ClanLogMessage{{time, mate->tag, mate->tag}, content, index}));
    };
    const auto read = [&] {
        Main().ShowTab(meta::EMainDialogTabs::Clan, false);
        Wait(1);
        Main().ShowTab(meta::EMainDialogTabs::Map, false);
    };
    const auto countUnread = [] { return Main().Object().GetBelow<ClanLogWidget>(true)->NewMessageCounter(); };
    const struct {
        std::vector<double> read, written;  // by how many seconds the clocks of the senders are ahead
    } cases[] = {{{30}, {}}, {{30, -30}, {}}, {{30}, {0}}, {{0}, {-30}}, {{7200}, {0}}};
    std::vector<ClanLogMessage> history;
    for (const auto& c : cases) {
        log.Clear();
        int index = 0;
        for (const double ahead : c.read) write(ahead, ++index);
        // A challenge ends what he reads and is removed afterwards, so the newest entry that he
        // has seen is no longer in the log. For {30}, {0} the entries have the indices 1, 2 and 3,
        // and 2 is missing when the unread ones are counted.
        write(0, ++index, BattleRequestClanLogMessage{mate});
        read();
        log.RemoveMessages([](const auto& entry) { return entry.Type() == EClanLogTypes::BattleRequest; });
        for (const double ahead : c.written) write(ahead, ++index);
        ReloadMenu();
        const std::string name = testing::PrintToString(c.read) + testing::PrintToString(c.written);
        // Exactly the entries written after reading are unread, with their clocks ahead or behind.
        EXPECT_EQ(countUnread(), std::ssize(c.written)) << name;

        // Copied before the log is cleared, to be handed in again below like the history that the
        // chat sends after a start.
        history.clear();
        for (const auto& entry : log.Messages())
            history.push_back({entry->sender, entry->content, entry->messageIndex});
        log.Clear();
        // After a start, a request for spell points can be there before the history, with -1 for
        // an unknown place. Reading it alone must neither make the rest read nor forget what was
        // read before.
        write(-3600, -1, SpellSharingClanLogMessage{mate, mate->spellPointRequest});
        read();
        for (const auto& entry : history) log.AddMessage(std::make_shared<ClanLogMessage>(entry));
        EXPECT_EQ(countUnread(), std::ssize(c.written)) << name << " after a restart";
    }
}

// A full log loses its oldest entry with each new one.
TEST_F(ClanTabTest, TheLogStaysWhereThePlayerReads) {
    MakeSampleClan(2);
    Main().ShowTab(meta::EMainDialogTabs::Clan, false);
    Wait(1);
    const auto& log = *Main().Object().GetBelow<ClanLogWidget>(true);
    int written = 0;
    // Each text has another sender, because texts of one member that follow closely are joined
    // into one entry.
    const auto write = [&] {
        const std::string tag = "MATE" + std::to_string(++written);
        const engine::DateTime time = engine::The<engine::Clock>().UtcNow();
        core::GlobalContext::GetService<ClanChatService>()->clanLog.AddMessage(
            SharedClanLogMessage(new ClanLogMessage{{time, tag, tag}, TextClanLogMessage{0, "Hello!"}, written}));
        Wait(0.5);
    };
    while (log.Entries().size() < 50) write();
    // The place in the world and not in the list, so it stays equal only if the player sees the
    // entry stand still.
    const auto placeOf = [&](const SharedClanLogMessage& entry) {
        const auto& cells = log.Layout().Model();
        return cells.GetWorldCellRect(cells.GetCellIndex(entry)).Center().y;
    };
    // Entry 49 is the newest and stands lowest, so the difference to the one above is the height
    // of a cell.
    const float cellHeight = placeOf(log.Entries()[48]) - placeOf(log.Entries()[49]);
    // Two cells up, and only just more than one. In both places the newest entry is out of view,
    // so the list must not follow a new one.
    for (const float above : {2 * cellHeight, 1.1f * cellHeight}) {  // from the newest entry
        log.Scroller().ScrollToBottom({});
        Wait(0.1);
        log.Scroller().ScrollRect().ShiftContent({0, -above});
        Wait(0.1);
        // Keeps the entry itself and not its index, which changes when the oldest entry drops out.
        const SharedClanLogMessage read = log.GetFocusedData();
        const float before = placeOf(read);
        write();
        EXPECT_NEAR(placeOf(read), before, 0.01f) << above;
        EXPECT_EQ(log.NewMessageCounter(), 1);
    }
    // At the bottom it is the other way round: the list follows, the new entry is seen at once,
    // and the position stays 0.
    log.Scroller().ScrollToBottom({});
    Wait(0.1);
    write();
    EXPECT_EQ(log.NewMessageCounter(), 0);
    EXPECT_EQ(log.Scroller().ScrollRect().NormalizedPosition().y, 0);
}

// After a start, a request stands first in the log until its place is known, although it may be newer than the texts.
TEST_F(ClanTabTest, JoinsTextsOfOneMemberAlsoBelowANewerRequest) {
    const auto clan = MakeSampleClan(2);
    const auto member = clan->memberStorage.GetClanMember("MATE1");
    const engine::DateTime now = engine::The<engine::Clock>().UtcNow();
    // A log of its own, so nothing from the service or the menu gets between the entries.
    ClanLog log;
    log.AddMessage(SharedClanLogMessage(new ClanLogMessage{
        {now, member->tag, member->Name()}, SpellSharingClanLogMessage{member, member->spellPointRequest}, -1}));
    int index = 0;
    // The gaps are 2, 2 and 6 minutes. The first three texts are joined and the last stands alone,
    // which makes three entries with the request.
    for (const double minutesAgo : {30, 28, 26, 20}) {
        const engine::DateTime time = now - engine::TimeSpan::FromMinutes(minutesAgo);
        log.AddMessage(SharedClanLogMessage(
            new ClanLogMessage{{time, member->tag, member->Name()}, TextClanLogMessage{0, "Hoo"}, ++index}));
    }
    ASSERT_THAT(log.Messages(), testing::SizeIs(3));
    // The request has place 0 and the joined text follows it. Each part ends with a line break.
    EXPECT_EQ(log.Messages()[1]->Get<TextClanLogMessage>()->message, "Hoo\nHoo\nHoo\n");
}

TEST_F(ClanTabTest, AChallengeEndsWithTheMembership) {
    const auto clan = MakeSampleClan(2);
    // The IDs from both signals are compared, so the banner taken back must be the very one that
    // was shown.
    std::vector<int> shown, withdrawn;
    core::GlobalContext::GetSignal<ui::ShowIngameNotificationSignal>().AddListener(
        [&](const auto& banner) { shown.push_back(ui::NotificationId(banner.messageText)); });
    core::GlobalContext::GetSignal<ui::CancelIngameNotificationSignal>().AddListener(
        [&](int id) { withdrawn.push_back(id); });
    ClanLog& log = core::GlobalContext::GetService<ClanChatService>()->clanLog;
    const auto member = clan->memberStorage.GetClanMember("MATE1");
    log.AddMessage(SharedClanLogMessage(
        new ClanLogMessage{{{}, member->tag, member->Name()}, BattleRequestClanLogMessage{member}}));
    EXPECT_THAT(shown, testing::SizeIs(1));
    // Clearing the log stands for leaving the clan: the challenge is gone, and so must be its
    // banner.
    log.Clear();
    EXPECT_EQ(withdrawn, shown);
}

TEST_F(ClanTabTest, WithoutAConnectionNothingLooksAsIfItWasSent) {
    const auto chat = core::GlobalContext::GetService<ChatService>();
    auto& links = devices.Current().network->links;
    links.Cut();
    Wait(5);
    // From here the chat is needed, but it has no connection yet. Two seconds are too short to
    // call it unreachable.
    const auto clan = MakeSampleClan(2);
    Wait(2);
    EXPECT_TRUE(chat->IsReachable()) << "nobody needed the chat before";
    links.Restore();
    Wait(5);
    links.Cut();
    Wait(2);
    EXPECT_TRUE(chat->IsReachable()) << "the break may be a short one";
    const auto network = core::GlobalContext::GetService<backend::NetworkService>();
    // The links are still cut. With the internet reported as gone as well, the chat counts as
    // unreachable after five seconds.
    network->MockOfflineConnection(true);
    Wait(5);
    EXPECT_FALSE(chat->IsReachable());
    network->MockOfflineConnection(false);
    EXPECT_TRUE(chat->IsReachable()) << "the internet has just come back";
    // The chat gets its moment to come back, but the links stay cut, so it is unreachable again
    // when the senders run.
    Wait(4);

    // A toast would tell the player that something was sent, so none may appear.
    int toasts = 0;
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().AddListener([&](const auto&) { ++toasts; });
    const auto clanChat = core::GlobalContext::GetService<ClanChatService>();
    const auto feed = core::GlobalContext::GetService<SocialFeedService>();
    const auto& spell = player::LocalUser().ActiveHero().SpellTree().SpellList().front();
    const std::function<void()> senders[] = {
        [&] { clanChat->ShareSpellDeck({}); },
        [&] { clanChat->ShareReplay({}); },
        [&] { feed->ShareSpellDeck({}); },
        [&] { feed->ShareReplay({}); },
        [&] { core::GlobalContext::GetService<meta::SpellSharingService>()->RequestSpellPoints(spell, false); },
        [&] { core::GlobalContext::GetService<ClanService>()->StartClanTraining(); },
        [&] { pvp::SearchFriend(""); },
    };
    for (const auto& send : senders) {
        // Emptied before each sender, so that each has to show the error itself, and exactly once.
        devices.Current().popups.clear();
        send();
        Wait(0.1);
        EXPECT_THAT(devices.Current().popups, testing::ElementsAre("ErrorService-Error-256"));
    }
    EXPECT_EQ(toasts, 0);
}

TEST_F(ClanTabTest, LosesATextInTheFrameInWhichItsAgeIsDue) {
    MakeSampleClan(2);
    ClanLog& log = core::GlobalContext::GetService<ClanChatService>()->clanLog;
    Main().ShowTab(meta::EMainDialogTabs::Clan, false);
    Wait(1);
    int frame = 0;
    // Called once a frame, it clears the log in frame 1804. At 60 frames a second this is four
    // frames after 30 seconds, in the middle of the eight texts, which were added one frame apart.
    const auto clearLog = [&] {
        if (++frame == 30 * 60 + 4) log.Clear();
    };
    const auto timers = core::GlobalContext::GetService<app::TimerService>();
    timers->AddTimer(engine::Bind(&log, clearLog), 0, true);
    for (int i = 0; i < 8; ++i) {  // each text has a timer of its own, and one of them is due when the log is cleared
        const std::string tag = "MATE" + std::to_string(i);
        log.AddMessage(SharedClanLogMessage(new ClanLogMessage{{{}, tag, tag}, TextClanLogMessage{0, "Hello!"}, i}));
        devices.Frames(1);
    }
    // Runs past the frame in which the log is cleared and past the timers of all texts. A timer
    // that is due in that frame must cope with its text being gone.
    Wait(31);
    EXPECT_THAT(log.Messages(), testing::IsEmpty());
}

TEST_F(ClanTabTest, CutsATextThatNoHonestGameSends) {
    MakeSampleClan(2);
    // The log, the observer and the handler are built by hand, so that the text is checked on its
    // way in from the chat.
    ClanLog log;
    SpellPointRequestObserver observer(log);
    ClanChatHandler handler(log, observer);
    handler.Connect();
    // The two line breaks at the start are dropped, the 8000 letters are cut to 200, and one line
    // break is added at the end.
    const ClanLogMessage message{{{}, "MATE1", "Ann"}, TextClanLogMessage{0, "\n\n" + std::string(8000, 'A')}};
    // Calls the listeners of the channel directly. The text so passes by the sending code, which
    // might have cut it already.
    core::GlobalContext::GetModel<IChatModel>()
        ->SubscribeToChannel("Clan_CLAN1234", handler, 0)
        .onMessage({"", "MATE1", engine::The<sdk::CustomTypes>().Pack(message)});
    EXPECT_EQ(log.Messages().at(0)->Get<TextClanLogMessage>()->message, std::string(200, 'A') + '\n');
}

}
}
