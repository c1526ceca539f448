#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "toolbox/layout/dynamic_layout.h"
#include "toolbox/scene/list_access.h"
#include "ui/widgets/awidget.h"
#include "ui/widgets/scrolling.h"

namespace quintara::ui {

// Connects a ScrollView on its object with a list that only has renderers for visible cells, and updates them while it
// scrolls.
class DynamicListScroller : public engine::Component {
public:
    static void Describe(engine::Description<DynamicListScroller>& d);

    engine::ScrollView& ScrollRect() const { return Scroller().ScrollRect(); }
    int CellModelCount() const { return layout->Model().CellCount(); }

    void ScrollToIndex(int index, const ScrollParams& params);
    // These do nothing if there is no such cell.
    void ScrollToData(const toolbox::CellData& data, const ScrollParams& params) {
        ScrollToFound(layout->Model().GetCellIndex(data), params);
    }
    template<class T> void ScrollToTarget(const std::function<bool(T&)>& selector, const ScrollParams& params) {
        const auto isTarget = [&](const toolbox::CellData& data) {
            T* const item = data.As<T>();
            return item && selector(*item);
        };
        ScrollToFound(layout->Model().FindCellIndex(isTarget), params);
    }
    void ScrollToTop(const ScrollParams& params) { Scroller().ScrollToTop(params); }
    void ScrollToBottom(const ScrollParams& params) { Scroller().ScrollToBottom(params); }
    void ScrollToPosition(engine::Vector2 position, const ScrollParams& params) {
        Scroller().ScrollTo(position, params);
    }
    void StopScrolling() { Scroller().StopScrolling(); }

    void UpdateEntryCount(int newCount) { EntryCountChanged(newCount); }
    engine::CallbackList<int> EntryCountChanged;  // raised after each change of the entries, with their number

protected:
    void OnCreated() override;

private:
    ScrollRectScroller& Scroller() const { return Object().GetOrAdd<ScrollRectScroller>(); }
    void ScrollToFound(int index, const ScrollParams& params) {
        if (index >= 0) ScrollToIndex(index, params);
    }

    engine::Ref<toolbox::DynamicLayout> layout;
};

// A scrolling list of any length. T is the type of its entries, U the class of their renderers:
//
//     class FriendList : public DynamicListWidget<std::shared_ptr<FriendEntry>, FriendCell>
//     class EmoteList : public DynamicListWidget<const EmoteDefinition*, EmoteCell>
//
// Entries are compared by identity.
template<class T, class U = void> class DynamicListWidget;

template<class T> class DynamicListWidget<T, void> : public AWidget {
public:
    using Selector = std::function<bool(typename std::pointer_traits<T>::element_type&)>;

    static void Describe(engine::Description<DynamicListWidget>& d) {
        d.template Base<AWidget>().template Fields<&DynamicListWidget::layout, &DynamicListWidget::scroller>();
    }

    DynamicListScroller& Scroller() const { return *scroller; }
    toolbox::DynamicLayout& Layout() const { return *layout; }

    const std::vector<T>& Entries() const { return listEntries; }
    virtual void SetEntries(std::vector<T> entries) {
        listEntries = entries;
        layout->Model().SetCells(entries);
        ReportCount();
    }
    void AddCell(T data) { InsertCell(EntryCount(), std::move(data)); }
    void InsertCell(int index, T data) {
        if (index < 0 || index > EntryCount()) {
            throw engine::OutOfRangeError("A list of " + std::to_string(EntryCount()) + " has no place " +
                                          std::to_string(index));
        }
        listEntries.insert(listEntries.begin() + index, data);
        layout->Model().InsertCell(index, std::move(data));
        ReportCount();
    }
    void RemoveCell(T data) {
        const auto found = std::ranges::find(listEntries, data);
        if (found != listEntries.end()) listEntries.erase(found);
        layout->Model().RemoveCell(data);
        ReportCount();
    }
    void Clear() {
        listEntries.clear();
        layout->Model().ClearCells();
        ReportCount();
    }

    // Update the renderers after their data has changed.
    void UpdateList() { layout->Model().UpdateCells(); }
    void UpdateCell(int index) { layout->Model().UpdateCell(index); }
    void UpdateCell(const T& data) { UpdateCell(IndexOf(std::ranges::find(listEntries, data))); }
    void UpdateCell(const Selector& selector) {
        const auto isMeant = [&](const T& entry) { return entry && selector(*entry); };
        UpdateCell(IndexOf(std::ranges::find_if(listEntries, isMeant)));
    }

    // The entry in the middle of the viewport; -1 or null if there is none.
    int GetFocusedIndex() const { return layout->GetFocusedCellIndex(); }
    T GetFocusedData() const { return toolbox::GetSafe(listEntries, GetFocusedIndex()); }
    void Focus(const Selector& selector, const ScrollParams& params) { scroller->ScrollToTarget(selector, params); }

private:
    int EntryCount() const { return static_cast<int>(listEntries.size()); }
    int IndexOf(typename std::vector<T>::const_iterator entry) const {
        return static_cast<int>(entry - listEntries.begin());
    }
    void ReportCount() { scroller->UpdateEntryCount(EntryCount()); }

    engine::Ref<toolbox::DynamicLayout> layout;
    engine::Ref<DynamicListScroller> scroller;
    std::vector<T> listEntries;
};

// Override its hooks to connect and disconnect the buttons of a renderer.
template<class T, class U> class DynamicListWidget : public DynamicListWidget<T> {
public:
    static void Describe(engine::Description<DynamicListWidget>& d) { d.template Base<DynamicListWidget<T>>(); }

protected:
    void InitializeWidget() override {
        auto& cells = this->Layout().CellFactory();
        cells.template SetCreationCallback<U>(engine::Bind<&DynamicListWidget::OnRendererCreated>(this));
        cells.template SetReleaseCallback<U>(engine::Bind<&DynamicListWidget::OnRendererReleased>(this));
    }

    virtual void OnRendererCreated(U&) {}
    virtual void OnRendererReleased(U&) {}
};

}
