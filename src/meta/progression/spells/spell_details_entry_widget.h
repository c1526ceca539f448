#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class ASpellDetailsDefinition;
class SpellDetailsCategoryDefinition;
}

namespace quintara::meta {

// One line of a spell's details: a number or another property of the spell. A tap explains the category, and the info
// button opens a page about the value. The animator has the bool "IsUpgradeable" and the state "Upgradeable".
class SpellDetailsEntryWidget : public ui::AWidget, public engine::IPointerClick {
public:
    class IDelegate {
    public:
        virtual ~IDelegate() = default;
        virtual void OnShowDetails(engine::Vector2 position, const match::ASpellDetailsDefinition& details) = 0;
        virtual void OnShowTooltip(engine::Vector2 position, const match::SpellDetailsCategoryDefinition& category) = 0;
    };

    static void Describe(engine::Description<SpellDetailsEntryWidget>& d);

    void Setup(const match::SpellDetailsCategoryDefinition& category, ui::SharedText value);  // null: shows the name
    void SetDetails(const match::ASpellDetailsDefinition* value);  // null: hides the info button
    void SetUpgradeable(bool value);                               // the next level changes the value
    void OnPointerClick(const engine::Pointer&) override;

    IDelegate* Delegate = nullptr;

protected:
    void InitializeWidget() override;
    void OnEnabled() override { SetUpgradeable(isUpgradeable); }  // an inactive animator forgets its parameters

private:
    engine::Ref<engine::Transform> tooltipAnchor;
    engine::Ref<engine::Image> icon;
    engine::Ref<ui::LocalizedTextComponent> headerTxt, valueTxt;
    engine::Ref<engine::Button> infoButton;
    engine::Ref<engine::Animator> animator;

    const match::SpellDetailsCategoryDefinition* category = nullptr;
    const match::ASpellDetailsDefinition* details = nullptr;
    bool isUpgradeable = false;
};

}
