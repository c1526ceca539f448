/*
 * Runs two simulated devices in one process to check friend invitations, online status and the
 * challenges that lead to a friend match. Global models, services and signals answer for the
 * device chosen last with Use, so a step has to choose its device before it touches them. Helpers
 * and wait conditions switch devices too, and some steps go on with the device they leave behind.
 * The last test needs no devices and checks the tier rules of the friend bonus.
 */
#include "pvp/matchmaking/open_search.h"
#include "pvp/matchmaking/searching_devices.h"
#include "sdk/native_plugin.h"
#include "social/chat/chat_model.h"
#include "social/friends/friend_bonus_service.h"
#include "social/friends/friend_service.h"
#include "social/friends/friend_signals.h"
#include "ui/dialogs/notification_signals.h"

namespace quintara::social {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using player::LocalUser;
using pvp::Searcher;
using testing::ElementsAre;
using testing::IsEmpty;

struct FriendsOnTwoDevices : testing::Test, pvp::SearchingDevices {
    FriendsOnTwoDevices() : ann(AddPlayer()), bob(AddPlayer()) {}
    ~FriendsOnTwoDevices() override { EXPECT_THAT(faults.Exceptions(), IsEmpty()); }

    std::string TokenOf(Searcher& player) {
        Use(player);
        return LocalUser().friendToken;
    }
    // Leaves the observer's device in use, also when it runs as a wait condition.
    bool Sees(Searcher& player, const Searcher& other, player::EPlayerStatus type) {
        Use(player);
        return GetModel<IChatModel>()->GetOnlineStatus(other.tag).status->Type() == type;
    }
    void Befriend() {
        // Read on bob's own device before ann's is chosen, because LocalUser follows the device in
        // use.
        const std::string token = TokenOf(bob);
        Use(ann);
        GetSignal<AddFriendSignal>().Dispatch(bob.tag, token);
        SecondsUntil(
            [&] { return Sees(ann, bob, player::EPlayerStatus::MENU) && Sees(bob, ann, player::EPlayerStatus::MENU); });
    }

    // Banners are kept by an id made from their text, so showing the same text twice counts once.
    // The player's device stays in use afterwards.
    void WatchBanners(Searcher& player) {
        Use(player);
        GetSignal<ui::ShowIngameNotificationSignal>().AddListener(
            [&](const auto& banner) { banners.insert(ui::NotificationId(banner.messageText)); });
        GetSignal<ui::CancelIngameNotificationSignal>().AddListener([&](int id) { banners.erase(id); });
    }

