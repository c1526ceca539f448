#pragma once

#include <memory>

#include "engine/description.h"
#include "engine/signal.h"
#include "engine/type_key.h"

namespace quintara::ui {

// What a dialog is to show. Each dialog says which classes of contexts it takes. One that is described and registered
// can also be written as JSON, to look at a dialog (see app/startup/open_dialog.h).
class IDialogContext : public virtual engine::Living {
public:
    static void Describe(engine::Description<IDialogContext>&) {}
};

struct OpenDialogVO {
    engine::TypeKey dialogType;
    std::shared_ptr<IDialogContext> context;
};

// Opens a dialog, or brings it to the front, or only gives it the context when it is there already. The dialog's class
// need only be declared:
//
//     GetSignal<OpenDialogSignal>().Dispatch<ShopDialog>(std::make_shared<ShopDialogContext>(category));
class OpenDialogSignal : public engine::Signal<OpenDialogVO> {
public:
    using Signal::Dispatch;
    template<class T> void Dispatch(std::shared_ptr<IDialogContext> context = nullptr) {
        Dispatch({engine::TypeKey::Of<T>(), std::move(context)});
    }
};

class CloseDialogSignal : public engine::Signal<engine::TypeKey> {
public:
    using Signal::Dispatch;
    template<class T> void Dispatch() { Dispatch(engine::TypeKey::Of<T>()); }
};
class CloseCurrentDialogSignal : public engine::Signal<> {};  // the one in front
class CloseAllDialogsSignal : public engine::Signal<> {};

// Only for a dialog that is open.
class UpdateDialogContextSignal : public engine::Signal<engine::TypeKey, std::shared_ptr<IDialogContext>> {
public:
    using Signal::Dispatch;
    template<class T> void Dispatch(std::shared_ptr<IDialogContext> context) {
        Dispatch(engine::TypeKey::Of<T>(), std::move(context));
    }
};

// Not when it only comes to the front.
class DialogOpenedSignal : public engine::Signal<engine::TypeKey> {};
class DialogClosedSignal : public engine::Signal<engine::TypeKey> {};

}
