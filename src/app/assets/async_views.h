#pragma once

#include <optional>

#include "app/assets/async_fader.h"

namespace quintara::app {

// Sets the initial asset of the view on its object.
class AsyncSourceSetter : public engine::Component {
public:
    static void Describe(engine::Description<AsyncSourceSetter>& d);

protected:
    void OnStarted() override;

private:
    AssetReference asset;
    std::string customName;
};

// Holds one instance of a template below its object.
class GameObjectAnchor : public engine::Component {
public:
    static void Describe(engine::Description<GameObjectAnchor>& d) { d.Base<Component>(); }

    void Instantiate(const AssetReference& reference);  // removes the instance if the reference is empty
    void DisposeInstance() { handle.reset(); }

protected:
    void OnDestroyed() override { DisposeInstance(); }

private:
    std::optional<InstanceFlowHandle> handle;
};

}
