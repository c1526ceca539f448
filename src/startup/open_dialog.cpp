/*
 * Opens one dialog that is chosen by its class name, with a context read from JSON text.
 * PrepareDialog looks both classes up among the described types, stores the result in the shared
 * Prepared object and returns the name of a scene. PreparedDialogOpener later takes it from there,
 * logs the player in and dispatches the request to open the dialog. PrepareDialog has to run
 * first, because the opener does nothing when no dialog is stored.
 */
#include "startup/open_dialog.h"

#include <boost/algorithm/string/predicate.hpp>

#include "core/common/assembly_helper.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/text.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::startup {

using core::AssemblyHelper::GetTypesOfBaseType;
using core::GlobalContext::GetSignal;
using engine::Class;

namespace {

struct Prepared {
    const Class* dialog = nullptr;
    std::shared_ptr<ui::IDialogContext> context;
};

// Null if there is no such class, or it is abstract.
template<class T> const Class* FindClass(const std::string& name) {
    for (const Class* type : GetTypesOfBaseType<T>()) {
        // The case of the name does not matter, so "popupdialog" finds PopupDialog. The first
        // match wins.
        if (type->make && boost::iequals(type->name, name)) return type;
    }
    return nullptr;
}

std::string DialogNames() {
    std::string names;
    for (const Class* type : GetTypesOfBaseType<ui::ADialog>()) {
        if (type->make) names.append(names.empty() ? "" : ", ").append(type->name);
    }
    return names;
}

std::shared_ptr<ui::IDialogContext> MakeContext(const std::string& dialogName, const std::string& text) {
    // Empty text is read as an empty object, so a context class that is found by name is still
    // created, with no field set from data.
    engine::JsonDocument document("--context", text.empty() ? "{}" : text);
    document.isStrict = true;
    const auto typeName = document.Root().Find("type");
    // Without a "type", PopupDialog leads to the class name PopupDialogContext.
    const Class* const type =
        FindClass<ui::IDialogContext>(typeName ? std::string(typeName->Text()) : dialogName + "Context");
    if (!type) {
        // With no text nothing is lost, and the dialog opens with a null context. Given text
        // without a matching class is an error instead, and Fail must not return, because type is
        // dereferenced below.
        if (text.empty()) return nullptr;
        document.Root().Fail("needs the \"type\" of a context that is described");
    }
    std::shared_ptr<engine::Living> made = type->make();
    // Casting to void* gives the address of the complete object, which can differ from that of its
    // Living base. Read gets an untyped pointer and cannot correct the offset itself.
    type->Read(dynamic_cast<void*>(made.get()), document.Root());
    return std::dynamic_pointer_cast<ui::IDialogContext>(made);
}

}

std::string PrepareDialog(const std::string& dialogName, const std::string& context) {
    const Class* const dialog = FindClass<ui::ADialog>(dialogName);
    if (!dialog) {
        throw engine::Error(engine::Format("There is no dialog '{0}', but these: {1}", dialogName, DialogNames()));
    }
    engine::The<Prepared>() = {dialog, MakeContext(std::string(dialog->name), context)};
    return "Dialogs";
}

// The player is logged in first, because dialogs show his data and many send requests to the server.
void PreparedDialogOpener::OnStarted() {
    if (!engine::The<Prepared>().dialog) return;
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(engine::Bind(this, [](const player::User&) {
        const auto& [dialog, context] = engine::The<Prepared>();
        GetSignal<ui::OpenDialogSignal>().Dispatch({dialog->key, context});
        const auto* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
        // Checked right after the dispatch, to notice a dialog that has already closed itself. A
        // missing controller also ends in the error message.
        if (dialogs && dialogs->IsDialogOpen(dialog->key)) return;
        core::Logger<PreparedDialogOpener>().LogError(
            "{0} has closed at once: it needs a context that only the game can give", dialog->name);
    }));
    // Comes after the listener was added, so that a profile delivered during this call is not
    // missed.
    GetSignal<player::LoadLocalPlayerDataSignal>().Dispatch();
}

}
