/*
 * Checks the store of badges: what it announces, what it writes under a player's key, and what it
 * makes of stored text when it loads. The fixture gathers the three signals of the service in one
 * string, so a test compares the order of announcements as well as their number. The world beneath
 * it lets tests read and fill the stored text directly. The last test lets a reward command add
 * the badges.
 */
#include "match/spells/owned_spell.h"
#include "meta/notifications/notification_service.h"
#include "player/player_world.h"
#include "player/shared/reward.h"

#include <gmock/gmock.h>

namespace quintara::meta {
namespace {

using core::GlobalContext::GetSignal;

using enum ENotificationEvents;

class BadgeTest : public testing::Test {
protected:
    BadgeTest() {
        using core::GlobalContext::GetSignal;
        // A change is written as "+kind:id " or "-kind:id ", and "| " marks the end of a batch, so
        // the string also shows which changes share one update.
        GetSignal<NotificationAddedSignal>().AddListener(
            [this](ENotificationEvents kind, int id) { heard += engine::Format("+{0}:{1} ", kind, id); });
        GetSignal<NotificationRemovedSignal>().AddListener(
            [this](ENotificationEvents kind, int id) { heard += engine::Format("-{0}:{1} ", kind, id); });
        GetSignal<NotificationsUpdatedSignal>().AddListener([this] { heard += "| "; });
    }

    // Builds the stored form: the number of badges, then a kind and an id for each. Stored(1, 21,
    // 7) is one HeroUnlocked badge for hero 7.
    template<class... Numbers> static std::string Stored(Numbers... numbers) {
        return engine::ToBase64(engine::ToBytes(numbers...));
    }

    player::PlayerWorld world;
    NotificationService& badges = *BindService(std::make_shared<NotificationService>());
    std::string heard;
};

TEST_F(BadgeTest, ChangesAreAnnouncedAndSavedKindByKind) {
    badges.AddNotification(HeroUnlocked, 8);
    badges.Initialize("key");
    EXPECT_EQ(badges.GetTotalNoticationCount(), 0) << "what is stored replaces it";
    heard.clear();

    badges.AddNotification(SkinUnlocked, 71);
    badges.AddNotification(SkinDiscovered, 71);
    badges.AddNotification(SkinUnlocked, 81);
    // A duplicate changes nothing: the count stays at 3 and no signal is heard.
    badges.AddNotification(SkinUnlocked, 81);
    EXPECT_EQ(world.Stored("key"), Stored(3, 11, 71, 11, 81, 12, 71));
    EXPECT_EQ(badges.GetNotificationCountOfEvents({SkinUnlocked, SkinDiscovered}), 3);
    // Ids count once across the kinds: 71 has two badges and 81 has one, which makes 2.
    EXPECT_EQ(badges.GetUniqueNotificationCountOfEvents({SkinUnlocked, SkinDiscovered}), 2);

    // This and the next call match no badge, since 81 was only unlocked and no hero is marked, so
    // neither may announce anything.
    badges.RemoveNotification(SkinDiscovered, 81);
    badges.RemoveNotificationsOfEvent(HeroUnlocked);
    badges.RemoveNotificationsOfEvent(SkinUnlocked);
    badges.RemoveNotification(SkinDiscovered, 71);
    EXPECT_EQ(heard,
              "+SkinUnlocked:71 | +SkinDiscovered:71 | +SkinUnlocked:81 | "
              "-SkinUnlocked:71 -SkinUnlocked:81 | -SkinDiscovered:71 | ");
    EXPECT_EQ(world.Stored("key"), Stored(0));
}

TEST_F(BadgeTest, AListenerMayChangeTheStoreWhileAllAreRemoved) {
    badges.AddNotification(HeroUnlocked, 7);
    badges.AddNotification(HeroUnlocked, 8);
    // The badge must still be there when its removal is announced. The listener then empties the
    // store while the outer removal is under way; it listens only once, or its own removals would
    // call it again.
    core::GlobalContext::GetSignal<NotificationRemovedSignal>().AddListenerOnce([&](ENotificationEvents kind, int id) {
        EXPECT_TRUE(badges.HasNotification(kind, id));
        badges.RemoveAllNotifications();
    });
    badges.RemoveNotificationsOfEvent(HeroUnlocked);
    EXPECT_EQ(badges.GetTotalNoticationCount(), 0);
}

TEST_F(BadgeTest, LoadsWhatIsWholeAndStillExists) {
    // Each text is loaded under the same key, with the number of badges that must survive. In the
    // third, the count claims two billion, but only the pair 21, 7 is whole; the last 21 lacks an
    // id, so 1 remains.
    const std::pair<std::string, int> cases[] = {
        {Stored(4, 21, 7, 11, 70, 1, 101, 101, 0), 4},
        {Stored(4, 21, 99, 12, 99, 2, 99, 31, 99), 0},  // gone from the game
        {Stored(2'000'000'000, 21, 7, 21), 1},
        {Stored(-1, 21, 7), 0},
        {"", 0},
        {"no Base64!", 0},
    };
    for (const auto& [stored, count] : cases) {
        world.Store("key", stored);
        badges.Initialize("key");
        EXPECT_EQ(badges.GetTotalNoticationCount(), count) << stored;
    }
}

TEST_F(BadgeTest, TheKeyOfEarlierVersionsMovesToTheFirstPlayerWithoutBadges) {
    world.Store("qnt-notifications", Stored(1, 21, 7));
    // An empty list is still a saved one, so this player does not inherit the old badges. The key
    // "new" holds nothing, so it takes them over and the old key is emptied.
    world.Store("known", Stored(0));
    badges.Initialize("known");
    EXPECT_FALSE(badges.HasNotification(HeroUnlocked, 7));
    badges.Initialize("new");
    EXPECT_TRUE(badges.HasNotification(HeroUnlocked, 7));
    EXPECT_EQ(world.Stored("qnt-notifications"), "");
}

TEST_F(BadgeTest, ARewardMarksWhatItUnlockedOnItsHero) {
    const auto hero = world.AddHero(7), other = world.AddHero(8);
    const auto reward = std::make_shared<player::Reward>();
    const auto points = std::make_shared<player::SpellPointsReward>();
    points->spell = hero->SpellTree().SpellList()[0];
    points->unlockedSpell = true;
    reward->rewards = {points, std::make_shared<player::HeroRunesReward>()};  // of a hero that the player lacks
    for (auto* skin : {hero->skinStorage.GetSkin(71), other->skinStorage.GetSkin(81)}) {
        const auto fragments = std::make_shared<player::SkinFragmentReward>();
        fragments->skin = skin;
        // The fragments owned equal those just won, so the reward is what brought the skin to
        // light. Skin 71 is also unlocked below, and is then announced as unlocked and not as
        // discovered.
        fragments->amount = skin->fragments = 3;
        reward->rewards.push_back(fragments);
    }
    hero->skinStorage.GetSkin(71)->isUnlocked = true;

    UpdateNotificationsFromRewardCommand().Execute(reward);
    EXPECT_EQ(heard, engine::Format("+SpellUnlocked:{0} | +SkinUnlocked:71 | +SkinDiscovered:81 | ",
                                    points->spell->SpellSlotDefinitionId()));
    // Skin 71 now has two badges but counts once for its hero, and skin 81 belongs to the other
    // hero.
    badges.AddNotification(SkinDiscovered, 71);
    EXPECT_EQ(HeroNotifications::GetSkinNotificationCount(*hero), 1);
    EXPECT_TRUE(HeroNotifications::HasSpellNotifications(*hero));
}

}
}
