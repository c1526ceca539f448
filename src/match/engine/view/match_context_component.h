#pragma once

#include "app/contracts/core_context.h"
#include "match/engine/view/match_cameras.h"

namespace quintara::match {

// Makes the match of the scene that it lies in.
class MatchContextComponent : public app::VellmoraGameContext {
public:
    static void Describe(engine::Description<MatchContextComponent>& d);

protected:
    core::ConfigEntries GetConfigs() override;
    void OnContextInstalled() override;

private:
    engine::Ref<MatchCameraConfig> cameraConfig;
};

}
