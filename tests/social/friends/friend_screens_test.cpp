/*
 * Drives the friend list, its cells and the friend bonus inside the real social dialog. Friends
 * are added straight to the local user, which the widgets follow, while cells and animations take
 * frames to appear. The tests therefore alternate between changing the user, running frames and
 * reading rows or texts. Cells and bonus are also tried under odd conditions, such as missing
 * parts or a very slow network.
 */
#include "meta/menu/currency_bar_signals.h"
#include "meta/profile/dialog_devices.h"
#include "meta/rewards/rewards_dialog.h"
#include "social/friends/friend_bonus_widget.h"
#include "social/friends/friend_list_widget.h"
#include "social/friends/social_dialog.h"
#include "social/rankings/rank_delta_widget.h"
#include "toolbox/layout/test_list.h"

namespace quintara::social {
namespace {

using player::LocalUser;
using testing::Contains;
using testing::ElementsAre;

struct FriendScreens : meta::DialogDevices {
    // The tag is set on the score as well, and the friend is complete before being added, because
    // adding informs the list at once.
    static std::shared_ptr<player::Friend> AddFriend(const std::string& tag, int score) {
        const auto added = std::make_shared<player::Friend>(tag);
        added->score.tag = tag;
        added->score.score.SetValue(score);
        LocalUser().friends.Add(added);
        return added;
    }
    // Lists the rows from top to bottom, with "self" in place of the player's own tag.
    static std::vector<std::string> Tags(const FriendListWidget& list) {
        std::vector<std::string> tags;
        for (const auto& row : list.Entries()) tags.push_back(row->IsSelf() ? "self" : row->Tag());
        return tags;
    }
};

TEST_F(FriendScreens, TheListRanksThePlayerAmongTheFriendsOfTheMoment) {
    Frames(120);  // until the chat has asked the server for the friends, who are none
    const auto best = AddFriend("best", 90);
    // A negative score puts this friend below the player, so the player's row lies in the middle.
    AddFriend("last", -10);
    auto& list = *Open<SocialDialog>().Object().GetBelow<FriendListWidget>(false);
    Frames(60);
    EXPECT_THAT(Tags(list), ElementsAre("best", "self", "last"));
    AddFriend("new", 70);
    // No frame runs between adding the friend and this check: the ranking must be updated
    // immediately.
    EXPECT_THAT(Tags(list), ElementsAre("best", "new", "self", "last"));

    ASSERT_EQ(list.Entries().size(), 4u);
    list.OnSelect(*list.Entries()[0]);
    EXPECT_EQ(list.GetSelectedFriend(), best.get());
    // Row 2 of best, new, self, last is the player. Selecting it also clears the earlier
    // selection.
    list.OnSelect(*list.Entries()[2]);
    EXPECT_EQ(list.GetSelectedFriend(), nullptr) << "there is nothing to do with oneself";
    LocalUser().friends.Remove(best);
    EXPECT_THAT(Tags(list), ElementsAre("new", "self", "last"));
}

TEST_F(FriendScreens, TheArrowOfANewRankRisesOnceWhileALongListIsBuilt) {
    Frames(120);
    // Scores fall from 100 to 86, so the order is fixed and the list is long enough to be still
    // growing while the arrow moves.
    for (int i = 0; i < 15; ++i) AddFriend(std::to_string(i), 100 - i);
    ui::OpenDialog<SocialDialog>();
    Frames(10);
    const auto& list = *Front().Object().GetBelow<FriendListWidget>(false);
    const auto& arrow = list.Layout().Model().GetCell(0)->renderer->Object().Find("Body/Change/Icon")->GetTransform();
    for (int frame = 0; frame < 60; ++frame) {
        const float before = arrow.LocalPosition().y;
        Frames(1);
        // Were the animation restarted whenever a row is added, the arrow would drop back to its
        // start and fail here.
        EXPECT_GE(arrow.LocalPosition().y, before) << frame;
    }
    EXPECT_EQ(list.Entries().size(), 16u);
}

TEST_F(FriendScreens, AListWithoutADelayIsThereAtOnce) {
    Frames(120);
    for (int i = 0; i < 5; ++i) AddFriend(std::to_string(i), 100 - i);
    auto& list = *Open<SocialDialog>().Object().GetBelow<FriendListWidget>(false);
    Frames(60);
    toolbox::Author(list, "cellCreationDelay", 0.0f);
    // Hands the list its own rows again. With no delay all six, five friends and the player, must
    // exist before another frame runs.
    list.SetFriends(FriendListWidget::Rows(list.Entries()), true);
    EXPECT_EQ(list.Entries().size(), 6u);
}

TEST_F(FriendScreens, ACellCanDoWithoutItsOptionalParts) {
    engine::SceneObject& place = engine::NewObject("place");
    // Under an inactive parent the copy does not start yet, so its parts can be taken away before
    // it first uses them.
    place.SetActive(false);
    auto& original = engine::The<engine::Assets>().LoadTemplate("social/friend_cell");
    auto& cell = *engine::Instantiate(original, &place).Get<FriendListCellRenderer>();
    const auto author = [](engine::Component& component, const char* json) {
        // The cast to void* yields the address of the whole object, whatever its class, which is
        // where the fields are written.
        engine::Classes::Of(component).Read(dynamic_cast<void*>(&component), engine::JsonDocument("", json).Root());
    };
    author(cell, R"({"friendNameTxt": null, "friendActionTxt": null, "facebookNameTxt": null, "removeButton": null,
                     "friendButton": null, "interactionOverlay": null, "animator": null})");
    author(*cell.Object().Get<RankDeltaWidget>(), R"({"rankChangeIcon": null})");
    place.SetActive(true);
    cell.SetData(std::make_shared<FriendListEntryVO>(AddFriend("best", 90)));
    // The score must still be shown when everything optional is gone.
    EXPECT_THAT(TextsBelow(place), Contains("90"));
}

TEST_F(FriendScreens, TheBonusIsCountedUpTierByTierAndThenCollected) {
    const auto& dialog = Open<SocialDialog>().Object();
    const auto& bonus = *dialog.GetBelow<FriendBonusWidget>(false);
    Frames(90);
    EXPECT_THAT(TextsBelow(dialog), Contains("0/5 wins"));

    Cheat("unlockFriendBonus");
    EXPECT_TRUE(bonus.IsInTransition());
    Frames(40);
    // After 40 frames the first tier of 5 is done and the goal has moved on to 10, while the
    // widget is still counting.
    EXPECT_THAT(TextsBelow(dialog), Contains("0/10 wins")) << "the first tier is celebrated";
    RunUntil([&] { return !bonus.IsInTransition(); });

    // Read after the counting and before collecting, so that the comparison sees just the reward.
    const int gold = LocalUser().softCurrency.Amount();
    Press("Collect");
    Settle();
    EXPECT_TRUE(IsOpen<meta::RewardsDialog>());
    EXPECT_GT(LocalUser().softCurrency.Amount(), gold);
    EXPECT_TRUE(LocalUser().friendObject->friendBonusCollected.Value());
}

TEST_F(FriendScreens, ABonusThatIsLeftBeforeItArrivesDoesNotStopTheCurrencyBar) {
    std::vector<bool> updates;
    core::GlobalContext::GetSignal<meta::ToggleCurrencyAutoUpdateSignal>().AddListener(
        [&](const engine::Living&, bool isEnabled) { updates.push_back(isEnabled); });
    const auto& dialog = Open<SocialDialog>().Object();
    Frames(90);
    Cheat("unlockFriendBonus");
    RunUntil([&] { return !dialog.GetBelow<FriendBonusWidget>(false)->IsInTransition(); });
    // Set only now, so that opening the dialog is not slowed and just the answer to Collect is
    // held back.
    Current().network->delay = 60;
    Press("Collect");
    Frames(600);
    // Collecting has paused the currency bar, and after 600 frames the answer is still awaited.
    EXPECT_THAT(updates, ElementsAre(false));
    TapOn();
    Frames(30);
    EXPECT_FALSE(IsOpen<meta::RewardsDialog>());
    // Leaving must switch the bar's updates on again exactly once, though the reward never
    // arrived.
    EXPECT_THAT(updates, ElementsAre(false, true));
}

}
}
