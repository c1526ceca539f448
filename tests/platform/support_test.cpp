/*
 * Files support requests through the sheets and lets simulated minutes pass so that the service
 * polls for answers. The requests are JSON files, which a test can rewrite to play the answering
 * side. The substitute counts the queries, and the fixture counts the update signals.
 */
#include "platform/platform_world.h"
#include "platform/support/support_service.h"
#include "sdk/files.h"
#include "sdk/help_desk.h"
#include "ui/localization/localization_service.h"

namespace quintara::platform {
namespace {

class SupportTest : public PlatformTest {
protected:
    // All members are initialised before this body runs, so the counter is 0 before the first
    // signal can arrive.
    SupportTest() {
        GetSignal<SupportRequestUpdateSignal>().AddListener([this] { ++changes; });
    }

    // Each frame lasts one second, and a fraction of a second is cut off: 0.9 minutes are 54
    // frames.
    void Wait(double minutes) { devices.Frames(static_cast<int>(minutes * 60), 1); }
    std::pair<int, int> Queries() const { return {helpDesk.requestQueries, helpDesk.updateQueries}; }

    SupportService& support = *GetService<SupportService>();
    sdk::HelpDesk& helpDesk = The<sdk::HelpDesk>();
    int changes = 0;
};

TEST_F(SupportTest, ARequestIsFiledAndItsAnswerCountsUntilItIsSeen) {
    support.ShowHelpCenter();
    EXPECT_EQ(SheetTitle(), "") << "nobody is logged in";
    player::User& user = devices.Login();
    // This is what earns the request its PayUser tag below.
    user.premiumScore.SetValue(1);
    support.ShowHelpCenter();
    Press("Contact us");
    Press("Send");
    ASSERT_EQ(SheetTitle(), "Contact us") << "nothing was entered";
    Tap(*sdk::Sheet::Current()->Object().Find("Panel/Input field"));
    The<engine::Input>().Add(engine::TextEvent{"Where are my gems?"});
    Press("Send");
    EXPECT_EQ(SheetTitle(), "My requests");
    CloseSheet();

    sdk::HelpDesk::Request request;
    engine::FromJson(request, The<sdk::Files>().Read("help-request-0001.json").value_or("{}"));
    EXPECT_EQ(request.text, "Where are my gems?");
    EXPECT_EQ(request.ticketFields["360000896159"], user.playerTag);
    EXPECT_THAT(request.tags, ElementsAre("QNT", "Android", "PayUser"));

    request.answer = "In your pocket.";
    The<sdk::Files>().Write("help-request-0001.json", engine::ToJson(request));
    // The second file has an answer for another user and the third is not valid JSON. Neither may
    // count or keep the first from being counted.
    request.user = "somebody else";
    The<sdk::Files>().Write("help-request-0002.json", engine::ToJson(request));
    The<sdk::Files>().Write("help-request-0003.json", "{");
    Wait(21);
    EXPECT_EQ(support.GetUpdateCount(), 1);
    // Several polls fit into 21 minutes, but the signal comes only when the count changes.
    EXPECT_EQ(changes, 1);

    support.ShowRequestList();
    EXPECT_EQ(sdk::Sheet::Current()->Content().rows.at(0).text, "In your pocket.");
    // The answer was seen in the list. The next poll brings the count to 0, which is the second
    // change.
    Wait(11);
    EXPECT_EQ(support.GetUpdateCount(), 0);
    EXPECT_EQ(changes, 2);
}

TEST_F(SupportTest, PollsOneAtATimeAlsoAfterAFailureUntilItIsDisposed) {
    devices.Login();
    Wait(0.9);
    EXPECT_EQ(Queries(), std::pair(0, 0));
    Wait(0.2);
    EXPECT_EQ(Queries(), std::pair(1, 1));

    helpDesk.failure = {503, "down"};
    // The return starts the second update query, so the explicit call after it finds one under way
    // and is dropped. The failure must not stop the timer, whose next poll raises both counts.
    GoToBackground();
    ComeBack();
    support.UpdateRequestUpdates();
    Wait(9.9);
    EXPECT_EQ(Queries(), std::pair(1, 2)) << "a return does not refresh, and the second poll is dropped";
    helpDesk.failure.reset();
    Wait(0.3);
    EXPECT_EQ(Queries(), std::pair(2, 3));

    GoToBackground();
    ComeBack();
    // The return has just started the fourth update query. After the disposal, 11 minutes would be
    // enough for another timed poll, but none may come.
    support.Dispose();
    Wait(11);
    EXPECT_EQ(Queries(), std::pair(2, 4));
}

TEST_F(SupportTest, SpeaksThePlayersLanguage) {
    devices.Login();
    support.ShowHelpCenter();
    const auto texts = GetService<ui::LocalizationService>();
    texts->ChangeLanguage(texts->GetLanguage("de"));
    // The sheet is opened again after the change of language, and its buttons can now only be
    // found by their German labels.
    support.ShowHelpCenter();
    Press("Kontakt");
    The<engine::Input>().Add(engine::TextEvent{"Hallo"});
    Press("Senden");
    EXPECT_THAT(The<sdk::Files>().Read("help-request-0001.json").value_or(""), HasSubstr(R"("locale":"de")"));
}

}
}
