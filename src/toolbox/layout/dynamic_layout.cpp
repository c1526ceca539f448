/*
 * Keeps the cells of a list and gives renderers to those in view. A change in CellModel ends in
 * UpdateLayout, where the derived class computes the rectangles and UpdateVisibility then compares
 * each with the viewport. Show fetches a renderer from the factory and Hide gives it back, while
 * the cell itself keeps its data and rectangle. Renderers, factories and callbacks may change the
 * model in the middle of this, so references into `cells` must not be used after calling them, and
 * the counter `passes` tells an outer pass that it is out of date.
 */
#include "toolbox/layout/dynamic_layout.h"

#include <algorithm>
#include <limits>

namespace quintara::toolbox {

using engine::Rect;
using engine::Vector2;

void CellModel::Changed() { owner.UpdateLayout(); }

void CellModel::InsertCell(int index, CellData data) {
    // With three cells, index -1 inserts at 0 and index 7 at 3. The rectangle stays empty until
    // the layout update that follows.
    cells.insert(cells.begin() + std::clamp(index, 0, CellCount()), Cell{{}, std::move(data), {}});
    Changed();
}

void CellModel::Release(Cell& cell) {
    const auto renderer = std::exchange(cell.renderer, nullptr);
    if (!renderer) return;
    // The data is released while the renderer still belongs to this cell, before the factory may
    // reuse or destroy it.
    renderer->ReleaseData();
    owner.CellFactory().ReleaseCell(*renderer);
}

void CellModel::ReleaseAll() {
    // The model is already empty when code of the renderers runs, so that code cannot reach cells
    // that are being released.
    auto released = std::exchange(cells, {});
    for (Cell& cell : released) Release(cell);
}

void CellModel::ClearCells() {
    if (cells.empty()) return;
    ReleaseAll();
    Changed();
}

void CellModel::RemoveCell(const CellData& data) {
    RemoveCellsWhere([&](const CellData& each) { return each == data; });
}

void CellModel::RemoveCellsWhere(const std::function<bool(const CellData&)>& predicate) {
    std::vector<bool> isRemoved(cells.size());
    // The predicate is asked about all cells before any is moved. If it throws, the model is
    // unchanged.
    for (std::size_t i = cells.size(); i-- > 0;) isRemoved[i] = predicate(cells[i].data);
    std::vector<Cell> kept, removed;
    for (std::size_t i = 0; i < cells.size(); ++i) (isRemoved[i] ? removed : kept).push_back(std::move(cells[i]));
    // The model is complete again before the removed cells are released, since that runs foreign
    // code. If nothing matched, there is no layout update.
    cells = std::move(kept);
    if (removed.empty()) return;
    for (Cell& cell : std::views::reverse(removed)) Release(cell);
    Changed();
}

void CellModel::ReplaceCellData(int index, CellData data) {
    if (!IsValidCellIndex(index)) return;
    Cell& cell = cells[Place(index)];
    cell.data = data;
    // A visible renderer releases the old item and applies the new one at once. A hidden cell
    // needs nothing: Show passes on the stored data later.
    if (const auto renderer = cell.renderer) renderer->SetData(std::move(data));
}

void CellModel::UpdateCell(int index) {
    if (IsCellVisible(index)) cells[Place(index)].renderer->UpdateData();
}

void CellModel::UpdateCells() {
    for (int i = 0; i < CellCount(); ++i) UpdateCell(i);
}

CellData CellModel::GetCellData(int index) const {
    const Cell* const cell = GetCell(index);
    return cell ? cell->data : nullptr;
}

int CellModel::GetCellIndex(const CellData& data) const {
    return FindCellIndex([&](const CellData& each) { return each == data; });
}

int CellModel::GetCellIndex(const Cell& cell) const {
    // Compares addresses, so the argument must be a cell of this model and not a copy. Two cells
    // with the same data stay distinct.
    const auto found = std::ranges::find(cells, &cell, [](const Cell& each) { return &each; });
    return found == cells.end() ? -1 : static_cast<int>(found - cells.begin());
}

int CellModel::FindCellIndex(const std::function<bool(const CellData&)>& predicate) const {
    const auto found = std::ranges::find_if(cells, predicate, &Cell::data);
    return found == cells.end() ? -1 : static_cast<int>(found - cells.begin());
}

bool CellModel::IsCellVisible(int index) const {
    const Cell* const cell = GetCell(index);
    return cell && cell->renderer;
}

Rect CellModel::GetCellRect(int index) const {
    const Cell* const cell = GetCell(index);
    return cell ? cell->rect : Rect();
}

Rect CellModel::GetWorldCellRect(int index) const {
    const Rect rect = GetCellRect(index);
    const auto center = static_cast<Vector2>(owner.GetTransform().LocalToWorld().Point(rect.Center()));
    return {center.x - rect.width / 2, center.y - rect.height / 2, rect.width, rect.height};
}

void DynamicLayout::Describe(engine::Description<DynamicLayout>& d) {
    using D = DynamicLayout;
    d.Base<engine::Component>().Fields<&D::cellFactory, &D::viewport, &D::cullTolerance>();
}

void DynamicLayout::Initialize() {
    if (isInitialized) return;
    InitializeLayout();
    isInitialized = true;
}

void DynamicLayout::UpdateLayout() {
    // A change of the model or of the rectangle can arrive before OnCreated, and the derived class
    // must be set up before it computes a layout.
    Initialize();
    PerformLayoutUpdate(model.cells);
    UpdateVisibility();
}

void DynamicLayout::UpdateVisibility() {
    const int pass = ++passes;
    const engine::Matrix toWorld = GetTransform().LocalToWorld();
    Rect seen;
    if (viewport) {
        const auto corners = viewport->WorldCorners();
        // The tolerance is given in units of the layout and the viewport's corners in world space.
        // At scale 2, a left margin of 10 moves the edge by 20.
        const auto scale = GetTransform().LossyScale();
        const auto left = scale.x * static_cast<float>(cullTolerance.left);
        const auto bottom = scale.y * static_cast<float>(cullTolerance.bottom);
        // Corner 0 has the smallest x and y, corner 2 the largest. At scale 1, a viewport from x 0
        // to 100 with margins of 10 left and 5 right gives a start of -10 and a width of 115.
        seen = {corners[0].x - left, corners[0].y - bottom,
                corners[2].x - corners[0].x + left + scale.x * static_cast<float>(cullTolerance.right),
                corners[2].y - corners[0].y + bottom + scale.y * static_cast<float>(cullTolerance.top)};
    }
    // Code of the renderers may change the model, which starts another pass. The newer pass has then done everything,
    // so this one ends.
    for (int i = 0; i < model.CellCount() && pass == passes; ++i) {
        const Rect& rect = model.cells[CellModel::Place(i)].rect;
        const engine::Vector3 center = toWorld.Point(rect.Center()), size = toWorld.Vector(rect.Size());
        // Without a viewport, every cell counts as visible and gets a renderer.
        const bool isVisible =
            !viewport || seen.Overlaps({center.x - size.x / 2, center.y - size.y / 2, size.x, size.y});
        isVisible ? Show(i) : Hide(i);
    }
}

void DynamicLayout::Show(int index) {
    const auto place = [&](DynamicCellRenderer<>& renderer) {
        PlaceRenderer(renderer.GetTransform(), model.cells[CellModel::Place(index)].rect);
        renderer.Object().SetSiblingIndex(index);
    };
    const Cell& cell = model.cells[CellModel::Place(index)];
    // A cell that stays in view keeps its renderer and data and is only placed again, as the
    // layout may have moved or resized it.
    if (const auto renderer = cell.renderer) return place(*renderer);

    const int pass = passes;
    // A copy, because CreateCell may change the model and leave `cell` dangling.
    const CellData data = cell.data;
    DynamicCellRenderer<>& renderer = cellFactory->CreateCell(data);
    renderer.Initialize();
    renderer.Object().SetParent(&Object(), false);
    // A newer pass ran during the creation, so `index` may now mean another cell or none. The
    // renderer goes back unused.
    if (pass != passes) return cellFactory->ReleaseCell(renderer);
    // Stored before SetData, whose code may start another pass. That pass then finds the renderer
    // and does not create a second one for this cell.
    model.cells[CellModel::Place(index)].renderer = &renderer;
    SetupRenderer(renderer.GetTransform());
    place(renderer);
    renderer.SetData(data);
}

void DynamicLayout::Hide(int index) {
    // The cell counts as hidden from here on, so a pass started by the calls below does not meet
    // this renderer again.
    const auto renderer = std::exchange(model.cells[CellModel::Place(index)].renderer, nullptr);
    if (!renderer) return;
    cellFactory->ReleaseCell(*renderer);
    renderer->ReleaseData();
}

void DynamicLayout::PlaceRenderer(engine::Transform& renderer, const Rect& rect) {
    renderer.SetAnchoredPosition(rect.Center());
    renderer.SetSizeDelta(rect.Size());
}

int DynamicLayout::GetFocusedCellIndex() const {
    int focused = -1;
    float smallest = std::numeric_limits<float>::max();
    for (int i = 0; viewport && i < model.CellCount(); ++i) {
        if (!model.IsCellVisible(i)) continue;
        const auto offset = GetTransform().LocalToWorld().Point(model.GetCellRect(i).Center()) - viewport->Position();
        const float distance = Vector2{offset.x, offset.y}.Length();
        // On a tie the lower index wins: distances of 30, 12 and 12 for cells 4, 5 and 6 give 5.
        // Depth is ignored.
        if (distance >= smallest) continue;
        smallest = distance;
        focused = i;
    }
    return focused;
}

}
