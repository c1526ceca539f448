/*
 * Copies the cameras set up in the scene into a model and binds it, so that other code can get
 * them from the context without knowing this component.
 */
#include "match/view/arena/match_cameras.h"

#include "engine/scene_object.h"

namespace quintara::match {

void MatchCameraConfig::Describe(engine::Description<MatchCameraConfig>& d) {
    using D = MatchCameraConfig;
    d.Base<AConfigComponent>().Fields<&D::orthographicCamera, &D::perspectiveCamera, &D::uiCamera>();
}

void MatchCameraConfig::Bind(core::ContextBinder& binder) {
    const auto model = std::make_shared<MatchCameraModel>();
    model->orthographicCamera = orthographicCamera;
    model->perspectiveCamera = perspectiveCamera;
    model->uiCamera = uiCamera;
    binder.BindModel(model);
}

}
