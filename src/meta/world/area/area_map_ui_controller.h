#pragma once

#include <memory>
#include <vector>

#include "meta/world/area/area_map.h"
#include "player/shared/profile_snapshot.h"

namespace quintara::meta {

class AreaWorldWidgetFactory;

// Controls the widget of one marker.
class ISliceContentController {
public:
    virtual ~ISliceContentController() = default;
    virtual void SetState(const player::AreaWorldState& state) = 0;  // `state` must stay valid until the next call
    virtual void SetVisible(bool isVisible) = 0;
};

// Gives the markers of a slice their widgets while the slice is visible, or while somebody holds access to one.
class AreaSliceUIController : public virtual engine::Living {
public:
    AreaSliceUIController(AreaMapSlice& slice, AreaWorldWidgetFactory& factory);
    void SetState(const player::AreaWorldState& state);

private:
    void OnVisibilityChanged(bool isVisible);

    std::vector<std::unique_ptr<ISliceContentController>> contentControllers;
};

// The controllers of all slices of a map. The factory must outlive them.
class AreaMapUIController {
public:
    AreaMapUIController(const AreaMap& map, AreaWorldWidgetFactory& factory);
    void SetState(const player::AreaWorldState& state);

private:
    std::vector<std::unique_ptr<AreaSliceUIController>> sliceControllers;
};

}
