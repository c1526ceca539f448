#pragma once

#include "toolbox/layout/cell_data.h"
#include "toolbox/scene/awidget.h"

namespace quintara::toolbox {

// The view of a cell. A list gives it one data item after the other; each is released once, at the latest when the
// view is destroyed. Views derive from DynamicCellRenderer<T>, with the class of what they show.
template<class T = void> class DynamicCellRenderer;

template<> class DynamicCellRenderer<void> : public AWidget {
public:
    static void Describe(engine::Description<DynamicCellRenderer>& d);

    void SetData(CellData newData);
    void ReleaseData() { SetData(nullptr); }
    void UpdateData();  // tells it that something in its data has changed

    engine::Vector2 GetPreferredSize() const;

protected:
    void DestroyWidget() override { ReleaseData(); }

    virtual void OnDataApplied(const CellData&) {}
    virtual void OnDataUpdated() {}  // after new data, and after each change in it
    virtual void OnReleased() {}

private:
    CellData data;
};

template<class T> class DynamicCellRenderer : public DynamicCellRenderer<> {
public:
    static void Describe(engine::Description<DynamicCellRenderer>& d) { d.template Base<DynamicCellRenderer<>>(); }

    T* Data() const { return data; }  // null while it shows nothing

protected:
    virtual void OnDataApplied(T&) {}
    virtual void OnDataReleased(T&) {}

    void OnDataApplied(const CellData& newData) override {
        data = newData.Cast<T>();
        OnDataApplied(*data);
    }
    void OnReleased() override {
        if (data) OnDataReleased(*data);
        data = nullptr;
    }

private:
    T* data = nullptr;
};

}
