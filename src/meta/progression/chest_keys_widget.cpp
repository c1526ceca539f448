/*
 * Writes a key count into a localized text, with or without a maximum, and switches the visuals on
 * or off. The texts come from two localization keys that take the numbers as arguments.
 */
#include "meta/progression/chest_keys_widget.h"

#include "engine/scene_object.h"

namespace quintara::meta {

void ChestKeysWidget::Describe(engine::Description<ChestKeysWidget>& d) {
    d.Base<Component>().Fields<&ChestKeysWidget::visuals, &ChestKeysWidget::amountTxt>();
}

void ChestKeysWidget::SetAmount(int amount) { amountTxt->SetKey("label_keyAmount_current", amount); }
void ChestKeysWidget::SetAmount(int amount, int maximum) {
    amountTxt->SetKey("label_keyAmount_currentMax", amount, maximum);
}
void ChestKeysWidget::SetVisible(bool isVisible) { visuals->SetActive(isVisible); }

}
