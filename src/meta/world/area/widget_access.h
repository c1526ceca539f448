#pragma once

#include "meta/world/area/map_markers.h"

namespace quintara::meta {

// Holds access to the widget of a marker as long as this object exists, for instance in a routine. It converts to false
// if the marker is null or has no widget.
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
