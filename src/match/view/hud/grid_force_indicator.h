#pragma once

#include "engine/tween.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {

// An arrow in the direction in which the local player's cards fall.
class MatchGridForceIndicatorWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MatchGridForceIndicatorWidget>& d);

protected:
    void InitializeWidget() override;

private:
    void Turn();

    engine::Ref<engine::Transform> rotationTarget;
    engine::Vector3 rotationAxis{0, 0, 1};
    float lerpDuration = 0;  // in seconds
    engine::Ease lerpEase = engine::Ease::Linear;
    engine::Tween tweener;
};

}
