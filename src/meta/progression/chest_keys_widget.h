/*
 * Declares a small display component that stores no amount itself: callers pass the numbers in
 * again whenever they change.
 */
#pragma once

#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// Shows how many keys a hero has (template widgets/chest_keys).
class ChestKeysWidget : public engine::Component {
public:
    static void Describe(engine::Description<ChestKeysWidget>& d);

    void SetAmount(int amount);
    // Both overloads write to the same text, so the later call wins.
    void SetAmount(int amount, int maximum);
    void SetVisible(bool isVisible);

private:
    engine::Ref<engine::SceneObject> visuals;
    engine::Ref<ui::LocalizedTextComponent> amountTxt;
};

}
