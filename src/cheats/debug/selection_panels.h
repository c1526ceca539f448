/*
 * Shows items as a list of icons and reports the one that's tapped. The panel lends each entry a
 * pointer to its `selectedSignal` before the entry gets its data and takes it back before the
 * entry is pooled; Select dispatches the item through it. Listeners therefore subscribe once, at
 * the panel, however often entries are reused.
 */
#pragma once

#include <functional>

#include "engine/signal.h"
#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "match/players/mana_definition.h"
#include "match/spells/token_definition.h"
#include "toolbox/layout/collection_renderer.h"

// Lists to select cards that can be put on a grid.
namespace quintara::cheats {

struct SpawnableData {
    engine::Sprite icon;
    // Not called here: a tap only dispatches the data, and the listener decides when to run it.
    std::function<void()> spawnFunction;
};

// These overloads have to stand before SelectionEntry. For an item that points to a type in
// `match`, the lookup by argument at instantiation searches that namespace and not this one.
inline const engine::Sprite& IconOf(const match::ManaDefinition* mana) { return mana->coloredIcon; }
inline const engine::Sprite& IconOf(const match::TokenDefinition* token) { return token->icon; }
inline const engine::Sprite& IconOf(const SpawnableData& data) { return data.icon; }

// Shows one item by its icon. A tap dispatches the signal of its panel.
template<class T> class SelectionEntry : public toolbox::ARendererComponent<T> {
public:
    static void Describe(engine::Description<SelectionEntry>& d) {
        d.template Base<toolbox::ARendererComponent<T>>().template Fields<&SelectionEntry::icon>();
    }

    void SetData(const T& data) override {
        item = data;
        icon->SetSprite(IconOf(data));
    }
    void Select() {
        // A tap on an entry that has no signal does nothing.
        if (selectionSignal) selectionSignal->Dispatch(item);
    }

    engine::Signal<T>* selectionSignal = nullptr;  // null while the entry is pooled

protected:
    void OnCreated() override {
        // `this->` is needed because Object comes from a base that depends on T.
        this->Object().template GetOrAdd<engine::Button>().OnClick.Add(engine::Bind<&SelectionEntry::Select>(this));
    }

private:
    engine::Ref<engine::Image> icon;
    // Value-initialized, so a pointer item is null until SetData.
    T item{};
};

template<class T> class SelectionPanel : public toolbox::ACollectionRendererComponent<T> {
public:
    static void Describe(engine::Description<SelectionPanel>& d) {
        d.template Base<toolbox::ACollectionRendererComponent<T>>().template Fields<&SelectionPanel::entryPrefab>();
    }

    engine::Signal<T> selectedSignal;

protected:
    using Renderer = toolbox::ARendererComponent<T>;

    Renderer& GetRendererTemplate() override { return *entryPrefab; }
    void OnBeforeApplyDataToRenderer(Renderer& entry) override { SignalOf(entry) = &selectedSignal; }
    void OnBeforePoolRenderer(Renderer& entry) override { SignalOf(entry) = nullptr; }

private:
    static engine::Signal<T>*& SignalOf(Renderer& entry) {
        // Throws std::bad_cast for a renderer that isn't a SelectionEntry of this T, so the panel
        // can hold no other kind of entry.
        return dynamic_cast<SelectionEntry<T>&>(entry).selectionSignal;
    }
    engine::Ref<SelectionEntry<T>> entryPrefab;
};

// The item is a plain pointer, so the definition has to outlive the entry's use of it.
class ManaCategorySelectionEntry
    : public engine::WithoutFields<ManaCategorySelectionEntry, SelectionEntry<const match::ManaDefinition*>> {};
class ManaCategorySelectionPanel
    : public engine::WithoutFields<ManaCategorySelectionPanel, SelectionPanel<const match::ManaDefinition*>> {};
class TokenSelectionEntry
    : public engine::WithoutFields<TokenSelectionEntry, SelectionEntry<const match::TokenDefinition*>> {};
class TokenSelectionPanel
    : public engine::WithoutFields<TokenSelectionPanel, SelectionPanel<const match::TokenDefinition*>> {};
class SpawnableEntry : public engine::WithoutFields<SpawnableEntry, SelectionEntry<SpawnableData>> {};
class SpawnableSelectionPanel : public engine::WithoutFields<SpawnableSelectionPanel, SelectionPanel<SpawnableData>> {};

}
