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
    // The existing instance, or the first one in the loaded scenes, or else a new one on an object of its own.
    static T& Instance() {
        if (!Exists()) Known() = engine::The<engine::SceneSystem>().FindActive<T>();
        if (!Known()) {
            Known() = &engine::NewObject("[" + std::string(engine::SimpleName<T>()) + "]").template Add<T>();
        }
        return *Known();
    }
    static bool Exists() { return Known() && !Known()->IsLeaving(); }

protected:
    virtual bool IsSceneIndependent() const { return true; }  // false: destroyed with its scene
    virtual void OnInstanceCreated() {}                       // called once, and not for duplicates

    // A duplicate destroys itself, but not its object.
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
