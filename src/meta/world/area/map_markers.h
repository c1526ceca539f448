#pragma once

#include <memory>

#include "engine/scene_object.h"
#include "meta/world/area/reference_accessor.h"

namespace quintara::player {
class PlayerScore;
}

namespace quintara::meta {

class MapBossWidget;
class MapRankedHeroWidget;
class MapSlotWidget;
class MapStageWidget;

// A marker says where on an area's map something stands. It draws nothing itself; a widget is placed on it while it is
// in view.
template<class W> class AMapMarker : public engine::Component {
public:
    using Widget = W;

    // In world coordinates.
    engine::Vector2 Position() const { return static_cast<engine::Vector2>(GetTransform().Position()); }

    ReferenceAccessor<W> widgetAccessor;
};

// Stages and slots are authored inside the file of their area and so can't be referenced; their markers name them by
// id.
class MapStageComponent : public AMapMarker<MapStageWidget> {
public:
    static void Describe(engine::Description<MapStageComponent>& d);

    int stageId = 0;
    int stageNumber = 0;  // from 1, counted from the bottom of the map
};

class MapSlotComponent : public AMapMarker<MapSlotWidget> {
public:
    static void Describe(engine::Description<MapSlotComponent>& d);

    int slotId = 0;
};

class MapBossComponent : public AMapMarker<MapBossWidget> {
public:
    static void Describe(engine::Description<MapBossComponent>& d);
};

// The place of one of the best players of the world.
class MapRankedHeroComponent : public AMapMarker<MapRankedHeroWidget> {
public:
    static void Describe(engine::Description<MapRankedHeroComponent>& d);

    int rank = 1;
    std::shared_ptr<const player::PlayerScore> score;  // null until the leaderboard has a player at this rank
};

// Only groups decorations in a template.
class DecorationGroup : public engine::WithoutFields<DecorationGroup, engine::Component> {};

}
