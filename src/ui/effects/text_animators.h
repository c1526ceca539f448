#pragma once

#include "engine/component.h"
#include "engine/ui/graphic.h"

namespace quintara::ui {

// Lets an animator change the colour of the text on its object, between two colours.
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

// Lets an animator change the material and colour of the text on its object.
class TextMaterialAnimator : public engine::Component {
public:
    static void Describe(engine::Description<TextMaterialAnimator>& d);
    void OnFieldsSet() override;

private:
    const engine::Material* material = nullptr;  // null: the text keeps its material
    engine::Color color;
};

}
