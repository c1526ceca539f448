#pragma once

#include "meta/world/area/map_markers.h"

namespace quintara::meta {

// Holds the widget of a marker for as long as it exists, also across the waits of a routine. It is false for a null
// marker, and when there is no widget.
template<class Marker> class WidgetAccess : public engine::Living {
public:
    using Widget = typename Marker::Widget;

    explicit WidgetAccess(Marker* marker)
        : marker(marker),
          widget(marker ? marker->widgetAccessor.GetAccess(*this) : nullptr) {}
    WidgetAccess(const WidgetAccess&) = delete;
    ~WidgetAccess() override {
        if (marker) marker->widgetAccessor.ReleaseAccess(*this);
    }

    explicit operator bool() const { return widget.Get() != nullptr; }
    Widget* operator->() const { return &*widget; }

private:
    engine::Ref<Marker> marker;
    engine::Ref<Widget> widget;
};

}
