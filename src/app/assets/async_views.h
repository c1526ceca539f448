#pragma once

#include <optional>

#include "app/assets/async_fader.h"

namespace quintara::app {

// Gives the view beside it what it is to show from the beginning.
class AsyncSourceSetter : public engine::Component {
public:
    static void Describe(engine::Description<AsyncSourceSetter>& d);

protected:
    void OnStarted() override;

private:
    AssetReference asset;
    std::string customName;
};

// Holds one instance of a template below itself.
class GameObjectAnchor : public engine::Component {
public:
    static void Describe(engine::Description<GameObjectAnchor>& d) { d.Base<Component>(); }

    void Instantiate(const AssetReference& reference);  // one that is not set leaves it empty
    void DisposeInstance() { handle.reset(); }

protected:
    void OnDestroyed() override { DisposeInstance(); }

private:
    std::optional<InstanceFlowHandle> handle;
};

}
