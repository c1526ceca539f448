#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <source_location>
#include <string>
#include <vector>

#include "engine/callback_list.h"
#include "engine/component.h"
#include "engine/disposable.h"
#include "engine/error.h"
#include "engine/signal.h"
#include "engine/text.h"

// Tools for finding leaks. They watch objects without keeping them alive.
namespace quintara::core {

// Knows which of the instances that it was given are left, and where they were registered.
template<class T> class InstanceObserver {
public:
    struct Instance {
        std::string Name;
        engine::Ref<T> Reference;
        std::source_location Origin;

        std::string ToString() const {
            return engine::Format("{0} - ({1}:{2})", Name, Origin.function_name(), Origin.line());
        }
    };

    void Register(std::string name, engine::Ref<T> instance,
                  std::source_location origin = std::source_location::current()) {
        if (!instance) throw engine::MissingArgumentError("instance");
        references.push_back({std::move(name), instance, origin});
        OnInstanceRegistered(*instance);
    }
    void Unregister(const T& instance) {
        const auto found =
            std::ranges::find(references, &instance, [](const auto& each) { return each.Reference.Get(); });
        if (found != references.end()) Remove(found);
    }
    void UpdateReferences() {  // forgets those that are gone
        for (auto each = references.end(); each != references.begin();) {
            if (!(--each)->Reference) each = Remove(each);
        }
    }
    const std::vector<Instance>& GetInstances() const { return references; }

    engine::CallbackList<T&> OnInstanceRegistered;
    engine::CallbackList<std::string> OnInstanceUnregistered;  // told the name

private:
    auto Remove(typename std::vector<Instance>::iterator instance) {
        const std::string name = std::move(instance->Name);
        const auto next = references.erase(instance);
        OnInstanceUnregistered(name);
        return next;
    }

    std::vector<Instance> references;
};

// Signals are registered with the life of their owner: Register("Buy", {&buySignal, shop.GetLife()}).
using SignalObserver = InstanceObserver<const engine::IBaseSignal>;

// Tells which listeners of the observed signals are gone, but were never removed.
void ValidateListeners(
    SignalObserver& signals,
    const std::function<void(const SignalObserver::Instance&, const engine::SignalListenerInfo&)>& errorCallback);

// Says which listener of a signal is gone, but was never removed.
class InvalidSignalListenerException : public engine::Error {
public:
    InvalidSignalListenerException(std::string_view name, const engine::IBaseSignal& signal,
                                   const engine::SignalListenerInfo& listener)
        : Error(engine::Format("{0} ({1}) -> {2}", name, engine::SimpleName(typeid(signal)), listener.ToString())) {}
};

// Says which object somebody still refers to after its end.
class UndeadObjectException : public engine::Error {
public:
    using Error::Error;
};

// Finds components that somebody still refers to long after they were destroyed.
class ComponentLifeObserver : public engine::IDisposable {
public:
    struct Entry {
        std::string Name;  // the path of the component's object
        std::string Scene;
        std::string Type;
        engine::LifeToken Reference;
        engine::DateTime DestructionTimestamp;  // of the first validation after its end, then of the last report
        int WarningCounter = 0;
    };
    using EventDelegate = std::function<void(const Entry&)>;

    // `undeadDetected` is called whenever a destroyed component has been referenced for another `maximalOvertime`,
    // `undeadCollected` when the last reference is gone.
    ComponentLifeObserver(engine::TimeSpan maximalOvertime, EventDelegate undeadDetected, EventDelegate undeadCollected)
        : maximalOvertime(maximalOvertime),
          undeadDetected(std::move(undeadDetected)),
          undeadCollected(std::move(undeadCollected)) {}

    void SetMaximalOvertime(engine::TimeSpan value) { maximalOvertime = value; }
    int ObservedObjectCount() const { return static_cast<int>(references.size()); }

    void Observe(const engine::Component& target);
    void Validate();  // observes the active components of all loaded scenes first
    void Dispose() override { references.clear(); }

private:
    bool IsOver(Entry& entry, engine::DateTime now) const;

    std::map<int, Entry> references;  // by the component's id
    engine::TimeSpan maximalOvertime;
    EventDelegate undeadDetected, undeadCollected;
};

}
