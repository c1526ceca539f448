/*
 * Follows links from the moment they are shared or opened to the signal that their handler sends.
 * Shared messages go through the clipboard and are pasted with the keyboard, while other links are
 * handed to UrlManager or arrive through the device's deep links. The tests listen to the signals
 * and record what arrives. Since an open popup holds back the next link, they close it between two
 * links.
 */
#include "engine/ui/input/clipboard.h"
#include "engine/ui/input/input.h"
#include "match/spells/spell_category_definition.h"
#include "meta/menu/menu_test.h"
#include "meta/profile/show_player_profile.h"
#include "meta/progression/decks/shared_spell_deck.h"
#include "meta/progression/spell_deck_signals.h"
#include "player/match_data.h"
#include "sdk/deep_links.h"
#include "sdk/sheet.h"
#include "social/friends/friend_signals.h"
#include "social/friends/social_dialog.h"
#include "social/links/query_handlers.h"
#include "social/links/replay_link.h"
#include "social/links/sharing_service.h"
#include "social/links/url_manager.h"
#include "ui/dialogs/toast.h"

namespace quintara::social {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;
using testing::ElementsAre;

class Links : public meta::MenuTest {
protected:
    // Links wait until the popup about the last one is closed.
    void ClosePopup() {
        devices.Settle();
        Wait(0.1);
        // Not every link leaves a popup, so Back is pressed only when something stands in front of
        // the menu.
        if (Dialogs().GetForegroundDialog() != &Main()) Back();
    }
    // As a player does who has got the message.
    void Paste() {
        // Sharing may have left the system's sheet open, and it has to go before the key is
        // pressed.
        if (auto* const sheet = sdk::Sheet::Current()) sheet->Dismiss();
        ClosePopup();
        The<engine::Input>().Add(engine::KeyEvent{.name = "V", .isDown = true, .hasControl = true});
        devices.Frames(3);
    }
    const std::vector<std::string>& Popups() const { return devices.Current().popups; }

