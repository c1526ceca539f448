/*
 * Keeps a list without duplicates in the order of attachment, and empties it from the front on
 * disposal. The free Attach extends a composite that it is given, and otherwise wraps both objects
 * in a new one.
 */
#include "core/common/composite_disposable.h"

#include <algorithm>

namespace quintara::core {

void CompositeDisposable::Attach(std::shared_ptr<engine::IDisposable> disposable) {
    if (std::ranges::find(disposables, disposable) == end()) disposables.push_back(std::move(disposable));
}

void CompositeDisposable::Detach(const std::shared_ptr<engine::IDisposable>& disposable) {
    std::erase(disposables, disposable);
}

void CompositeDisposable::Dispose() {
    while (!disposables.empty()) {  // what is disposed may detach others
        // The item leaves the list before its Dispose runs, so a nested Dispose cannot reach it
        // again. The local pointer keeps it alive during the call.
        const auto first = std::move(disposables.front());
        disposables.erase(disposables.begin());
        first->Dispose();
    }
}

std::shared_ptr<CompositeDisposable> Attach(std::shared_ptr<engine::IDisposable> disposable,
                                            std::shared_ptr<engine::IDisposable> attachment) {
    auto composite = std::dynamic_pointer_cast<CompositeDisposable>(disposable);
    if (!composite) {
        composite = std::make_shared<CompositeDisposable>();
        composite->Attach(std::move(disposable));
    }
    composite->Attach(std::move(attachment));
    return composite;
}

}
