#pragma once

#include "ui/localization/localized_text_component.h"

namespace quintara::social {

// A text in a list cell that is as high as its text.
class ScalingTextField : public engine::Component {
public:
    static void Describe(engine::Description<ScalingTextField>& d);

    ui::LocalizedTextComponent& TextComponent() const { return *messageTxt; }
    void SetText(ui::SharedText text) { messageTxt->SetText(std::move(text)); }
    // The size of the text when its size along `fixedAxis` (0 is x, 1 is y) is `fixedSize`. -1 stands for its own
    // width.
    engine::Vector2 GetRequiredSize(const std::string& text, int fixedAxis, float fixedSize) const;

private:
    engine::Ref<ui::LocalizedTextComponent> messageTxt;
    float verticalTextPadding = 0;
};

}
