#pragma once

#include "core/messaging/scene_context.h"
#include "engine/ui/screen.h"

namespace quintara::match {

// The cameras of the match scene. If `uiCamera` is null, the interface does not move with the other cameras.
class MatchCameraModel : public core::IModel {
public:
    engine::Ref<engine::Camera> orthographicCamera, perspectiveCamera, uiCamera;
};

class MatchCameraConfig : public core::AConfigComponent {
public:
    static void Describe(engine::Description<MatchCameraConfig>& d);
    void Bind(core::ContextBinder& binder) override;

private:
    engine::Ref<engine::Camera> orthographicCamera, perspectiveCamera, uiCamera;
};

}
