#pragma once

#include <memory>

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "engine/ui/image.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class SpellVO;
}

namespace quintara::meta {

class SpellWidget;

// Shows the spell that the player is putting into the deck, and lets it fly to the slot that he selects. The animator
// has the bools "IsAssigning" and "AssignAnimationRunning".
class SpellAssignmentWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellAssignmentWidget>& d);

    void StartAssigning(std::shared_ptr<match::SpellVO> spell);
    void AssignToSlot(engine::Vector3 slotPosition, engine::Callback<> whenThere);  // in world coordinates
    void EndAssigning(bool instant);

protected:
    void InitializeWidget() override;

private:
    void OnArrived(const engine::Callback<>& whenThere);

    engine::Ref<engine::Image> categoryIcon;
    engine::Ref<ui::LocalizedTextComponent> spellNameTxt;
    engine::Ref<engine::Animator> animator;
    float moveDuration = 1;  // in seconds
    engine::Ease moveEase = engine::Ease::InOutCubic;
    engine::Ref<SpellWidget> spellWidget;

    engine::Ref<engine::SceneObject> animatedSpellParent;  // the parent until a slot is selected
    engine::Tween move;
};

}
