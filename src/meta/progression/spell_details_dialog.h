/*
 * Declares the dialog that describes a spell at a given level, and that acts as the delegate of
 * its own detail lines. What a context supplies is kept only as the level, while the texts and
 * lines are written straight into the scene objects.
 */
#pragma once

#include "meta/progression/details_dialogs.h"
#include "meta/progression/spell_details_entry_widget.h"
#include "ui/dialogs/adialog.h"

namespace quintara::match {
struct SpellDetailsEntry;
}

namespace quintara::meta {

class DetailedInformationWidget;
class PopupWidget;
class SpellCardVisualizer;
class TextTooltipWidget;

// Tells what a spell does at a level.
class SpellDetailsDialog : public ui::ADialog, public SpellDetailsEntryWidget::IDelegate {
public:
    static void Describe(engine::Description<SpellDetailsDialog>& d);

    void OnShowDetails(engine::Vector2 position, const match::ASpellDetailsDefinition& details) override;
    void OnShowTooltip(engine::Vector2 position, const match::SpellDetailsCategoryDefinition& category) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;

private:
    SpellDetailsEntryWidget& AddEntry(engine::SceneObject& container);
    // Adds one line for a main effect; secondary effects are built in OnContextChanged.
    void ShowPrimary(const match::SpellDetailsEntry& entry);

    engine::Ref<engine::Image> underlayImage;
    engine::Ref<SpellCardVisualizer> spellCard;
    engine::Ref<ui::LocalizedTextComponent> spellNameTxt, spellLevelTxt, categoryTxt, manaTypeTxt;
    // Cloned for each line of both containers, and never filled itself.
    engine::Ref<SpellDetailsEntryWidget> entryTemplate;
    engine::Ref<engine::SceneObject> dialogContentContainer, detailsEntryContainer, secondaryEntryContainer;
    engine::Ref<PopupWidget> detailsPopup;
    engine::Ref<DetailedInformationWidget> detailedInformationWidget;  // in the popup
    engine::Ref<TextTooltipWidget> categoryTooltip;

    // Opacity of the underlay as read in InitializeView, used when a context gives none.
    float authoredUnderlayOpacity = 1;
    // Level of the last context, needed again when a details page opens.
    int spellLevel = 1;
};

}
