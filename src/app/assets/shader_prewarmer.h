#pragma once

#include "engine/callback.h"
#include "toolbox/scene/singleton_component.h"
#include "toolbox/views/shader_warmup.h"

namespace quintara::app {

// Loads all pictures of the game before they are first shown. Used by a developer's cheat that compares frame times.
class ShaderPrewarmer : public toolbox::SingletonComponent<ShaderPrewarmer>, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<ShaderPrewarmer>& d);

    // Loads one collection per frame. False if that is already running or there is nothing to load.
    bool PrewarmAllShadersInCoroutine();
    // Loads all at once, or ten collections per frame. True if it is finished on return.
    bool PrewarmAllShaders(bool immediate);

    bool ShowResult = false;  // shows a toast when `PrewarmAllShadersInCoroutine` has finished
    // Called by `PrewarmAllShaders`, with the finished fraction and at the end.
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
