/*
 * Checks when the rating command opens its dialog, moving the clock from one expected question to
 * the next.
 */
#include "meta/settings/game_rating.h"

#include "meta/profile/dialog_devices.h"
#include "meta/settings/game_rating_dialog.h"
#include "sdk/sheet.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::meta {
namespace {

struct GameRating : DialogDevices {
    bool Asks() {
        command->Execute();
        Frames(30);
        return IsOpen<GameRatingDialog>();
    }

    std::shared_ptr<RateGameCommand> command = std::make_shared<RateGameCommand>();
};

TEST_F(GameRating, AsksAgainAWeekAfterLaterAndNeverAfterARating) {
    // A damaged record must count as none, so the first question still comes.
    core::GlobalContext::GetService<toolbox::ILocalStorageWriter>()->SetString("gameRating", "{damaged");

    ASSERT_TRUE(Asks());
    Back();
    // Together with the 0.05 days below this makes exactly a week, tested from both sides. Leaving
    // with back postpones the question just as "Later" does.
    Pass(engine::TimeSpan::FromDays(6.95));
    EXPECT_FALSE(Asks());
    Pass(engine::TimeSpan::FromDays(0.05));
    ASSERT_TRUE(Asks());
    Press("Later");
    EXPECT_FALSE(Asks());
    EXPECT_FALSE(sdk::Sheet::Current());

    Pass(engine::TimeSpan::FromDays(7));
    ASSERT_TRUE(Asks());
    Press("Rate");
    EXPECT_TRUE(sdk::Sheet::Current());
    Pass(engine::TimeSpan::FromDays(100));
    EXPECT_FALSE(Asks());
}

}
}