    // Declared before the players, so it already exists when AddPlayer runs for them.
    const app::RunFaults faults;
    Searcher &ann, &bob;
    std::set<int> banners;  // those that have not been withdrawn
};

TEST_F(FriendsOnTwoDevices, AnInvitationMakesBothFriendsAndSaysHowItEnded) {
    const std::string token = TokenOf(bob);
    // The order matters: the third case makes the two friends, which is why the same tag and token
    // give another outcome in the fourth.
    const struct {
        std::string tag, token, outcome;
    } cases[] = {
        {ann.tag, "", "AddFriendCommand-Yourself"},
        {bob.tag, "undefined", "AddFriendCommand-InvalidToken"},
        {bob.tag, token, "AddFriendCommand-Success"},
        {bob.tag, token, "AddFriendCommand-AlreadyFriend"},
    };
    Use(ann);
    OpenMenu();
    for (const auto& invitation : cases) {
        ann.device.popups.clear();
        GetSignal<AddFriendSignal>().Dispatch(invitation.tag, invitation.token);
        Settle();
        EXPECT_THAT(ann.device.popups, ElementsAre(invitation.outcome));
        ui::CloseDialog<ui::PopupDialog>();
        Frames(1);
    }
    SecondsUntil([&] { return Sees(bob, ann, player::EPlayerStatus::MENU); });
    // The wait has left bob's device in use, so this is his count, and it is he who removes ann
    // below. The next wait looks from ann's side.
    EXPECT_EQ(GetService<FriendService>()->GetOnlineFriendCount(), 1);

    GetService<FriendService>()->SendRemoveRequest(ann.tag);
    SecondsUntil([&] {
        Use(ann);
        return !GetService<FriendService>()->HasFriends();
    });
}

TEST_F(FriendsOnTwoDevices, AChallengeShowsABannerUntilItEndsAndBecomesAMatch) {
    Befriend();
    WatchBanners(bob);
    for (const bool isLinkCut : {false, true}) {
        Use(ann);
        pvp::SearchFriend(bob.tag);
        SecondsUntil([&] { return !banners.empty(); });
        // In the second round bob cannot hear of the cancellation when it happens. His banner has
        // to go once the links are back.
        if (isLinkCut) bob.Links().Cut();
        Use(ann);
        Tap("Cancel");
        SecondsUntil([] { return !IsSearching(); });
        bob.Links().Restore();
        SecondsUntil([&] { return banners.empty(); });
    }

    Use(ann);
    pvp::SearchFriend(bob.tag);
    SecondsUntil([&] { return !banners.empty(); });
    Use(bob);
    pvp::SearchFriend(ann.tag);
    SecondsUntil([&] { return ann.found && bob.found; });
    EXPECT_EQ(ann.found->gameMode->MatchType(), match::EMatchTypes::FriendMatch);
}

TEST_F(FriendsOnTwoDevices, AChallengeWithoutAConnectionEndsAtOnce) {
    Befriend();
    WatchBanners(bob);
    Use(ann);
    engine::The<sdk::NativePlugin>().isConnected = false;
    pvp::SearchFriend(bob.tag);
    SecondsUntil([] { return !IsSearching(); });
    engine::The<sdk::NativePlugin>().isConnected = true;
    // Gives a challenge that did get out the time to reach bob, so that an empty set means
    // something.
    Wait(2);
    EXPECT_TRUE(Sees(bob, ann, player::EPlayerStatus::MENU));
    EXPECT_THAT(banners, IsEmpty());
}

TEST_F(FriendsOnTwoDevices, AnOpenBattleAlsoMeetsAFriendWhoHasComeMeanwhile) {
    // The one with the higher tag looks for the other one's room.
    Searcher &waiting = ann.tag > bob.tag ? ann : bob, &invited = ann.tag > bob.tag ? bob : ann;
    // TokenOf also puts the waiting device in use, and the open search, the one with an empty tag,
    // starts there.
    const std::string token = TokenOf(waiting);
    pvp::SearchFriend("");
    Use(invited);
    GetSignal<AddFriendSignal>().Dispatch(waiting.tag, token);
    SecondsUntil([&] { return Sees(invited, waiting, player::EPlayerStatus::FRIEND_MATCHMAKING); });
    pvp::SearchFriend(waiting.tag);
    SecondsUntil([&] { return ann.found && bob.found; });
}

TEST_F(FriendsOnTwoDevices, TheBannerOfAChallengeIgnoresWhatAFriendOfTheSameNameDoes) {
    Befriend();
    WatchBanners(bob);
    Use(ann);
    pvp::SearchFriend(bob.tag);
    SecondsUntil([&] { return !banners.empty(); });
    Use(bob);
    // Ids come from the banner's text, so two friends of one name could share an id. The status
    // reported for the namesake, who challenges nobody, must not withdraw ann's banner.
    const auto namesake = std::make_shared<player::Friend>("NAMESAKE");
    namesake->score.name.SetValue(LocalUser().GetFriend(ann.tag)->Name());
    LocalUser().friends.Add(namesake);  // also reports everybody's status again
    EXPECT_FALSE(banners.empty());

    banners.clear();  // he closes it
    // Statuses are reported again while ann is still searching, and that must not bring back a
    // banner which was closed.
    LocalUser().friends.Add(std::make_shared<player::Friend>("NEWCOMER"));
    EXPECT_THAT(banners, IsEmpty());
}

TEST_F(FriendsOnTwoDevices, AChallengeDuringAReplayIsAnnouncedAfterIt) {
    Befriend();
    WatchBanners(bob);
    GetSignal<player::UpdateGameStateSignal>().Dispatch(player::EGameStates::Match);
    Use(ann);
    pvp::SearchFriend(bob.tag);
    SecondsUntil([&] { return Sees(bob, ann, player::EPlayerStatus::FRIEND_MATCHMAKING); });
    EXPECT_THAT(banners, IsEmpty());
    // The last wait ended on bob's device, so it is his replay that ends here.
    GetSignal<player::UpdateGameStateSignal>().Dispatch(player::EGameStates::MainMenu);
    EXPECT_FALSE(banners.empty()) << "though the replay's page is in front of the map";
}

TEST_F(FriendsOnTwoDevices, AChallengeEndsWithTheFriendship) {
    Befriend();
    WatchBanners(bob);
    Use(ann);
    pvp::SearchFriend("");
    SecondsUntil([&] { return !banners.empty(); });
    Use(bob);
    GetService<FriendService>()->SendRemoveRequest(ann.tag);
    SecondsUntil([&] { return banners.empty(); });
}

TEST(FriendBonusTiers, TellHowFarTheNextOneIs) {
    // A tier counts as reached at the upper end of its range: 299 is past 100 but short of 300, so
    // tier 1 is reached and tier 2 is next. At 600 no tier is left, which levelOf turns into 0.
    const FriendBonusTiers tiers{{1, 0, 100, nullptr}, {2, 100, 300, nullptr}, {3, 300, 600, nullptr}};
    using enum EFriendBonusStates;
    const struct {
        int score, reached, next;
        EFriendBonusStates state;  // while the day runs
    } cases[] = {{0, 0, 1, Running}, {299, 1, 2, Running}, {300, 2, 3, Running}, {600, 3, 0, Collectable}};
    for (const auto& [score, reached, next, state] : cases) {
        const auto levelOf = [](const FriendBonusTier* tier) { return tier ? tier->level : 0; };
        EXPECT_EQ(levelOf(backend::rules::ReachedFriendBonusTier(tiers, score)), reached) << score;
        EXPECT_EQ(levelOf(backend::rules::NextFriendBonusTier(tiers, score)), next) << score;
        EXPECT_EQ(backend::rules::FriendBonusState(tiers, false, score, 60), state) << score;
        // With no time left even a score of 0 is collectable, and once collected the score no
        // longer matters.
        EXPECT_EQ(backend::rules::FriendBonusState(tiers, false, score, 0), Collectable) << score;
        EXPECT_EQ(backend::rules::FriendBonusState(tiers, true, score, 0), Collected) << score;
    }
}

}
}
