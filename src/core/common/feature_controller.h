#pragma once

#include "engine/component.h"

namespace quintara::core {

// Removes its object, or just deactivates it, if it is created while its feature is off.
class AFeatureControllerComponent : public engine::Component {
public:
    enum class EActions { Destroy, Disable };

    static void Describe(engine::Description<AFeatureControllerComponent>& d);

protected:
    void OnCreated() override;
    virtual bool IsFeatureEnabled() const = 0;
    virtual void EnableFeature() {}
    virtual void DisableFeature(EActions action);

private:
    EActions action = EActions::Destroy;
};

// Marks an object as development content, which is never part of the game.
class DevelopmentFeatureController : public AFeatureControllerComponent {
public:
    static void Describe(engine::Description<DevelopmentFeatureController>& d) {
        d.Base<AFeatureControllerComponent>();
    }

protected:
    bool IsFeatureEnabled() const override { return false; }
};

}
