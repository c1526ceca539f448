#pragma once

#include <vector>

#include "engine/tween.h"
#include "engine/ui/image.h"

namespace quintara::social {

// An arrow that shows whether a row has moved up or down.
class RankDeltaWidget : public engine::Component {
public:
    static void Describe(engine::Description<RankDeltaWidget>& d);

    void SetRankDelta(int newDelta, bool animate);  // -1, 0 or 1
    void Animate(float duration, int loops);        // moves the arrow up or down

private:
    engine::Ref<engine::Image> rankChangeIcon;
    std::vector<engine::Sprite> rankIcons;  // for -1, 0 and 1
    engine::Vector2 offset{0, 25};
    bool hideUnchanged = false;

    engine::Tween tweener;
    int delta = 0;
};

}
