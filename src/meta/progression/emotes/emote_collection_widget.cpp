/*
 * Lays out emotes as rows of pooled cells and marks one of them as selected. SetCollection hands
 * each cell a pointer into the caller's vector. After changing flags there, the caller uses
 * UpdateData to redraw the cells without rebuilding them. The selection is kept as an emote, not
 * as a cell, and its cell is looked up when needed.
 */
#include "meta/progression/emotes/emote_collection_widget.h"

#include <algorithm>

#include "match/view/arena/emote_anchor.h"
#include "player/emotes.h"

namespace quintara::meta {

using engine::Bind;

void EmoteCollectionCell::Describe(engine::Description<EmoteCollectionCell>& d) {
    using D = EmoteCollectionCell;
    d.Base<Component>()
        .Fields<&D::emptyVisuals, &D::filledVisuals, &D::emoteAnchor, &D::newVisuals, &D::activeVisuals>()
        .Fields<&D::lockedVisuals, &D::shopIndicator, &D::button, &D::animator, &D::lockedMaterial>();
}

void EmoteCollectionCell::OnCreated() { button->OnClick.Add(Bind<&EmoteCollectionCell::OnClicked>(this)); }

void EmoteCollectionCell::OnClicked() {
    if (data) clickCallback(*data);
}

void EmoteCollectionCell::SetCellData(EmoteCollectionCellData* newData) {
    data = newData;
    emptyVisuals->SetActive(!data);
    filledVisuals->SetActive(data);
    // An empty cell needs no flags or animation, as its filled visuals are hidden.
    if (!data) return emoteAnchor->Clear();
    emoteAnchor->SetEmote("CollectionCell", data->emote->definition->prefab, true);
    UpdateData();
    // A cell from the pool may still be in the animation of its last emote, so it starts as a
    // still.
    StopAnimation();
}

void EmoteCollectionCell::UpdateData() {
    if (!data) return;
    emoteAnchor->SetMaterial(data->emote->isUnlocked ? nullptr : lockedMaterial);
    for (const auto& visuals : newVisuals) visuals->SetActive(data->isNew);
    for (const auto& visuals : activeVisuals) visuals->SetActive(data->isSelected);
    lockedVisuals->SetActive(!data->emote->isUnlocked);
    shopIndicator->SetActive(data->isPurchasable);
}

void EmoteCollectionCell::PlayAnimation() {
    animator->SetBool("Play", true);
    emoteAnchor->Play(Bind<&EmoteCollectionCell::OnPlayed>(this));
}

void EmoteCollectionCell::StopAnimation() {
    animator->SetBool("Play", false);
    // Without this, the end of the stopped playback could still call OnPlayed.
    emoteAnchor->ClearCallbacks();
    emoteAnchor->ShowStill();
}

void EmoteCollectionWidget::Describe(engine::Description<EmoteCollectionWidget>& d) {
    using D = EmoteCollectionWidget;
    d.Base<AWidget>().Fields<&D::cellTemplate, &D::layouter, &D::selectionOverlay, &D::cellsPerRow>();
}

void EmoteCollectionWidget::InitializeWidget() {
    pool.emplace(cellTemplate, 15 * cellsPerRow);
    pool->parent = layouter;
    pool->FillPool(3 * cellsPerRow);
    selectionOverlay->SetActive(false);
}

void EmoteCollectionWidget::SetCollection(std::vector<EmoteCollectionCellData>& collection) {
    Clear();
    // Rounds up to full rows. With 4 cells per row, 9 emotes give (9 + 3) / 4 = 3 rows, so 12
    // cells, the last 3 of them empty. No emotes give no rows.
    const std::size_t rows = (collection.size() + cellsPerRow - 1) / cellsPerRow;
    for (std::size_t i = 0; i < rows * cellsPerRow; ++i) {
        const auto& cell = cells.emplace_back(pool->Get());
        // Moves the cell to the end, so that reused cells follow the order of the collection.
        cell->Object().SetSiblingIndex(static_cast<int>(layouter->Children().size()) - 1);
        cell->clickCallback = clickCallback;
        cell->SetCellData(i < collection.size() ? &collection[i] : nullptr);
    }
}

void EmoteCollectionWidget::UpdateData() {
    for (const auto& cell : cells) cell->UpdateData();
}

void EmoteCollectionWidget::Clear() {
    // Must come first: it finds the selected cell through `cells`, which is emptied next, and
    // takes the overlay off it.
    ClearSelection();
    for (const auto& cell : std::exchange(cells, {})) {
        // Drops the pointer into the caller's vector before the cell goes back to the pool.
        cell->SetCellData(nullptr);
        if (!cell->IsLeaving()) pool->Pool(cell);
    }
}

// Compares addresses, so a copy of an emote is not found. Empty cells are skipped.
EmoteCollectionCell* EmoteCollectionWidget::GetCell(const player::Emote& emote) const {
    const auto found = std::ranges::find_if(
        cells, [&](const auto& cell) { return cell->CellData() && cell->CellData()->emote == &emote; });
    return found == cells.end() ? nullptr : found->Get();
}

engine::Vector3 EmoteCollectionWidget::GetCellPosition(const player::Emote& emote) const {
    const EmoteCollectionCell* const cell = GetCell(emote);
    return cell ? cell->GetTransform().Position() : engine::Vector3();
}

void EmoteCollectionWidget::SelectEmote(const player::Emote& emote) {
    EmoteCollectionCell* const cell = GetCell(emote);
    // An emote without a cell leaves the current selection as it is.
    if (selectedEmote == &emote || !cell) return;
    ClearSelection();
    selectedEmote = &emote;
    selectionOverlay->SetParent(&cell->Object(), false);
    selectionOverlay->SetActive(true);
    cell->PlayAnimation();
}

void EmoteCollectionWidget::ClearSelection() {
    if (!selectedEmote) return;
    if (EmoteCollectionCell* const cell = GetCell(*selectedEmote)) cell->StopAnimation();
    selectedEmote = nullptr;
    selectionOverlay->SetActive(false);
    selectionOverlay->SetParent(&Object(), false);  // the cell may return to its pool
}

}
