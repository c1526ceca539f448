/*
 * A ready-made scene for layout tests: a canvas holding a viewport, which holds the content with
 * its layout, plus a row template and a cell factory. Make builds it asleep, fills in the
 * references by field name and then wakes it. Tests change the rows through SetRows or Model, move
 * the content with Scroll and read the result with ShownRows. The scene objects belong to the
 * current world, so a world must be in use before Make and stay for as long as the list is used.
 */
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/scene_object.h"
#include "toolbox/layout/list_layouts.h"

namespace quintara::toolbox {

// Sets a field of a component as data does.
template<class V> void Author(engine::Component& component, const char* field, V value) {
    // Casting to void gives the address of the whole object rather than of its Component part, and
    // that is the address the field description works from.
    void* owner = dynamic_cast<void*>(&component);
    const auto* const found = engine::Classes::Of(component).FindField(field, owner);
    // The cast below is unchecked, so the type must match exactly. An absent field or one of
    // another type throws with the name of the field.
    if (!found || found->type->key != engine::TypeKey::Of<V>()) throw engine::Error(field);
    *static_cast<V*>(found->at(owner)) = std::move(value);
}

struct Row {
    int number = 0;
};

class RowView : public DynamicCellRenderer<Row> {
public:
    static void Describe(engine::Description<RowView>& d) { d.Base<DynamicCellRenderer<Row>>(); }
    RowView() { ++made; }

    int shown = -1;
    static inline int made = 0;
    // Shared by all row views and kept between tests, so whoever sets it has to clear it again.
    static inline std::function<void(RowView&)> whenApplied;

protected:
    void OnDataApplied(Row&) override {
        if (whenApplied) whenApplied(*this);
    }
    // Remembers the number the view was last told, which may differ from the data when a change
    // was not announced.
    void OnDataUpdated() override { shown = Data()->number; }
};

// The higher its number, the higher it is.
class GrowingRowView : public RowView, public ICellSizeProvider {
public:
    static void Describe(engine::Description<GrowingRowView>& d) { d.Base<RowView>(); }
    engine::Vector2 GetCellSize(const CellData& data, int fixedAxis, float fixedSize) override {
        return {fixedAxis == 0 ? fixedSize : 300, static_cast<float>(data.Cast<Row>()->number) * 10};
    }
};

// A list of rows of 300 x 50, seen through a viewport of 400 x 500.
class TestList {
public:
    template<class Layout = DynamicListLayout, class Group = engine::VerticalLayoutGroup, class View = RowView>
    static TestList Make() {
        engine::Classes::Register<RowView, GrowingRowView>();
        engine::Classes::Register<Layout, SimpleDynamicCellFactory>();
        TestList list;
        list.canvas.SetActive(false);
        list.viewport.GetTransform().SetSizeDelta({400, 500});
        list.row = &engine::NewObject("row").Add<View>();
        list.row->GetTransform().SetSizeDelta({300, 50});
        auto& factory = list.canvas.Add<SimpleDynamicCellFactory>();
        Author(factory, "template", engine::Ref<DynamicCellRenderer<>>(list.row));
        list.content.Add<Group>();
        list.layout = &list.content.Add<Layout>();
        Author(*list.layout, "cellFactory", engine::Ref<DynamicCellFactory<>>(&factory));
        // LayoutGroupList is left without a viewport.
        if (!std::is_same_v<Layout, LayoutGroupList>) {
            Author(*list.layout, "viewport", engine::Ref<engine::Transform>(&list.viewport.GetTransform()));
        }
        list.canvas.SetActive(true);
        return list;
    }

    CellModel& Model() const { return layout->Model(); }
    engine::Vector2 Size() const { return content.GetTransform().Size(); }
    template<class Group> Group& GetGroup() const { return *content.Get<Group>(); }

    void SetRows(int count) {
        std::vector<std::shared_ptr<Row>> rows;
        for (int i = 0; i < count; ++i) rows.push_back(std::make_shared<Row>(Row{i}));
        Model().SetCells(rows);
    }
    void Scroll(float position) {
        content.GetTransform().SetAnchoredPosition({0, position});
        layout->UpdateVisibility();
    }
    std::vector<int> ShownRows() const {
        std::vector<int> numbers;
        // Views come in the order of the hierarchy, so a comparison with a list also checks that
        // siblings follow the rows.
        for (const auto* view : content.GetAllBelow<RowView>()) numbers.push_back(view->shown);
        return numbers;
    }

    engine::SceneObject& canvas = engine::NewObject("canvas");
    // Each object needs the one before it as its parent, so the order of these three matters.
    engine::SceneObject& viewport = engine::NewObject("viewport", &canvas);
    engine::SceneObject& content = engine::NewObject("content", &viewport);
    RowView* row = nullptr;
    DynamicLayout* layout = nullptr;
};

}
