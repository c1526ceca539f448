#pragma once

#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class ASpellDetailsDefinition;
class SpellDetailsCategoryDefinition;
}

namespace quintara::meta {

// One line of a spell's details: a number, or what else the spell does. A tap explains the kind of line, and the info
// button opens a page about the value.
class SpellDetailsEntryWidget : public ui::AWidget, public engine::IPointerClick {
public:
    class IDelegate {
    public:
        virtual ~IDelegate() = default;
        virtual void OnShowDetails(engine::Vector2 position, const match::ASpellDetailsDefinition& details) = 0;
        virtual void OnShowTooltip(engine::Vector2 position, const match::SpellDetailsCategoryDefinition& category) = 0;
    };

    static void Describe(engine::Description<SpellDetailsEntryWidget>& d);

    void Setup(const match::SpellDetailsCategoryDefinition& category);  // shows only its name
    void Setup(const match::SpellDetailsCategoryDefinition& category, ui::SharedText value);
    void SetDetails(const match::ASpellDetailsDefinition* value);  // null: there is no page, and no info button
    void OnPointerClick(const engine::Pointer&) override;

    IDelegate* Delegate = nullptr;

protected:
    void InitializeWidget() override;

private:
    engine::Ref<engine::Transform> tooltipAnchor;
    engine::Ref<engine::Image> icon;
    engine::Ref<ui::LocalizedTextComponent> headerTxt, valueTxt;
    engine::Ref<engine::Button> infoButton;

    const match::SpellDetailsCategoryDefinition* category = nullptr;
    const match::ASpellDetailsDefinition* details = nullptr;
};

}
