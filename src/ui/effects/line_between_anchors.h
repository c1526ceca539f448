/*
 * Ties the ends of a line to two transforms, frame by frame.
 */
#pragma once

#include "engine/scene_object.h"
#include "engine/ui/shapes.h"

namespace quintara::ui {

class LineBetweenAnchors : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<LineBetweenAnchors>& d);
    void OnFrame() override;

private:
    /* The first point comes from pos1, the second from pos2. */
    engine::Ref<engine::Transform> pos1, pos2;
    engine::Ref<engine::LineGraphic> lineRenderer;
};

}
