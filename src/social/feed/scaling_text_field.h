#pragma once

#include "ui/localization/localized_text_component.h"

namespace quintara::social {

// A text whose list cell grows with it.
class ScalingTextField : public engine::Component {
public:
    static void Describe(engine::Description<ScalingTextField>& d);

    ui::LocalizedTextComponent& TextComponent() const { return *messageTxt; }
    void SetText(ui::SharedText text) { messageTxt->SetText(std::move(text)); }
    // The room that a text takes up. The size along the fixed axis (0 is x, 1 is y) is given; -1: its own width counts.
    engine::Vector2 GetRequiredSize(const std::string& text, int fixedAxis, float fixedSize) const;

private:
    engine::Ref<ui::LocalizedTextComponent> messageTxt;
    float verticalTextPadding = 0;
};

}
