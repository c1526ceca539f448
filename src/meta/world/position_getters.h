#pragma once

#include <variant>

#include "engine/math.h"
#include "engine/ref.h"

namespace quintara::engine {
class Transform;
}
namespace quintara::player {
struct Reward;
}

namespace quintara::meta {

class AreaWorldWidget;

// A position getter says where on the map tab a gain comes from. It holds an id and no object, because the map may not
// exist yet when the transition is scheduled.
struct MapStagePositionGetter {
    int stageId = 0;
};

struct BossPositionGetter {
    int areaId = 0;
};

struct MapSlotPositionGetter {
    int slotId = 0;
};

struct FixedPositionGetter {
    engine::Vector2 position;
};

struct WinCountWidgetPositionGetter {};

using PositionGetter = std::variant<MapStagePositionGetter, BossPositionGetter, MapSlotPositionGetter,
                                    FixedPositionGetter, WinCountWidgetPositionGetter>;

PositionGetter RewardPositionGetter(const player::Reward& reward);  // where the reward was earned

// Resolves a position getter on the current map tab.
struct MapRewardStepPositionGetter {
    engine::Vector2 GetPosition() const;  // the current world position; (0, 0) for an unknown id

    PositionGetter getter;
    engine::Ref<AreaWorldWidget> worldWidget;
    engine::Ref<engine::Transform> winCountIconAnchor;
};

}
