#pragma once

#include <memory>

#include "core/messaging/global_context.h"
#include "engine/description.h"
#include "engine/signal.h"
#include "engine/type_key.h"

namespace quintara::ui {

// The base of all contexts. Contexts derive from DialogContext.
class IDialogContext : public virtual engine::Living {
public:
    static void Describe(engine::Description<IDialogContext>&) {}
};

// Tells a dialog what to show. A context belongs to one dialog class, which need only be declared. Using it with
// another dialog does not compile:
//
//     class ShopDialog;
//     struct ShopDialogContext : ui::DialogContext<ShopDialog> { ... };
//
// A context for two dialogs derives from the DialogContext of each. If it is described and registered, it can also be
// written as JSON (see startup/open_dialog.h).
template<class D> struct DialogContext : virtual IDialogContext { using Dialog = D; };
template<class D> using ContextOf = std::shared_ptr<DialogContext<D>>;

// A request to open a dialog, which can be stored for later.
struct OpenDialogVO {
    template<class D> static OpenDialogVO Of(ContextOf<D> context = nullptr) {
        return {engine::TypeKey::Of<D>(), std::move(context)};
    }

    engine::TypeKey dialogType;
    std::shared_ptr<IDialogContext> context;
};

// Opens a dialog. If it is already open, it is brought to the front and gets the new context.
class OpenDialogSignal : public engine::Signal<OpenDialogVO> {
public:
    using Signal::Dispatch;
    template<class D> void Dispatch(ContextOf<D> context = nullptr) {
        Dispatch(OpenDialogVO::Of<D>(std::move(context)));
    }
};

class CloseDialogSignal : public engine::Signal<engine::TypeKey> {
public:
    using Signal::Dispatch;
    template<class T> void Dispatch() { Dispatch(engine::TypeKey::Of<T>()); }
};
class CloseCurrentDialogSignal : public engine::Signal<> {};  // closes the foreground dialog
class CloseAllDialogsSignal : public engine::Signal<> {};

// Ignored if the dialog is not open.
class UpdateDialogContextSignal : public engine::Signal<engine::TypeKey, std::shared_ptr<IDialogContext>> {
public:
    using Signal::Dispatch;
    template<class D> void Dispatch(ContextOf<D> context) { Dispatch(engine::TypeKey::Of<D>(), std::move(context)); }
};

// Not raised when an open dialog comes to the front.
class DialogOpenedSignal : public engine::Signal<engine::TypeKey> {};
class DialogClosedSignal : public engine::Signal<engine::TypeKey> {};

// Short forms of dispatching OpenDialogSignal and CloseDialogSignal:
//
//     ui::OpenDialog<SettingsDialog>();
//     ui::OpenDialog(std::make_shared<ShopDialogContext>(category));
//     ui::CloseDialog<ShopDialog>();
template<class D> void OpenDialog(ContextOf<D> context = nullptr) {
    core::GlobalContext::GetSignal<OpenDialogSignal>().Dispatch<D>(std::move(context));
}
template<class C> void OpenDialog(std::shared_ptr<C> context) {
    core::GlobalContext::GetSignal<OpenDialogSignal>().Dispatch<typename C::Dialog>(std::move(context));
}
template<class D> void CloseDialog() { core::GlobalContext::GetSignal<CloseDialogSignal>().Dispatch<D>(); }

}
