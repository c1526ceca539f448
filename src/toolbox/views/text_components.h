#pragma once

#include <string>

#include "engine/curve.h"
#include "engine/ui/label.h"

namespace quintara::toolbox {

// Something that shows a text.
class ITextComponent {
public:
    virtual ~ITextComponent() = default;
    virtual const std::string& Text() const = 0;
    virtual void SetText(std::string text) = 0;
    virtual engine::Color GetColor() const = 0;
    virtual void SetColor(engine::Color color) = 0;
};

class EngineTextComponent : public engine::Label, public ITextComponent {
public:
    static void Describe(engine::Description<EngineTextComponent>& d) { d.Base<Label>(); }

    const std::string& Text() const override { return Label::Text(); }
    void SetText(std::string text) override { Label::SetText(std::move(text)); }
    engine::Color GetColor() const override { return Label::GetColor(); }
    void SetColor(engine::Color color) override { Label::SetColor(color); }
};

class ATextComponent : public engine::Component, public ITextComponent {
public:
    // Sets the text after a delay in game time. Replaces a text that is still waiting.
    engine::RoutineHandle SetTextDelayed(std::string text, float delay);
    engine::RoutineHandle SetTextDelayed(std::string text, engine::Color color, float delay);

private:
    engine::Routine SetAfter(std::string text, engine::Color color, float delay);

    engine::RoutineHandle runningDelay;
};

// Shows each new text with an animation. While the text is not visible, the animation waits.
class AAnimatedTextComponent : public ATextComponent {
public:
    static void Describe(engine::Description<AAnimatedTextComponent>& d);

    const std::string& Text() const override { return currentText; }
    void SetText(std::string text) override;
    engine::Color GetColor() const override { return textComponent->GetColor(); }
    void SetColor(engine::Color color) override { textComponent->SetColor(color); }
    engine::Label& TextComponent() const { return *textComponent; }

protected:
    virtual engine::Routine AnimateText(std::string text) = 0;  // the text is already set

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void StartAnimation();

    engine::Ref<engine::Label> textComponent;
    bool animationQueued = false;
    std::string currentText;
    engine::RoutineHandle animation;
};

// Scales each new text along a curve over time, so that it grows or bounces.
class ScalingAnimationTextComponent : public AAnimatedTextComponent {
public:
    static void Describe(engine::Description<ScalingAnimationTextComponent>& d);

protected:
    engine::Routine AnimateText(std::string) override;

private:
    void ShowAt(float time);

    engine::Curve animationCurve;
};

}
