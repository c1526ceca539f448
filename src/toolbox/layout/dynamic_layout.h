#pragma once

#include <functional>
#include <ranges>
#include <vector>

#include "engine/math.h"
#include "engine/transform.h"
#include "engine/ui/layout/layout_groups.h"
#include "toolbox/layout/cell_factory.h"

namespace quintara::toolbox {

class DynamicLayout;

struct Cell {
    engine::Rect rect;  // in the space of the layout
    CellData data;
    engine::Ref<DynamicCellRenderer<>> renderer;  // while it is visible
};

// What a list shows. Every change of it lays the list out again, once.
class CellModel {
public:
    explicit CellModel(DynamicLayout& owner) : owner(owner) {}

    int CellCount() const { return static_cast<int>(cells.size()); }
    bool IsValidCellIndex(int index) const { return index >= 0 && index < CellCount(); }
    const Cell* GetCell(int index) const { return IsValidCellIndex(index) ? &cells[Place(index)] : nullptr; }

    void AddCell(CellData data) { InsertCell(CellCount(), std::move(data)); }
    void InsertCell(int index, CellData data);  // at the nearest place that there is
    template<std::ranges::input_range R> void AddCells(const R& items) {
        for (const auto& item : items) cells.push_back({{}, item, {}});
        Changed();
    }
    template<std::ranges::input_range R> void SetCells(const R& items) {
        ReleaseAll();
        AddCells(items);
    }
    void ClearCells();
    void RemoveCell(const CellData& data);  // wherever this very object is shown
    // Throws when an item is no T; then nothing is removed.
    template<class T> void RemoveCells(const std::function<bool(T*)>& predicate) {
        RemoveCellsWhere([&](const CellData& data) { return predicate(data.Cast<T>()); });
    }

    void ReplaceCellData(int index, CellData data);  // the cell keeps its place and size
    void UpdateCell(int index);                      // tells its view that the data has changed
    void UpdateCells();
    // The function says whether it has changed the data.
    template<class T> void ModifyCell(int index, const std::function<bool(T&)>& modify) {
        T* const data = GetCellData<T>(index);
        if (data && modify(*data)) UpdateCell(index);
    }
    template<class T> void Foreach(const std::function<bool(int, T&)>& modify) {
        for (int i = 0; i < CellCount(); ++i) ModifyCell<T>(i, [&](T& data) { return modify(i, data); });
    }

    CellData GetCellData(int index) const;
    template<class T> T* GetCellData(int index) const { return GetCellData(index).template As<T>(); }
    int GetCellIndex(const CellData& data) const;  // -1 when there is none
    int GetCellIndex(const Cell& cell) const;
    int FindCellIndex(const std::function<bool(const CellData&)>& predicate) const;

    bool IsCellVisible(int index) const;
    bool IsLastCellVisible() const { return cells.empty() || IsCellVisible(CellCount() - 1); }
    engine::Rect GetCellRect(int index) const;
    engine::Rect GetWorldCellRect(int index) const;  // with its centre in the world, and its own size

private:
    friend class DynamicLayout;

    static std::size_t Place(int index) { return static_cast<std::size_t>(index); }
    void RemoveCellsWhere(const std::function<bool(const CellData&)>& predicate);
    void Release(Cell& cell);
    void ReleaseAll();
    void Changed();

    DynamicLayout& owner;
    std::vector<Cell> cells;
};

// A list or grid that may have any number of cells, and has views only for those that can be seen. Whoever scrolls it
// calls UpdateVisibility.
class DynamicLayout : public engine::Component, public engine::IRectListener {
public:
    static void Describe(engine::Description<DynamicLayout>& d);

    void Initialize();  // when it is created, or earlier

    CellModel& Model() { return model; }
    DynamicCellFactory<>& CellFactory() const { return *cellFactory; }
    // How far around the viewport cells count as visible.
    const engine::Edges& CullTolerance() const { return cullTolerance; }
    void SetCullTolerance(const engine::Edges& value) { cullTolerance = value; }

    void UpdateLayout();
    void UpdateVisibility();
    int GetFocusedCellIndex() const;  // of the view next to the middle of the viewport, or -1

    void OnRectChanged() override { UpdateLayout(); }

protected:
    virtual void InitializeLayout() {}
    virtual void PerformLayoutUpdate(std::vector<Cell>& cells) = 0;  // sets the cells' rectangles and its own size
    virtual void SetupRenderer(engine::Transform& renderer) = 0;     // anchors and pivot of a new view
    virtual void PlaceRenderer(engine::Transform& renderer, const engine::Rect& rect);

    void OnCreated() override { Initialize(); }
    void OnEnabled() override { UpdateLayout(); }

private:
    void Show(int index);
    void Hide(int index);

    CellModel model{*this};
    engine::Ref<DynamicCellFactory<>> cellFactory;
    engine::Ref<engine::Transform> viewport;
    engine::Edges cullTolerance;
    bool isInitialized = false;
    int passes = 0;  // of UpdateVisibility
};

}
