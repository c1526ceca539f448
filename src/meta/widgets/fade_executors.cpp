/*
 * Turns fade requests into tweens of a graphic's alpha, a canvas group's alpha or a transform's
 * scale. FadeIn and FadeOut pack their arguments into a Fade, and the subclass's Run picks the
 * helper by its fadeMode. The tween comes from the caller, and the helpers only start it.
 */
#include "meta/widgets/fade_executors.h"

namespace quintara::meta {

void ABaseFadeExecutor::Describe(engine::Description<ABaseFadeExecutor>& d) {
    using D = ABaseFadeExecutor;
    d.Fields<&D::shownAlpha, &D::hiddenAlpha, &D::shownScale, &D::hiddenScale>();
}

void ABaseFadeExecutor::InitShownValues(float alpha, engine::Vector3 scale) {
    shownAlpha = alpha;
    shownScale = scale;
}

void ABaseFadeExecutor::FadeIn(engine::Component& target, float fadeTime, engine::Tween& fade,
                               engine::TweenOptions options) {
    Run({target, true, fadeTime, fade, std::move(options)});
}

void ABaseFadeExecutor::FadeOut(engine::Component& target, float fadeTime, engine::Tween& fade,
                                engine::TweenOptions options) {
    Run({target, false, fadeTime, fade, std::move(options)});
}

void ABaseFadeExecutor::FadeGraphicAlpha(const Fade& fade) const {
    // The cast to a reference throws when the target is not a Graphic.
    auto* const graphic = &dynamic_cast<engine::Graphic&>(fade.target);
    // Reads the colour anew at each step, which keeps a tint that changes during the fade. It
    // captures the graphic and not the Fade, a temporary that ends with FadeIn or FadeOut.
    const auto setAlpha = [graphic](float alpha) {
        engine::Color color = graphic->GetColor();
        color.a = alpha;
        graphic->SetColor(color);
    };
    fade.tween.Start(graphic->GetColor().a, fade.shows ? shownAlpha : hiddenAlpha, fade.duration,
                     engine::Bind(graphic, setAlpha), fade.options);
}

void ABaseFadeExecutor::FadeCanvasAlpha(const Fade& fade) const {
    auto& group = fade.target.Object().GetOrAdd<engine::CanvasGroup>();
    // Jumps to the opposite end first, unlike FadeGraphicAlpha: with the default values, a group
    // at 0.6 that fades in drops to 0 and then rises to 1.
    group.SetAlpha(fade.shows ? hiddenAlpha : shownAlpha);
    fade.tween.Start(group.Alpha(), fade.shows ? shownAlpha : hiddenAlpha, fade.duration,
                     engine::Bind<&engine::CanvasGroup::SetAlpha>(&group), fade.options);
}

void ABaseFadeExecutor::FadeScale(const Fade& fade) const {
    engine::Transform& transform = fade.target.GetTransform();
    transform.SetLocalScale(fade.shows ? hiddenScale : shownScale);
    fade.tween.Start(transform.LocalScale(), fade.shows ? shownScale : hiddenScale, fade.duration,
                     engine::Bind<&engine::Transform::SetLocalScale>(&transform), fade.options);
}

void GraphicFadeExecutor::Describe(engine::Description<GraphicFadeExecutor>& d) {
    d.Base<ABaseFadeExecutor>().Fields<&GraphicFadeExecutor::fadeMode>();
}

// With None no tween starts, and the target stays as it is.
void GraphicFadeExecutor::Run(const Fade& fade) const {
    if (fadeMode == EFadeMode::ImageAlpha) FadeGraphicAlpha(fade);
    if (fadeMode == EFadeMode::CanvasGroup) FadeCanvasAlpha(fade);
    if (fadeMode == EFadeMode::Scale) FadeScale(fade);
}

void TransformFadeExecutor::Describe(engine::Description<TransformFadeExecutor>& d) {
    d.Base<ABaseFadeExecutor>().Fields<&TransformFadeExecutor::fadeMode>();
}

// CanvasGroup is 1 in this enum but 2 in GraphicFadeExecutor's, so the numbers of the modes are
// not interchangeable.
void TransformFadeExecutor::Run(const Fade& fade) const {
    if (fadeMode == EFadeMode::CanvasGroup) FadeCanvasAlpha(fade);
    if (fadeMode == EFadeMode::Scale) FadeScale(fade);
}

}