    engine::Living listener;
};

TEST_F(Links, BringWhatWasSharedToWhoeverPastesTheMessage) {
    player::User& user = player::LocalUser();
    // Full of characters that mean something in a URL. The "%41" would turn into "A" if the token
    // were decoded once too often or not encoded at all.
    user.friendToken = "a token=&#%41+/ with ü";
    const auto sharing = GetService<SharingService>();
    EXPECT_FALSE(sharing->HasCreatedSharingLink());

    std::vector<std::string> heard;
    GetSignal<AddFriendSignal>().AddListener(
        engine::Bind(&listener, [&](const std::string& tag, const std::string& token) {
            heard = {tag, token};
        }));
    sharing->ShareFriendInvitation();
    EXPECT_THAT(The<engine::Clipboard>().Text(),
                testing::HasSubstr("https://quintara.invalid/?action=add_friend&tag="));
    Paste();
    EXPECT_THAT(heard, ElementsAre(user.playerTag, user.friendToken));
    EXPECT_TRUE(sharing->HasCreatedSharingLink());

    GetSignal<LoadAndShowReplaySignal>().AddListener(
        engine::Bind(&listener, [&](const ReplayLink& link, bool showDetails) {
            heard = {link.version, link.matchId, showDetails ? "details" : ""};
        }));
    player::MatchData match;
    match.id = "match 7";
    match.version = "1.2";
    sharing->ShareReplay(match);
    Paste();
    EXPECT_THAT(heard, ElementsAre("1.2", "match 7", "details"));

    GetSignal<meta::ShowPlayerProfileSignal>().AddListener(
        engine::Bind(&listener, [&](const meta::ShowPlayerProfileData& profile) { heard = {profile.userTag}; }));
    sharing->Share(PlayerProfileQueryHandler::CreateRequest("Ann", "TAG"));
    Paste();
    EXPECT_THAT(heard, ElementsAre("TAG"));

    std::shared_ptr<const meta::SharedSpellDeck> deck;
    GetSignal<meta::ShowSpellDeckSignal>().AddListener(
        engine::Bind(&listener, [&](const std::shared_ptr<const meta::SharedSpellDeck>& shown) { deck = shown; }));
    auto own = meta::SharedSpellDeck::FromHero(user.ActiveHero());
    own.playerName = "A & B";
    sharing->ShareSpellDeck(own);
    Paste();
    ASSERT_TRUE(deck);
    // Comparing the bytes covers the whole serialized deck, including the name with its "&", which
    // would otherwise split the query.
    EXPECT_EQ(engine::ToBytes(*deck), engine::ToBytes(own));
}

TEST_F(Links, ThatAreBrokenChangeNothing) {
    // Taken from the player's own deck, so that the id is known and only the rest of a link is
    // wrong.
    const auto& spell = *player::LocalUser().ActiveHero().ActiveDeck().GetCardDeck().GetCard(0)->SpellDefinition();
    const std::string id = std::to_string(spell.Id());
    int requests = 0;
    GetSignal<AddFriendSignal>().AddListener(
        engine::Bind(&listener, [&](const std::string&, const std::string&) { ++requests; }));
    std::shared_ptr<const meta::SharedSpellDeck> deck;
    GetSignal<meta::ShowSpellDeckSignal>().AddListener(
        engine::Bind(&listener, [&](const std::shared_ptr<const meta::SharedSpellDeck>& shown) { deck = shown; }));
    // isRefused means that UrlManager itself reports an error. False does not mean that the link
    // worked: an add_friend without a token passes here, yet the count of requests below stays 0.
    const struct {
        std::string link;
        bool isRefused;
    } cases[] = {
        {"http://quintara.invalid/add_friend?tag=A&token=B", true},
        {"quintara:", true},
        {"quintara://", true},
        {"quintara://x/add_friend", true},
        {"quintara://x/unknown?tag=A", true},
        {"quintara://x/Add_friend?tag=A&token=B", true},
        {"quintara://x/add_friend?tag", true},
        {"quintara://x/add_friend?tag=A&token=", false},
        {"quintara://x/join_clan?tag=A", false},
        {"quintara://x/show_profile?", false},
        {"quintara://x/share_deck?hero=1&spells=" + id, true},
        {"quintara://x/share_deck?hero=1&spells=999999999-1", true},
        {"quintara://x/share_deck?hero=1&spells=99999999999-1", false},
        {"quintara://x/share_deck?hero=x&level=%&spells=" + id + "--5-" + id + "-2000000000", false},
        {"quintara://x/share_deck?hero=x&level=x&spells=" + id + "-0-" + id + "-2000000000", false},
    };
    for (const auto& [link, isRefused] : cases) {
        const std::size_t before = Popups().size();
        UrlManager::Instance().OnOpenUrl(link);
        // Looks at the first popup this link has added; the size is compared first because there
        // may be none.
        const bool wasRefused = Popups().size() > before && Popups()[before] == "UrlManager-Error";
        EXPECT_EQ(wasRefused, isRefused) << link;
        ClosePopup();
    }
    EXPECT_EQ(requests, 0);
    ASSERT_TRUE(deck);
    // These values come from the last deck shown. A hero that is no number becomes -1, level 0 is
    // raised to 1 and 2000000000 is lowered to the highest level of the spell's category.
    EXPECT_EQ(deck->heroDefinitionId, -1);
    EXPECT_EQ(deck->cards.GetCard(0)->Level(), 1);
    EXPECT_EQ(deck->cards.GetCard(1)->Level(), spell.category->GetMaxSpellLevel());
}

TEST_F(Links, ThatMustWaitForTheMapSaySo) {
    int toasts = 0;
    GetSignal<ui::ShowToastSignal>().AddListener(engine::Bind(&listener, [&](const ui::ToastVO&) { ++toasts; }));
    const std::string link = "quintara://x/add_friend?tag=A&token=B";
    UrlManager::Instance().OnOpenUrl(link);
    EXPECT_EQ(toasts, 0);
    // Closes what the first link has opened, so that the dialog opened next is what the second
    // link has to wait for.
    ClosePopup();
    ui::OpenDialog<SocialDialog>();
    Wait(0.5);
    UrlManager::Instance().OnOpenUrl(link);
    EXPECT_EQ(toasts, 1);
}

TEST_F(Links, ThatStartTheGameHoldItUpForSecondsAtMost) {
    int requests = 0;
    GetSignal<AddFriendSignal>().AddListener(
        engine::Bind(&listener, [&](const std::string&, const std::string&) { ++requests; }));
    auto& links = The<sdk::DeepLinks>();
    const std::string link = "quintara://x/add_friend?tag=A&token=B";
    // The count of requests runs on through the cases. Without a link the callback comes at once,
    // with one it comes within 0.1 seconds or 6 frames, and a silent device is given up after
    // about 5 seconds, with no new request.
    const struct {
        std::string launchText;
        bool isSilent;
        double seconds;
        int requests;
    } cases[] = {{"", false, 0, 0}, {"Join me: " + link, false, 0.1, 1}, {link, true, 5.1, 1}};
    for (const auto& each : cases) {
        ClosePopup();
        int finished = 0;
        links.SetLaunchText(each.launchText);
        links.isSilent = each.isSilent;
        UrlManager::Instance().LoadGameStartUrl([&] { ++finished; }, {});
        // Right after the call the callback may have run only in the case that takes no time.
        EXPECT_EQ(finished, each.seconds == 0);
        devices.Frames(static_cast<int>(each.seconds * 60));
        EXPECT_EQ(finished, 1);
        EXPECT_EQ(requests, each.requests);
        if (!each.isSilent) continue;
        // The link arrives after the game has stopped waiting. It is still carried out, but the
        // start must not be reported as finished a second time.
        links.Open(link);
        devices.Frames(2);
        EXPECT_EQ(finished, 1);
        EXPECT_EQ(requests, 2) << "a late link is one that was opened later";
    }

    ClosePopup();
    links.isSilent = false;
    // With the handler taken away nobody hears of the opened link. The handler is put back before
    // the start, which then has to find the link by itself.
    const auto opener = std::exchange(links.onOpened, nullptr);
    links.Open(link);
    devices.Frames(2);
    links.onOpened = opener;
    UrlManager::Instance().LoadGameStartUrl([] {}, {});
    devices.Frames(2);
    EXPECT_EQ(requests, 3) << "it was pasted before the game could open it";
}

}
}
