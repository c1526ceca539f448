#pragma once

#include "toolbox/layout/cell_data.h"
#include "toolbox/scene/awidget.h"

namespace quintara::toolbox {

// Shows one cell of a list. The list gives it one data item after another, and each is released exactly once, at the
// latest when the renderer is destroyed. Subclasses derive from DynamicCellRenderer<T>, where T is the class of the
// data.
template<class T = void> class DynamicCellRenderer;

template<> class DynamicCellRenderer<void> : public AWidget {
public:
    static void Describe(engine::Description<DynamicCellRenderer>& d);

    void SetData(CellData newData);
    void ReleaseData() { SetData(nullptr); }
    void UpdateData();  // call this after the data has changed

    engine::Vector2 GetPreferredSize() const;

protected:
    void DestroyWidget() override { ReleaseData(); }

    virtual void OnDataApplied(const CellData&) {}
    virtual void OnDataUpdated() {}  // called after new data was set, and after each change of the data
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
