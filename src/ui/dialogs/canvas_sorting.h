#pragma once

#include "engine/callback_list.h"
#include "engine/ui/graphic.h"

namespace quintara::ui {

// Stands on the canvas of a dialog and gives everything below it that sorts itself the numbers after the canvas's own:
// so it lies in front of the dialog's background and behind the next dialog.
class CanvasSorter : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<CanvasSorter>& d) { d.Base<Component>(); }

    void MarkSortingAsDirty() { isDirty = true; }  // sorts late in this frame
    void ForceImmediateSorting();
    int SortingDepth() const { return sortingDepth; }  // the last number that it gave

    void OnLateFrame() override;

private:
    bool isDirty = true;
    int sortingDepth = 0;
};

// Belongs beside nested canvases, particles, sprites, meshes and trails of a dialog.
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

// Tells when children come or go, and ends when nobody listens any more.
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
