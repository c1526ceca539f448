/*
 * Checks how feature statuses follow from barriers, overrides and the player. A test configures
 * features with a barrier, changes the user and dispatches the loaded or updated signal; the
 * service then asks the barriers and announces changes by signals, which the fixture collects as
 * text in heard. The last test calls the barriers directly, without the service.
 */
#include "app/features/feature_service.h"

#include <gmock/gmock.h>

#include "app/core_services.h"
#include "app/features/feature_barriers.h"
#include "app/test_definitions.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::app {
namespace {

using core::GlobalContext::GetSignal;
using enum EFeatureStatus;
using player::User;

class FeatureTest : public testing::Test {
protected:
    FeatureTest() {
        BindModel(player);
        BindModel(std::make_shared<player::GameDatabaseModel>(database));
        // The area has the number 3 and the index 4. Users refer to the number while
        // AreaFeatureBarrier compares the index, so a mix-up of the two would show.
        auto& area = MakeDefinition<player::AreaDefinition>(3);
        area.areaIndex = 4;
        database.firstArea = &area;
        GetSignal<FeatureStatusChangedSignal>().AddListener([this](EFeatures feature, EFeatureStatus status) {
            heard += engine::Format("{0} {1}, ", feature, status);
        });
        GetSignal<FeatureReadyToUnlockSignal>().AddListener(
            [this](EFeatures feature) { heard += engine::Format("{0} is ready, ", feature); });
    }
    // Hands out what was heard and empties it, so each check sees only what came after the one
    // before.
    std::string Heard() { return std::exchange(heard, ""); }
    void Load() { GetSignal<player::UserLoadedSignal>().Dispatch(*player->User()); }
    void Update() { GetSignal<player::UserUpdatedSignal>().Dispatch(*player->User()); }

    TestWorld world;
    std::shared_ptr<player::IGameState> player = std::make_shared<player::IGameState>();
    player::GameDatabase database;
    std::shared_ptr<FeatureService> features = std::make_shared<FeatureService>();
    std::string heard;
};

TEST_F(FeatureTest, AnnouncesAllWhenTheFirstPlayerIsLoadedAndThenChanges) {
    features->ConfigureFeature(EFeatures::CLANS, LOCKED, UserFeatureBarrier);
    features->ConfigureFeature(EFeatures::EVENTS, LOCKED, UserFeatureBarrier);
    EXPECT_EQ(features->GetFeatureStatus(EFeatures::SHOP_AD_OFFER), UNLOCKED) << "nobody configured it";
    player->User()->unlockedFeatures = {EFeatures::EVENTS};
    Update();
    EXPECT_EQ(Heard(), "");
    EXPECT_EQ(features->GetFeatureStatus(EFeatures::EVENTS), LOCKED);
    Load();
    EXPECT_EQ(Heard(), "CLANS LOCKED, EVENTS UNLOCKED, ");
    Load();
    Update();
    EXPECT_EQ(Heard(), "");
    player->User()->unlockedFeatures.push_back(EFeatures::CLANS);
    Update();
    EXPECT_EQ(Heard(), "CLANS UNLOCKED, ");
}

TEST_F(FeatureTest, AnOverrideWinsUntilItIsCleared) {
    features->ConfigureFeature(EFeatures::CLANS, LOCKED, UserFeatureBarrier);
    Load();
    Heard();
    // CLANS is LOCKED already, so this override announces nothing. Later updates find the barrier
    // open behind it and say so once, and clearing it brings the change to UNLOCKED.
    features->OverrideStatus(EFeatures::CLANS, LOCKED);
    player->User()->unlockedFeatures = {EFeatures::CLANS};
    Update();
    Update();
    EXPECT_EQ(Heard(), "CLANS is ready, ");
    features->ClearStatusOverride(EFeatures::CLANS);
    features->OverrideStatus(EFeatures::UNLOCK_TOKENS, LOCKED);
    features->OverrideStatus(EFeatures::UNLOCK_TOKENS, UNLOCKED);
    EXPECT_EQ(Heard(), "CLANS UNLOCKED, UNLOCK_TOKENS LOCKED, UNLOCK_TOKENS UNLOCKED, ");
}

TEST_F(FeatureTest, AListenerMayOverrideOtherFeatures) {
    features->ConfigureFeature(EFeatures::CLANS, LOCKED, UserFeatureBarrier);
    GetSignal<FeatureStatusChangedSignal>().AddListener([&](EFeatures feature, EFeatureStatus) {
        // An override can raise this same signal, so the listener reacts to CLANS only. The twenty
        // further features are added while the service is still announcing, so its loop must bear
        // a container that grows.
        if (feature != EFeatures::CLANS) return;
        for (int other = 100; other < 120; ++other) features->OverrideStatus(static_cast<EFeatures>(other), UNLOCKED);
    });
    Load();
    EXPECT_EQ(features->GetFeatureStatus(EFeatures::CLANS), LOCKED);
}

TEST_F(FeatureTest, BarriersReadThePlayer) {
    User& user = *player->User();
    const auto ask = [&](const FeatureBarrier& barrier) { return barrier(user, EFeatures::CLANS); };
    user.areaDefinitionId.SetValue(3);
    EXPECT_EQ(ask(IdleRewardFeatureBarrier), LOCKED);
    // Area 3 has the index 4, which reaches 4 but not 5.
    EXPECT_EQ(ask(AreaFeatureBarrier(4)), UNLOCKED);
    EXPECT_EQ(ask(AreaFeatureBarrier(5)), LOCKED);
    user.idleRewardStorage.SetCooldownTime(2, 0);
    EXPECT_EQ(ask(IdleRewardFeatureBarrier), UNLOCKED) << "full stacks have stopped the cooldown";
    user.idleRewardStorage.SetCooldownTime(1, 0);
    EXPECT_EQ(ask(IdleRewardFeatureBarrier), LOCKED) << "a new account";
    user.areaDefinitionId.SetValue(7);
    EXPECT_EQ(ask(IdleRewardFeatureBarrier), UNLOCKED);
    EXPECT_EQ(ask(AreaFeatureBarrier(4)), LOCKED) << "there is no such area";

    EXPECT_EQ(ask(HeroKeyFeatureBarrier), LOCKED);
    user.hasCollectedKeys = true;
    EXPECT_EQ(ask(HeroKeyFeatureBarrier), UNLOCKED);

    // With no barrier nothing locks. One locked barrier is enough to lock the whole: the user is
    // still in area 7, which the database does not have.
    EXPECT_EQ(ask(CompositeFeatureBarrier({})), UNLOCKED);
    EXPECT_EQ(ask(CompositeFeatureBarrier({UnlockedBarrier, AreaFeatureBarrier(4)})), LOCKED);
}

}
}
