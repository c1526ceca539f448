#pragma once

#include <functional>
#include <vector>

#include "ui/dialogs/dialog_signals.h"

namespace quintara::ui {

// Handles the context of a dialog that accepts several context classes. The first handler with a matching class gets
// the context.
//
//     resolver.Add<ShopDialogContext>([this](ShopDialogContext& shop) { ShowTab(ETabs::Shop, shop.category); });
class DialogContextResolver {
public:
    template<class T> void Add(std::function<void(T&)> handler) {
        handlers.push_back([handler = std::move(handler)](IDialogContext& context) {
            T* const typed = dynamic_cast<T*>(&context);
            if (typed) handler(*typed);
            return typed != nullptr;
        });
    }

    bool Resolve(IDialogContext* context) const {
        if (!context) return false;
        for (const auto& handle : handlers) {
            if (handle(*context)) return true;
        }
        return false;
    }

private:
    std::vector<std::function<bool(IDialogContext&)>> handlers;
};

}
