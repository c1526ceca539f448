/*
 * Watches a cooldown and a stacking cooldown while their time is set or runs out. Listeners write
 * what they hear into a string, so both the signals and their order are compared. Time moves only
 * through Pass, which advances the clock and then sends one update, however long the step is.
 */
#include "player/player_stores.h"

#include <gmock/gmock.h>

#include "player/player_world.h"

namespace quintara::player {
namespace {

using testing::ElementsAre;

class PlayerStoresTest : public testing::Test, public PlayerWorld {};

TEST_F(PlayerStoresTest, ACooldownTellsWhatHappensToIt) {
    Cooldown cooldown("test");
    std::string heard;
    cooldown.OnUpdated.AddListener([&](engine::TimeSpan) { heard += "updated "; });
    cooldown.OnStarted.AddListener([&] { heard += "started "; });
    cooldown.OnFinished.AddListener([&] { heard += "finished "; });
    cooldown.OnTimeSet.AddListener([&](engine::TimeSpan before, engine::TimeSpan now) {
        heard += engine::Format("set from {0} to {1} ", before.TotalSeconds(), now.TotalSeconds());
    });
    // The rows share one cooldown, so each starts from the time the last one set. Setting 60 twice
    // is silent the second time, 30 changes a running countdown without starting it anew, and a
    // negative time on a stopped one does nothing.
    const std::pair<float, std::string> cases[] = {{-5, ""},
                                                   {60, "updated started set from 0 to 60 "},
                                                   {60, ""},
                                                   {30, "updated set from 60 to 30 "},
                                                   {0, "updated finished set from 30 to 0 "}};
    for (const auto& [seconds, expected] : cases) {
        cooldown.SetSecondsLeft(seconds);
        EXPECT_EQ(std::exchange(heard, ""), expected) << seconds;
    }
    cooldown.SetSecondsLeft(2);
    heard.clear();
    Pass(3.5);
    Pass(3.5);
    // The first step overshoots the 2 seconds and ends the countdown; the second raises nothing
    // more. Time that runs out by itself does not raise OnTimeSet.
    EXPECT_EQ(heard, "updated finished ");
    EXPECT_EQ(cooldown.SecondsLeft(), 0);
}

TEST_F(PlayerStoresTest, ACooldownStaysAsItsListenerLeftIt) {
    // Both ways of ending are called from inside OnUpdated, while the cooldown is handling its own
    // update. It must not go on afterwards: 60 - 2 = 58 remains, and the second step changes
    // nothing.
    for (const auto end : {&Cooldown::Stop, &Cooldown::Dispose}) {
        Cooldown cooldown("test");
        cooldown.SetSecondsLeft(60);
        cooldown.OnUpdated.AddListener([&](engine::TimeSpan) { (cooldown.*end)(); });
        Pass(2);
        Pass(2);
        EXPECT_FALSE(cooldown.IsRunning());
        EXPECT_EQ(cooldown.SecondsLeft(), 58);
    }
}

TEST_F(PlayerStoresTest, AStackingCooldownEarnsStacksUntilItHasAll) {
    StackingCooldown cooldown("test", 2, 100);
    const auto state = [&] { return std::pair(cooldown.currentStackCount.Value(), cooldown.cooldown.SecondsLeft()); };
    // A stack takes 100 seconds, so the 1000 asked for is cut to 100.
    cooldown.SetCooldownTime(0, 1000);
    EXPECT_EQ(state(), std::pair(0, 100.0f));
    Pass(150);
    // The 50 seconds beyond the first stack are lost, and the next countdown starts with its full
    // 100. With both stacks earned there is no countdown left.
    EXPECT_EQ(state(), std::pair(1, 100.0f));
    Pass(150);
    EXPECT_EQ(state(), std::pair(2, 0.0f));

    cooldown.SetCooldownTime(0, 50);
    // 5 is cut to the limit of 2, which also ends the countdown of 50 seconds.
    cooldown.SetCooldownTime(5, 50);
    EXPECT_EQ(state(), std::pair(2, 0.0f)) << "the countdown that ends here has earned nothing";

    cooldown.SetCooldownTime(0, 0);
    // The listener throws in the middle of the start. The caller gets the exception, yet the
    // countdown must already be set up to earn its stack when the 50 seconds are over.
    cooldown.cooldown.OnStarted.AddListenerOnce([] { throw std::runtime_error("a broken widget"); });
    EXPECT_THROW(cooldown.SetCooldownTime(0, 50), std::runtime_error);
    Pass(60);
    EXPECT_EQ(state().first, 1) << "it goes on earning";
}

}
}
