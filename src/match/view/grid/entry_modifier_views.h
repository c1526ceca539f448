#pragma once

#include <map>

#include "match/grid/entry_modifiers.h"
#include "match/grid/grid_entry.h"
#include "toolbox/layout/collection_renderer.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {

// The base of views that show the modifiers of a card.
class AEntryModifierVisualizer : public toolbox::ARendererComponent<GridEntry*> {
public:
    void SetData(GridEntry* const& newEntry) override;

protected:
    virtual void UpdatedState(const EntryModifierMap& modifiers) = 0;

private:
    const EntryModifierMap* shown = nullptr;
};

// Shows one badge for each kind of modifier.
class EntryModifierVisualsController : public AEntryModifierVisualizer {
public:
    static void Describe(engine::Description<EntryModifierVisualsController>& d) { d.Base<ARendererComponent>(); }

protected:
    void UpdatedState(const EntryModifierMap& modifiers) override;

private:
    std::map<int, engine::Ref<engine::SceneObject>> badges;  // by the id of the modifier
};

class DisabledEntryModifierVisualizer : public AEntryModifierVisualizer {
public:
    static void Describe(engine::Description<DisabledEntryModifierVisualizer>& d);

protected:
    void UpdatedState(const EntryModifierMap& modifiers) override;

private:
    engine::Ref<engine::SceneObject> disabledState;
};

// Shows the product of the power modifiers: "x6" for 2 and 3.
class PowerBonusModVisualizer : public AEntryModifierVisualizer {
public:
    static void Describe(engine::Description<PowerBonusModVisualizer>& d);

protected:
    void UpdatedState(const EntryModifierMap& modifiers) override;

private:
    engine::Ref<engine::SceneObject> visuals;
    engine::Ref<ui::LocalizedTextComponent> buffTxt;
};

}
