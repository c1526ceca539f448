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

// Takes what the handles do. Without a logger, as in the beginning, nobody hears of it.
namespace BrendixAddressables {

void SetLogger(std::unique_ptr<ILogger> logger);

}

// Where an instance goes.
struct InstantiationParameters {
    engine::Ref<engine::SceneObject> parent;
    bool instantiateInWorldSpace = false;     // keeps the place that the template has in the world
    std::optional<engine::Vector3> position;  // in the world
    std::optional<engine::Quaternion> rotation;
};

// What the handles below do, at once. What fails is logged, and null.
const engine::Asset* LoadAsset(const AssetReference& reference);
engine::SceneObject* MakeInstance(const AssetReference& reference, const InstantiationParameters& parameters = {});

// In a later frame; an empty sprite when it fails.
void LoadSpriteLater(const AssetReference& reference, engine::Callback<const engine::Sprite&> answer);
void CallLater(engine::Callback<> call);

// Something that is loaded in the background. Requests to load and to release it may come in any order, and each result
// is given back once: when it is released, when it comes too late, or with its handle.
//
// The answer comes in a later frame, never inside the request. One that has failed is not tried again.
class FlowHandle : public virtual engine::Living, public engine::IDisposable {
public:
    const std::string& Name() const { return name; }  // for the log
    const AssetReference& Key() const { return key; }
    bool IsLoaded() const { return state == EState::Loaded; }
    bool IsDisposed() const { return isDisposed; }

    void SetFailCallback(engine::Callback<> callback) { failCallback = std::move(callback); }
    void Release();           // now, or as soon as it is there
    void Dispose() override;  // for ever: using it afterwards throws

protected:
    FlowHandle(std::string name, AssetReference key);

    bool BeginLoading();              // whether there is anything to do
    bool EndLoading(bool succeeded);  // whether the result is wanted
    bool IsReleased() const { return isReleased; }
    virtual void GiveBack() = 0;

private:
    enum class EState { Idle, Loading, Loaded, Failed };

    void RequireUse() const;
    void Log(std::string_view text) const;

    std::string name;
    AssetReference key;
    EState state = EState::Idle;
    bool isReleased = false;  // while it is still loading
    bool isDisposed = false;
    engine::Callback<> failCallback;
};

// For a Sprite, a std::shared_ptr<const Picture>, or a pointer to an authored object, which is null when the asset is
// of another class.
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
        const auto callback = loadCallback;  // it may end this handle
        callback(loaded);
    }

    T instance{};
    engine::Callback<T> loadCallback;
};

// Copies a template and hands out the component of the copy's root.
template<class T> class ComponentFlowHandle final : public FlowHandle {
public:
    ComponentFlowHandle(std::string name, AssetReference key) : FlowHandle(std::move(name), std::move(key)) {}
    ~ComponentFlowHandle() override { GiveBack(); }

    T* Instance() const { return instance.Get(); }  // null, too, when somebody else has destroyed it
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
        const auto callback = loadCallback;  // it may end this handle
        callback(*instance);
    }

    engine::Ref<engine::SceneObject> object;
    engine::Ref<T> instance;
    engine::Callback<T&> loadCallback;
};

using InstanceFlowHandle = ComponentFlowHandle<engine::SceneObject>;

}
