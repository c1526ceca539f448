#pragma once

#include "toolbox/layout/dynamic_layout.h"

namespace quintara::toolbox {

// Cells of one size in rows and columns, by the settings of the grid layout group beside it. The pivot is the centre.
class DynamicGridLayout : public DynamicLayout {
public:
    static void Describe(engine::Description<DynamicGridLayout>& d);

protected:
    void InitializeLayout() override;
    void PerformLayoutUpdate(std::vector<Cell>& cells) override;
    void SetupRenderer(engine::Transform& renderer) override;

private:
    engine::Ref<engine::GridLayoutGroup> layoutGroup;
};

// What a cell's view, or its template, implements when its size depends on the data.
class ICellSizeProvider {
public:
    virtual ~ICellSizeProvider() = default;
    // The size along the fixed axis (0 is x, 1 is y) is given already; -1: neither is.
    virtual engine::Vector2 GetCellSize(const CellData& data, int fixedAxis = -1, float fixedSize = 0) = 0;
};

// A row or a column of cells, each with its own size, by the settings of the layout group beside it.
class DynamicListLayout : public DynamicLayout {
public:
    static void Describe(engine::Description<DynamicListLayout>& d);

protected:
    void InitializeLayout() override;
    void PerformLayoutUpdate(std::vector<Cell>& cells) override;
    void SetupRenderer(engine::Transform& renderer) override;

private:
    bool adjustRectTransformProperties = true;  // to hang from the upper or left edge, as wide or high as its parent
    engine::Ref<engine::LinearLayoutGroup> layoutGroup;
};

// Leaves the placing to the layout group beside it, which is enabled only until it has done so. For short lists: they
// have no viewport, and all cells have views.
class LayoutGroupList : public DynamicLayout, public engine::ILayoutController {
public:
    static void Describe(engine::Description<LayoutGroupList>& d);

    void OnLayout(int axis) override;

protected:
    void InitializeLayout() override;
    void PerformLayoutUpdate(std::vector<Cell>& cells) override;
    void SetupRenderer(engine::Transform&) override {}
    void PlaceRenderer(engine::Transform&, const engine::Rect&) override {}

private:
    engine::Ref<engine::LayoutGroup> layoutGroup;
    bool isWaitingForLayout[2] = {};
};

}
