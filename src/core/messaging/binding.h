#pragma once

#include <memory>
#include <vector>

#include "engine/life.h"

namespace quintara::core {

class ContextBinder;

// The bases of everything that is bound in a context. What also is an engine::IDisposable is disposed with it.
class IModel : public virtual engine::Living {};
class IService : public virtual engine::Living {};

// A service over a model of the same feature, which others see through its read-only interface.
template<class Model, class Exposed> class AModelService : public IService {
public:
    explicit AModelService(std::shared_ptr<Model> model) : model(std::move(model)) {}
    Exposed& GetModel() const { return *model; }

protected:
    const std::shared_ptr<Model> model;
};

// Binds the models, services and commands of one feature.
class IConfigEntry : public virtual engine::Living {
public:
    virtual void Bind(ContextBinder& binder) = 0;
};

using ConfigEntries = std::vector<std::shared_ptr<IConfigEntry>>;

// An entry that somebody else owns: a component or an asset.
inline std::shared_ptr<IConfigEntry> Unowned(IConfigEntry& entry) { return {std::shared_ptr<void>(), &entry}; }

}
