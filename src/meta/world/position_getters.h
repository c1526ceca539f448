#pragma once

#include <variant>

#include "engine/math.h"
#include "engine/ref.h"

namespace quintara::engine {
class Transform;
}

namespace quintara::meta {

class AreaWorldWidget;
struct Reward;

// A position getter names the place on the map tab that a gain comes from. It holds an id, because the map may be
// built only after the transition was scheduled.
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

PositionGetter RewardPositionGetter(const Reward& reward);  // of the place where the reward was earned

// A position getter together with the parts of the map tab that it can name.
struct MapRewardStepPositionGetter {
    engine::Vector2 GetPosition() const;  // in the world, as it is scrolled now; (0, 0) for what the map lacks

    PositionGetter getter;
    engine::Ref<AreaWorldWidget> worldWidget;
    engine::Ref<engine::Transform> winCountIconAnchor;
};

}
