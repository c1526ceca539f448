/*
 * Describes the authored fields of the image and template loaders, and takes AsyncTransform from
 * request to fade. SetMainAsset starts an instantiation whose handle reports back to OnLoaded or
 * OnFailedToLoad. OnLoaded runs the caller's callback first and fades in afterwards.
 */
#include "meta/widgets/async_images.h"

#include "engine/log.h"

namespace quintara::meta {

void AsyncImage::Describe(engine::Description<AsyncImage>& d) {
    d.Base<AFadeableAsyncGraphic>().Fields<&AsyncImage::fadeExecutor>();
}

void FixedAsyncImage::Describe(engine::Description<FixedAsyncImage>& d) {
    using D = FixedAsyncImage;
    d.Base<AsyncImage>().Fields<&D::sprite, &D::autoLoad>().Call<&D::Load>("Load");
}

void FixedAsyncImage::OnStarted() {
    if (autoLoad) Load();
}

void AsyncRawImage::Describe(engine::Description<AsyncRawImage>& d) {
    d.Base<AFadeableAsyncGraphic>().Fields<&AsyncRawImage::fadeExecutor>();
}

void AsyncTransform::Describe(engine::Description<AsyncTransform>& d) {
    d.Base<AAsyncFader>().Fields<&AsyncTransform::fadeExecutor>();
}

void AsyncTransform::SetMainAsset(const app::AssetReference& reference, const std::string& customName,
                                  engine::Callback<> newLoadCallback) {
    // Stored before the check below, as its early return would otherwise leave the previous
    // callback in place.
    loadCallback = std::move(newLoadCallback);
    if (IsSelf(reference)) return;
    Clear();
    FadeOut(true);
    auto handle = std::make_unique<app::InstanceFlowHandle>(GetName("Transform", "SceneObject", customName), reference);
    // Both callbacks are set before Instantiate starts the work, so no result can come too early
    // to be reported.
    handle->SetLoadCallback(engine::Bind<&AsyncTransform::OnLoaded>(this));
    handle->SetFailCallback(engine::Bind<&AsyncTransform::OnFailedToLoad>(this));
    handle->Instantiate({.parent = &Object()});
    mainAsset = std::move(handle);
}

void AsyncTransform::OnLoaded(engine::SceneObject&) {
    const engine::Callback<> callback = loadCallback;  // a copy, as the call may set the next asset
    callback();
    // The callback may have cleared the asset or set one that is still loading, and then there is
    // nothing to fade in yet.
    if (mainAsset && mainAsset->IsLoaded()) FadeIn();
}

void AsyncTransform::OnFailedToLoad() {
    engine::Log::Error("AsyncTransform failed to load asset: {0}", mainAsset->Name());
}

}
