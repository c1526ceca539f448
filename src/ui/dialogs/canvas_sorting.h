#pragma once

#include "engine/callback_list.h"
#include "engine/ui/graphic.h"

namespace quintara::ui {

// Numbers all sortable components below a dialog's canvas, starting after the canvas's own sorting order. So they are
// in front of the dialog's background and behind the next dialog.
class CanvasSorter : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<CanvasSorter>& d) { d.Base<Component>(); }

    void MarkSortingAsDirty() { isDirty = true; }  // updates the sorting late in this frame
    void ForceImmediateSorting();
    int SortingDepth() const { return sortingDepth; }  // the last number that was assigned

    void OnLateFrame() override;

private:
    bool isDirty = true;
    int sortingDepth = 0;
};

// Needed on each object of a dialog with a nested canvas, particles, a sprite, a mesh or a trail.
class CanvasSortable : public engine::Component {
public:
    static void Describe(engine::Description<CanvasSortable>& d);

    void ForceSortingUpdate();
    void UpdateSorting(engine::Sorting sorting);

protected:
    void OnStarted() override { ForceSortingUpdate(); }
    void OnParentChanged() override { ForceSortingUpdate(); }

private:
    int sortingOffset = 0;
};

// Calls its listeners when children are added or removed. It is destroyed with its last listener.
class SortableParentObserver : public engine::Component {
public:
    static void Describe(engine::Description<SortableParentObserver>& d) { d.Base<Component>(); }

    void AddChangeListener(engine::Callback<> listener) { onChildrenChanged.Add(std::move(listener)); }
    void RemoveChangeListener(const engine::Callback<>& listener);

protected:
    void OnChildrenChanged() override;

private:
    engine::CallbackList<> onChildrenChanged;
};

}
