/*
 * Checks what the player gets to see when something fails. The tests hand exceptions to
 * ErrorService, which either dispatches the reload signal or opens a popup; the fixture turns both
 * into text in happened and keeps the latest popup, whose buttons the tests then press. Whether an
 * error reloads silently depends on a login since the last silent reload and on the loading model.
 */
#include "app/services/error_service.h"

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/context/vellmora_game_context.h"
#include "app/core_services.h"
#include "backend/exceptions.h"
#include "backend/network_service.h"
#include "engine/application.h"
#include "engine/recorded_log.h"
#include "game_classes.h"
#include "platform/firebase_controller.h"
#include "player/game_state.h"
#include "sdk/sheet.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::app {
namespace {

using backend::BackendException;
using backend::EBackendErrorCode;
using backend::EHttpErrorCode;
using core::GlobalContext::GetSignal;

class ErrorServiceTest : public testing::Test {
protected:
    ErrorServiceTest() {
        RegisterGameClasses();
        BindService(std::make_shared<backend::NetworkService>());
        BindService(std::make_shared<ui::DialogControllerService>());
        GetSignal<ReloadGameSignal>().AddListener([this] { happened += "reload"; });
        GetSignal<ui::OpenDialogSignal>().AddListener([this](const ui::OpenDialogVO& dialog) {
            // The cast gives null for another kind of context and the result is used at once, so
            // tests may lead to popups only.
            popup = std::dynamic_pointer_cast<ui::PopUpDialogContext>(dialog.context);
            // Drops everything up to the first hyphen: from x-Error-258 remains Error-258. Without
            // a hyphen npos + 1 is 0 and the whole name stays.
            happened += popup->debugName.substr(popup->debugName.find('-') + 1);
        });
    }
    void LogIn() { GetSignal<player::UserLoadedSignal>().Dispatch(*state->User()); }
    std::string Happened() { return std::exchange(happened, ""); }
    std::string Handle(const std::exception& exception) {
        errors.HandleBackendError(exception);
        return Happened();
    }

    TestWorld world;
    RecordedLog log;
    std::shared_ptr<player::IGameState> state = std::make_shared<player::IGameState>();
    std::shared_ptr<GameLoadModel> loading = BindModel(std::make_shared<GameLoadModel>());
    ErrorService errors;
    std::shared_ptr<ui::PopUpDialogContext> popup;
    std::string happened;
};

TEST_F(ErrorServiceTest, EachFailureHasItsPopup) {
    const auto failure = [](EHttpErrorCode kind, EBackendErrorCode code = EBackendErrorCode::None) {
        return BackendException("failed", kind, code);
    };
    EXPECT_EQ(Handle(failure(EHttpErrorCode::OutOfSync)), "Error-258");
    EXPECT_EQ(Handle(failure(EHttpErrorCode::NoNetworkConnection)), "Error-256");
    EXPECT_EQ(Handle(failure(EHttpErrorCode::NeedToUpdate)), "UpdateRequired");
    EXPECT_EQ(Handle(failure(EHttpErrorCode::UnusableData)), "UnusableData");
    EXPECT_EQ(Handle(failure(static_cast<EHttpErrorCode>(99))), "Error-273");
    EXPECT_EQ(Handle(failure(EHttpErrorCode::Error, EBackendErrorCode::Banned)), "Banned");
    EXPECT_EQ(Handle(failure(EHttpErrorCode::Error, EBackendErrorCode::UpdateVersion)), "UpdateRequired");
    EXPECT_EQ(Handle(failure(EHttpErrorCode::Aborted, EBackendErrorCode::ClanFull)), "Error-271");
    // The full stop makes this another text than Write failure, which leads to Error-256 in the
    // next test.
    EXPECT_EQ(Handle(std::runtime_error("Write failure.")), "Error-272");
    auto unknownAddress = failure(EHttpErrorCode::ServerNotReachable);
    unknownAddress.isAddressUnknown = true;
    EXPECT_EQ(Handle(unknownAddress), "Error-263");
}

TEST_F(ErrorServiceTest, StartsAgainWithoutAWordButNotForEver) {
    const std::pair<std::shared_ptr<std::exception>, const char*> cases[] = {
        {std::make_shared<std::runtime_error>("Write failure"), "Error-256"},
        {std::make_shared<std::runtime_error>("Arithmetic operation resulted in an overflow."), "Error-272"},
        {std::make_shared<backend::TlsFatalAlertException>("closed", 40), "Error-256"},
        {std::make_shared<BackendException>("stopped", EHttpErrorCode::Aborted), "Error-256"},
    };
    for (const auto& [failure, popupAfterwards] : cases) {
        // Each login allows one silent reload. The first failure uses it up, the second passes
        // because a reload is running, and the third gets the popup.
        LogIn();
        EXPECT_EQ(Handle(*failure), "reload") << failure->what();
        loading->isReloading = true;
        EXPECT_EQ(Handle(*failure), "reload") << "it has failed together with the first";
        loading->isReloading = false;
        EXPECT_EQ(Handle(*failure), popupAfterwards) << "the game has not come as far as a login";
    }
}

TEST_F(ErrorServiceTest, ThePlayerCanReloadAndATesterCanReport) {
    errors.ShowError(ErrorCodes::NotFound, true);
    EXPECT_EQ(popup->codeText.Localize(), "#277");
    EXPECT_FALSE(popup->allowBackButton);
    ASSERT_EQ(popup->buttons.size(), 1u);
    // Empties the record, which still holds the popup's own name, so that the next check sees the
    // button's effect alone.
    Happened();
    popup->buttons[0].buttonCallback();
    EXPECT_EQ(Happened(), "reload");

    // The fixture holds the state without binding it; from here on the player can be found, and
    // the log level Debug brings a second button.
    core::GlobalContext::Models().Bind(state);
    state->User()->logLevel = core::EBrendixLogType::Debug;
    errors.ShowError(ErrorCodes::NotFound, std::runtime_error("gone"), false, false);
    ASSERT_EQ(popup->buttons.size(), 2u);
    EXPECT_FALSE(popup->buttons[0].buttonCallback);
    Happened();
    popup->buttons[1].buttonCallback();
    EXPECT_EQ(Happened(), "CustomException-277");
    // The report has opened a popup of its own, so this is a button of the new one and not of the
    // one above.
    popup->buttons[0].buttonCallback();
    EXPECT_TRUE(engine::The<engine::Application>().IsQuitting());
}

TEST_F(ErrorServiceTest, AnOldGameLeadsToTheStoreAndStaysClosed) {
    errors.ShowUpdateRequiredPopup(std::runtime_error("old"));
    // The popup must outlast the press, or the player could go on with the old game.
    EXPECT_FALSE(popup->closeAutomatically);
    popup->buttons[0].buttonCallback();
    EXPECT_TRUE(sdk::Sheet::Current());
}

}
}
