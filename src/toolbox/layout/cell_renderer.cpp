/*
 * Moves a renderer from one data item to the next: release the old, store and apply the new, then
 * update. Null stops after the release; setting the same item again repeats the whole cycle.
 */
#include "toolbox/layout/cell_renderer.h"

#include "engine/transform.h"

namespace quintara::toolbox {

void DynamicCellRenderer<>::Describe(engine::Description<DynamicCellRenderer>& d) { d.Base<AWidget>(); }

void DynamicCellRenderer<>::SetData(CellData newData) {
    if (data) {
        OnReleased();
        data = nullptr;
    }
    data = std::move(newData);
    if (data) OnDataApplied(data);
    UpdateData();
}

void DynamicCellRenderer<>::UpdateData() {
    if (data) OnDataUpdated();
}

engine::Vector2 DynamicCellRenderer<>::GetPreferredSize() const { return GetTransform().Size(); }

}
