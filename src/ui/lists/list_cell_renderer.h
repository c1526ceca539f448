#pragma once

#include <utility>

#include "engine/component.h"

namespace quintara::ui {

// Shows one element of a list that has a renderer for each. Long lists use DynamicListWidget instead.
class ListCellRendererComponent : public engine::Component {
public:
    static void Describe(engine::Description<ListCellRendererComponent>& d);

    virtual void OnDataUpdated() {}  // after new data was set, and after each change of the data
    virtual void OnDataApplied() {}  // after new data was set, before OnDataUpdated
    virtual void OnReleased() {}     // it is no longer used, or destroyed

protected:
    virtual void Initialize() {}  // once, before the first data is set
    void InitializeOnce();

    void OnDestroyed() override { OnReleased(); }

private:
    bool isInitialized = false;
};

// T is the type of an element, such as a pointer.
template<class T> class ListCellRenderer : public ListCellRendererComponent {
public:
    static void Describe(engine::Description<ListCellRenderer>& d) { d.template Base<ListCellRendererComponent>(); }

    const T& CellData() const { return cellData; }  // keeps its value after the renderer was released
    virtual void SetCellData(T data) {
        InitializeOnce();
        cellData = std::move(data);
        OnDataApplied();
        OnDataUpdated();
    }

private:
    T cellData{};
};

}
