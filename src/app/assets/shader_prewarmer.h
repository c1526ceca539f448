#pragma once

#include "engine/callback.h"
#include "toolbox/scene/singleton_component.h"
#include "toolbox/views/shader_warmup.h"

namespace quintara::app {

// Prepares all pictures of the game ahead of their first use. A developer's cheat does so, to compare frame times.
class ShaderPrewarmer : public toolbox::SingletonComponent<ShaderPrewarmer>, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<ShaderPrewarmer>& d);

    // One collection per frame. False when that is under way already, or there is nothing to prepare.
    bool PrewarmAllShadersInCoroutine();
    // All at once, or ten per frame. True when it is done.
    bool PrewarmAllShaders(bool immediate);

    bool ShowResult = false;  // says it with a toast when the first kind is done
    // Of the second kind: the share that is done, and the end.
    engine::Callback<float> OnProgressMade;
    engine::Callback<> OnFinished;

    void OnLateFrame() override;

private:
    const toolbox::ShaderVariantCollectionsAsset* LoadCollections() const;
    void OnRoutineFinished();
    void PrewarmBatch(int batchSize);

    std::string allShaderVariantsPath;
    engine::RoutineHandle activePrewarm;
    const toolbox::ShaderVariantCollectionsAsset* currentTask = nullptr;
    int currentIndex = 0;
};

}
