/*
 * Tries out debuggers for single features on a simulated device: shop packages, the spellbook
 * intro, the conversion of spell points, vibrations and the recovery of dialogs. Some are operated
 * through the debug panel by pressing the buttons of their operations, others are added to a new
 * object and called directly. Animations and server answers take time, so frames are run or the
 * device settles before a result is read.
 */
#include "cheats/debug/add_friend_dialog.h"
#include "cheats/debug/debug_panel.h"
#include "cheats/debug/dialog_controller_debugger.h"
#include "cheats/debug/shop_pack_builder_debugger.h"
#include "cheats/debug/spellbook_reward_intro_debugger.h"
#include "cheats/debug/unlock_feature_debugger.h"
#include "cheats/debug/vibration_debugger.h"
#include "meta/profile/dialog_devices.h"
#include "player/game_state.h"
#include "ui/dialogs/toast.h"
#include "ui/vibration/vibration_service.h"

namespace quintara::cheats {
namespace {

using FeatureDebuggersTest = meta::DialogDevices;

TEST_F(FeatureDebuggersTest, ShowAPackageOfEachKind) {
    const auto context = std::make_shared<DebugPanelContext>();
    context->component = "ShopPackBuilderDebugger";
    const auto& debugger = *Open<DebugPanel>(context).Object().GetBelow<ShopPackBuilderDebugger>();
    for (const char* kind :
         {"BuildCurrency", "BuildKeyPack", "BuildSkinPack", "BuildSpellbook", "BuildSpellPointPack"}) {
        Press(kind);
        // One child after each press means that a new package replaces the one before it.
        EXPECT_EQ(debugger.Object().Children().size(), 1) << kind;
    }
}

TEST_F(FeatureDebuggersTest, OpenASpellbookWithoutAReward) {
    const auto context = std::make_shared<DebugPanelContext>();
    context->component = "SpellbookRewardIntroDebugger";
    const auto& debugger = *Open<DebugPanel>(context).Object().GetBelow<SpellbookRewardIntroDebugger>();
    // The steps build on each other, and each gets 180 frames to play before the next.
    for (const char* step : {"Show", "Tap", "Hide"}) {
        Press(step);
        Frames(180);
    }
    EXPECT_EQ(debugger.Object().Children().front()->GetTransform().LocalScale(), engine::Vector3()) << "it has ended";
}

TEST_F(FeatureDebuggersTest, TurnSpellPointsIntoTokens) {
    server->SetAccountLevel(player::LocalUser().playerTag, "DEVELOPER");
    auto& debugger = engine::NewObject("Points").Add<UnlockFeatureDebugger>();
    // The reward is chosen by reading JSON into the component, as serialized data would do it.
    const engine::JsonDocument data("data", R"({"rewardDefinitionId": 1216})");
    engine::ClassOf<UnlockFeatureDebugger>().Read(&debugger, data.Root());
    const int before = player::LocalUser().unlockTokens.Amount();
    debugger.ConvertPoints();
    // The tokens are compared only after the device has settled, so that the conversion has
    // arrived at the local user.
    Settle();
    EXPECT_GT(player::LocalUser().unlockTokens.Amount(), before);
}

TEST_F(FeatureDebuggersTest, ShowVibrationsAsToasts) {
    std::string shown;
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().AddListener(
        [&](const ui::ToastVO& toast) { shown += toast.message.Localize(); });
    engine::NewObject("Motor").Add<VibrationDebugger>().ShowVibrations();
    core::GlobalContext::GetService<ui::VibrationService>()->RegisterVibration(0.5f, 0, 1);
    // The duration of 0.5 seconds is shown as 500ms and the strength of 1 as 255.
    EXPECT_EQ(shown, "Vibrate 500ms @ 255");
}

TEST_F(FeatureDebuggersTest, RecoverTheDialogs) {
    auto& debugger = engine::NewObject("Dialogs").Add<DialogControllerDebugger>();
    // Nothing has been saved yet, and recovering must cope with that.
    debugger.Recover();
    debugger.OpenDialogs();
    Frames(60);
    debugger.DebugDialogToFront();
    Frames(60);
    EXPECT_TRUE(dynamic_cast<AddFriendDialog*>(&Front()));
    // The snapshot has to be taken while the dialog is open, because Recover later brings back
    // what it holds.
    debugger.TakeSnapshot();
    ui::CloseDialog<AddFriendDialog>();
    Frames(60);
    debugger.Recover();
    Frames(60);
    EXPECT_TRUE(IsOpen<AddFriendDialog>());
}

}
}
