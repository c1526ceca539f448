#pragma once

#include "engine/ui/image.h"
#include "meta/widgets/fade_executors.h"

namespace quintara::meta {

// Loads a sprite for the image beside it, and fades it in when it is there.
class AsyncImage : public app::AFadeableAsyncGraphic<engine::Image, engine::Sprite> {
public:
    static void Describe(engine::Description<AsyncImage>& d);

protected:
    app::IFadeExecutor* FadeExecutor() override { return &fadeExecutor; }
    void ApplyTexture(const engine::Sprite& sprite) override { Image()->SetSprite(sprite); }

private:
    ImageFadeExecutor fadeExecutor;
};

// An AsyncImage whose sprite is authored.
class FixedAsyncImage : public AsyncImage {
public:
    static void Describe(engine::Description<FixedAsyncImage>& d);
    void Load() { SetMainAsset(sprite); }

protected:
    void OnStarted() override;

private:
    app::AssetReference sprite;
    bool autoLoad = true;
};

class AsyncRawImage : public app::AFadeableAsyncGraphic<engine::RawImage, std::shared_ptr<const engine::Picture>> {
public:
    static void Describe(engine::Description<AsyncRawImage>& d);
    void SetUVs(const engine::Rect& uvs) { Image()->SetPart(uvs); }

protected:
    app::IFadeExecutor* FadeExecutor() override { return &fadeExecutor; }
    void ApplyTexture(const std::shared_ptr<const engine::Picture>& picture) override { Image()->SetPicture(picture); }

private:
    RawImageFadeExecutor fadeExecutor;
};

// Instantiates a template below itself, and fades in when the instance is there.
class AsyncTransform : public app::AAsyncFader {
public:
    static void Describe(engine::Description<AsyncTransform>& d);

    // If this asset is already loading or shown, only the callback is replaced.
    void SetMainAsset(const app::AssetReference& reference, const std::string& customName = "",
                      engine::Callback<> newLoadCallback = nullptr) override;

protected:
    app::IFadeExecutor* FadeExecutor() override { return &fadeExecutor; }
    engine::Component* FadeTarget() override { return &GetTransform(); }
    bool ShouldToggleComponent() const override { return false; }

private:
    void OnLoaded(engine::SceneObject& instance);
    void OnFailedToLoad();

    TransformFadeExecutor fadeExecutor;
};

}
