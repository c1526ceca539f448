/*
 * Declares three nested widgets that list a hero's spells: the collection holds categories, and a
 * category holds entries, each level instantiated from a template of the level above. A click
 * leaves an entry as a SpellCallback and is passed on by the category and the collection. Spells
 * are held by shared pointers and found by address, so lookups need the very objects that the
 * spell tree supplied.
 */
#pragma once

#include "engine/ui/image.h"
#include "meta/progression/spells/spell_deck_widget.h"
#include "ui/effects/effects.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::player {
class HeroSpellTree;
}

namespace quintara::meta {

class SpellWidget;

// One spell in the list. It keeps no spell of its own but reads it from the inner SpellWidget, so
// the two can't disagree.
class SpellCollectionEntryWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellCollectionEntryWidget>& d);

    // This function hides the class of the same name, which is why the type is written as
    // `meta::SpellWidget` in here.
    meta::SpellWidget& SpellWidget() const { return *spellWidget; }
    const std::shared_ptr<match::SpellVO>& Spell() const;
    void SetSpell(std::shared_ptr<match::SpellVO> spell);
    void UpdateUI();
    void SetClickCallback(SpellCallback callback) { clickCallback = std::move(callback); }

protected:
    void InitializeWidget() override;

private:
    engine::Ref<engine::SceneObject> activeUnderlay;  // shown for spells in the active deck
    engine::Ref<meta::SpellWidget> spellWidget;
    engine::Ref<ui::BaseButton> button;
    // Marks a spell that the shop sells; InitializeWidget turns off its own interaction.
    engine::Ref<ShopOfferNotificationWidget> shopWidget;
    SpellCallback clickCallback;
};

class SpellTreeCategoryWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellTreeCategoryWidget>& d);

    const match::SpellCategoryDefinition* Category() const { return category; }
    void SetCategory(const match::SpellCategoryDefinition& newCategory);
    void SetSpells(const std::vector<std::shared_ptr<match::SpellVO>>& spells);
    void UpdateUI();
    SpellCollectionEntryWidget* GetSpellWidget(const match::SpellVO& spell) const;  // or null
    void SetSpellSelectedCallback(SpellCallback callback) { spellSelectedCallback = std::move(callback); }

private:
    engine::Ref<SpellCollectionEntryWidget> entryTemplate;
    engine::Ref<engine::SceneObject> entryContainer;
    engine::Ref<engine::Image> categoryIcon;
    engine::Ref<ui::LocalizedTextComponent> categoryNameTxt;
    engine::Ref<ui::RectangularUIGradient> headerGradient;

    // Not owned. It stays null until SetCategory, and until then GetCategoryWidget can't find this
    // widget.
    const match::SpellCategoryDefinition* category = nullptr;
    std::vector<engine::Ref<SpellCollectionEntryWidget>> entryWidgets;
    SpellCallback spellSelectedCallback;
};

// Shows all spells of a hero, grouped by category.
class SpellTreeSpellCollectionWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellTreeSpellCollectionWidget>& d);

    void SetSpellTree(const player::HeroSpellTree& tree);  // hides spells still in development
    void UpdateUI();
    void UpdateSpell(const match::SpellVO& spell);
    SpellCollectionEntryWidget* GetSpellWidget(const match::SpellVO& spell) const;  // this and the next may return null
    SpellTreeCategoryWidget* GetCategoryWidget(const match::SpellCategoryDefinition& category) const;
    void SetSpellClickCallback(SpellCallback callback) { spellClickCallback = std::move(callback); }

protected:
    void InitializeWidget() override;

private:
    engine::Ref<SpellTreeCategoryWidget> categoryTemplate;
    // Filled once in InitializeWidget; a new spell tree changes the entries inside the widgets,
    // not this list.
    std::vector<engine::Ref<SpellTreeCategoryWidget>> categoryWidgets;
    SpellCallback spellClickCallback;
};

}
