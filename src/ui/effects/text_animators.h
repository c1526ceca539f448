#pragma once

#include "engine/component.h"
#include "engine/ui/graphic.h"

namespace quintara::ui {

// For animators: the colour of the text beside it, on the way from one to another.
class TextColorLerpAnimator : public engine::Component {
public:
    static void Describe(engine::Description<TextColorLerpAnimator>& d);

    void SetStartColor(engine::Color value) { Set(startColor, value); }
    void SetEndColor(engine::Color value) { Set(endColor, value); }
    void SetProgress(float value) { Set(lerpProgress, value); }
    void OnFieldsSet() override;

private:
    template<class T> void Set(T& field, T value) {
        field = value;
        OnFieldsSet();
    }

    float lerpProgress = 0;
    engine::Color startColor, endColor;
};

// For animators: the material and the colour of the text beside it.
class TextMaterialAnimator : public engine::Component {
public:
    static void Describe(engine::Description<TextMaterialAnimator>& d);
    void OnFieldsSet() override;

private:
    const engine::Material* material = nullptr;  // none: it keeps its own
    engine::Color color;
};

}
