#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class ManaDefinition;
}

namespace quintara::meta {

// The icon of one mana type, with animations to show and hide it (template widgets/mana_icon).
class ManaIconWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ManaIconWidget>& d);

    const match::ManaDefinition* ManaType() const { return manaType; }
    void SetVisible(bool state, bool immediate);

private:
    const match::ManaDefinition* manaType = nullptr;
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Animator> animator;
};

}
