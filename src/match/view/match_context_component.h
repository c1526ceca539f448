#pragma once

#include "app/context/vellmora_game_context.h"
#include "match/view/arena/match_cameras.h"

namespace quintara::match {

// Installs the context of the match in the match scene.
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
