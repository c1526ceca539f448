#pragma once

#include <memory>
#include <vector>

#include "engine/disposable.h"

namespace quintara::core {

// Disposes others with itself, each once. It may be filled and disposed again.
class CompositeDisposable : public engine::IDisposable {
public:
    void Attach(std::shared_ptr<engine::IDisposable> disposable);
    void Detach(const std::shared_ptr<engine::IDisposable>& disposable);
    void Dispose() override;

    auto begin() const { return disposables.begin(); }
    auto end() const { return disposables.end(); }

private:
    std::vector<std::shared_ptr<engine::IDisposable>> disposables;
};

// Returns a CompositeDisposable with both; that is the first one itself if it already is one.
std::shared_ptr<CompositeDisposable> Attach(std::shared_ptr<engine::IDisposable> disposable,
                                            std::shared_ptr<engine::IDisposable> attachment);

}
