#pragma once

#include "engine/animation/animator.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

// Opens the achievements, and shows how many can be collected.
class AchievementButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<AchievementButton>& d);
    void SetNotification(int notificationCount);

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> notificationTxt;
};

}
