/*
 * Holds the shared fading of the asynchronous views and two components that feed them or hold an
 * instance. A view hides its target, loads through the handle in mainAsset, and fades in once the
 * asset arrives. The derived class supplies the executor and the target, and both fades share one
 * tween, so a new fade replaces the running one.
 */
#include "app/assets/async_views.h"

#include "engine/log.h"

namespace quintara::app {

void AAsyncFader::Describe(engine::Description<AAsyncFader>& d) {
    using D = AAsyncFader;
    d.Base<Component>().Fields<&D::fadeInTime, &D::fadeOutTime, &D::toggleComponent>();
}

engine::Component* AAsyncFader::RequireTarget(std::string_view fadeName) {
    engine::Component* const target = FadeTarget();
    // Without a handle, as before the first load, the object's name identifies the view.
    if (!target) engine::Log::Error("{0} target NULL! ({1})", fadeName, mainAsset ? mainAsset->Name() : Object().name);
    return target;
}

void AAsyncFader::FadeIn(bool instant) {
    IFadeExecutor* const executor = FadeExecutor();
    engine::Component* const target = executor ? RequireTarget("FadeIn") : nullptr;
    if (!target) return;
    // A fade-out that is still running would disable the target at its end, so it is stopped
    // before the target is enabled.
    fade.Kill();
    if (ShouldToggleComponent()) target->SetEnabled(true);
    executor->FadeIn(*target, instant ? 0 : fadeInTime, fade, {});
}

void AAsyncFader::FadeOut(bool instant) {
    IFadeExecutor* const executor = FadeExecutor();
    engine::Component* const target = executor ? RequireTarget("FadeOut") : nullptr;
    if (!target) return;
    fade.Kill();
    // The target is held by a weak reference because it may be destroyed before the fade ends.
    const auto switchOff = [target = engine::Ref(target)] {
        if (target) target->SetEnabled(false);
    };
    const bool toggles = ShouldToggleComponent();
    executor->FadeOut(*target, instant ? 0 : fadeOutTime, fade,
                      {.onCompleted = toggles ? engine::Callback<>(engine::Bind(this, switchOff)) : nullptr});
    // An executor may change the target at once and leave the tween idle. The completion callback
    // can't be relied on then, so the target is switched off here.
    if (toggles && !fade.IsPlaying()) switchOff();
}

void AAsyncFader::Clear() {
    fade.Kill();
    mainAsset = nullptr;
}

std::string AAsyncFader::GetName(std::string_view targetType, std::string_view loadedType,
                                 const std::string& customName) const {
    return engine::Format("Async{0}-{1}-{2}", targetType, loadedType, customName.empty() ? Object().name : customName);
}

void AAsyncFader::ReportInvalid(const AssetReference& reference) {
    engine::Log::Error("Invalid AssetReference RuntimeKey: {0}", reference.RuntimeKey());
}

void AsyncSourceSetter::Describe(engine::Description<AsyncSourceSetter>& d) {
    d.Base<Component>().Fields<&AsyncSourceSetter::asset, &AsyncSourceSetter::customName>();
}

void AsyncSourceSetter::OnStarted() {
    if (auto* const view = Object().Get<IAsyncComponent>()) view->SetMainAsset(asset, customName);
}

void GameObjectAnchor::Instantiate(const AssetReference& reference) {
    if (!reference.IsSet()) return DisposeInstance();
    // Keeps the instance if it came from a copy of this reference. Another reference with the same
    // path replaces it.
    if (handle && handle->Key() == reference) return;
    // Replacing the handle destroys the old one first, and its destructor destroys the old
    // instance.
    handle.emplace("GO-Anchor-" + Object().name, reference);
    handle->Instantiate({.parent = &Object()});
}

}
