#pragma once

#include "app/assets/async_fader.h"
#include "engine/ui/canvas.h"

namespace quintara::meta {

// The shown and hidden values of a fade, and the three ways to fade between them. A duration of 0 acts at once.
class ABaseFadeExecutor : public app::IFadeExecutor {
public:
    static void Describe(engine::Description<ABaseFadeExecutor>& d);

    void InitShownValues(float alpha, engine::Vector3 scale);
    void FadeIn(engine::Component& target, float fadeTime, engine::Tween& fade, engine::TweenOptions options) final;
    void FadeOut(engine::Component& target, float fadeTime, engine::Tween& fade, engine::TweenOptions options) final;

    float shownAlpha = 1, hiddenAlpha = 0;
    engine::Vector3 shownScale{1, 1, 1}, hiddenScale;

protected:
    struct Fade {
        engine::Component& target;
        bool shows;
        float duration;
        engine::Tween& tween;
        engine::TweenOptions options;
    };

    virtual void Run(const Fade& fade) const = 0;

    void FadeGraphicAlpha(const Fade& fade) const;  // starts from the graphic's current alpha
    void FadeCanvasAlpha(const Fade& fade) const;   // adds a canvas group when there is none
    void FadeScale(const Fade& fade) const;
};

class GraphicFadeExecutor : public ABaseFadeExecutor {
public:
    enum class EFadeMode { None, ImageAlpha, CanvasGroup, Scale };

    static void Describe(engine::Description<GraphicFadeExecutor>& d);

    EFadeMode fadeMode = EFadeMode::ImageAlpha;

protected:
    void Run(const Fade& fade) const override;
};

using ImageFadeExecutor = GraphicFadeExecutor;
using RawImageFadeExecutor = GraphicFadeExecutor;

class TransformFadeExecutor : public ABaseFadeExecutor {
public:
    enum class EFadeMode { None, CanvasGroup, Scale };

    static void Describe(engine::Description<TransformFadeExecutor>& d);

    EFadeMode fadeMode = EFadeMode::Scale;

protected:
    void Run(const Fade& fade) const override;
};

}
