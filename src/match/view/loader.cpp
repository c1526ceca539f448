/*
 * Runs a list of asynchronous steps in order and tells listeners about progress and the result.
 * `Load` starts `RunSteps`, which waits for each step before it starts the next. A finished,
 * failed or aborted run ends in `FinishLoading`, where `isLoading` makes sure that listeners get
 * one result per run. The step list can change only between runs.
 */
#include "match/view/loader.h"

#include <algorithm>

#include "core/logging/log_manager.h"

namespace quintara::match {

bool Loader::IsIdle(std::string_view request) const {
    if (isLoading) core::Logger<Loader>().LogWarning("{0} Load process is running!", request);
    return !isLoading;
}

void Loader::SetLoadingSteps(std::vector<LoadingStep> steps) {
    if (IsIdle("Setting loading steps denied!")) loadingSteps = std::move(steps);
}

void Loader::AddLoadingStep(LoadingStep step) {
    if (IsIdle("Adding loading steps denied!")) loadingSteps.push_back(std::move(step));
}

void Loader::Load() {
    if (isLoading) return core::Logger<Loader>().LogWarning("Already loading!");
    isLoading = true;
    if (loadingSteps.empty()) return FinishLoading(ELoadingResults::Finished);
    StartRoutine(RunSteps());
}

void Loader::Abort() {
    // Must come first: otherwise `RunSteps` would go on to the next step after the abort was
    // reported.
    StopAllRoutines();
    FinishLoading(ELoadingResults::Aborted);
}

engine::Routine Loader::RunSteps() {
    ReportProgress(0);
    const float share = 1 / static_cast<float>(loadingSteps.size());
    ELoadingResults result = ELoadingResults::Finished;
    for (std::size_t i = 0; i < loadingSteps.size() && result == ELoadingResults::Finished; ++i) {
        try {
            const engine::RoutineHandle step = StartRoutine(loadingSteps[i]());
            co_await engine::Finished(step);
        } catch (const std::exception& exception) {
            core::Logger<Loader>().LogException("Loading step " + std::to_string(i), exception);
            result = ELoadingResults::Failed;
        }
        // With three steps this reports about 0.33, 0.67 and 1, also after a failed step.
        ReportProgress(static_cast<float>(i + 1) * share);
        co_await engine::NextFrame();
    }
    FinishLoading(result);
}

void Loader::ReportProgress(float progress) {
    progress = std::clamp(progress, 0.0f, 1.0f);
    if (progress == loadingProgress) return;
    loadingProgress = progress;
    OnLoadingProgressUpdated(progress);
}

void Loader::FinishLoading(ELoadingResults result) {
    if (!isLoading) return;
    // Cleared before the callbacks, so that a listener finds an idle loader and can set new steps.
    isLoading = false;
    OnLoadingProgressUpdated(1);
    OnLoadingFinished(result);
}

}
