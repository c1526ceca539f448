/*
 * Warms up a list of shader collections in one of two independent ways. The routine is started
 * once, runs by itself and may end with a toast. The other way keeps the list and a position in
 * it, and OnLateFrame continues from there in batches until the end, reporting progress through
 * the callbacks.
 */
#include "app/assets/shader_prewarmer.h"

#include "app/assets/asset_loading_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "ui/dialogs/toast.h"

namespace quintara::app {

void ShaderPrewarmer::Describe(engine::Description<ShaderPrewarmer>& d) {
    d.Base<Component>().Fields<&ShaderPrewarmer::allShaderVariantsPath>();
}

const toolbox::ShaderVariantCollectionsAsset* ShaderPrewarmer::LoadCollections() const {
    if (allShaderVariantsPath.empty()) {
        core::Logger<ShaderPrewarmer>().LogInfo("There are no shaders to prewarm");
        return nullptr;
    }
    const auto assets = core::GlobalContext::GetService<AssetLoadingService>();
    return assets->LoadAsset<toolbox::ShaderVariantCollectionsAsset>(allShaderVariantsPath);
}

bool ShaderPrewarmer::PrewarmAllShadersInCoroutine() {
    // Guards the routine only; a batch run in progress does not prevent it.
    if (activePrewarm.IsRunning()) return false;
    core::Logger<ShaderPrewarmer>().LogDebug("Starting asynchronous shader prewarming.");
    const auto* const all = LoadCollections();
    if (!all) return false;
    activePrewarm =
        StartRoutine(all->PrewarmCollectionRoutine(engine::Bind<&ShaderPrewarmer::OnRoutineFinished>(this)));
    return true;
}

void ShaderPrewarmer::OnRoutineFinished() {
    if (!ShowResult) return;
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(
        ui::ToastVO(ui::FixedLocalizedText("Shader prewarming complete")));
}

bool ShaderPrewarmer::PrewarmAllShaders(bool immediate) {
    // A call during a batch run drops its progress and starts again from the first collection.
    currentTask = LoadCollections();
    currentIndex = 0;
    // With the full count as the batch size the limit is never met inside the loop, so the run
    // finishes within this call.
    if (immediate && currentTask) PrewarmBatch(static_cast<int>(currentTask->Collections().size()));
    return immediate;
}

void ShaderPrewarmer::OnLateFrame() {
    constexpr int maxPerFrame = 10;
    if (currentTask) PrewarmBatch(maxPerFrame);
}

void ShaderPrewarmer::PrewarmBatch(int batchSize) {
    const auto& collections = currentTask->Collections();
    const int count = static_cast<int>(collections.size());
    const auto share = [&] { return static_cast<float>(currentIndex) / static_cast<float>(count); };
    for (int warmed = 0; currentIndex < count; ++currentIndex) {
        auto* const collection = collections[currentIndex];
        // Tested before a collection is handled, so the index stays on the next one to do. With 25
        // cold collections the first frame stops at index 10 and reports 0.4, the second at 20
        // with 0.8, and the third finishes.
        if (warmed == batchSize) {
            core::Logger<ShaderPrewarmer>().LogDebug("{0} Shaders prewarming... ({1:0}%)", count, share() * 100);
            return OnProgressMade(share());
        }
        // Skipped entries don't use up the batch, but they do count towards the progress.
        if (!collection || collection->IsWarmedUp()) continue;
        core::Logger<ShaderPrewarmer>().LogDebug("{0}th Shader prewarming ({1})", currentIndex, collection->Name());
        collection->WarmUp();
        ++warmed;
    }
    // Reset before the callbacks, so that a callback can start a new run without having it wiped
    // here.
    currentTask = nullptr;
    currentIndex = 0;
    core::Logger<ShaderPrewarmer>().LogDebug("Finished prewarming {0} shaders! (100%)", count);
    OnProgressMade(1);
    OnFinished();
}

}
