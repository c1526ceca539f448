#pragma once

#include <string>

#include "engine/scenes.h"
#include "engine/world.h"

namespace quintara::toolbox {

// The base of a component of which one exists at a time. Everybody reaches it with T::Instance().
//
//     class ShareLinkReceiver : public SingletonComponent<ShareLinkReceiver> { ... };
template<class T> class SingletonComponent : public engine::Component {
public:
    // The known one, or the first in the loaded scenes, or else a new one on an object of its own.
    static T& Instance() {
        if (!Exists()) Known() = engine::The<engine::SceneSystem>().FindActive<T>();
        if (!Known()) {
            Known() = &engine::NewObject("[" + std::string(engine::SimpleName<T>()) + "]").template Add<T>();
        }
        return *Known();
    }
    static bool Exists() { return Known() && !Known()->IsLeaving(); }

protected:
    virtual bool IsSceneIndependent() const { return true; }  // or it goes with its scene
    virtual void OnInstanceCreated() {}                       // once, and not for one too many

    // A second one destroys itself and leaves its object.
    void OnCreated() final {
        if (Exists() && Known() != static_cast<T*>(this)) return engine::Destroy(this);
        Known() = static_cast<T*>(this);
        if (IsSceneIndependent()) {
            Object().SetParent(nullptr);
            engine::The<engine::SceneSystem>().KeepAlive(Object());
        }
        OnInstanceCreated();
    }

private:
    struct Slot {
        engine::Ref<T> instance;
    };
    static engine::Ref<T>& Known() { return engine::The<Slot>().instance; }
};

}
