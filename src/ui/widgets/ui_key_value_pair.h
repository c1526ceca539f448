#pragma once

#include "ui/localization/localized_text_component.h"

namespace quintara::ui {

// Shows a name and a value, such as "Matches won: 12".
class UIKeyValuePair : public engine::Component {
public:
    static void Describe(engine::Description<UIKeyValuePair>& d);

    void SetText(const SharedText& key, const SharedText& value);
    void SetKeyText(const SharedText& text);
    void SetValueText(const SharedText& text);

private:
    engine::Ref<engine::Label> keyText, valueText;
};

}
