#pragma once

#include <utility>

#include "engine/component.h"

namespace quintara::ui {

// The view of an element in a list that has one for each. Long lists have DynamicListWidget.
class ListCellRendererComponent : public engine::Component {
public:
    static void Describe(engine::Description<ListCellRendererComponent>& d);

    virtual void OnDataUpdated() {}  // after new data, and when something in it has changed
    virtual void OnDataApplied() {}  // after new data, and first
    virtual void OnReleased() {}     // it is no longer needed, or destroyed

protected:
    virtual void Initialize() {}  // once, before its first data
    void InitializeOnce();

    void OnDestroyed() override { OnReleased(); }

private:
    bool isInitialized = false;
};

// T is how an element is held, such as a pointer to it.
template<class T> class ListCellRenderer : public ListCellRendererComponent {
public:
    static void Describe(engine::Description<ListCellRenderer>& d) { d.template Base<ListCellRendererComponent>(); }

    const T& CellData() const { return cellData; }  // stays when the renderer is released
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
