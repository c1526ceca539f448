#pragma once

#include <optional>
#include <string>

#include "app/assets/addressables_logger.h"
#include "app/assets/asset_reference.h"
#include "engine/assets.h"
#include "engine/callback.h"
#include "engine/disposable.h"
#include "engine/draw/picture.h"
#include "engine/scene_object.h"
#include "engine/text.h"

namespace quintara::app {

// Logs what the handles do. Initially there is no logger.
namespace BrendixAddressables {

void SetLogger(std::unique_ptr<ILogger> logger);

}

// Where a new instance is placed.
struct InstantiationParameters {
    engine::Ref<engine::SceneObject> parent;
    bool instantiateInWorldSpace = false;     // keeps the world position of the template
    std::optional<engine::Vector3> position;  // in world space
    std::optional<engine::Quaternion> rotation;
};

// These load at once. After a failure, which is logged, they return null.
const engine::Asset* LoadAsset(const AssetReference& reference);
engine::SceneObject* MakeInstance(const AssetReference& reference, const InstantiationParameters& parameters = {});

// Answers in a later frame; with an empty sprite after a failure.
void LoadSpriteLater(const AssetReference& reference, engine::Callback<const engine::Sprite&> answer);
void CallLater(engine::Callback<> call);

// An asset or instance that is loaded in the background. Loading and releasing can be requested in any order. Each
// result is released exactly once: on request, when it arrives too late, or with the handle.
//
// The callback comes in a later frame, never within the request. A failed load is not tried again.
class FlowHandle : public virtual engine::Living, public engine::IDisposable {
public:
    const std::string& Name() const { return name; }  // for the log
    const AssetReference& Key() const { return key; }
    bool IsLoaded() const { return state == EState::Loaded; }
    bool IsDisposed() const { return isDisposed; }

    void SetFailCallback(engine::Callback<> callback) { failCallback = std::move(callback); }
    void Release();           // releases at once, or as soon as loading has finished
    void Dispose() override;  // final: later calls throw

protected:
    FlowHandle(std::string name, AssetReference key);

    bool BeginLoading();              // returns whether there is anything to load
    bool EndLoading(bool succeeded);  // returns whether the result is still wanted
    bool IsReleased() const { return isReleased; }
    virtual void GiveBack() = 0;

private:
    enum class EState { Idle, Loading, Loaded, Failed };

    void RequireUse() const;
    void Log(std::string_view text) const;

    std::string name;
    AssetReference key;
    EState state = EState::Idle;
    bool isReleased = false;  // released while it is still loading
    bool isDisposed = false;
    engine::Callback<> failCallback;
};

// T is a Sprite, a std::shared_ptr<const Picture>, or a pointer to an asset class, which is null if the asset has
// another class.
template<class T> class AssetFlowHandle final : public FlowHandle {
public:
    AssetFlowHandle(std::string name, AssetReference key) : FlowHandle(std::move(name), std::move(key)) {}

    const T& Instance() const { return instance; }
    void SetLoadCallback(engine::Callback<T> callback) { loadCallback = std::move(callback); }

    void Load() {
        if (!BeginLoading()) return;
        if constexpr (std::is_pointer_v<T>) {
            CallLater(engine::Bind(this, [this] {
                const engine::Asset* const asset = LoadAsset(Key());
                Take(asset != nullptr, dynamic_cast<T>(asset));
            }));
        } else {
            LoadSpriteLater(Key(), engine::Bind(this, [this](const engine::Sprite& sprite) {
                                if constexpr (std::is_same_v<T, engine::Sprite>)
                                    Take(sprite.picture != nullptr, sprite);
                                else
                                    Take(sprite.picture != nullptr, sprite.picture);
                            }));
        }
    }

private:
    void GiveBack() override { instance = {}; }

    void Take(bool succeeded, const T& loaded) {
        if (!EndLoading(succeeded)) return;
        instance = loaded;
        const auto callback = loadCallback;  // a copy, because the call may destroy this handle
        callback(loaded);
    }

    T instance{};
    engine::Callback<T> loadCallback;
};

// Instantiates a template. The result is the component T of its root object.
template<class T> class ComponentFlowHandle final : public FlowHandle {
public:
    ComponentFlowHandle(std::string name, AssetReference key) : FlowHandle(std::move(name), std::move(key)) {}
    ~ComponentFlowHandle() override { GiveBack(); }

    T* Instance() const { return instance.Get(); }  // also null if other code has destroyed it
    void SetLoadCallback(engine::Callback<T&> callback) { loadCallback = std::move(callback); }

    void Instantiate(InstantiationParameters parameters = {}) {
        if (BeginLoading()) CallLater(engine::Bind(this, [=, this] { Make(parameters); }));
    }

private:
    void GiveBack() override {
        engine::Destroy(object.Get());
        object = nullptr;
        instance = nullptr;
    }

    void Make(const InstantiationParameters& parameters) {
        if (!IsReleased()) object = MakeInstance(Key(), parameters);
        if (!EndLoading(static_cast<bool>(object))) return;
        if constexpr (std::is_same_v<T, engine::SceneObject>)
            instance = object;
        else
            instance = object->template Get<T>();
        if (!instance) {
            throw engine::Error(engine::Format("Handle '{0}', Asset '{1}': Result has no component of type {2}", Name(),
                                               Key().RuntimeKey(), engine::SimpleName<T>()));
        }
        const auto callback = loadCallback;  // a copy, because the call may destroy this handle
        callback(*instance);
    }

    engine::Ref<engine::SceneObject> object;
    engine::Ref<T> instance;
    engine::Callback<T&> loadCallback;
};

using InstanceFlowHandle = ComponentFlowHandle<engine::SceneObject>;

}
