#pragma once

#include "toolbox/layout/dynamic_layout.h"

namespace quintara::toolbox {

// Arranges cells of equal size in rows and columns, with the settings of the GridLayoutGroup on its object. The pivot
// is the centre.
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

// Implemented by a cell's renderer (and thus its template) if the size depends on the data.
class ICellSizeProvider {
public:
    virtual ~ICellSizeProvider() = default;
    // `fixedSize` is the given size along the fixed axis (0 is x, 1 is y). With an axis of -1, neither size is given.
    virtual engine::Vector2 GetCellSize(const CellData& data, int fixedAxis = -1, float fixedSize = 0) = 0;
};

// Arranges cells of different sizes in a row or column, with the settings of the layout group on its object.
class DynamicListLayout : public DynamicLayout {
public:
    static void Describe(engine::Description<DynamicListLayout>& d);

protected:
    void InitializeLayout() override;
    void PerformLayoutUpdate(std::vector<Cell>& cells) override;
    void SetupRenderer(engine::Transform& renderer) override;

private:
    // Attaches the list to the upper or left edge of its parent and gives it the parent's width or height.
    bool adjustRectTransformProperties = true;
    engine::Ref<engine::LinearLayoutGroup> layoutGroup;
};

// Lets the layout group on its object place the cells, and enables it only until that is done. For short lists: there
// is no viewport, and all cells have renderers.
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
