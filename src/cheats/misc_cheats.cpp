/*
 * Registers developer cheats that fit no other category: test dialogs, logging, simulated
 * conditions and the deletion of stored preferences. Actions with several steps have a function of
 * their own, and the rest are short lambdas or come from shared factories. The functions keep no
 * state between runs and act on services, signals and settings that they look up when called.
 */
#include "account/account_helper.h"
#include "app/context/application_signals.h"
#include "backend/network_service.h"
#include "cheats/account_cheats.h"
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "cheats/debug/achievement_test_dialog.h"
#include "cheats/debug/push_notification_test_dialog.h"
#include "cheats/debug/ui_toggle_dialog.h"
#include "cheats/user_modification_dialog.h"
#include "core/logging/log_manager.h"
#include "meta/settings/game_rating.h"
#include "platform/sdk_settings.h"
#include "player/game_state.h"
#include "replays/replay_dialog.h"
#include "toolbox/storage/preference_store.h"
#include "ui/dialogs/popup.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// To check whether the fonts have the currency symbols of all stores.
static constexpr const char* currencySymbols =
    "A1:₦₦ A2:łł A3:₽₽ A4:ДинДин A5:฿฿ A6:₴₴ A7:í A8:₫₫ A9:﷼﷼\n"
    "B1:££ B2:€€ B3:¢¢ B4:₪₪ B5:₩₩ B6:₭₭ B7:денден B8:₨₨ B9:₮₮\n"
    "C1:$$ C2:ƒƒ C3:₼₼ C4:лвлв C5:៛៛ C6:¥¥ C7:₡₡ C8:₱₱ C9:čč C0:؋؋";

static void ShowCurrencies() {
    // Each group of symbols has a code such as B2 in front, so a missing glyph can be named even
    // if it can't be read.
    const auto popup = CheatPopup("ShowCurrenciesCheat", "Currency Symbol Test", currencySymbols);
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok);
    ui::OpenDialog(popup);
}

static void ShowMockOffline() {
    const auto popup = CheatPopup("MockOfflineCheat", "Mock Offline",
                                  "This makes all checks from the NetworkService to be mocked as if you were offline.");
    // The buttons pass the wanted state instead of toggling it, so the outcome doesn't depend on
    // what was set before.
    popup->AddButton(ui::FixedLocalizedText("Off"),
                     [] { GetService<backend::NetworkService>()->MockOfflineConnection(false); });
    popup->AddButton(ui::FixedLocalizedText("On"),
                     [] { GetService<backend::NetworkService>()->MockOfflineConnection(true); });
    ui::OpenDialog(popup);
}

// Simulates a stay of 30 minutes in the background without leaving the game. The time is only
// passed along, not waited for. The order matters, as listeners expect to be sent to the
// background before they return from it.
static void ReturnFromBackground() {
    GetSignal<app::GameToBackgroundSignal>().Dispatch();
    GetSignal<app::GameFromBackgroundSignal>().Dispatch(engine::TimeSpan::FromMinutes(30));
}

static void GetOldSocialAccount() {
    // The proof is read from the local SDK settings, so the cheat needs a value there. An empty
    // one is caught before the restore starts, and the toast names the missing entry.
    const std::string proof = platform::SdkSettings::Read().oldSocialProof;
    if (proof.empty()) return ShowCheatToast("sdk-settings.json has no oldSocialProof");
    account::AccountHelper::ShowDefaultAccountRestore({.facebook = proof}, true);
}

// Deletes one stored value by its key. The key is moved into the lambda, which has to own it
// because the cheat runs after this call has returned.
static Cheat ForgetCheat(std::string name, std::string preference) {
    return DelegatedCheat(std::move(name), [preference = std::move(preference)] {
        GetService<toolbox::ILocalStorageWriter>()->Delete(preference);
    });
}

void RegisterMiscCheats(GameCheater& cheater) {
    // Two entries exercise error reporting in different ways. "Force crash" throws out of the
    // cheat itself, whereas "Force exception" hands a name and a text to the logger without a
    // throw of its own. Both reset entries use ForgetCheat and differ only in the key.
    cheater.RegisterCheats(
        CheatCategories::Misc, player::EAccountLevels::DEVELOPER,
        {
            // Prints the tag instead of the id, because logs are shared.
            DelegatedCheat("Print player id",
                           [] { core::Logger<GameCheater>().LogInfo(player::LocalUser().playerTag); }),
            UserImportCheat(),
            DelegatedCheat("Return from Background", &ReturnFromBackground),
            SetLogLevelCheat(),
            SetPapertrailEnabledCheat(),
            PlayAdCheat(),
            DelegatedCheat("User Modifications", [] { ui::OpenDialog<UserModificationDialog>(); }),
            DelegatedCheat("Show replays", [] { ui::OpenDialog<replays::ReplayDialog>(); }),
            DelegatedCheat("Show Achievements", [] { ui::OpenDialog<AchievementTestDialog>(); }),
            DelegatedCheat("Show Push Notifications", [] { ui::OpenDialog<PushNotificationTestDialog>(); }),
            DelegatedCheat("Show Currencies", &ShowCurrencies),
            DelegatedCheat("Show UI Toggler", [] { ui::OpenDialog<UIToggleDialog>(); }),
            DelegatedCheat("Get Old FB Account", &GetOldSocialAccount),
            // The exception is caught and logged by the button, so the game continues.
            DelegatedCheat("Force crash", [] { throw engine::Error("Crashlytics Test Exception"); }),
            DelegatedCheat(
                "Force exception",
                [] { core::Logger<GameCheater>().LogException("TestException", "This is a test exception!"); }),
            DelegatedCheat("Request Game Rating", [] { GetSignal<meta::RateGameSignal>().Dispatch(); }),
            ForgetCheat("Reset game rating", meta::RateGameCommand::playerPrefsKey),
            ForgetCheat("Reset user agreement", "userAgreement"),  // the key of an earlier version of the agreement
            DelegatedCheat("Mock Offline", &ShowMockOffline),
        });
}

}
