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
    engine::Ref<DynamicCellRenderer<>> renderer;  // null while the cell is not visible
};

// The cells of a list. Each call that changes them updates the layout once.
class CellModel {
public:
    explicit CellModel(DynamicLayout& owner) : owner(owner) {}

    int CellCount() const { return static_cast<int>(cells.size()); }
    bool IsValidCellIndex(int index) const { return index >= 0 && index < CellCount(); }
    const Cell* GetCell(int index) const { return IsValidCellIndex(index) ? &cells[Place(index)] : nullptr; }

    void AddCell(CellData data) { InsertCell(CellCount(), std::move(data)); }
    void InsertCell(int index, CellData data);  // an index out of range is clamped
    template<std::ranges::input_range R> void AddCells(const R& items) {
        for (const auto& item : items) cells.push_back({{}, item, {}});
        Changed();
    }
    template<std::ranges::input_range R> void SetCells(const R& items) {
        ReleaseAll();
        AddCells(items);
    }
    void ClearCells();
    void RemoveCell(const CellData& data);  // removes all cells with this object
    // Throws if an item is not a T, and then removes nothing.
    template<class T> void RemoveCells(const std::function<bool(T*)>& predicate) {
        RemoveCellsWhere([&](const CellData& data) { return predicate(data.Cast<T>()); });
    }

    void ReplaceCellData(int index, CellData data);  // the cell keeps its place and size
    void UpdateCell(int index);                      // tells its view that the data has changed
    void UpdateCells();
    // `modify` returns whether it has changed the data.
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
    engine::Rect GetWorldCellRect(int index) const;  // the centre is in world space, the size is unscaled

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

// A list or grid with any number of cells, of which only the visible ones have renderers. Code that scrolls it must
// call `UpdateVisibility`.
class DynamicLayout : public engine::Component, public engine::IRectListener {
public:
    static void Describe(engine::Description<DynamicLayout>& d);

    void Initialize();  // called when the object is created; may be called earlier

    CellModel& Model() { return model; }
    DynamicCellFactory<>& CellFactory() const { return *cellFactory; }
    // The margin around the viewport in which cells count as visible.
    const engine::Edges& CullTolerance() const { return cullTolerance; }
    void SetCullTolerance(const engine::Edges& value) { cullTolerance = value; }

    void UpdateLayout();
    void UpdateVisibility();
    int GetFocusedCellIndex() const;  // the visible cell that is nearest to the middle of the viewport, or -1

    void OnRectChanged() override { UpdateLayout(); }

protected:
    virtual void InitializeLayout() {}
    // Sets the rectangles of the cells and the size of the layout.
    virtual void PerformLayoutUpdate(std::vector<Cell>& cells) = 0;
    virtual void SetupRenderer(engine::Transform& renderer) = 0;  // sets anchors and pivot of a new renderer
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
    int passes = 0;  // counts the calls of `UpdateVisibility`
};

}
