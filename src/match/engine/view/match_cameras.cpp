/*
 * Hands the three cameras set on a scene component to the match: the field description names them
 * for the engine, and binding puts them into a new MatchCameraModel that it binds in the context.
 */
#include "match/engine/view/match_cameras.h"

#include "engine/scene_object.h"

namespace quintara::match {

void MatchCameraConfig::Describe(engine::Description<MatchCameraConfig>& d) {
    d.Base<AConfigComponent>()
        .Field<&MatchCameraConfig::orthographicCamera>("orthographicCamera")
        .Field<&MatchCameraConfig::perspectiveCamera>("perspectiveCamera")
        .Field<&MatchCameraConfig::uiCamera>("uiCamera");
}

void MatchCameraConfig::Bind(core::ContextBinder& binder) {
    const auto model = std::make_shared<MatchCameraModel>();
    model->orthographicCamera = orthographicCamera;
    model->perspectiveCamera = perspectiveCamera;
    model->uiCamera = uiCamera;
    binder.BindModel(model);
}

}
