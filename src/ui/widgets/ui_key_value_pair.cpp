/*
 * Writes localized texts into two labels, which can be set together or one at a time.
 */
#include "ui/widgets/ui_key_value_pair.h"

namespace quintara::ui {

void UIKeyValuePair::Describe(engine::Description<UIKeyValuePair>& d) {
    d.Base<Component>().Fields<&UIKeyValuePair::keyText, &UIKeyValuePair::valueText>();
}

void UIKeyValuePair::SetText(const SharedText& key, const SharedText& value) {
    SetKeyText(key);
    SetValueText(value);
}

void UIKeyValuePair::SetKeyText(const SharedText& text) {
    // Without a key label, the call does nothing; the value label is treated alike.
    if (keyText) SetLocalizedText(*keyText, text);
}

void UIKeyValuePair::SetValueText(const SharedText& text) {
    if (valueText) SetLocalizedText(*valueText, text);
}

}
