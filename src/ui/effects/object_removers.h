/*
 * Two components that destroy on their own: one its own object, some time after its start, the
 * other a referenced object.
 */
#pragma once

#include "engine/scene_object.h"

namespace quintara::ui {

class DestroyMe : public engine::Component {
public:
    static void Describe(engine::Description<DestroyMe>& d);

protected:
    void OnStarted() override { engine::DestroyAfter(Object(), LifeTime); }

private:
    float LifeTime = 1;
};

class LiveDisabler : public engine::Component {
public:
    static void Describe(engine::Description<LiveDisabler>& d);

protected:
    /* Destroys the object rather than switching it off. */
    void OnCreated() override { engine::Destroy(objectToDisable.Get()); }

private:
    engine::Ref<engine::SceneObject> objectToDisable;
};

}
