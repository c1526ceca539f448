/*
 * Signs simulated devices in and out of the game services and checks what outlasts a restart: the
 * account file, the flag in the preferences and the reached achievements. SignIn waits for a login
 * and turns the error it throws into text, so an empty string means success. The player's reply is
 * chosen on the substitute before the login starts. Where a login is abandoned, the pause signal
 * comes first and ResetLoginPromise second.
 */
#include "platform/game_services_plugin.h"

#include "backend/shared/keys.h"
#include "engine/secrets.h"
#include "platform/game_services_substitutes.h"
#include "platform/platform_world.h"
#include "player/game_database.h"
#include "player/progress_definitions.h"
#include "sdk/files.h"
#include "sdk/game_services.h"

namespace quintara::platform {
namespace {

class GameServicesTest : public PlatformTest {
protected:
    static IGameServices& Services() { return *GetService<IGameServices>(); }
    // The default of -1 tells a flag that was never written from a stored 0 or 1.
    static int Flag() { return The<engine::Preferences>().GetInt("GameServicesRequested", -1); }

    std::string SignIn(bool forced) {  // the failure, if there is one
        try {
            devices.Await(Services().LoginToGameServices(forced));
            return "";
        } catch (const engine::Error& error) {
            return error.what();
        }
    }
};

TEST_F(GameServicesTest, TheAccountOutlivesARestartAndMovesWithItsFile) {
    EXPECT_EQ(Services().UserId(), "");
    // A pause with no login under way must not count as a refusal, or the unforced login below
    // would fail.
    GoToBackground();
    ASSERT_EQ(SignIn(false), "") << "who has not been asked has refused nothing";
    const std::string id = Services().UserId();
    // The id is the SHA-256 of the proof, so whoever holds the proof can compute the id from it.
    EXPECT_EQ(id, engine::Sha256Hex(Services().Proof()));
    const std::string file = *The<sdk::Files>().Read(sdk::GameServices::accountFile);

    devices.Restart();
    // No login is called after the restart. The signal alone has to start one, and it must find
    // the stored account.
    GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
    devices.Frames(1);
    EXPECT_EQ(Services().UserId(), id) << "the first update signs in";

    devices.Add();
    SignIn(false);
    EXPECT_NE(Services().UserId(), id);
    // The file has to be in place before the login, which would otherwise create a new account, as
    // on the device before.
    devices.Add();
    The<sdk::Files>().Write(sdk::GameServices::accountFile, file);
    SignIn(false);
    EXPECT_EQ(Services().UserId(), id);
}

TEST_F(GameServicesTest, ADamagedAccountIsNotReplaced) {
    // The JSON is cut off. Even a forced login has to fail and leave the file as it is, because a
    // new account written over it would destroy what is left of the old one.
    The<sdk::Files>().Write(sdk::GameServices::accountFile, R"({"secret": "abc)");
    EXPECT_EQ(SignIn(true), "Login Failed");
    EXPECT_EQ(The<sdk::Files>().Read(sdk::GameServices::accountFile), R"({"secret": "abc)");
}

TEST_F(GameServicesTest, WhoRefusedOrSignedOutIsOnlyAskedByForce) {
    // Each entry leaves a device with a login that was refused, abandoned or ended. Afterwards an
    // unforced login must fail and a forced one succeed.
    const std::function<void()> waysOut[] = {
        [&] {
            The<sdk::GameServices>().signIn = sdk::GameServices::ESignIn::Refuse;
            EXPECT_EQ(SignIn(false), "Login Failed");
            // Accepting again makes sure that the next unforced login fails because of what was
            // remembered, not because the substitute still refuses.
            The<sdk::GameServices>().signIn = sdk::GameServices::ESignIn::Accept;
        },
        [&] {
            The<sdk::GameServices>().signIn = sdk::GameServices::ESignIn::NeverAnswer;
            // The promise is not awaited, since it would never be settled.
            Services().LoginToGameServices(false);
            GoToBackground();
            Services().ResetLoginPromise();
            The<sdk::GameServices>().signIn = sdk::GameServices::ESignIn::Accept;
        },
        [&] {
            SignIn(false);
            GoToBackground();
            EXPECT_EQ(Flag(), 1);
            Services().LogoutOfGameServices();
        },
        [&] {
            Services().ShowNativeAchievementDialog(nullptr, true);
            devices.Frames(1);
            Press("Sign out");
        },
    };
    for (const auto& leave : waysOut) {
        // A fresh device keeps the flag of one way out from deciding the next.
        devices.Add();
        leave();
        EXPECT_THAT(SignIn(false), HasSubstr("Already Requested Once"));
        EXPECT_EQ(SignIn(true), "");
        EXPECT_EQ(Flag(), 1);
    }
}

TEST_F(GameServicesTest, CallersShareOneSignInUntilItIsReset) {
    // The second call is forced and still joins the login under way, so the first promise is
    // settled along with it.
    const auto first = Services().LoginToGameServices(false);
    EXPECT_EQ(SignIn(true), "");
    EXPECT_FALSE(first.IsPending());

    Services().LogoutOfGameServices();
    const auto forgotten = Services().LoginToGameServices(true);
    GoToBackground();
    Services().ResetLoginPromise();
    devices.Frames(2);
    // The reset cuts the old promise off: it stays pending although the substitute would accept,
    // and the flag is 0 instead of 1.
    EXPECT_TRUE(forgotten.IsPending());
    EXPECT_EQ(Flag(), 0);

    The<sdk::GameServices>().isAvailable = false;
    EXPECT_THAT(SignIn(true), HasSubstr("local user"));
}

TEST_F(GameServicesTest, ReachedAchievementsAreKeptAndMarked) {
    const auto& stats = player::Database().achievementDatabase.playerStats;
    // The test for an empty list has to come first, because it guards the access to element 0.
    const auto stat = std::ranges::find_if(stats, [](const auto* each) {
        return !each->playerMileStones.empty() && !each->playerMileStones[0].androidId.empty();
    });
    ASSERT_NE(stat, stats.end());
    const std::string id = (*stat)->playerMileStones[0].androidId;
    EXPECT_FALSE(devices.Await(Services().UpdateAchievment(id, 100))) << "nobody is signed in";
    SignIn(false);
    EXPECT_TRUE(devices.Await(Services().UpdateAchievment(id, 100)));
    // Lower progress is accepted but takes nothing back: after the restart the achievement is
    // still marked.
    EXPECT_TRUE(devices.Await(Services().UpdateAchievment(id, 50)));

    devices.Restart();
    Services().ShowNativeAchievementDialog(nullptr, true);
    devices.Frames(1);
    ASSERT_EQ(SheetTitle(), "Achievements");
    EXPECT_TRUE(sdk::Sheet::Current()->Content().rows[0].isMarked);
    EXPECT_THAT(sdk::Sheet::Current()->Content().text, testing::StartsWith("1 of "));
    Press("OK");
    EXPECT_EQ(SheetTitle(), "");
    EXPECT_TRUE(Services().IsLoggedIn());
}

TEST_F(GameServicesTest, TheEditorsSignInTakesThreeSeconds) {
    auto& editor = engine::NewObject("Services").Add<EditorGameServices>();
    const auto signIn = editor.LoginToGameServices(false);
    // 29 frames of 0.1 s make 2.9 s, just short of the end. Three more make 3.2 s, which is past
    // it even if the tenths do not add up exactly.
    devices.Frames(29, 0.1);
    EXPECT_TRUE(signIn.IsPending());
    devices.Frames(3, 0.1);
    EXPECT_TRUE(editor.IsLoggedIn());
    EXPECT_FALSE(editor.LoginToGameServices(false).IsPending());
}

}
}
