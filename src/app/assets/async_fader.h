#pragma once

#include <memory>
#include <optional>
#include <string>

#include "app/assets/flow_handle.h"
#include "engine/tween.h"
#include "engine/ui/graphic.h"

namespace quintara::app {

// A view whose content has to be loaded first.
class IAsyncComponent {
public:
    virtual ~IAsyncComponent() = default;
    // Replaces the shown asset, and calls back when the new one is visible. `customName` is for the log; the default is
    // the object's name.
    virtual void SetMainAsset(const AssetReference& reference, const std::string& customName = "",
                              engine::Callback<> newLoadCallback = nullptr) = 0;
};

// Defines how a component fades in and out: either starts `fade` with the options, or changes the target at once.
class IFadeExecutor {
public:
    virtual ~IFadeExecutor() = default;
    virtual void FadeIn(engine::Component& target, float fadeTime, engine::Tween& fade,
                        engine::TweenOptions options) = 0;
    virtual void FadeOut(engine::Component& target, float fadeTime, engine::Tween& fade,
                         engine::TweenOptions options) = 0;
};

// The base of views that hide their target until an asset is loaded, and then fade it in.
class AAsyncFader : public engine::Component, public IAsyncComponent {
public:
    static void Describe(engine::Description<AAsyncFader>& d);

    void FadeIn(bool instant = false);
    void FadeOut(bool instant = false);
    virtual void Clear();  // releases the shown asset

protected:
    virtual IFadeExecutor* FadeExecutor() = 0;  // null: the view never fades
    virtual engine::Component* FadeTarget() = 0;
    virtual bool ShouldToggleComponent() const { return toggleComponent; }

    bool IsSelf(const AssetReference& reference) const { return mainAsset && mainAsset->Key() == reference; }
    std::string GetName(std::string_view targetType, std::string_view loadedType, const std::string& customName) const;
    static void ReportInvalid(const AssetReference& reference);

    void OnDestroyed() override { Clear(); }

    std::unique_ptr<FlowHandle> mainAsset;
    engine::Callback<> loadCallback;

private:
    engine::Component* RequireTarget(std::string_view fade);

    float fadeInTime = 0.35f;
    float fadeOutTime = 0;
    bool toggleComponent = true;  // disables the target while it is hidden
    engine::Tween fade;
};

// Shows an asset in a graphic on its own object, such as a Sprite in an Image.
template<class T, class U> class AFadeableAsyncGraphic : public AAsyncFader {
public:
    static void Describe(engine::Description<AFadeableAsyncGraphic>& d) { d.template Base<AAsyncFader>(); }

    void SetMainAsset(const AssetReference& reference, const std::string& customName = "",
                      engine::Callback<> newLoadCallback = nullptr) override {
        loadCallback = std::move(newLoadCallback);
        FadeOut(true);
        mainAsset = nullptr;
        if (!reference.IsValidKey()) {
            ReportInvalid(reference);
            return ApplyTexture({});
        }
        auto handle = std::make_unique<AssetFlowHandle<U>>(
            GetName(engine::SimpleName<T>(), engine::SimpleName<U>(), customName), reference);
        handle->SetLoadCallback(engine::Bind<&AFadeableAsyncGraphic::Apply>(this));
        handle->Load();
        mainAsset = std::move(handle);
    }

    // An invalid reference removes the material.
    void SetMaterial(const AssetReference& reference, const std::string& customName = "") {
        material.reset();
        if (!reference.IsValidKey()) return ApplyMaterial(nullptr);
        material.emplace(GetName(engine::SimpleName<T>(), engine::SimpleName<engine::Material>(), customName),
                         reference);
        material->SetLoadCallback(engine::Bind<&AFadeableAsyncGraphic::ApplyMaterial>(this));
        material->Load();
    }

    void Clear() override {
        AAsyncFader::Clear();
        SetMaterial({});
    }

protected:
    virtual void ApplyTexture(const U& asset) = 0;  // called with an empty asset, too

    T* Image() const { return Object().template Get<T>(); }
    engine::Component* FadeTarget() override { return Image(); }

private:
    void Apply(const U& asset) {
        ApplyTexture(asset);
        FadeIn();
        const auto callback = loadCallback;  // a copy, because the call may request the next asset
        callback();
    }
    void ApplyMaterial(const engine::Material* loaded) {
        if (T* const image = Image()) image->SetMaterial(loaded);
    }

    std::optional<AssetFlowHandle<const engine::Material*>> material;
};

}
