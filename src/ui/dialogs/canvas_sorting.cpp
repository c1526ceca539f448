/*
 * Gives the sortable components below a canvas consecutive sorting orders after the canvas's own.
 * Changes only mark the sorter as dirty, so several of them in one frame cost a single pass in
 * OnLateFrame, which hands the numbers to nested canvases and world graphics.
 */
#include "ui/dialogs/canvas_sorting.h"

#include "engine/scene_object.h"
#include "engine/ui/canvas.h"

namespace quintara::ui {

using engine::Canvas;

void CanvasSorter::OnLateFrame() {
    if (isDirty) ForceImmediateSorting();
}

void CanvasSorter::ForceImmediateSorting() {
    isDirty = false;
    engine::Sorting sorting = Object().GetOrAdd<Canvas>().GetSorting();
    for (CanvasSortable* const sortable : Object().GetAllBelow<CanvasSortable>()) {
        ++sorting.order;
        sortable->UpdateSorting(sorting);
    }
    sortingDepth = sorting.order;
}

void CanvasSortable::Describe(engine::Description<CanvasSortable>& d) {
    d.Base<Component>().Fields<&CanvasSortable::sortingOffset>();
}

void CanvasSortable::ForceSortingUpdate() {
    if (auto* const sorter = Object().GetAbove<CanvasSorter>()) sorter->MarkSortingAsDirty();
}

// The offset changes only this copy, not the count in ForceImmediateSorting. A sortable that gets
// 2001 with an offset of 5 uses 2006, and the next one still gets 2002.
void CanvasSortable::UpdateSorting(engine::Sorting sorting) {
    sorting.order += sortingOffset;
    if (auto* const canvas = Object().Get<Canvas>()) {
        canvas->SetOwnSorting(true);
        canvas->SetSorting(sorting);
    }
    for (auto* const graphic : Object().GetAll<engine::WorldGraphic>()) graphic->SetSorting(sorting);
}

void SortableParentObserver::RemoveChangeListener(const engine::Callback<>& listener) {
    onChildrenChanged.Remove(listener);
    if (onChildrenChanged.Size() == 0) engine::Destroy(this);
}

void SortableParentObserver::OnChildrenChanged() {
    if (onChildrenChanged.Size() == 0) return engine::Destroy(this);
    onChildrenChanged();
}

}
