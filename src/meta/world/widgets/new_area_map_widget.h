#pragma once

#include "meta/world/area/area_map.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Lets a template refer to the map of a new area. It has no behaviour.
class NewAreaMapWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<NewAreaMapWidget>& d) {
        d.Base<AWidget>().OptionalFields<&NewAreaMapWidget::areaMap>();
    }

private:
    engine::Ref<AreaMap> areaMap;
};

}
