/*
 * Declares a grid of emote cells and the data that a cell shows. The owner keeps the data in a
 * vector and changes its flags; the widget and its cells point into that vector. It must therefore
 * neither move nor lose its elements until Clear or another SetCollection. A click travels from
 * the cell's button through its callback to the owner, which decides whether to select the emote.
 */
#pragma once

#include <optional>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "toolbox/layout/component_pool.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class EmoteAnchor;
}
namespace quintara::player {
struct Emote;
}

namespace quintara::meta {

struct EmoteCollectionCellData {
    // Must not be null: cells read it without a check. Its address also identifies the emote in
    // the widget.
    const player::Emote* emote;
    bool isSelected = false;  // it is in the hero's deck
    bool isNew = false;
    // Makes the cell show its shop indicator.
    bool isPurchasable = false;
};

// A cell of the collection, with an emote or empty.
class EmoteCollectionCell : public engine::Component {
public:
    static void Describe(engine::Description<EmoteCollectionCell>& d);

    void SetCellData(EmoteCollectionCellData* newData);  // null: empty
    EmoteCollectionCellData* CellData() const { return data; }
    void UpdateData();
    void PlayAnimation();
    void StopAnimation();

    // Copied from the widget when SetCollection fills the cell, so the widget's callback must be
    // set before that.
    engine::Callback<EmoteCollectionCellData&> clickCallback;

protected:
    void OnCreated() override;

private:
    void OnClicked();
    // Runs when the emote has played to its end; the cell stays selected.
    void OnPlayed() { animator->SetBool("Play", false); }

    engine::Ref<engine::SceneObject> emptyVisuals, filledVisuals;
    engine::Ref<match::EmoteAnchor> emoteAnchor;
    std::vector<engine::Ref<engine::SceneObject>> newVisuals, activeVisuals;
    engine::Ref<engine::SceneObject> lockedVisuals, shopIndicator;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Animator> animator;
    // Put on the emote while it is locked; an unlocked one gets null instead.
    const engine::Material* lockedMaterial = nullptr;

    EmoteCollectionCellData* data = nullptr;
};

// Shows the emotes of a hero in rows. At most one is selected.
class EmoteCollectionWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<EmoteCollectionWidget>& d);

    void SetCollection(std::vector<EmoteCollectionCellData>& collection);  // keeps a reference
    void UpdateData();
    void Clear();

    const player::Emote* SelectedEmote() const { return selectedEmote; }  // or null
    void SelectEmote(const player::Emote& emote);
    void ClearSelection();
    engine::Vector3 GetCellPosition(const player::Emote& emote) const;  // zero if it has no cell

    engine::Callback<EmoteCollectionCellData&> clickCallback;

protected:
    void InitializeWidget() override;

private:
    EmoteCollectionCell* GetCell(const player::Emote& emote) const;

    engine::Ref<EmoteCollectionCell> cellTemplate;
    engine::Ref<engine::SceneObject> layouter, selectionOverlay;
    // Also sets the pool's size: with 4, it is filled with 12 cells and created with 60 as its
    // second argument.
    int cellsPerRow = 4;

    // Empty until InitializeWidget, since it needs the template and the row length.
    std::optional<toolbox::ComponentPool<EmoteCollectionCell>> pool;
    std::vector<engine::Ref<EmoteCollectionCell>> cells;
    const player::Emote* selectedEmote = nullptr;
};

}
